/*
 * Paints a box as up to four bars around a hole that is worked out anew from its target at each
 * call.
 */
#include "runtime/canvas/cutoutmask.h"

namespace runtime {

void CutoutMask::fields(FieldList& f) {
    Graphic::fields(f);
    f("fitTarget", fitTarget)("holeMargin", holeMargin);
}

Rect CutoutMask::hole() const {
    if (!fitTarget) return {};
    Rect target = worldRect(*fitTarget);
    // The margin counts on both sides: a target 100 wide with a margin of 5 gives a hole 110 wide.
    return Rect::around(target.center(), target.size() + Vec2{2, 2} * holeMargin);
}

void CutoutMask::paint(Painter& painter, const CanvasLook& look) {
    Rect all = worldRect(rectTransform()), open = hole().common(all);
    // An empty hole in the corner leaves the second bar to cover the whole box.
    if (open.width <= 0 || open.height <= 0) open = {all.x, all.y, 0, 0};
    const Rect bars[] = {Rect::between(all.min(), {all.max().x, open.y}),
                         Rect::between({all.x, open.max().y}, all.max()),
                         Rect::between({all.x, open.y}, {open.x, open.max().y}),
                         Rect::between({open.max().x, open.y}, {all.max().x, open.max().y})};
    for (const Rect& bar : bars)
        if (bar.width > 0 && bar.height > 0) painter.box(bar, inkFor(look));
}

}
