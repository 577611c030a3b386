#pragma once
// The base of everything that is drawn in the world: sprites, text, particles, trails. All renderers of a
// scene are drawn in one order: sorting layer, order in layer, higher y first, larger z first, creation.
//
// A new kind of renderer says where it is and paints itself when a camera sees it:
//
//   class Beam : public Renderer {
//       Rect bounds() const override { ... }
//       void paint(Painter& painter) override { painter.line(from, to, 0.1f, color); }
//   };
#include "runtime/assets/reference.h"
#include "runtime/component.h"
#include "runtime/draw/material.h"

namespace runtime {

class Painter;

// Sorting layers from back to front. Until a game names its own there is only "Default".
void setSortingLayers(std::vector<std::string> names);
int sortingLayerOf(std::string_view name);  // an unknown name gives that of "Default"

// A sorting layer, written by its name.
struct SortingLayer {
    std::string name = "Default";
    std::string toText() const { return name; }
    static std::optional<SortingLayer> fromText(std::string_view name) {
        return SortingLayer{std::string(name)};
    }
};

class Renderer : public SceneComponent {
public:
    ~Renderer() override;
    void fields(FieldList& f);
    // A renderer that overrides these two calls them as well.
    void onActivated() override;
    void onDeactivated() override;

    // What it covers of the world.
    virtual Rect bounds() const = 0;
    // Draws it, once for each camera that sees it.
    virtual void paint(Painter& painter) = 0;

    const std::string& sortingLayer() const { return _layerName.name; }
    void setSortingLayer(std::string_view name);
    int sortingOrder = 0;

    // Whether it was inside the view of a camera that draws its layer when a frame last ended. Worked out
    // also when nothing is drawn.
    bool isVisible() const { return _visible; }

    // Values of this renderer alone, and those for one of its materials, which win.
    PropertyValues values;
    PropertyValues& valuesOf(int material);
    void clearValues();  // all of them

    std::vector<Asset<Material>> materials;
    Ptr<Material> sharedMaterial() const {
        if (materials.empty()) return {};
        return materials.front();
    }
    Material& material();  // the first one, as a copy that belongs to this renderer alone
    void setMaterial(Ptr<Material> material);

    // From the first that has it: the renderer, its first material, everything. None when nobody has.
    const PropertyValue* property(int id) const;
    float number(int id, float otherwise) const {
        auto* found = property(id);
        return found ? found->value.r : otherwise;
    }
    Color colorValue(int id, const Color& otherwise) const {
        auto* found = property(id);
        return found ? found->value : otherwise;
    }

private:
    friend class Drawing;
    int layerIndex();
    SortingLayer _layerName;
    int _layerIndex = 0, _layersSeen = 0;
    bool _visible = false, _ownsMaterial = false;
    std::vector<PropertyValues> _materialValues;
    std::size_t _place = 0;  // in the list of active renderers
};

}
