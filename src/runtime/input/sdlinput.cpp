// Turns what a window hears into the events of input.h.
#include <SDL.h>

#include <algorithm>
#include <cctype>

#include "runtime/input/inputstate.h"

namespace runtime {

namespace {

constexpr float STICK_REST = 0.2f;  // how far a stick at rest may seem to be pushed

Vec2 measureScreen(Uint32 windowId) {
    int width, height;
    if (auto* window = SDL_GetWindowFromID(windowId)) {
        SDL_GetWindowSize(window, &width, &height);
        inputState().screenSize = {float(width), float(height)};
    }
    return inputState().screenSize;
}

// SDL counts from the upper left corner.
Vec2 toScreen(Uint32 windowId, int x, int y) { return {float(x), measureScreen(windowId).y - float(y)}; }

// "<Keyboard>/leftShift" for the key that SDL calls "Left Shift".
std::string keyPath(SDL_Scancode key) {
    std::string path = "<Keyboard>/";
    bool first = true, up = false;
    for (unsigned char c : std::string_view(SDL_GetScancodeName(key))) {
        if (c == ' ') {
            up = true;
            continue;
        }
        path += static_cast<char>(first ? std::tolower(c) : up ? std::toupper(c) : c);
        first = up = false;
    }
    return path;
}

void handleKey(const SDL_KeyboardEvent& key) {
    bool down = key.type == SDL_KEYDOWN;
    if (!key.repeat) Input::set(keyPath(key.keysym.scancode), {down ? 1.0f : 0.0f, 0});
    if (!down) return;
    auto type = [](const char* text) { Input::add({InputEvent::TEXT, {}, 0, text}); };
    switch (key.keysym.sym) {
        case SDLK_BACKSPACE:
            return type("\b");
        case SDLK_DELETE:
            return type("\x7f");
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return type("\n");
    }
}

void handleFinger(const SDL_TouchFingerEvent& finger) {
    // Each finger keeps a pointer's number while it touches; the first free one, so that a lone finger is the
    // first.
    static std::vector<std::pair<SDL_FingerID, bool>> fingers;
    auto mine = std::find(fingers.begin(), fingers.end(), std::pair(finger.fingerId, true));
    if (mine == fingers.end()) {
        if (finger.type != SDL_FINGERDOWN) return;
        mine = std::find_if(fingers.begin(), fingers.end(), [](auto& f) { return !f.second; });
        if (mine == fingers.end()) mine = fingers.emplace(mine);
        *mine = {finger.fingerId, true};
    }
    Vec2 at = Vec2{finger.x, 1 - finger.y} * measureScreen(finger.windowID);
    auto kind = finger.type == SDL_FINGERDOWN ? InputEvent::PRESS
                : finger.type == SDL_FINGERUP ? InputEvent::RELEASE
                                              : InputEvent::MOVE;
    Input::add({kind, at, int(mine - fingers.begin())});
    if (kind == InputEvent::RELEASE) mine->second = false;
}

// Tells only of changes, so that a pad that lies on the table leaves the stick on the screen alone.
void handleStick(SDL_GameController* pad) {
    static Vec2 last;
    auto axis = [&](SDL_GameControllerAxis a) { return float(SDL_GameControllerGetAxis(pad, a)) / 32767; };
    Vec2 stick{axis(SDL_CONTROLLER_AXIS_LEFTX), -axis(SDL_CONTROLLER_AXIS_LEFTY)};
    if (stick.length() < STICK_REST) stick = {};
    if (stick != std::exchange(last, stick)) Input::set("<Gamepad>/leftStick", stick);
}

}

// Where no window manager tells of the focus, whoever presses something is back all the same.
static bool isBack(const SDL_Event& event) {
    bool hasFocus = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
    return hasFocus || event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONDOWN ||
           event.type == SDL_FINGERDOWN || event.type == SDL_CONTROLLERBUTTONDOWN;
}

void Input::handle(const SDL_Event& event) {
    // Pads report only once somebody asked for them; those that are plugged in already come as added.
    static const int pads = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    (void)pads;
    if (isBack(event)) inputState().isAway = false;
    switch (event.type) {
        case SDL_WINDOWEVENT:
            if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) return;
            inputState().isAway = true;
            return leave();  // he may be back before the next frame, from a window that was minimised
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return handleKey(event.key);
        case SDL_TEXTINPUT:
            return add({InputEvent::TEXT, {}, 0, event.text.text});

        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            return move(toScreen(event.motion.windowID, event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button > SDL_BUTTON_RIGHT) return;
            int pointer = event.button.button == SDL_BUTTON_RIGHT    ? RIGHT_BUTTON
                          : event.button.button == SDL_BUTTON_MIDDLE ? MIDDLE_BUTTON
                                                                     : 0;
            auto at = toScreen(event.button.windowID, event.button.x, event.button.y);
            return event.type == SDL_MOUSEBUTTONDOWN ? press(at, pointer) : release(at, pointer);
        }
        case SDL_MOUSEWHEEL:
            return add({InputEvent::WHEEL, {event.wheel.preciseX, event.wheel.preciseY}});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return handleFinger(event.tfinger);

        case SDL_CONTROLLERDEVICEADDED:
            SDL_GameControllerOpen(event.cdevice.which);
            return;
        case SDL_CONTROLLERDEVICEREMOVED:
            SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
            return set("<Gamepad>/leftStick", {});
        case SDL_CONTROLLERAXISMOTION:
            return handleStick(SDL_GameControllerFromInstanceID(event.caxis.which));
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP: {
            auto button = static_cast<SDL_GameControllerButton>(event.cbutton.button);
            return set(std::string("<Gamepad>/") + SDL_GameControllerGetStringForButton(button),
                       {event.cbutton.state ? 1.0f : 0.0f, 0});
        }
    }
}

bool Input::hasTouchScreen() { return SDL_GetNumTouchDevices() > 0; }

}
