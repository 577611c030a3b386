#pragma once
// Two parts that spare a player with keys or a pad the way to a button. Both stand beside a Selectable, and
// count only while a finger could press it.
#include "runtime/component.h"

namespace runtime {

// Its keys press the button, whatever is selected:
//
//   "Shortcut": {"keys": ["Cancel", "<Keyboard>/p"]}
//
// "Cancel" and "Submit" stand for all keys that mean so; the second is left to the selection where there is
// one. A key presses one button only, the one that lies on top.
struct Shortcut : SceneComponent {
    std::vector<std::string> keys;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("keys", keys);
    }
};

// The button is selected for who plays by keys, unless he has chosen another one that is within reach.
struct FirstChoice : SceneComponent {
    void onFrame() override;
};

}
