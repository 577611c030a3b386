/*
 * Works out the colour and the matrix that a graphic is drawn with. Colours multiply, so a white
 * one changes nothing, and active mesh effects are folded into the transform.
 */
#include "runtime/canvas/part.h"

namespace runtime {

void Graphic::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("color", color)("rendererColor", rendererColor)("material", material);
    f("margin", margin)("raycastTarget", raycastTarget);
}

Color Graphic::inkFor(const CanvasLook& look) const {
    Color ink = color * rendererColor * look.tint;
    auto* tint = material ? material->values.find(TINT) : nullptr;
    return tint ? ink * tint->value : ink;
}

// What an effect does to three points tells what it does to all.
static Matrix matrixOf(const MeshEffect& effect) {
    // The first point gives the shift, the others the two columns. This holds only for effects
    // that move, turn, scale or shear; a bend would be lost.
    Vec2 points[] = {{0, 0}, {1, 0}, {0, 1}};
    effect.modifyMesh(points);
    Vec2 origin = points[0], right = points[1] - origin, up = points[2] - origin;
    return {{{right.x, up.x, 0, origin.x}, {right.y, up.y, 0, origin.y}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
}

Matrix Graphic::toCanvas() const {
    Matrix matrix = transform().matrix();
    object().forEach<MeshEffect>([&](MeshEffect& effect) {
        // Multiplied from the right, an effect acts in the graphic's own space, before the
        // transform places it.
        if (dynamic_cast<SceneComponent&>(effect).isActive()) matrix = matrix * matrixOf(effect);
    });
    return matrix;
}

}
