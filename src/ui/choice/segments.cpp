/*
 * Keeps the "value" property and the buttons' states in step, for clicks and calls alike.
 */
#include "ui/choice/segments.h"

namespace Tavik {

StatefulSegmentElement::StatefulSegmentElement(Parent parent, std::string_view path, int count)
    : StaticUISequence(parent, path) {
    setProperty("value", 0);
    initSequence(count);
    for (int i = 0; i < count; ++i) {
        (*this)[i].setOn(i == 0);
        (*this)[i].setLeftClick([this, i] {
            // The state is read at the click, so later disabling counts.
            if ((*this)[i].currentState() != "disabled") setValue(i);
        });
    }
}

void StatefulSegmentElement::setValue(int chosen) {
    if (chosen == value()) return;
    setProperty("value", chosen);
    for (int i = 0; i < size(); ++i) (*this)[i].setOn(i == chosen);
    // Listeners run last, when value and buttons agree.
    _valueChangedEvent.fire(chosen);
}

}
