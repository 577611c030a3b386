#pragma once
// What many buttons of the main menu have: a red dot, and a place at which a tutorial can point.
#include "runtime/transform.h"
#include "ui/element/controls.h"

namespace Tavik {

// Its view holds a UI/Kit/Dot named "dotIconRed".
struct RedDotButton : ButtonElement {
    RedDotButton(Parent parent = {}, std::string_view path = {}) : ButtonElement(parent, path) {
        setRedDotEnable(false);
    }
    void setRedDotEnable(bool active) { dotIconRed.setEnabled(active); }

    UIElement dotIconRed{*this, "dotIconRed"};
};

// Keeps the box of the element's view in `handle`, and where it lay when it appeared in `rect`. The view
// needs a ViewRectBinder; both variables must live as long as the element.
inline void keepRectOf(UIElement& element, Ref<RectTransform>& handle, Rect* rect = nullptr) {
    element.setCallback<Rect>("rectCallback", [&handle, rect](const Sender& sender, Rect reported) {
        handle = sender.as<RectTransform>();
        if (rect) *rect = reported;
    });
}

}
