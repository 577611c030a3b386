#pragma once
// What a unit's event carries, and the record by which a component tells that one of its values changes. Both
// lie on the sender's stack: a listener copies what it wants to keep.
#include "basics/names.h"

namespace Tavik {

class UnitComponentData;

NAMED_ENUM(UnitProperty, std::int32_t, ID, Level = 10, MaxLevel, Exp, ExpToNextLevel, Hp);

// What can be told of a change without knowing the type of the value.
struct IEntityComponentChangedArg {
    UnitProperty property = UnitProperty::ID;
    UnitComponentData* ComponentData = nullptr;  // it still holds the old value
};

template <class T> struct PropertyChangeArg : IEntityComponentChangedArg {
    T oldValue{}, newValue{};

    PropertyChangeArg() = default;
    PropertyChangeArg(UnitProperty property, T oldValue, T newValue, UnitComponentData* componentData)
        : IEntityComponentChangedArg{property, componentData}, oldValue(oldValue), newValue(newValue) {}

    void set(UnitProperty changed, T from, T to, UnitComponentData* componentData) {
        *this = {changed, from, to, componentData};
    }
    void clear() { *this = {}; }
};

// A payload of whatever type.
struct IUnitEventValue {
    virtual ~IUnitEventValue() = default;
    // None unless it is the record of a change.
    virtual const IEntityComponentChangedArg* changedArg() const = 0;
};

template <class T> struct UnitEventData final : IUnitEventValue {
    explicit UnitEventData(T value) : value(std::move(value)) {}
    const T value;

    const IEntityComponentChangedArg* changedArg() const override {
        if constexpr (std::is_base_of_v<IEntityComponentChangedArg, T>)
            return &value;
        else
            return nullptr;
    }
};

}
