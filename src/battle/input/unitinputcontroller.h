#pragma once
// A controller possesses one unit at a time, and the unit asks it in every frame where to go.
#include "runtime/names.h"

namespace Tavik {

class IUnitInputController {
public:
    virtual ~IUnitInputController() = default;
    // Of length 1, or zero for standing still.
    virtual Vec2 getMovementInput() const = 0;
};

class IControllableUnit {
public:
    virtual ~IControllableUnit() = default;
    virtual void controllerPossess(IUnitInputController& controller) = 0;
    virtual void controllerUnPossess(IUnitInputController& controller) = 0;
};

// The unit's side: what its controller wanted when it last asked.
struct MovementInputReceiver {
    Vec2 desiredMoveDirection;
    void resolveInput(const IUnitInputController* controller) {
        desiredMoveDirection = controller ? controller->getMovementInput() : Vec2();
    }
};

namespace Gloamrun::Dungeon {

class UnitInputController : public IUnitInputController {
public:
    UnitInputController() = default;
    UnitInputController(const UnitInputController&) = delete;
    ~UnitInputController() override { possessUnit({}); }

    Ref<IControllableUnit> currentUnits() const { return _unit; }
    // Lets go of the unit that it has. False when there is no new one.
    bool possessUnit(Ref<IControllableUnit> targetUnit) {
        if (_unit) _unit->controllerUnPossess(*this);
        _unit = targetUnit;
        if (_unit) _unit->controllerPossess(*this);
        return bool(_unit);
    }

private:
    Ref<IControllableUnit> _unit;
};

}

using Gloamrun::Dungeon::UnitInputController;

}
