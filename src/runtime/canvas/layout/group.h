#pragma once
// The base of the parts that place the boxes below them: rows and columns (stack.h), grids (grid.h). They
// count only children that take part (sizes.h).
//
// A group's own box gets as long as its children need, unless `fitsWidth` or `fitsHeight` say otherwise. So
// what stands in the middle of its parent stays there, whatever it holds.
#include "runtime/canvas/layout/sizes.h"

namespace runtime {

NAMED_ENUM(Alignment, int, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight,
           LowerLeft, LowerCenter, LowerRight);

class LayoutGroup : public CanvasPart {
public:
    void fields(FieldList& f);
    Insets padding;
    Alignment alignment = Alignment::UpperLeft;  // of the children, where there is room to spare
    bool fitsWidth = false, fitsHeight = false;

    // The steps of `arrange`. Heights come last, since a text that wraps knows its own only then.
    virtual void calculateHorizontalLayoutInput() { measure(Axis::Horizontal); }
    virtual void applyHorizontalLayout() { place(Axis::Horizontal); }
    virtual void calculateVerticalLayoutInput() { measure(Axis::Vertical); }
    virtual void applyVerticalLayout() { place(Axis::Vertical); }

    void arrange() override;
    LayoutSize layoutSize(Axis axis) const override { return _wishes[int(axis)]; }

protected:
    virtual LayoutSize wishesOfChildren(Axis axis) const = 0;  // without the padding
    virtual void place(Axis axis) = 0;
    void measure(Axis axis);

    const std::vector<Ref<RectTransform>>& children() const { return _children; }
    float alignmentOn(Axis axis) const;  // 0 left or at the top, 1 right or at the bottom
    float innerSize(Axis axis) const { return along(box().size() - padding.total(), axis); }
    // Where something so long begins, from the left or the top.
    float startOffset(Axis axis, float length) const;
    // A child that gets another size by this is arranged once more.
    static void placeChild(RectTransform& child, Axis axis, float distance, float size, float scale = 1);

private:
    std::vector<Ref<RectTransform>> _children;
    LayoutSize _wishes[2];
};

}
