#pragma once
// Veils its box but for a hole that follows another box, wherever that stands. Pointers get through the
// hole and nowhere else: a tutorial aims it at the button that is to be pressed.
#include "runtime/canvas/gestures.h"
#include "runtime/canvas/part.h"

namespace runtime {

class CutoutMask : public Graphic, public PointerHandler {
public:
    void fields(FieldList& f);
    Ref<RectTransform> fitTarget;  // none: there is no hole
    float holeMargin = 0;          // how much further the hole reaches, to each side

    Rect hole() const;  // on the canvas; without a size where there is none

    int gestures() const override { return PRESS | CLICK; }
    bool letsThrough(Vec2 at) const override { return !raycastTarget || hole().contains(at); }
    void paint(Painter& painter, const CanvasLook& look) override;
};

}
