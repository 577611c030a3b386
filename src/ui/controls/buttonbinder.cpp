/*
 * Turns clicks, submits and presses into calls of the callbacks that the element has set. A press
 * and its release also go to a companion, which exists only on mobile: the press starts its clock
 * and enables it, its frames wait for the press to become long, and the release stops it. When the
 * press was long, the release takes the click away from the event, so it has to come before the
 * click.
 */
#include "ui/controls/buttonbinder.h"

#include "runtime/canvas/controls/selection.h"

namespace Tavik {

void ViewButtonBinder::fields(FieldList& f) {
    ViewSelectableBinder::fields(f);
    f("selectOnLeftClick", selectOnLeftClick)("useDoubleClick", useDoubleClick);
}

void ViewButtonBinder::onStarted() {
    ViewSelectableBinder::onStarted();
    // Elsewhere `mobileSupport` is not added here, which is why the pointer methods test it.
    if (!runtime::Gestures::isMobile || !isAlive()) return;
    takeOwn(mobileSupport);
    if (!mobileSupport) mobileSupport = object().add<ViewButtonMobileSupport>();
    mobileSupport->setEnabled(false);
    mobileSupport->setScope(myScope);
}

void ViewButtonBinder::onPointerClicked(const PointerEvent& event) {
    if (!isInteractable()) return;
    if (event.button == PointerButton::Right) call("rightClickCallback");
    if (event.button != PointerButton::Left) return;
    // The callback is picked before the select and called after it, so the logic finds the button
    // already selected.
    auto clicked = command(useDoubleClick && event.clicks == 2 ? "doubleClickCallback" : "leftClickCallback");
    if (selectOnLeftClick) mySelectable->select();
    if (clicked) clicked(*this);
}

void ViewButtonBinder::onSubmitted() {
    if (command("submitCallback") || !runtime::Selection::isByKeys()) return call("submitCallback");
    PointerEvent tap;
    tap.clicks = 1;
    // These calls are virtual, so each kind of button reacts in its own way:
    // ViewPointerDownBinder, for one, clicks at the press and ignores the click.
    onPointerPressed(tap);
    onPointerReleased(tap);
    onPointerClicked(tap);
}

void ViewButtonBinder::onPointerPressed(const PointerEvent&) {
    if (mobileSupport) mobileSupport->onPointerPressed();
}

void ViewButtonBinder::onPointerReleased(const PointerEvent& event) {
    if (mobileSupport) mobileSupport->onPointerReleased(event);
}

// ---- the companion

void ViewButtonMobileSupport::onPointerPressed() {
    _pointerDownTime = Time::time();
    setEnabled(true);
}

void ViewButtonMobileSupport::onFrame() {
    if (!isLongPress()) return;
    setEnabled(false);
    report(true);
}

void ViewButtonMobileSupport::onPointerReleased(const PointerEvent& event) {
    // This has to be asked before the time is reset. Pressed at 5.0 and released at 6.2, the press
    // lasted 1.2 s, more than LONG_PRESS, and is no click.
    if (isLongPress()) event.eligibleForClick = false;
    _pointerDownTime = INFINITY;
    setEnabled(false);
    // A short press is told false too, with no true before it.
    report(false);
}

// A button that is hidden under the finger never hears of the release.
void ViewButtonMobileSupport::onDeactivated() {
    if (enabled()) _pointerDownTime = INFINITY;
}

void ViewButtonMobileSupport::report(bool isHeld) {
    if (!_scope) return;
    if (auto hover = OnElementCallbackExtension::getCommand<bool>(*_scope, "longPressHoverCallback"))
        hover(*this, isHeld);
}

}
