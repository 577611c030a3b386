/*
 * Connects a text field and its element in both directions. Values from the element reach the
 * field through the monitored properties, while the field's signals, listened to from the start
 * on, become callbacks. The end of an edit is told as a submit or a cancel according to the key
 * pressed at that moment.
 */
#include "ui/controls/inputfieldbinder.h"

#include "runtime/canvas/controls/selection.h"

namespace Tavik {

void ViewInputFieldBinder::fields(FieldList& f) {
    ViewButtonBinder::fields(f);
    f("myInputField", myInputField)("canChangeValue", canChangeValue);
    f("canChangeCharacterLimit", canChangeCharacterLimit);
}

void ViewInputFieldBinder::onCreated() {
    takeOwn(myInputField);
    ViewButtonBinder::onCreated();
}

void ViewInputFieldBinder::onStarted() {
    ViewButtonBinder::onStarted();
    if (!myInputField) return;
    listening +=
        myInputField->changed.listen([this](const std::string& text) { call("inputCallback", text); });
    listening += myInputField->editEnded.listen([this](auto&) { onEditEnded(); });
    // On mobile the field's own confirmation submits as well, without a look at the keys.
    if (runtime::Gestures::isMobile)
        listening += myInputField->confirmed.listen([this](auto&) { onSubmitted(); });
}

void ViewInputFieldBinder::monitorProperties() {
    ViewButtonBinder::monitorProperties();
    // The flags are read when monitoring begins; a change made later has no effect until it begins
    // again.
    if (canChangeValue) monitor("inputValue", &ViewInputFieldBinder::changeValue);
    if (canChangeCharacterLimit) monitor("characterLimit", &ViewInputFieldBinder::changeCharacterLimit);
}

void ViewInputFieldBinder::changeValue(const std::string& text) {
    if (isThere(myInputField, "InputField")) myInputField->setText(text);
}

void ViewInputFieldBinder::changeCharacterLimit(int limit) {
    if (!isThere(myInputField, "InputField")) return;
    myInputField->characterLimit = limit;
    // Setting the same text again applies the new limit to it: under a limit of 4, a text of 6
    // characters loses 2.
    myInputField->setText(myInputField->text());
}

// An edit that ends without either key, as by a click elsewhere, calls nothing.
void ViewInputFieldBinder::onEditEnded() {
    if (runtime::Selection::wasSubmitPressed())
        onSubmitted();
    else if (runtime::Selection::wasCancelPressed())
        onCancelled();
}

void ViewInputFieldBinder::onDeactivated() {
    if (myInputField) myInputField->setText("");
}

}
