/*
 * Lets the element's logic move, lock and zoom a scroll view. Positions go through scrollTo(),
 * which settles the layout first, and the locks are written straight to the view. The zooming
 * binder does all this too, then looks whether its view can zoom; if so, it monitors the extra
 * properties and reports the scale back through a signal, which it must let go of itself.
 */
#include "ui/controls/scrolling/binders.h"

#include "ui/controls/scrolling/pinchablescrollrect.h"

namespace Tavik {

void ViewScrollRectBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myScrollRect", myScrollRect);
    f("canChangeHorizontalPosition", canChangeHorizontalPosition);
    f("canChangeVerticalPosition", canChangeVerticalPosition);
    f("canChangeHorizontalScroll", canChangeHorizontalScroll);
    f("canChangeVerticalScroll", canChangeVerticalScroll);
}

void ViewScrollRectBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // The two position methods are virtual, so the override of a derived binder is the one that
    // runs.
    if (canChangeHorizontalPosition) monitor("posX", &ViewScrollRectBinder::changeHorizontalPosition);
    if (canChangeVerticalPosition) monitor("posY", &ViewScrollRectBinder::changeVerticalPosition);
    if (canChangeHorizontalScroll)
        monitor<bool>("scrollHorizontal", [this](bool value) { myScrollRect->horizontal = value; });
    if (canChangeVerticalScroll)
        monitor<bool>("scrollVertical", [this](bool value) { myScrollRect->vertical = value; });
}

// A position of 0 is the left or lower end and 1 the right or upper one, which has a meaning only
// once the content's size is known.
void ViewScrollRectBinder::scrollTo(runtime::Axis axis, float position) {
    runtime::Canvas::arrangeNow(myScrollRect->object());  // the list may have been filled a moment ago
    myScrollRect->setNormalizedPosition(axis, position);
}

// ---- zooming

void ViewPinchableScrollRectBinder::fields(FieldList& f) {
    ViewScrollRectBinder::fields(f);
    f("canSetScale", canSetScale)("canReset", canReset)("canChangePinchable", canChangePinchable);
}

void ViewPinchableScrollRectBinder::monitorProperties() {
    ViewScrollRectBinder::monitorProperties();
    // The cast gives null for a plain scroll view as well as for none.
    Ref<PinchableScrollRect> view = dynamic_cast<PinchableScrollRect*>(myScrollRect.orNull());
    if (!view) return;
    if (canSetScale) monitor<float>("scale", [view](float part) { view->SetNormalizedScale(part); });
    // Only true resets; going back to false does nothing, but is needed before the next true can
    // count as a change.
    if (canReset)
        monitor<bool>("scrollReset", [view](bool resets) {
            if (resets) view->ResetContent();
        });
    // This switches the whole scroll view component, not just its pinching.
    if (canChangePinchable) monitor<bool>("pinchable", [view](bool value) { view->setEnabled(value); });
    _scaling = view->onScaleChanged.listen([this, view](Vec3 scale) {
        call("scaleCallback", Scales{scale, view->lowerScale, view->upperScale});
    });
}

void ViewPinchableScrollRectBinder::unMonitorAllProperties() {
    ViewScrollRectBinder::unMonitorAllProperties();
    // The signal belongs to the view and is no monitored property, so the base does not end it.
    _scaling.unregister();
}

}
