/*
 * Moves the moment at which a button acts, by overriding the pointer methods of ViewButtonBinder.
 * The holding kind clicks at the press and repeats from its frames for as long as `_press` or a
 * held submit lasts. The long press kind times the press in its frames, and then drops the click
 * that follows. The last kind only adds calls for the press and the release, and leaves the click
 * to its base.
 */
#include "ui/controls/buttonkinds.h"

#include "runtime/canvas/controls/selection.h"

namespace Tavik {

// ---- holding

void ViewButtonHoldBinder::fields(FieldList& f) {
    ViewButtonBinder::fields(f);
    f("repeatDelay", repeatDelay);
}

bool ViewButtonHoldBinder::isHolding() const {
    // The flag alone is not enough, since nothing tells the button when the submit key goes up.
    return _press || (_isSubmitDown && runtime::Selection::isSubmitHeld());
}

// Its books are right before it calls, since the logic may hide it.
void ViewButtonHoldBinder::onPointerPressed(const PointerEvent& event) {
    _press = event;
    _lastActionTime = Time::time();
    ViewButtonBinder::onPointerClicked(event);
}

void ViewButtonHoldBinder::onSubmitted() {
    _isSubmitDown = true;
    _lastActionTime = Time::time();
    // Without a "submitCallback" the base may tap instead, which sets `_press` and clears it
    // again; `_isSubmitDown` then keeps the hold going.
    ViewButtonBinder::onSubmitted();
}

void ViewButtonHoldBinder::onDeselected() {
    letGo();
    ViewButtonBinder::onDeselected();
}

void ViewButtonHoldBinder::letGo() {
    _press.reset();
    _isSubmitDown = false;
}

void ViewButtonHoldBinder::onFrame() {
    // Forgets an ended submit, so that a later one held for another control does not start the
    // repeats again.
    if (!isHolding()) return letGo();
    if (Time::time() - _lastActionTime <= repeatDelay) return;
    // The copy is needed because the logic may hide the button, which empties `_press` while the
    // event is still in use. Either call renews `_lastActionTime`: with a delay of 0.3, a press at
    // 2.0 repeats in the first frame after 2.3.
    _press ? onPointerPressed(PointerEvent(*_press)) : onSubmitted();
}

// ---- long presses

void ViewButtonLongPressBinder::fields(FieldList& f) {
    ViewButtonBinder::fields(f);
    f("longPressTime", longPressTime);
}

void ViewButtonLongPressBinder::onPointerPressed(const PointerEvent& event) {
    // A second button or finger during a press changes neither the time nor the button that
    // counts.
    if (std::exchange(isPressing, true)) return;
    pointerDownTime = Time::time();
    pressedButton = event.button;
}

void ViewButtonLongPressBinder::onPointerClicked(const PointerEvent& event) {
    // `pointerDownTime` outlives the callback, so the click after a long press still ends here.
    if (isLongPress()) return;
    isPressing = false;
    ViewButtonBinder::onPointerClicked(event);
}

void ViewButtonLongPressBinder::onPointerReleased(const PointerEvent& event) {
    // One that has become long in this very frame is still to be told.
    if (event.button == pressedButton && !isLongPress()) isPressing = false;
    ViewButtonBinder::onPointerReleased(event);
}

void ViewButtonLongPressBinder::onFrame() {
    if (!isPressing || !isLongPress()) return;
    // Cleared before the calls, so one press is told once.
    isPressing = false;
    if (pressedButton == PointerButton::Left) call("leftLongPressCallback");
    if (pressedButton == PointerButton::Right) call("rightLongPressCallback");
}

// ---- up and down

void ViewButtonUpDownBinder::onPointerPressed(const PointerEvent& event) {
    if (!isInteractable()) return;
    if (event.button == PointerButton::Left) call("leftMouseDownCallback");
    if (event.button == PointerButton::Right) call("rightMouseDownCallback");
}

void ViewButtonUpDownBinder::onPointerReleased(const PointerEvent& event) {
    if (!isInteractable()) return;
    if (event.button == PointerButton::Left) call("leftMouseUpCallback");
    if (event.button == PointerButton::Right) call("rightMouseUpCallback");
}

}
