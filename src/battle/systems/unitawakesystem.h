#pragma once
// A system that hears when components of one type are set and removed, from the time it is enabled.
#include "battle/events/battleevents.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class IUnitAwakeSystem : public UnitSystem {
protected:
    explicit IUnitAwakeSystem(int typeId) : _typeId(typeId) {}
    // Who overrides it calls the base first.
    void onEnable() override;
    virtual void onComponentSet(const UnitComponentDataEvent& event) = 0;
    virtual void onComponentRemoved(const UnitComponentDataEvent& event) = 0;

private:
    void onEvent(const UnitComponentDataEvent& event);

    int _typeId;
};

template <class T> class UnitAwakeSystem : public IUnitAwakeSystem {
protected:
    UnitAwakeSystem() : IUnitAwakeSystem(UnitTypeID<T>::Value) {}
    static T& componentOf(const UnitComponentDataEvent& event) {
        return static_cast<T&>(*event.componentData);
    }
};

}
