/*
 * Keeps one table of 32 layer names, where a name's index is also its bit in a mask.
 */
#include "runtime/layers.h"

#include <array>
#include <string>

namespace runtime {

static std::array<std::string, 32>& names() {
    static auto& all = *new std::array<std::string, 32>{"Default"};
    return all;
}

void setLayerNames(std::initializer_list<std::pair<int, std::string_view>> rows) {
    // Drops "Default" too unless it is passed again; `at` throws for a layer outside 0 to 31.
    names().fill({});
    for (auto& [layer, name] : rows) names().at(layer) = name;
}

int layerOf(std::string_view name) {
    for (int i = 0; i < 32 && !name.empty(); ++i)
        if (names()[i] == name) return i;
    return -1;
}

LayerMask layerMask(std::initializer_list<std::string_view> list) {
    LayerMask mask = 0;
    for (auto name : list)
        if (int layer = layerOf(name); layer >= 0) mask |= 1u << layer;
    return mask;
}

}
