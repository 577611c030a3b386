#pragma once
// Lies exactly on the hole of a mask, so that a rim or an arrow can be put around that.
#include "runtime/canvas/cutoutmask.h"
#include "runtime/names.h"

namespace Tavik {

class HoleFollower : public runtime::CanvasPart {
public:
    Ref<runtime::CutoutMask> mask;
    void fields(FieldList& f) {
        CanvasPart::fields(f);
        f("mask", mask);
    }

    void arrange() override {
        Rect hole = mask->hole();
        if (rectTransform().size() != hole.size()) rectTransform().setSize(hole.size());
        if (transform().at() != hole.center()) transform().setAt(hole.center());
    }
    void change(runtime::CanvasLook& look) const override { look.isHidden |= !mask->fitTarget; }
};

}
