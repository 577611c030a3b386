/*
 * Times a press in real seconds and calls the long press callback from the frame in which the wait
 * runs out. Drags can restart that wait, and the release decides whether the click after it still
 * counts as long.
 */
#include "ui/controls/draggablelongpress.h"

namespace Tavik {

void ViewDraggableLongPressBinder::fields(FieldList& f) {
    ViewButtonBinder::fields(f);
    f("longPressTime", longPressTime)("dragThreshold", dragThreshold);
}

void ViewDraggableLongPressBinder::onPointerPressed(const PointerEvent& event) {
    if (std::exchange(_isPressing, true)) return;
    _pointerDownTime = Time::unscaledTime();
    _pressedButton = event.button;
}

void ViewDraggableLongPressBinder::onDragged(const PointerEvent& event) {
    // Only the length of a single move counts, not the whole way. With the defaults, a move of 12
    // units at 0.8 s puts the long press off to 1.8 s, while many moves of 5 do not delay it.
    if (_isPressing && event.moved.length() > dragThreshold) _pointerDownTime = Time::unscaledTime();
}

void ViewDraggableLongPressBinder::onFrame() {
    if (!_isPressing || !isLongPress()) return;
    _isPressing = false;
    if (_pressedButton == PointerButton::Left) call("leftLongPressCallback");
    if (_pressedButton == PointerButton::Right) call("rightLongPressCallback");
}

void ViewDraggableLongPressBinder::onPointerReleased(const PointerEvent& event) {
    // After a long press has been told, the old time stays, and the click that follows is dropped
    // by it. Otherwise INFINITY makes isLongPress() false, and the click goes through.
    if (std::exchange(_isPressing, false)) _pointerDownTime = INFINITY;
    ViewButtonBinder::onPointerReleased(event);
}

void ViewDraggableLongPressBinder::onPointerClicked(const PointerEvent& event) {
    if (!isLongPress()) ViewButtonBinder::onPointerClicked(event);
}

}
