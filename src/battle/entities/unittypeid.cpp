/*
 * Numbers component types by their position in a list that only grows, so a number stays good for
 * the whole run.
 */
#include "battle/entities/unittypeid.h"

#include "basics/names.h"

namespace Tavik {

namespace {

struct ComponentType {
    const std::type_info* type;
    ComponentRole role;
};

List<ComponentType>& types() {
    // Made at first use, because the `Value` constants register themselves during static
    // initialization, in no fixed order across files.
    static auto& all = *new List<ComponentType>;
    return all;
}

}

int UnitTypeID<>::get(const std::type_info& type, ComponentRole role) {
    int count = int(types().size());
    // A known type keeps the role it was first registered with.
    for (int id = 0; id < count; ++id)
        if (get(id) == type) return id;
    types().push_back({&type, role});
    return count;
}

const std::type_info& UnitTypeID<>::get(int id) { return *types()[id].type; }

ComponentRole UnitTypeID<>::roleOf(int id) { return types()[id].role; }

}
