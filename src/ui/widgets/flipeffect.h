#pragma once
// Mirrors the graphics of its object about the middle of its box, and not what is below it.
#include "runtime/canvas/part.h"
#include "runtime/names.h"

namespace Tavik::UI {

class GraphicFlipEffect : public SceneComponent, public runtime::MeshEffect {
public:
    bool horizontal = false, vertical = false;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("m_Horizontal", horizontal)("m_Veritical", vertical);
    }

    void modifyMesh(std::span<Vec2> vertices) const override {
        Vec2 center = rectTransform().rect().center();
        for (Vec2& vertex : vertices) {
            if (horizontal) vertex.x = 2 * center.x - vertex.x;
            if (vertical) vertex.y = 2 * center.y - vertex.y;
        }
    }
};

}
