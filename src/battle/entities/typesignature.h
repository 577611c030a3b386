#pragma once
// A set of component types: what the entities of an archetype have, or what a query asks for.
#include <span>
#include <vector>

#include "battle/entities/unittypeid.h"

namespace Tavik {

class TypeSignature {
public:
    explicit TypeSignature(int capacity = 4) { _typeIds.reserve(capacity); }

    int count() const { return int(_typeIds.size()); }
    // The highest first.
    std::span<const int> typeIds() const { return _typeIds; }
    const std::type_info& operator[](int i) const { return UnitTypeID<>::get(_typeIds.at(i)); }
    std::vector<const std::type_info*> types() const;

    TypeSignature& clear();
    TypeSignature& add(int id);
    TypeSignature& remove(int id);
    TypeSignature& copy(const TypeSignature& other) { return *this = other; }
    template <class T> TypeSignature& add() { return add(UnitTypeID<T>::Value); }
    template <class T> TypeSignature& remove() { return remove(UnitTypeID<T>::Value); }

    bool has(int id) const;
    // Whether this set holds one, or all, of the other's types.
    bool any(const TypeSignature& other) const;
    bool all(const TypeSignature& other) const;

    bool operator==(const TypeSignature&) const = default;
    struct Hash {
        std::size_t operator()(const TypeSignature& signature) const;
    };

private:
    std::vector<int> _typeIds;
};

}
