/*
 * Shifts the box of a label to the left on each frame, and puts it at the parent's width once the
 * text is wholly past the edge.
 */
#include "ui/text/effects/textscroll.h"

#include "runtime/time/time.h"

namespace Tavik {

void TextScrollBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("speed", speed);
}

void TextScrollBinder::onCreated() {
    takeOwn(_label);
    if (!_label) setEnabled(false);
}

void TextScrollBinder::resetText() {
    // With the pivot at the left, offset.x places the left edge of the box, which onFrame compares
    // with the text's width.
    if (_label) rectTransform().setPivot({0, rectTransform().pivot().y});
}

void TextScrollBinder::onFrame() {
    Vec2 offset = rectTransform().offset();
    offset.x -= Time::deltaTime() * speed;
    if (offset.x < -_label->preferredWidth()) offset.x = object().parent()->rectTransform().size().x;
    rectTransform().setOffset(offset);
}

}
