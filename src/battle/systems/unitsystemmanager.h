#pragma once
// The driver of the unit systems. A battle calls `initialize` when it is built, `start`, `update` in every
// frame of the fight, `stop`, and `clear` when it is torn down.
//
// What a system throws while it is enabled, disabled or updated is logged, and the others go on.
#include "battle/entities/unitworld.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class UnitSystemManager {
public:
    static UnitSystemManager& instance();

    // Makes one of each system of the game, all disabled.
    void initialize(UnitWorld world);
    void addSystem(Ptr<UnitSystem> system, UnitWorld world);

    // Updates go in the order in which the systems were added, all else against it.
    void start();
    void update(float deltaTime);
    void stop();
    void clear();

    // Does nothing when the system is disposed, or is so already.
    static void setEnable(UnitSystem& system, bool value);

    // The system of that class in this battle, or none.
    template <class T> T* find() const {
        for (auto& system : _unitSystems)
            if (auto* found = dynamic_cast<T*>(system.get())) return found;
        return nullptr;
    }

private:
    void setAllEnabled(bool value);

    struct Updated {
        Ptr<UnitSystem> system;
        IUnitUpdateSystem* face;
    };
    List<Ptr<UnitSystem>> _unitSystems;
    List<Updated> _updateSystems;
};

// One of each system of the game, in their order.
List<Ptr<UnitSystem>> createUnitSystems();

}
