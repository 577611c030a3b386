/*
 * Gives the layout a minimum height that moves between two bounds as the player drags a scroll
 * view. Each frame, onFrame reads the pointer and the scroll position. followDrag then changes the
 * height along with the drag or, with autoSetMinHeight, starts a glide to one bound, which later
 * frames carry on. Changes go through setDirty, after which arrange puts the list back at its top.
 */
#include "ui/fitting/growableheight.h"

#include <algorithm>
#include "runtime/time/time.h"

#include "runtime/input/input.h"
#include "ui/lists/window/windowlist.h"

namespace Tavik {

using runtime::Axis, runtime::Input, runtime::PointerButton, runtime::PointerEvent;

void ViewGrowableMinHeightController::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("scrollRect", scrollRect)("minMinHeight", minMinHeight)("maxMinHeight", maxMinHeight);
    f("autoSetMinHeight", autoSetMinHeight)("setMinHeightDuration", setMinHeightDuration);
}

void ViewGrowableMinHeightController::onActivated() {
    _dragStart.reset();
    _glideStart.reset();
    _minHeight = _nextMinHeight = maxMinHeight;
    if (scrollRect) {
        holdAtTop();
        _binders = scrollRect->content->object().getAllInChildren<UI::Binder::ViewInfiniteListBinderBase>();
    }
    _isDirty = true;
}

// ---- the height

void ViewGrowableMinHeightController::setMinHeight(float height) {
    constexpr float UNNOTICED = 0.1f;
    bool isWithinBounds = height >= minMinHeight && height <= maxMinHeight;
    // Tiny changes are dropped only within the bounds; a height outside them is still clamped, so
    // the bound itself is reached exactly.
    if (isWithinBounds && std::abs(_minHeight - height) <= UNNOTICED) return;

    // In automatic mode a height within the bounds only gives the direction. With bounds of 100
    // and 300 and a height of 200, asking for 210 glides to 300.
    if (!isWithinBounds || !autoSetMinHeight)
        _minHeight = _nextMinHeight = std::clamp(height, minMinHeight, maxMinHeight);
    else if (!_glideStart)
        glideTo(height > _minHeight ? maxMinHeight : minMinHeight);
    // While a glide runs, glide() marks the layout itself.
    if (!_glideStart) setDirty();
}

void ViewGrowableMinHeightController::glideTo(float height) {
    _nextMinHeight = height;
    // A start time also means that a glide is running; the other methods test for it.
    _glideStart = Time::time();
}

// Each frame takes a growing part of the way that is left.
void ViewGrowableMinHeightController::glide() {
    auto seconds = float(Time::time() - *_glideStart);
    if (seconds <= 0) return;  // asked for in this very frame
    // With 200 left and a duration of 0.5 seconds, a frame 0.1 seconds after the start moves 40.
    // Once the duration is over, the whole rest is taken, which also avoids dividing by a duration
    // of 0.
    float step =
        (_nextMinHeight - _minHeight) * (seconds < setMinHeightDuration ? seconds / setMinHeightDuration : 1);
    if (std::abs(step) > 1) {
        _minHeight += step;
    } else {
        // Lands on the exact bound, because onFrame compares the height with maxMinHeight for
        // equality.
        _minHeight = _nextMinHeight;
        _glideStart.reset();
    }
    holdAtTop();
    setDirty();
}

// ---- the layout

void ViewGrowableMinHeightController::setDirty() {
    if (!isActive()) return;
    for (auto& binder : _binders) {
        if (binder)
            binder->applyVerticalLayout();
        else
            LogUtil::logError("Missing Binder in array!");
    }
    _isDirty = true;
}

runtime::LayoutSize ViewGrowableMinHeightController::layoutSize(Axis axis) const {
    return {axis == Axis::Vertical ? _minHeight : 0, 0, 0};
}

void ViewGrowableMinHeightController::arrange() {
    // Only a pass that follows setDirty moves the list; otherwise each layout pass would throw the
    // player back to the top.
    if (!std::exchange(_isDirty, false)) return;
    if (!scrollRect) return LogUtil::logError("The scroll view is missing at " + object().path());
    holdAtTop();
}

void ViewGrowableMinHeightController::holdAtTop() {
    scrollRect->setNormalizedPosition(Axis::Vertical, 1);
    scrollRect->velocity = {};
    // Noted together with the jump, so that the next frame does not take it for scrolling.
    _lastPosition = 1;
}

// ---- the finger

void ViewGrowableMinHeightController::onPointerPressed(const PointerEvent& event) {
    if (event.button != PointerButton::Left || _glideStart) return;
    _dragStart = event.at * runtime::Canvas::pixelsPerUnit();
    if (scrollRect) scrollRect->velocity = {};
}

void ViewGrowableMinHeightController::onPointerReleased(const PointerEvent& event) {
    if (event.button == PointerButton::Left && !_glideStart) _dragStart.reset();
}

// Also of a finger on the list, of which this object hears nothing.
void ViewGrowableMinHeightController::readPointer() {
    auto& pointer = Input::pointer();
    if (pointer.isDown) {
        // Keeps the start that onPointerPressed may already have noted.
        if (!_dragStart) _dragStart = pointer.pressedAt;
        _dragDelta = pointer.position - *_dragStart;
    } else {
        _dragStart.reset();
        _dragDelta = {};
        // Letting go allows the next drag to start a glide again.
        _hasChangedInThisDrag = false;
    }
}

void ViewGrowableMinHeightController::onFrame() {
    if (!scrollRect) return;
    // Positive when the list has moved towards its end, as position 1 is the top.
    float position = scrollPosition(), moved = _lastPosition - position;
    readPointer();
    // Fully grown with content shorter than the view, there is nothing to scroll and so no reason
    // to collapse. The pointer is read before this, to keep the drag up to date.
    if (_minHeight == maxMinHeight && scrollRect->content->size().y < scrollRect->view().size().y) return;
    if (_glideStart) return glide();
    if (autoSetMinHeight && (_hasChangedInThisDrag || moved == 0)) return;
    followDrag(position, moved);
    _lastPosition = position;
}

void ViewGrowableMinHeightController::followDrag(float position, float moved) {
    constexpr float STILL = 0.001f;
    // Collapsing may begin anywhere in the list, expanding only at its top or when pulled beyond
    // it.
    bool collapses = position <= 1 && _dragDelta.y > STILL && _minHeight > minMinHeight;
    bool expands = position >= 1 && _dragDelta.y < -STILL && _minHeight < maxMinHeight;
    if (!collapses && !expands) return;

    scrollRect->velocity = {};
    if (autoSetMinHeight) {
        glideTo(collapses ? minMinHeight : maxMinHeight);
        _hasChangedInThisDrag = true;
        return;
    }
    float view = scrollRect->view().size().y, content = scrollRect->content->size().y;
    // Collapsing at position 0.9 with a view of 500 takes off 50. Expanding from 1 to 1.1 with
    // 1000 of hidden content makes moved -0.1, which adds 100.
    setMinHeight(_minHeight - (collapses ? (1 - position) * view : moved * (content - view)));
}

}
