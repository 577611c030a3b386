#pragma once
// The components that files may name. Each package folder adds its own in one list, see packages.h.
#include "runtime/component.h"

namespace runtime {

class ComponentTypes {
public:
    // Under their class names, without namespaces:  ComponentTypes::add<Spinner, Trail>();
    template <class... T> static void add() { (add(typeName<T>(), classOf<T>), ...); }

    // From now on, files that name the first class get the second, which adds to it.
    template <class Plain, class Richer> static void substitute() {
        substitute(typeName<Plain>(), classOf<Richer>);
    }

    // None for an unknown name.
    static const ClassInfo* find(std::string_view name);

private:
    using Describe = const ClassInfo& (*)();
    static void add(std::string_view name, Describe type);
    static void substitute(std::string_view name, Describe type);
};

}
