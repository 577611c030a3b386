/*
 * Zooms the content of a scroll view from pinches and the wheel. Both only leave a speed and a
 * centre behind in zoom(); the frame then turns the speed into a step, moves the pivot towards the
 * centre, changes the scale and slows the speed down. New scales pass through
 * SetContentLocalScale(), which keeps the view covered and fires the signal, while a reset puts
 * the recorded scale back directly. A pinch interrupts the scroll drag and hands the remaining
 * finger back to it at the end.
 */
#include "ui/controls/scrolling/pinchablescrollrect.h"

namespace Tavik {

constexpr float Vec3::*PARTS[] = {&Vec3::x, &Vec3::y, &Vec3::z};

void PinchableScrollRect::fields(FieldList& f) {
    ScrollView::fields(f);
    f("resetOnActivation", resetOnActivation)("lockPinchCenter", lockPinchCenter);
    f("lowerScale", lowerScale)("upperScale", upperScale)("pinchSensitivity", pinchSensitivity);
    f("zoomMaxSpeed", zoomMaxSpeed)("zoomDeceleration", zoomDeceleration);
}

void PinchableScrollRect::onStarted() {
    ScrollView::onStarted();
    // Until this is recorded, ResetContent() does nothing, so a reset asked for by onActivated()
    // before the start is made up for in the next line.
    if (content) _start = Start{content->pivot(), content->offset(), content->localScale()};
    if (resetOnActivation) ResetContent();
}

void PinchableScrollRect::onActivated() {
    if (resetOnActivation) ResetContent();
    ResetZoom();
}

void PinchableScrollRect::ResetContent() {
    if (!content || !_start) return;
    content->setPivot(_start->pivot);
    content->setOffset(_start->offset);
    content->setLocalScale(_start->scale);
    onScaleChanged.fire(_start->scale);
}

void PinchableScrollRect::ResetZoom() {
    _zoomVelocity = 0;
    _zoomCenter = {};
}

// ---- fingers and the wheel

// A finger of a pinch as the scroll view is to see it: at rest, and its own again.
static PointerEvent handedBack(PointerEvent finger) {
    finger.used = false;
    finger.moved = {};
    return finger;
}

void PinchableScrollRect::OnPinchStart(const PinchEventData& pinch) {
    if (!isActive()) return;
    ResetZoom();
    // The scroll view's drag has to end here, or it would go on moving the content under the
    // pinch.
    onDragEnded(handedBack(pinch.unchangedPointerData));
    _pinchStart = pinch.midPoint();
}

void PinchableScrollRect::OnPinchZoom(const PinchEventData& pinch) {
    // No test of isActive() is needed, as zoom() makes it. Fingers that part by 20 units give a
    // speed of 0.2 at the default sensitivity.
    zoom(pinch.distanceDelta * pinchSensitivity, lockPinchCenter ? _pinchStart : pinch.midPoint());
}

void PinchableScrollRect::OnPinchEnd(const PinchEventData& pinch) {
    if (!isActive()) return;
    onPotentialDragStarted(pinch.targetPointerData);
    onDragStarted(handedBack(pinch.unchangedPointerData));
}

void PinchableScrollRect::onScrolled(const PointerEvent& event) {
    onPotentialDragStarted(event);
    zoom(event.moved.y * scrollSensitivity, event.at);
}

static bool isAtMost(Vec3 a, Vec3 b) {
    return std::ranges::all_of(PARTS, [&](auto part) { return a.*part <= b.*part; });
}

void PinchableScrollRect::zoom(float speed, Vec2 center) {
    if (!isActive() || !content) return;
    Vec3 scale = content->localScale();
    // At a limit only the way back is open. The limit counts as reached when x, y and z have all
    // reached it, so one axis with room left is enough to go on.
    if ((speed < 0 && isAtMost(scale, lowerScale)) || (speed > 0 && isAtMost(upperScale, scale))) return;
    auto inContent = pointIn(*content, center);
    // When the point cannot be placed in the content, a zoom that is still coasting goes on
    // unchanged.
    if (!inContent) return;
    _isZooming = true;
    _zoomVelocity = speed;
    _zoomCenter = *inContent;
}

// ---- the frame

void PinchableScrollRect::onFrame() {
    constexpr float AT_REST = 0.001f;
    if (std::abs(_zoomVelocity) <= AT_REST) return;
    // The step is limited, not the stored speed. With the defaults, a speed of 0.5 falls to 0.4,
    // 0.32, 0.256 and 0.2048, each a step of 0.2, and only then come smaller steps, from 0.164 on.
    HandleZoom(std::max(-zoomMaxSpeed, std::min(_zoomVelocity, zoomMaxSpeed)));
    _zoomVelocity *= zoomDeceleration;
}

void PinchableScrollRect::onLateFrame() {
    // In a frame with new zoom input the base's late step is left out, and the position is only
    // recorded. Frames that merely coast run it as usual.
    if (std::exchange(_isZooming, false))
        recordPosition();
    else
        ScrollView::onLateFrame();
}

// The pivot goes towards the centre of the zoom, while the content stays where it is.
void PinchableScrollRect::HandleZoom(float step) {
    Vec2 size = content->size(), pivot = content->pivot();
    if (!(size.x > 0 && size.y > 0)) return;
    Vec3 scale = content->localScale(), place = content->localPosition();
    // The centre is used up by the first step, so coasting does not move the pivot further. At a
    // scale of 2, a centre 100 to the side gives a way of 50, and on content 400 wide the pivot
    // moves by 0.125.
    Vec2 way = std::exchange(_zoomCenter, {}) / std::max(scale.x, 1.0f);
    SetContentPivotPosition(pivot + Vec2{way.x / size.x, way.y / size.y});
    // The pivot is read back because an axis may have refused to move. In the same example the
    // place shifts by 0.125 * 400 * 2 = 100, which cancels the pivot's move.
    content->setLocalPosition(place + (content->pivot() - pivot) * size * scale.xy());

    // The step is added to each axis and then held in its range: 1.9 and a step of 0.2 give 2
    // under an upper scale of 2.
    for (auto part : PARTS)
        scale.*part = std::max(lowerScale.*part, std::min(scale.*part + step, upperScale.*part));
    SetContentLocalScale(scale);
}

void PinchableScrollRect::SetContentPivotPosition(Vec2 pivot) {
    // An axis that does not scroll keeps its pivot.
    Vec2 now = content->pivot(), next{horizontal ? pivot.x : now.x, vertical ? pivot.y : now.y};
    if ((next - now).lengthSquared() >= 1e-10f) content->setPivot(next);
}

void PinchableScrollRect::SetContentLocalScale(Vec3 scale) {
    Vec2 size = content->size(), window = view().size();
    Vec3 covering = scale;
    // Content 400 wide in a view of 600 is raised from a scale of 1 to 1.5. Covering the view
    // comes before the limits, so the result may lie above `upperScale`.
    if (size.x > 0 && scale.x * size.x < window.x) covering.x = window.x / size.x;
    if (size.y > 0 && scale.y * size.y < window.y) covering.y = window.y / size.y;
    // A scale that had to be raised means the content can shrink no further, so the coasting ends.
    if (covering != scale) ResetZoom();
    content->setLocalScale(covering);
    onScaleChanged.fire(covering);
}

void PinchableScrollRect::SetNormalizedScale(float part) {
    // Between 1 and 2, a part of 0.25 asks for 1.25, which may still be raised to cover the view.
    SetContentLocalScale(lowerScale + (upperScale - lowerScale) * std::clamp(part, 0.0f, 1.0f));
}

}
