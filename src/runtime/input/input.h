#pragma once
// What the player does: keys, pads and pointers. Everything that came in since the last frame is taken in at
// the begin of a frame, in its order; until the next one nothing changes.
//
// A control is named by its path: "<Keyboard>/w", "<Keyboard>/leftShift", "<Gamepad>/leftStick",
// "<Gamepad>/a". The first pointer is also two of them: "<Pointer>/press" and
// "<Touchscreen>/primaryTouch/tap". "<Window>/left" is pressed when the player turns to another window, and
// again in each frame until he is back. Positions are pixels of the screen, from its lower left corner.
#include <string>
#include <string_view>
#include <vector>

#include "runtime/vector.h"

union SDL_Event;

namespace runtime {

struct InputEvent {
    enum Kind {
        CONTROL,  // `text` names it; a button has 1 or 0 in x
        PRESS,    // of a pointer; MOVE also comes while it is up
        MOVE,
        RELEASE,
        WHEEL,
        TEXT,  // typed; "\b", "\n" and "\x7f" for the keys that delete and end
    } kind;
    Vec2 value;
    int pointer = 0;
    std::string text = {};
};

// A finger, or the mouse, which counts as the first finger.
struct Pointer {
    Vec2 position, pressedAt;
    bool isDown = false;
    double pressTime = 0;
};

class Input {
public:
    // The other buttons of the mouse come as pointers of their own, and only as events.
    static constexpr int RIGHT_BUTTON = -1, MIDDLE_BUTTON = -2;

    // ---- This frame

    static const std::vector<InputEvent>& events();
    static Vec2 value(std::string_view control);
    static bool isDown(std::string_view control) { return value(control).lengthSquared() >= 0.25f; }
    static bool wasPressed(std::string_view control);
    static bool anythingPressed();  // a key, a button or a pointer
    static bool anythingDown();     // also one that is held since earlier
    static const Pointer& pointer(int number = 0);
    static bool hasTouchScreen();

    // ---- What comes in. It counts from the next frame.

    static void add(InputEvent event);
    // Also what a stick drawn on the screen does: it moves "<Gamepad>/leftStick".
    static void set(std::string control, Vec2 value) {
        add({InputEvent::CONTROL, value, 0, std::move(control)});
    }
    static void press(Vec2 at, int pointer = 0) { add({InputEvent::PRESS, at, pointer}); }
    static void move(Vec2 to, int pointer = 0) { add({InputEvent::MOVE, to, pointer}); }
    static void release(Vec2 at, int pointer = 0) { add({InputEvent::RELEASE, at, pointer}); }

    // What a window hears. Whoever has one passes everything on.
    static void handle(const SDL_Event& event);

    // A part of the frame.
    static void beginFrame();

private:
    static void leave();  // for a moment
};

}
