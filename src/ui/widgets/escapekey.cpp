/*
 * Turns a cancel press into a click at the middle of its object's box, provided that a click there
 * would reach this very object.
 */
#include "ui/widgets/escapekey.h"

#include "runtime/canvas/box.h"
#include "runtime/canvas/gestures.h"
#include "runtime/canvas/selection.h"
#include "runtime/time.h"

namespace Tavik {

void EscapeKey::onFrame() {
    using namespace runtime;
    static int lastFrame = -1;  // the popup below is uncovered at once, and must not take the same press
    if (!Selection::wasCancelPressed() || Time::frameCount() == lastFrame) return;

    PointerEvent tap;
    tap.at = tap.pressedAt = worldRect(object().useRect()).center();
    tap.clicks = 1;
    if (Gestures::objectFor(PointerHandler::CLICK, Gestures::objectAt(tap.at)).orNull() != &object()) return;
    // Noted before the handlers run, and shared by all of these keys, so one frame gives one click
    // at most.
    lastFrame = Time::frameCount();
    PointerHandler::tellAll(object(), [&](PointerHandler& handler) { handler.onPointerClicked(tap); });
}

}
