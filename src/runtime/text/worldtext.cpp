/*
 * Measures and paints a text in the units of the world; the text's own lengths are pixels and are
 * divided by 100 on the way.
 */
#include "runtime/text/worldtext.h"

#include <algorithm>

#include "runtime/transform.h"

namespace runtime {

constexpr float PIXELS_PER_UNIT = 100;

void WorldText::fields(FieldList& f) {
    Renderer::fields(f);
    look.fields(f);
    f("box", box);
}

Rect WorldText::bounds() const {
    // Whatever its alignment: twice the text reaches as far as one that begins at the object.
    Vec2 size = layout().size();
    float rim = look.outline.a > 0 ? 2 * look.outlineWidth : 0;
    // Half the extent in units. A text 200 wide without a box gives max(400, 200) / 200 = 2 units
    // to each side, its whole width.
    Vec2 half = Vec2{std::max(size.x * 2, box.x + size.x) + rim, std::max(size.y * 2, box.y + size.y) + rim} /
                (2 * PIXELS_PER_UNIT);
    const Matrix& m = transform().matrix();
    // The absolute values give the upright rectangle that holds the box however it is turned or
    // mirrored.
    Vec2 reach{std::abs(m.m[0][0] * half.x) + std::abs(m.m[0][1] * half.y),
               std::abs(m.m[1][0] * half.x) + std::abs(m.m[1][1] * half.y)};
    return Rect::around(m.position().xy(), reach * 2);
}

void WorldText::paint(Painter& painter) {
    Matrix matrix = transform().matrix() * Matrix::of({}, {}, {1 / PIXELS_PER_UNIT, 1 / PIXELS_PER_UNIT, 1});
    look.paint(painter, matrix, Rect::around({}, box), sharedMaterial().get());
}

}
