#pragma once
// Layers sort scene objects for cameras and physics queries. The game gives them their names once.
#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace runtime {

using LayerMask = std::uint32_t;
constexpr LayerMask ALL_LAYERS = ~0u;

void setLayerNames(std::initializer_list<std::pair<int, std::string_view>> names);
int layerOf(std::string_view name);                                  // -1 for an unknown name
LayerMask layerMask(std::initializer_list<std::string_view> names);  // unknown names are left out

}
