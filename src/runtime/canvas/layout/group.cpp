/*
 * Gathers the children that take part, then measures, fits and places them, first in width and
 * then in height. The wishes are kept with the padding added, for parent layouts and for the
 * placing step to read.
 */
#include "runtime/canvas/layout/group.h"

#include "runtime/canvas/canvas.h"

namespace runtime {

void LayoutGroup::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("padding", padding)("alignment", alignment)("fitsWidth", fitsWidth)("fitsHeight", fitsHeight);
}

void LayoutGroup::arrange() {
    _children.clear();
    for (int i = 0; i < object().childCount(); ++i)
        if (takesPartInLayout(object().child(i))) _children.push_back(object().child(i).rectTransform());

    // Uses the wishes just measured, and must run before placing, which divides up the box's new
    // size.
    auto fit = [&](Axis axis) { resize(rectTransform(), axis, layoutSize(axis).preferred); };
    calculateHorizontalLayoutInput();
    if (fitsWidth) fit(Axis::Horizontal);
    applyHorizontalLayout();
    calculateVerticalLayoutInput();
    if (fitsHeight) fit(Axis::Vertical);
    applyVerticalLayout();
}

void LayoutGroup::measure(Axis axis) {
    LayoutSize inner = wishesOfChildren(axis);
    float around = along(padding.total(), axis);
    _wishes[int(axis)] = {inner.min + around, inner.preferred + around, inner.flexible};
}

float LayoutGroup::alignmentOn(Axis axis) const {
    // The alignments count in rows of three: MiddleRight is 5, which gives 5 % 3 / 2 = 1 across
    // and 5 / 3 / 2 = 0.5 down.
    return float(axis == Axis::Horizontal ? int(alignment) % 3 : int(alignment) / 3) / 2;
}

float LayoutGroup::startOffset(Axis axis, float length) const {
    return along(padding.start(), axis) + (innerSize(axis) - length) * alignmentOn(axis);
}

void LayoutGroup::placeChild(RectTransform& child, Axis axis, float distance, float size, float scale) {
    // Compared before placing, which may change the size.
    bool isResized = along(child.size(), axis) != size;
    placeFromTopLeft(child, axis, distance, size, scale);
    if (isResized) Canvas::arrangeNow(child.object());
}

}
