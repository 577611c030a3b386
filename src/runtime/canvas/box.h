#pragma once
// What is often done with the box of an object on a canvas. All canvases share one space, whose origin is
// the lower left corner of the screen; it is the "world" of their transforms.
//
// What stands as it should is left alone, since a box that moves takes all below it along.
#include "basics/enums.h"
#include "runtime/transform.h"

namespace runtime {

NAMED_ENUM(Axis, int, Horizontal, Vertical);
constexpr Axis BOTH_AXES[] = {Axis::Horizontal, Axis::Vertical};

inline float& along(Vec2& v, Axis axis) { return axis == Axis::Horizontal ? v.x : v.y; }
inline float along(const Vec2& v, Axis axis) { return axis == Axis::Horizontal ? v.x : v.y; }

// How far something stays away from the edges of its box; below 0, how far it reaches beyond them.
struct Insets {
    static constexpr bool AS_LIST = true;
    float left = 0, top = 0, right = 0, bottom = 0;
    void fields(FieldList& f) { f("left", left)("top", top)("right", right)("bottom", bottom); }

    Vec2 start() const { return {left, top}; }
    Vec2 total() const { return {left + right, top + bottom}; }
    Rect within(const Rect& r) const {
        return {r.x + left, r.y + bottom, r.width - left - right, r.height - top - bottom};
    }
};

// The smallest upright rectangle around a part of a space, as the matrix shows it.
Rect boundsOf(const Matrix& matrix, const Rect& part);
// Where the box lies on the canvas, or in the space of another object.
Rect worldRect(const RectTransform& box);
Rect rectIn(const Transform& space, const RectTransform& box);
// A point of the canvas in the box's own space. None while the box is pressed flat.
std::optional<Vec2> pointIn(const RectTransform& box, Vec2 onCanvas);

// Gives it a size. It grows away from the edge at which it lies; RectTransform::setSize grows around the
// pivot.
void resize(RectTransform& box, Vec2 size);
void resize(RectTransform& box, Axis axis, float size);

// Hangs it from the left or the upper edge of its parent, so far from there and so large. The other axis
// stays. `scale` is the one at which it is drawn.
void placeFromTopLeft(RectTransform& box, Axis axis, float distance, float size, float scale = 1);

// Lets it reach from one part of its parent to another, as the filling of a bar does. The other axis stays.
void span(RectTransform& box, Axis axis, float from, float to);

}
