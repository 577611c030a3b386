/*
 * Gathers input events as they arrive and plays them back in order when a frame begins.
 * beginFrame() clears the marks of the last frame, then passes each event to change() or
 * movePointer(); the first pointer's presses and taps go on to change() as controls. change()
 * stores the value, marks a press and tells the listening actions, so callbacks run inside
 * beginFrame().
 */
#include "runtime/input/input.h"

#include <memory_resource>
#include <utility>

#include "basics/orderedmap.h"
#include "runtime/input/actions.h"
#include "runtime/input/inputstate.h"
#include "runtime/time/time.h"

namespace runtime {

namespace {

constexpr float TAP_SECONDS = 0.25f;
constexpr float TAP_DISTANCE = 0.03f;  // of the screen's height
constexpr int MAX_POINTERS = 16;

void change(const std::string& path, Vec2 value) {
    auto& state = inputState();
    auto* known = state.controls.find(path);  // spares a copy of the path
    auto& control = known ? *known : state.controls.obtain(path);
    bool wasDown = control.value.lengthSquared() >= 0.25f;
    // Stored before the actions hear of it, since they read it back through Input::value().
    control.value = value;
    // A press is the rise to a length of 0.5 or more. The mark stays until the next frame begins,
    // even if the control is released within this one.
    if (!wasDown && value.lengthSquared() >= 0.25f) control.pressed = state.anythingPressed = true;
    // Room on the stack for a copy of the list, 64 pointers of eight bytes, before the heap is
    // needed. The copy lets callbacks enable and disable actions during the loop.
    std::byte room[512];
    std::pmr::monotonic_buffer_resource memory(room, sizeof room);
    for (auto* action :
         std::pmr::vector<InputAction*>(state.listening.begin(), state.listening.end(), &memory))
        // One of them may have switched off another.
        if (std::find(state.listening.begin(), state.listening.end(), action) != state.listening.end())
            action->onControl(path, value);
}

// Only the two ends are compared, not the way between. On a screen 1000 high, they may lie 30
// apart.
bool isTap(const Pointer& p) {
    return Time::unscaledTime() - p.pressTime <= TAP_SECONDS &&
           distance(p.position, p.pressedAt) <= TAP_DISTANCE * inputState().screenSize.y;
}

void movePointer(const InputEvent& event) {
    if (event.pointer < 0 || event.pointer >= MAX_POINTERS) return;
    auto& p = inputState().pointers[event.pointer];
    p.position = event.value;
    if (event.kind == InputEvent::MOVE) return;

    bool wasDown = std::exchange(p.isDown, event.kind == InputEvent::PRESS);
    if (p.isDown) {
        p.pressedAt = p.position;
        p.pressTime = Time::unscaledTime();
        inputState().anythingPressed = true;
    }
    // Only the first pointer acts as a control, and a repeated press or release is not passed on.
    if (event.pointer != 0 || wasDown == p.isDown) return;
    bool tap = !p.isDown && isTap(p);
    change("<Pointer>/press", {p.isDown ? 1.0f : 0.0f, 0});
    if (tap) {
        // Up and at once down again, so that the control rests and the next tap counts as a new
        // press.
        change("<Touchscreen>/primaryTouch/tap", {1, 0});
        change("<Touchscreen>/primaryTouch/tap", {0, 0});
    }
}

}

InputState::InputState() : pointers(MAX_POINTERS) {}

InputState& inputState() {
    // Never destroyed, so an action that dies at the program's end can still take itself off the
    // list.
    static auto& state = *new InputState;
    return state;
}

void Input::leave() {
    set("<Window>/left", {1, 0});
    set("<Window>/left", {0, 0});
}

void Input::beginFrame() {
    auto& state = inputState();
    if (state.isAway) leave();
    state.events.clear();
    // What arrives from now on, even from a callback, waits for the next frame. Swapping lets both
    // lists keep their memory.
    state.events.swap(state.arriving);
    state.anythingPressed = false;
    for (auto [path, control] : state.controls) control.pressed = false;
    for (auto& event : state.events) {
        if (event.kind == InputEvent::CONTROL)
            change(event.text, event.value);
        else if (event.kind <= InputEvent::RELEASE)
            movePointer(event);
    }
}

const std::vector<InputEvent>& Input::events() { return inputState().events; }
void Input::add(InputEvent event) { inputState().arriving.push_back(std::move(event)); }

Vec2 Input::value(std::string_view control) {
    // A control that has never changed is not in the map and counts as resting.
    auto* found = inputState().controls.find(control);
    return found ? found->value : Vec2{};
}
bool Input::wasPressed(std::string_view control) {
    auto* found = inputState().controls.find(control);
    return found && found->pressed;
}
bool Input::anythingDown() {
    auto& state = inputState();
    for (auto [path, control] : state.controls)
        if (control.value.lengthSquared() >= 0.25f) return true;
    for (auto& pointer : state.pointers)
        if (pointer.isDown) return true;
    // Catches what was pressed and released again within this frame.
    return state.anythingPressed;
}
bool Input::anythingPressed() { return inputState().anythingPressed; }
const Pointer& Input::pointer(int number) { return inputState().pointers[number]; }

}
