#pragma once
// A line that the player types. It is being edited as long as it is selected: from a press on it until
// Return, Escape or a press elsewhere.
#include "runtime/canvas/controls/selectable.h"
#include "runtime/canvas/controls/signal.h"
#include "runtime/canvas/label.h"

namespace runtime {

class TextField : public Selectable {
public:
    TextField() { heldScale = 1; }
    void fields(FieldList& f);
    Ref<Label> label;          // shows the text
    Ref<Graphic> placeholder;  // shown while that is empty
    int characterLimit = 0;    // 0 or less: none

    const std::string& text() const { return _text; }
    void setText(std::string_view text);  // cut to the limit

    Signal<std::string> changed;  // whoever has changed it
    Signal<std::string> editEnded;
    Signal<std::string> confirmed;  // by a keyboard on the screen, which presses no key

    void onFrame() override;
    void onDeactivated() override;
    void arrange() override;
    void paint(Painter& painter, const CanvasLook& look) override;
    void onPointerPressed(const PointerEvent&) override;
    void onDeselected() override { editEnded.fire(std::string(_text)); }
    bool takesKeys() const override { return true; }

private:
    void type(const std::string& typed);
    void endEdit();
    std::string _text;
};

}
