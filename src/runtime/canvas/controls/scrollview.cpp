/*
 * Moves a content box behind a window by changing its offset, and holds it between its ends.
 * Nothing remembers a scroll position: travel measures it anew from the transforms, and shift
 * applies each move. A drag moves the content at once and gathers its way in _pulled; onLateFrame
 * makes a velocity of that, lets the content glide or spring back once the finger is gone, and
 * then tells listeners. While _isLoose is set for an axis, arrange leaves the content beyond its
 * end, so that the spring has something to pull back.
 */
#include "runtime/canvas/controls/scrollview.h"

#include <algorithm>

#include "runtime/canvas/controls/scrollbar.h"
#include "runtime/time/time.h"

namespace runtime {

constexpr float WHEEL_STEP = 60;  // units
constexpr float NEAR = 0.02f;     // what is less than this comes from rounding
// Of these rates, a second leaves one part in e^rate.
constexpr float SLOWS_DOWN = 3, BRAKES_BEYOND_END = 30, SPRINGS_BACK = 14, FORGETS_SPEED = 30;

void ScrollView::fields(FieldList& f) {
    Clip::fields(f);
    f("content", content)("viewport", viewport)("horizontal", horizontal)("vertical", vertical);
    f("isElastic", isElastic)("inertia", inertia)("scrollSensitivity", scrollSensitivity);
    f("horizontalScrollbar", horizontalScrollbar)("verticalScrollbar", verticalScrollbar);
}

void ScrollView::change(CanvasLook& look) const {
    if (!viewport) Clip::change(look);
}

// ---- where it stands

float ScrollView::Travel::excess() const {
    // The sign is such that shift by this very amount brings the content back to the nearer end.
    float beyond = at - std::clamp(at, least, most);
    return std::abs(beyond) > NEAR ? beyond : 0;
}

// The content as it lies in the view. The way leads through the objects between the two and not through the
// canvas, so that it also holds while a popup grows from nothing.
static Rect contentIn(const RectTransform& view, const RectTransform& content) {
    Matrix matrix;
    for (auto* o = &content.object(); o && o != &view.object(); o = o->parent()) {
        const Transform& step = o->transform();
        // Each parent's step is multiplied from the left, as the walk goes from the content
        // outwards.
        matrix = Matrix::of(step.localPosition(), step.localRotation(), step.localScale()) * matrix;
    }
    return boundsOf(matrix, content.rect());
}

ScrollView::Travel ScrollView::travel(Axis axis) const {
    if (!content) return {};
    Rect window = view().rect(), all = contentIn(view(), *content);
    float at = along(window.min() - all.min(), axis), length = along(all.size() - window.size(), axis);
    // In a window of 200, content of 800 may stand from 0, its low end at the window's, to 600,
    // its high end at the window's.
    if (length > NEAR) return {at, 0, length};
    // Smaller content has a single place, given by the middle of its anchors. With a window of
    // 100, content of 60 and anchors at 1, rest is -40: the content begins 40 above the window's
    // low end and touches the top.
    float rest = length * along(content->anchorMin() + content->anchorMax(), axis) / 2;
    return {at, rest, rest};
}

void ScrollView::shift(Axis axis, float distance) {
    if (distance == 0 || !content) return;
    Vec2 offset = content->offset();
    along(offset, axis) += distance;
    content->setOffset(offset);
}

Vec2 ScrollView::normalizedPosition() const {
    Vec2 position{0, 1};
    for (Axis axis : BOTH_AXES) {
        // Not limited to 0 and 1: content pulled beyond an end gives a value outside. Only values
        // within rounding of an end are set to it exactly.
        auto [at, least, most] = travel(axis);
        if (least < most)
            along(position, axis) = std::abs(at) < NEAR ? 0 : std::abs(at - most) < NEAR ? 1 : at / most;
    }
    return position;
}

void ScrollView::setNormalizedPosition(Vec2 position) {
    for (Axis axis : BOTH_AXES)
        if (scrolls(axis)) setNormalizedPosition(axis, along(position, axis));
}

void ScrollView::setNormalizedPosition(Axis axis, float position) {
    if (std::isnan(position)) return;
    auto [at, least, most] = travel(axis);
    // Moving the content up by some distance lowers `at` by as much, hence the old place minus the
    // wanted one.
    shift(axis, at - lerp(least, most, std::clamp(position, 0.0f, 1.0f)));
    along(velocity, axis) = 0;
    recordPosition();
}

void ScrollView::reveal(const RectTransform& box) {
    constexpr float BESIDE = 60;
    Rect window = view().rect(), wanted = contentIn(view(), box);
    for (Axis axis : BOTH_AXES) {
        if (!scrolls(axis)) continue;
        // With a window from 0 to 500 and a box from 480 to 560, the second term gives -120, and
        // the box then ends at 440, 60 short of the edge. If the box is too large for both
        // margins, the two terms work against each other.
        shift(axis, std::max(along(window.min() - wanted.min(), axis) + BESIDE, 0.0f) +
                        std::min(along(window.max() - wanted.max(), axis) - BESIDE, 0.0f));
        settle(axis);
    }
    velocity = {};
}

Scrollbar* ScrollView::barOf(Axis axis) const {
    return (axis == Axis::Horizontal ? horizontalScrollbar : verticalScrollbar).orNull();
}

void ScrollView::recordPosition() {
    if (!content) return;
    Rect now = contentIn(view(), *content);
    // Compares the whole rectangle, so a change of size is told as well, and so is the first
    // measurement.
    if (std::exchange(_told, now) != now) changed.fire(normalizedPosition());
}

// ---- fingers and the wheel

void ScrollView::onDragStarted(const PointerEvent& event) {
    if (event.used) return;
    _finger = event.pointer;
    // Starts from where the finger was before this event, so that the way which began the drag is
    // not lost.
    _fingerAt = event.at - event.moved;
    for (Axis axis : BOTH_AXES) _isLoose[int(axis)] = scrolls(axis);
}

void ScrollView::onDragged(const PointerEvent& event) {
    if (event.used || _finger != event.pointer) return;
    // Both points are converted with the view as it stands now, which gives the way in the view's
    // own units.
    Vec2 way = (view().toLocal(event.at) - view().toLocal(std::exchange(_fingerAt, event.at))).xy();
    for (Axis axis : BOTH_AXES) {
        Travel before = travel(axis);
        if (!scrolls(axis) || before.least == before.most) continue;
        shift(axis, along(way, axis));
        // The full way of the finger counts for the speed, even where the content follows only in
        // part.
        along(_pulled, axis) += along(way, axis);

        // Of the way beyond an end it follows less and less.
        float gained = travel(axis).excess() - before.excess();
        // The way back towards the content is followed in full; only the way outwards is
        // shortened.
        bool isOutwards = std::abs(travel(axis).excess()) > std::abs(before.excess());
        float room = std::max(along(view().size(), axis), 1.0f);
        // In a view of 500, a pull of 10 from the very end moves the content 4. Once it is 50
        // beyond, it follows by 0.2, and from 100 on not at all. Without isElastic the whole
        // excess is taken back.
        float follows = isElastic ? std::max(0.4f - 2 * std::abs(before.excess()) / room, 0.0f) : 0;
        if (isOutwards) shift(axis, gained * (1 - follows));
    }
}

void ScrollView::onDragEnded(const PointerEvent& event) {
    if (!event.used && _finger == event.pointer) _finger.reset();
}

void ScrollView::onScrolled(const PointerEvent& event) {
    // A plain wheel serves whichever axis there is.
    Vec2 turn = vertical ? Vec2{-event.moved.x, -event.moved.y} : Vec2{event.moved.y - event.moved.x, 0};
    for (Axis axis : BOTH_AXES) {
        if (!scrolls(axis)) continue;
        shift(axis, along(turn, axis) * WHEEL_STEP * scrollSensitivity);
        // The wheel stops hard at an end, elastic or not.
        settle(axis);
    }
    velocity = {};
}

// ---- the frame

void ScrollView::onStarted() {
    for (Axis axis : BOTH_AXES)
        if (auto* bar = barOf(axis))
            listening += bar->changed.listen([this, axis](float at) { setNormalizedPosition(axis, at); });
}

void ScrollView::onDeactivated() {
    _finger.reset();
    _isLoose[0] = _isLoose[1] = false;
    velocity = _pulled = {};
}

void ScrollView::glide(Axis axis, float seconds) {
    constexpr float AT_REST = 5, AT_END = 0.5f;  // units a second; units
    float& speed = along(velocity, axis);
    // Without inertia the speed is dropped, but the spring below still works.
    if (!inertia) speed = 0;
    shift(axis, speed * seconds);

    float beyond = travel(axis).excess();
    // Only content that a finger has loosened springs back; otherwise the excess is removed at
    // once, for example when a velocity set by code runs into an end.
    bool springs = isElastic && _isLoose[int(axis)] && std::abs(beyond) > AT_END;
    // The exponential makes the movement independent of the frame rate. At 60 frames a second, a
    // frame takes back about a fifth of what is left.
    shift(axis, springs ? beyond * (1 - std::exp(-SPRINGS_BACK * seconds)) : beyond);
    speed *= std::exp(-(springs ? BRAKES_BEYOND_END : SLOWS_DOWN) * seconds);
    if (std::abs(speed) < AT_REST || (beyond != 0 && !springs)) speed = 0;
    if (speed == 0 && !springs) _isLoose[int(axis)] = false;
}

void ScrollView::onLateFrame() {
    float seconds = Time::unscaledDeltaTime();
    // The speed is a division by this time, so a frame without duration is left out.
    if (!content || !(seconds > 0)) return;
    // A drag that ended within this frame still has its way in _pulled. A finger that rests adds
    // zero, and the speed fades before it lets go.
    if (isDragged() || _pulled != Vec2{})
        velocity = lerp(std::exchange(_pulled, {}) / seconds, velocity, std::exp(-FORGETS_SPEED * seconds));
    for (Axis axis : BOTH_AXES)
        if (scrolls(axis) && !isDragged()) glide(axis, seconds);
    recordPosition();
}

void ScrollView::arrange() {
    for (Axis axis : BOTH_AXES) {
        // Must come before the bar is shown, which reads the settled position.
        if (scrolls(axis) && !_isLoose[int(axis)]) settle(axis);
        if (auto* bar = barOf(axis)) {
            float window = along(view().size(), axis), length = std::max(travel(axis).most, 0.0f);
            // A window of 200 on content of 800 gives 0.25; content that fits gives 1, at which
            // the bar hides.
            bar->show(along(normalizedPosition(), axis), length > 0 ? window / (window + length) : 1);
        }
    }
}

}
