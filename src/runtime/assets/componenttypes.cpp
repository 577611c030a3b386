/*
 * Finds the description of a component by its class name, asking the substitutes before the added
 * types. Both tables keep views and functions: the names must outlive them, and a type is
 * described only when found.
 */
#include "runtime/assets/componenttypes.h"

#include <map>

namespace runtime {

static auto& types() {
    static auto& types = *new std::map<std::string_view, const ClassInfo& (*)()>;
    return types;
}

static auto& substitutes() {
    static auto& substitutes = *new std::map<std::string_view, const ClassInfo& (*)()>;
    return substitutes;
}

void ComponentTypes::substitute(std::string_view name, Describe type) { substitutes()[name] = type; }

void ComponentTypes::add(std::string_view name, Describe type) {
    // `emplace` keeps an earlier entry, so adding the same class twice is harmless.
    auto known = types().emplace(name, type).first;
    if (known->second != type) throw ArgumentException("Two components are called " + std::string(name));
}

const ClassInfo* ComponentTypes::find(std::string_view name) {
    if (auto richer = substitutes().find(name); richer != substitutes().end()) return &richer->second();
    auto known = types().find(name);
    return known == types().end() ? nullptr : &known->second();
}

}
