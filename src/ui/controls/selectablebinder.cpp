/*
 * Passes values from the element to a control and calls the element back on hover and swipe.
 * monitorProperties ties the incoming values to setters, as far as the flags allow; the swipe part
 * compares where a drag began and ended.
 */
#include "ui/controls/selectablebinder.h"

namespace Tavik {

void ViewSelectableBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("mySelectable", mySelectable)("canSelectElement", canSelectElement);
    f("canChangeInteractable", canChangeInteractable)("selectOnHover", selectOnHover);
}

void ViewSelectableBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (!mySelectable) return;
    if (canSelectElement) monitor("selectElement", &ViewSelectableBinder::selectElement);
    if (canChangeInteractable) monitor("interactable", &ViewSelectableBinder::changeInteractable);
}

void ViewSelectableBinder::selectElement(bool value) {
    if (value && isThere(mySelectable, "Selectable")) mySelectable->select();
}

void ViewSelectableBinder::changeInteractable(bool value) {
    if (isThere(mySelectable, "Selectable")) mySelectable->interactable = value;
}

void ViewSelectableBinder::onPointerEntered(const PointerEvent&) {
    // Only selecting asks for an interactable control; the hover call goes out in either case.
    if (selectOnHover && isInteractable()) mySelectable->select();
    call("hoverCallback", true);
}

// ---- swipes

void ViewSwipeBinder::fields(FieldList& f) {
    ViewSelectableBinder::fields(f);
    f("canDragVertical", canDragVertical)("canDragHorizontal", canDragHorizontal);
    f("swipeThreshold", swipeThreshold);
}

static bool passes(float way, float threshold) {
    // The sign of the threshold gives the direction: at -50 a way of -60 passes, 60 does not.
    return (threshold > 0 && way >= threshold) || (threshold < 0 && way <= threshold);
}

void ViewSwipeBinder::onDragEnded(const PointerEvent& event) {
    // Only start and end count: 80 out and 70 back is a way of 10.
    Vec2 way = event.at - _beginPos;
    if ((canDragHorizontal && passes(way.x, swipeThreshold.x)) ||
        (canDragVertical && passes(way.y, swipeThreshold.y)))
        call("dragClickCallBack");
}

}
