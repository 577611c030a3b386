#pragma once
// Every type of component has a small number, UnitTypeID<T>::Value. It differs from run to run.
#include <cstdint>
#include <typeinfo>

namespace Tavik {

// Heroes, monsters and crates each have a class of their own for stats, and for their condition. The role is
// how a hit finds them without knowing whom it has met.
enum class ComponentRole : std::uint8_t { None, Stat, Condition };

template <class T = void> struct UnitTypeID;

// The register of all of them.
template <> struct UnitTypeID<void> {
    // A type that is new to it gets the next number.
    static int get(const std::type_info& type, ComponentRole role = ComponentRole::None);
    static const std::type_info& get(int id);
    static ComponentRole roleOf(int id);
};

template <class T> struct UnitTypeID {
    static inline const int Value = UnitTypeID<>::get(typeid(T), T::ROLE);
};

}
