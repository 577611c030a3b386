/*
 * Flips a stored state on a left click or a submit, and passes each real change on to the objects
 * it shows and then to the listeners.
 */
#include "runtime/canvas/controls/toggle.h"

namespace runtime {

void Toggle::fields(FieldList& f) {
    Selectable::fields(f);
    f("isOn", _isOn)("whileOn", whileOn)("whileOff", whileOff);
}

void Toggle::setOn(bool value) {
    // Setting the state that it already has ends here, so nobody is told twice.
    if (std::exchange(_isOn, value) == value) return;
    arrange();
    changed.fire(value);
}

void Toggle::arrange() {
    if (whileOn && whileOn->activeSelf() != _isOn) whileOn->setActive(_isOn);
    if (whileOff && whileOff->activeSelf() == _isOn) whileOff->setActive(!_isOn);
}

void Toggle::onPointerClicked(const PointerEvent& event) {
    if (event.button == PointerButton::Left) onSubmitted();
}

void Toggle::onSubmitted() {
    if (isUsable()) setOn(!_isOn);
}

}
