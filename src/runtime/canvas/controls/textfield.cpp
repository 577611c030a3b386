/*
 * Edits one line of text while it is the selected object. A press selects it, onFrame feeds typed
 * text to type, and each change goes through setText, which limits and tells it. Editing ends with
 * the selection, so there is no separate state for it.
 */
#include "runtime/canvas/controls/textfield.h"

#include "basics/utf8.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/input/input.h"
#include "runtime/time/time.h"

namespace runtime {

void TextField::fields(FieldList& f) {
    Selectable::fields(f);
    f("text", _text)("characterLimit", characterLimit)("label", label)("placeholder", placeholder);
}

static std::string_view firstCodePoints(std::string_view text, int count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) takeCodePoint(rest);
    return text.substr(0, text.size() - rest.size());
}

static std::string_view withoutLastCharacter(std::string_view text) {
    // Goes through from the front, since characters differ in length. What Font counts as one
    // character is removed as a whole, while the limit counts code points.
    std::string_view rest = text, last;
    while (!rest.empty()) last = Font::takeCharacter(rest);
    return text.substr(0, text.size() - last.size());
}

void TextField::setText(std::string_view text) {
    // Must be a string of its own: the text passed in may be a view into _text, as it is after a
    // backspace. A limit of 0 means none.
    std::string cut(characterLimit > 0 ? firstCodePoints(text, characterLimit) : text);
    if (std::exchange(_text, cut) != cut) changed.fire(cut);
}

// ---- editing

void TextField::onPointerPressed(const PointerEvent&) {
    if (isUsable()) select();
}

void TextField::onFrame() {
    if (!isSelected()) return;
    // Typed text comes before the end of editing, so what arrives together with Return still
    // counts. The selection is asked for at each event, as a newline may end it midway.
    for (auto& event : std::vector(Input::events()))
        if (event.kind == InputEvent::TEXT && isSelected() && isUsable()) type(event.text);
    if (Selection::wasSubmitPressed() || Selection::wasCancelPressed()) endEdit();
}

void TextField::type(const std::string& typed) {
    if (typed == "\b") return setText(withoutLastCharacter(_text));
    if (typed == "\x7f") return;  // nothing stands behind the caret
    if (typed != "\n") return setText(_text + typed);
    // Confirms here only in a frame without a Submit key. Listeners get a copy, so one that
    // empties the field does not change what the next one hears.
    if (!Selection::wasSubmitPressed()) confirmed.fire(std::string(_text));
    endEdit();
}

void TextField::endEdit() {
    // Asks first, so that it never ends the selection of another object.
    if (isSelected()) Selection::select({});
}

void TextField::onDeactivated() {
    Selectable::onDeactivated();
    endEdit();
}

// ---- what is seen

void TextField::arrange() {
    if (placeholder) placeholder->setEnabled(_text.empty() && !isSelected());
    if (!label) return;
    // Tags are off so that typed angle brackets show as they are.
    label->look.style.hasTags = label->look.style.wraps = false;
    if (label->text() != _text) label->setText(_text);
}

void TextField::paint(Painter& painter, const CanvasLook& look) {
    Selectable::paint(painter, look);
    // Lit for 0.6 of each second, in unscaled time, so it blinks on while the game's time stands
    // still.
    bool isLit = std::fmod(Time::unscaledTime(), 1.0) < 0.6;
    if (!isSelected() || !isLit || !label) return;
    constexpr float WIDTH = 3;
    Rect text = label->textRect();
    Rect caret = Rect::around({text.max().x + WIDTH, text.center().y}, {WIDTH, label->look.style.size});
    painter.box(boundsOf(label->transform().matrix(), caret), label->color * look.tint);
}

}
