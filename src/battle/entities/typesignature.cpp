/*
 * Keeps a set of type numbers as a vector sorted from highest to lowest without duplicates, so two
 * equal sets have equal vectors whatever the order of their adds.
 */
#include "battle/entities/typesignature.h"

#include <algorithm>
#include <functional>

namespace Tavik {

std::vector<const std::type_info*> TypeSignature::types() const {
    std::vector<const std::type_info*> types;
    for (int id : _typeIds) types.push_back(&UnitTypeID<>::get(id));
    return types;
}

TypeSignature& TypeSignature::clear() {
    _typeIds.clear();
    return *this;
}

TypeSignature& TypeSignature::add(int id) {
    // With `std::greater` this finds the first number not above `id`: adding 5 to {7, 3} puts it
    // before the 3.
    auto place = std::lower_bound(_typeIds.begin(), _typeIds.end(), id, std::greater());
    if (place == _typeIds.end() || *place != id) _typeIds.insert(place, id);
    return *this;
}

TypeSignature& TypeSignature::remove(int id) {
    std::erase(_typeIds, id);
    return *this;
}

bool TypeSignature::has(int id) const { return std::ranges::find(_typeIds, id) != _typeIds.end(); }

bool TypeSignature::any(const TypeSignature& other) const {
    return std::ranges::any_of(other._typeIds, [this](int id) { return has(id); });
}

// An empty `other` gives true here, but false in `any`.
bool TypeSignature::all(const TypeSignature& other) const {
    return std::ranges::all_of(other._typeIds, [this](int id) { return has(id); });
}

// Folds the numbers in by XOR: {3, 1} gives 5381 ^ 3 ^ 1 = 5383.
std::size_t TypeSignature::Hash::operator()(const TypeSignature& signature) const {
    std::size_t hash = 5381;
    for (int id : signature._typeIds) hash ^= id;
    return hash;
}

}
