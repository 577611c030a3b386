/*
 * Ties a renderer to `Drawing` while it is active and answers which layer, material and property
 * values apply to it. The layer's index is looked up by name again only after `setSortingLayer` or
 * `setSortingLayers`, which `layerIndex` notices by comparing two counters. Property values are
 * searched from the narrowest source to the global ones.
 */
#include "runtime/draw/renderer.h"

#include <algorithm>

#include "runtime/draw/drawing.h"

namespace runtime {

static std::vector<std::string>& sortingLayers() {
    static auto& all = *new std::vector<std::string>{"Default"};
    return all;
}
// Starts at 1, so that a `_layersSeen` of 0 means the index must be looked up.
static int layersChanged = 1;

void setSortingLayers(std::vector<std::string> names) {
    sortingLayers() = std::move(names);
    ++layersChanged;
}

int sortingLayerOf(std::string_view name) {
    auto& all = sortingLayers();
    auto find = [&](std::string_view wanted) { return std::find(all.begin(), all.end(), wanted); };
    auto found = find(name);
    if (found == all.end()) found = find("Default");
    return found == all.end() ? 0 : static_cast<int>(found - all.begin());
}

Renderer::~Renderer() { Drawing::remove(*this); }

void Renderer::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("sortingLayer", _layerName)("sortingOrder", sortingOrder)("materials", materials);
    values.fields(f);
}

void Renderer::onActivated() { Drawing::add(*this); }
void Renderer::onDeactivated() {
    Drawing::remove(*this);
    _visible = false;
}

void Renderer::setSortingLayer(std::string_view name) {
    _layerName.name = name;
    _layersSeen = 0;
}

int Renderer::layerIndex() {
    if (_layersSeen != layersChanged) {
        _layersSeen = layersChanged;
        _layerIndex = sortingLayerOf(_layerName.name);
    }
    return _layerIndex;
}

PropertyValues& Renderer::valuesOf(int material) {
    if (material < 0) throw ArgumentOutOfRangeException("material");
    // Growing the list may move it, so a reference from an earlier call may no longer hold.
    if (_materialValues.size() <= std::size_t(material)) _materialValues.resize(material + 1);
    return _materialValues[material];
}

void Renderer::clearValues() {
    values.clear();
    _materialValues.clear();
}

Material& Renderer::material() {
    bool isOwn =
        _ownsMaterial && !materials.empty() && materials.front().use_count() == 1;  // or a copy has it too
    // A shared material is copied before it is handed out for changing. `setMaterial` resets
    // `_ownsMaterial`, so the flag is set afterwards.
    if (!isOwn) setMaterial(makePtr<Material>(materials.empty() ? Material() : *materials.front()));
    _ownsMaterial = true;
    return *materials.front();
}

void Renderer::setMaterial(Ptr<Material> material) {
    if (materials.empty()) materials.emplace_back();
    materials.front() = std::move(material);
    _ownsMaterial = false;
}

const PropertyValue* Renderer::property(int id) const {
    // Of the values for single materials, only those of material 0 count here.
    if (!_materialValues.empty())
        if (auto* found = _materialValues.front().find(id)) return found;
    if (auto* found = values.find(id)) return found;
    if (!materials.empty() && materials.front())
        if (auto* found = materials.front()->values.find(id)) return found;
    return globalValues().find(id);
}

}
