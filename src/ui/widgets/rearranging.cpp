/*
 * Turns change notices into at most one arranging per frame: a notice only sets a flag or wakes
 * the component, and the frame callback does the work and clears it.
 */
#include "ui/widgets/rearranging.h"

namespace Tavik::UI {

using runtime::Canvas;

void TransformSizeChildUpdate::onChildrenChanged() {
    _delay = true;
    setEnabled(true);
}

void TransformSizeChildUpdate::onLateFrame() {
    // The first late phase after waking only uses up the delay; the next one arranges.
    if (std::exchange(_delay, false)) return;
    Canvas::arrangeNow(object());
    setEnabled(false);
}

void TransformSizeUpdate::onFrame() {
    Canvas::arrangeNow(object());
    // Sleep comes last, so that a resize reported during the arranging does not keep this awake.
    setEnabled(false);
}

// ---- scrolling

void ScrollRectValueLayoutUpdate::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("myScrollRect", myScrollRect)("layout", layout);
}

void ScrollRectValueLayoutUpdate::onCreated() {
    if (!layout) return setEnabled(false);
    if (!myScrollRect) myScrollRect = object().get<runtime::ScrollView>();
}

void ScrollRectValueLayoutUpdate::onActivated() {
    if (myScrollRect) listening += myScrollRect->changed.listen([this](Vec2) { _rebuild = true; });
    _rebuild = true;
}

void ScrollRectValueLayoutUpdate::onLateFrame() {
    if (std::exchange(_rebuild, false) && layout) Canvas::arrangeNow(layout->object());
}

void ScrollRectValueLayoutUpdate::onDeactivated() {
    _rebuild = false;
    listening.unregister();
}

}
