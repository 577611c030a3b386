#pragma once
// The components that files may name. Each package folder adds its own in one list, see packages.h.
#include "runtime/component.h"

namespace runtime {

class ComponentTypes {
public:
    // Under their class names, without namespaces:  ComponentTypes::add<Spinner, Trail>();
    template <class... T> static void add() { (add(typeName<T>(), classOf<T>), ...); }

    // None for an unknown name.
    static const ClassInfo* find(std::string_view name);

private:
    using Describe = const ClassInfo& (*)();
    static void add(std::string_view name, Describe type);
};

}
