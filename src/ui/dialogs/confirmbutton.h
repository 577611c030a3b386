#pragma once
// The button that answers a dialog with yes. A ViewRectBinder tells it where it lies, so that a tutorial can
// point at it.
#include "runtime/transform.h"
#include "ui/element/controls.h"

namespace Tavik {

class ConfirmButton : public ButtonElement {
public:
    ConfirmButton(Parent parent = {}, std::string_view path = {}) : ButtonElement(parent, path) {
        setCallback<Rect>("rectCallback",
                          [this](const Sender& sender, Rect) { rectTransform = sender.as<RectTransform>(); });
    }
    void setText(std::string_view confirmButtonText) { setProperty("confirmText", confirmButtonText); }

    Ref<RectTransform> rectTransform;  // none until its view has been shown
    UIElement confirmText{*this, "confirmText"};
};

}
