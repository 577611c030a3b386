#pragma once
// Ties a text field to its element: "inputValue" and "characterLimit" come from there; it calls
// "inputCallback" at each change, and "submitCallback" or "cancelCallback" when a key ends the edit. A field
// that is hidden comes back empty.
#include "runtime/canvas/controls/textfield.h"
#include "ui/controls/buttonbinder.h"

namespace Tavik {

class ViewInputFieldBinder : public ViewButtonBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::TextField> myInputField;
    bool canChangeValue = false, canChangeCharacterLimit = false;

    void changeValue(const std::string& text);
    void changeCharacterLimit(int limit);  // also cuts what stands there

    void onCreated() override;
    void onStarted() override;
    void onDeactivated() override;
    void monitorProperties() override;

private:
    void onEditEnded();
};

// The engine has one kind of text, and so one kind of field.
class ViewSdfTextInputFieldBinder : public ViewInputFieldBinder {};

}
