#pragma once
// The base of all that an entity consists of: plain data with small rules, which the unit systems work on.
//
//   struct ShieldComponentData : UnitComponentData { float strength = 0; };
//   entity.set(DataFactory<ShieldComponentData>::createInstance());
#include "battle/entities/componentmemory.h"
#include "battle/entities/unitentity.h"
#include "battle/events/propertychange.h"

namespace Tavik {

class UnitComponentData {
public:
    static constexpr ComponentRole ROLE = ComponentRole::None;

    UnitComponentData() = default;
    UnitComponentData(const UnitComponentData&) = delete;
    UnitComponentData& operator=(const UnitComponentData&) = delete;
    virtual ~UnitComponentData() = default;

    // The name of its class.
    virtual std::string name() const { return typeName(typeid(*this)); }

    UnitEntity owner() const { return _owner; }
    // The world calls it when it stores the component, and with the zero handle when it takes it away.
    void setEntity(UnitEntity entity);

    // Forgets the owner. Who overrides it calls the base first.
    virtual void reset() { _owner = UnitEntity::Null; }
    // The world calls it when the entity has been destroyed; not when the whole world is.
    virtual void Dispose();

protected:
    virtual void ownerSet(UnitEntity) {}
    virtual void onDispose() {}

    // Tells the bus of a change, provided that the owner is valid. Call it before the value is written.
    template <class T> void propertyUpdated(UnitProperty property, const T& currentValue, const T& oldValue) {
        announce(UnitEventData(PropertyChangeArg<T>(property, oldValue, currentValue, this)));
    }

private:
    void announce(const IUnitEventValue& change) const;

    UnitEntity _owner;
};

// Makes components without going to the heap. Each is new; its memory serves again once nobody holds it.
template <class T> struct DataFactory {
    template <class... Args> static Ptr<T> createInstance(Args&&... args) {
        return std::allocate_shared<T>(ComponentAllocator<T>(), std::forward<Args>(args)...);
    }
    // Resets the component and lets go of it. Those of a destroyed entity come back by themselves.
    static void returnInstance(Ptr<T> data) {
        if (data) data->reset();
    }
};

}
