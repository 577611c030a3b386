#pragma once
// How large an object wants to be, and the parts that make it so.
//
// Each part of an object may have wishes (CanvasPart::layoutSize): a label those of its text, an image those
// of its sprite, a row those of all it holds. The highest priority wins, and among equals the larger wish.
#include "runtime/canvas/part.h"

namespace runtime {

// All wishes of the object together; what nobody has asked for is 0.
LayoutSize layoutSizeOf(const SceneObject& object, Axis axis);
// Whether layouts place it: it is an active box, and none of its parts wants to be left out.
bool takesPartInLayout(const SceneObject& object);

// Wishes that are written in a file.
class LayoutElement : public CanvasPart {
public:
    void fields(FieldList& f);
    Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    int priority = 1;
    bool isIgnored = false;  // as a badge on a row

    LayoutSize layoutSize(Axis axis) const override;
    int layoutPriority() const override { return priority; }
    bool ignoreLayout() const override { return isIgnored; }
};

// Gives its box the size that the parts before it prefer.
class ContentSizeFitter : public CanvasPart {
public:
    void fields(FieldList& f);
    bool fitsWidth = true, fitsHeight = true;
    void arrange() override;
};

NAMED_ENUM(AspectMode, int, None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent);

// Keeps its box in one shape.
class AspectRatioFitter : public CanvasPart {
public:
    void fields(FieldList& f);
    AspectMode mode = AspectMode::None;
    float ratio = 1;  // width by height
    void arrange() override;
};

// Widens a box that is as wide as its parent to the sides of the window, wherever the parent goes. A wide
// window shows the game in its middle; what dims or fills the screen must not end there too.
class ScreenWide : public CanvasPart {
public:
    void arrange() override;
    bool ignoreLayout() const override { return true; }
};

}
