/*
 * Boils pointer, selection and interactable input down to one state and reports its changes to the
 * subclass. Most inputs set a flag through update, which works the state out anew; setCurrent
 * passes on only a real change. Flags that change before the start or while inactive have to wait
 * for the start or the next activation.
 */
#include "ui/controls/triggers/eventtrigger.h"

#include "runtime/canvas/controls/selectable.h"
#include "runtime/canvas/controls/selection.h"

namespace Tavik {

void ViewEventTriggerBase::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("monitorInteractable", monitorInteractable)("selectType", selectType);
}

// ---- the state

TriggerState ViewEventTriggerBase::derivedState() const {
    // The order is the priority. With Binder, selected beats disabled; with EventSystem, a
    // selected control that is not interactable is Disabled.
    if (selectType == SelectType::Binder && _isSelected) return State::Selected;
    if (!_isInteractable) return State::Disabled;
    if (_isSelected) return State::Selected;
    if (_isPressed) return State::Pressed;
    return _isHighlighting ? State::Highlighted : State::Normal;
}

// Before its start it does not know whether it is interactable, and would tell Disabled to everybody.
void ViewEventTriggerBase::updateState() {
    if (isActive() && _hasStarted) setCurrent(derivedState());
}

void ViewEventTriggerBase::setCurrent(State state) {
    if (state == _current) return;
    triggerState(state);
    _current = state;
}

void ViewEventTriggerBase::update(bool& flag, bool value) {
    flag = value;
    updateState();
}

// ---- its life

void ViewEventTriggerBase::onStarted() {
    auto control = object().get<runtime::Selectable>();
    _isInteractable = !control || control->interactable;
    ViewBinder::onStarted();
    // Set directly, so that starting as Normal or Disabled tells nobody. Raising _hasStarted then
    // reports only what differs, such as Selected.
    _current = _isInteractable ? State::Normal : State::Disabled;
    update(_hasStarted, true);
}

void ViewEventTriggerBase::monitorProperties() {
    ViewBinder::monitorProperties();
    if (monitorInteractable) monitor("interactable", &ViewEventTriggerBase::onInteractableChange);
    if (selectType == SelectType::Binder) monitor("selectElement", &ViewEventTriggerBase::onSelectChange);
}

void ViewEventTriggerBase::onActivated() {
    // The canvas may have moved its selection while this was inactive, so it is asked again.
    if (selectType == SelectType::EventSystem)
        _isSelected = runtime::Selection::selected().orNull() == &object();
    updateState();
}

void ViewEventTriggerBase::onDeactivated() {
    if (selectType == SelectType::EventSystem) _isSelected = false;
    // The flags go without a report; _current keeps the old state until activation works it out
    // anew.
    _isPressed = _isHighlighting = false;
}

// ---- input

void ViewEventTriggerBase::onPointerPressed(const PointerEvent& event) {
    if (event.button == runtime::PointerButton::Left) update(_isPressed, true);
}

void ViewEventTriggerBase::onPointerReleased(const PointerEvent& event) {
    if (event.button == runtime::PointerButton::Left) update(_isPressed, false);
}

void ViewEventTriggerBase::onSubmitted() {
    // Goes past setCurrent, so _current stays as it is and a second click is told again.
    if (_isInteractable) triggerState(State::Submitted);
}

void ViewEventTriggerBase::onSelected() {
    if (selectType == SelectType::EventSystem) onSelectChange(true);
}

void ViewEventTriggerBase::onDeselected() {
    if (selectType == SelectType::EventSystem) onSelectChange(false);
}

}
