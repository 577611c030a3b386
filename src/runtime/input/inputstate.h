#pragma once
// What the parts of the input share; nothing for others.
#include "basics/orderedmap.h"
#include "basics/ptr.h"
#include "runtime/input/input.h"

namespace runtime {

class InputAction;

struct InputState {
    InputState();

    struct Control {
        Vec2 value;
        bool pressed = false;  // in this frame
    };
    std::vector<InputEvent> arriving, events;
    OrderedMap<std::string, Control> controls;
    List<Pointer> pointers;
    std::vector<InputAction*> listening;  // those that are enabled
    bool anythingPressed = false;
    bool isAway = false;  // the player, at another window

    Vec2 screenSize{720, 1280};  // in pixels; of the window, once there is one
};
InputState& inputState();

}
