/*
 * Measures boxes through their matrices, and sizes and places them by anchors, offset and size.
 * Functions that take an axis change that one alone and write the other back as it was.
 */
#include "runtime/canvas/box.h"

namespace runtime {

Rect boundsOf(const Matrix& matrix, const Rect& part) {
    auto& m = matrix.m;
    // Absolute values keep turned sides from cancelling out: a part 4 wide and 2 high, turned by
    // 90 degrees, reaches 2 across and 4 up.
    Vec2 reach{std::abs(m[0][0] * part.width) + std::abs(m[0][1] * part.height),
               std::abs(m[1][0] * part.width) + std::abs(m[1][1] * part.height)};
    return Rect::around(matrix.point(part.center()).xy(), reach);
}

Rect worldRect(const RectTransform& box) { return boundsOf(box.matrix(), box.rect()); }

Rect rectIn(const Transform& space, const RectTransform& box) {
    return boundsOf(space.matrix().inverse() * box.matrix(), box.rect());
}

std::optional<Vec2> pointIn(const RectTransform& box, Vec2 onCanvas) {
    auto& m = box.matrix().m;
    // With a determinant of 0 the matrix has no inverse to bring the point back.
    if (m[0][0] * m[1][1] == m[0][1] * m[1][0]) return {};
    return box.toLocal(onCanvas).xy();
}

void resize(RectTransform& box, Vec2 size) {
    Vec2 more = size - box.size();
    if (more.lengthSquared() < 1e-6f) return;
    box.setSizeDelta(box.sizeDelta() + more);
    // Moves the pivot along with the growth. With pivot 0.5, both anchors at 0 and 10 more in
    // width, the offset grows by 5 and the left edge stays.
    box.setOffset(box.offset() + (box.pivot() - (box.anchorMin() + box.anchorMax()) / 2) * more);
}

void resize(RectTransform& box, Axis axis, float size) {
    Vec2 both = box.size();
    along(both, axis) = size;
    resize(box, both);
}

static Vec2 with(Vec2 v, Axis axis, float value) {
    along(v, axis) = value;
    return v;
}

void span(RectTransform& box, Axis axis, float from, float to) {
    Vec2 min = with(box.anchorMin(), axis, from), max = with(box.anchorMax(), axis, to);
    if (min != box.anchorMin() || max != box.anchorMax()) box.setAnchors(min, max);
}

void placeFromTopLeft(RectTransform& box, Axis axis, float distance, float size, float scale) {
    bool isAcross = axis == Axis::Horizontal;
    float edge = isAcross ? 0 : 1;
    // The offset leads to the pivot, not to the edge. For distance 10, size 100 and pivot 0.5 it
    // is 60 across, or -60 downwards from the top.
    float offset = (isAcross ? distance : -distance) + size * scale * (along(box.pivot(), axis) - edge);
    span(box, axis, edge, edge);
    if (along(box.offset(), axis) != offset) box.setOffset(with(box.offset(), axis, offset));
    if (along(box.sizeDelta(), axis) != size) box.setSizeDelta(with(box.sizeDelta(), axis, size));
}

}
