/*
 * Gathers the size wishes of an object's parts into one answer, and holds the parts that act on
 * such wishes, on a ratio or on the canvas size. The fitting parts change only their own box when
 * they are arranged; those that follow a parent do nothing without one.
 */
#include "runtime/canvas/layout/sizes.h"

#include <climits>

#include "runtime/canvas/canvas.h"

namespace runtime {

static float strongestWish(const SceneObject& object, Axis axis, float LayoutSize::*kind) {
    // Pairs compare by priority first and by wish second. The start value loses to a real wish of
    // higher priority and leaves 0 if there is none.
    std::pair best(INT_MIN, 0.0f);
    object.forEach<CanvasPart>([&](CanvasPart& part) {
        // Each kind is decided by itself. A negative wish counts as none, so a LayoutElement that
        // sets only its preferred width leaves the least width to other parts.
        float wish = part.isActive() ? part.layoutSize(axis).*kind : -1;
        if (wish >= 0) best = std::max(best, {part.layoutPriority(), wish});
    });
    return best.second;
}

LayoutSize layoutSizeOf(const SceneObject& object, Axis axis) {
    float min = strongestWish(object, axis, &LayoutSize::min);
    return {min, std::max(min, strongestWish(object, axis, &LayoutSize::preferred)),
            strongestWish(object, axis, &LayoutSize::flexible)};
}

bool takesPartInLayout(const SceneObject& object) {
    bool takesPart = object.activeSelf() && RectTransform::of(object.transform());
    // A disabled part no longer keeps its object out of the layout.
    if (takesPart)
        object.forEach<CanvasPart>(
            [&](CanvasPart& part) { takesPart &= !(part.enabled() && part.ignoreLayout()); });
    return takesPart;
}

void LayoutElement::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("min", min)("preferred", preferred)("flexible", flexible)("priority", priority)("isIgnored", isIgnored);
}

LayoutSize LayoutElement::layoutSize(Axis axis) const {
    return {along(min, axis), along(preferred, axis), along(flexible, axis)};
}

void ContentSizeFitter::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("fitsWidth", fitsWidth)("fitsHeight", fitsHeight);
}

void ContentSizeFitter::arrange() {
    // Each axis asks for its wishes only when its turn comes, so the second sees the size that the
    // first has set.
    for (Axis axis : BOTH_AXES)
        if (axis == Axis::Horizontal ? fitsWidth : fitsHeight)
            resize(rectTransform(), axis, layoutSizeOf(object(), axis).preferred);
}

static const RectTransform* parentBox(const SceneObject& object) {
    return object.parent() ? RectTransform::of(object.parent()->transform()) : nullptr;
}

void AspectRatioFitter::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("mode", mode)("ratio", ratio);
}

void AspectRatioFitter::arrange() {
    // Written this way round, the test also stops NaN, which would otherwise spread into the
    // sizes.
    if (mode == AspectMode::None || !(ratio > 0) || std::isinf(ratio)) return;
    auto& own = rectTransform();
    if (mode == AspectMode::WidthControlsHeight) return resize(own, Axis::Vertical, own.size().x / ratio);
    if (mode == AspectMode::HeightControlsWidth) return resize(own, Axis::Horizontal, own.size().y * ratio);

    auto* parent = parentBox(object());
    if (!parent) return;
    Vec2 room = parent->size();
    // In a parent of 400 by 300 with a ratio of 2, fitting takes min(400, 600) and gives 400 by
    // 200; enveloping takes the larger and gives 600 by 300.
    float width =
        mode == AspectMode::FitInParent ? std::min(room.x, room.y * ratio) : std::max(room.x, room.y * ratio);
    for (Axis axis : BOTH_AXES) span(own, axis, 0, 1);
    resize(own, {width, width / ratio});
    if (own.offset() != Vec2{}) own.setOffset({});
}

void ScreenWide::arrange() {
    auto* parent = parentBox(object());
    if (!parent) return;
    // The canvas as the parent sees it: 1000 wide under a parent scaled by 0.5 becomes 2000.
    Rect screen = boundsOf(parent->matrix().inverse(), Rect::between({}, Canvas::size()));
    auto& own = rectTransform();
    resize(own, Axis::Horizontal, screen.width);
    float aside = screen.center().x - parent->rect().center().x;
    // Differences as small as rounding errors do not move the box.
    if (std::abs(own.offset().x - aside) > 1e-3f) own.setOffset({aside, own.offset().y});
}

}
