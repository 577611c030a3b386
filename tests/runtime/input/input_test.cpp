/*
 * Feeds the input with key values, pointer moves and SDL events, lets Runtime::step() take them
 * in, and checks what can then be polled or what the actions tell their listeners. Whatever is
 * written counts only from the next step, so the checks stand after one, except where the delay or
 * the enabling of an action is itself under test. The actions are parsed afresh from GAME in the
 * tests that need them and stay silent until they are enabled.
 */
#include "runtime/input/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "basics/log.h"
#include "runtime/input/actions.h"
#include "runtime/runtime.h"

using namespace runtime;

namespace {

const char* GAME = R"json({"name": "Game", "maps": [
  {"name": "Player", "actions": [
    {"name": "Movement", "type": "Value", "initialStateCheck": true, "bindings": [
      {"path": "2DVector", "parts": [
        {"name": "Up", "path": "<Keyboard>/w"}, {"name": "Right", "path": "<Keyboard>/d"},
        {"name": "Left", "path": "<Keyboard>/a"}, {"name": "Down", "path": "<Keyboard>/s"}]},
      {"path": "<Gamepad>/leftStick", "processors": "NormalizeVector2,StickDeadzone(min=0.2)"}]},
    {"name": "Ultimate", "type": "Button", "bindings": [
      {"path": "<Touchscreen>/primaryTouch/tap", "interactions": "MultiTap(tapCount=3)"}]}]},
  {"name": "UI", "actions": [
    {"name": "PointerDown", "type": "PassThrough", "bindings": [{"path": "<Pointer>/press"}]}]}]})json";

// A key is a control with one axis: x is 1 while it is held and 0 otherwise, and y is unused.
void key(const char* name, bool down) {
    Input::set(std::string("<Keyboard>/") + name, {down ? 1.0f : 0.0f, 0});
}
// Takes two frames, so that press and release are seen in different ones.
void tap(Vec2 at = {100, 100}) {
    Input::press(at);
    Runtime::step();
    Input::release(at);
    Runtime::step();
}

}

TEST(Input, CountsFromTheNextFrameAndLosesNoShortPress) {
    key("w", true);
    EXPECT_FALSE(Input::isDown("<Keyboard>/w"));
    // Released before any frame has run: the key never counts as down, yet the press is still
    // reported, for exactly one frame.
    key("w", false);
    Runtime::step();
    EXPECT_FALSE(Input::isDown("<Keyboard>/w"));
    EXPECT_TRUE(Input::wasPressed("<Keyboard>/w"));
    EXPECT_TRUE(Input::anythingPressed());
    Runtime::step();
    EXPECT_FALSE(Input::wasPressed("<Keyboard>/w") || Input::anythingPressed());

    // Both events fall into one frame. The position follows the move while pressedAt keeps the
    // place of the press, and the list of events holds the two of them.
    Input::press({10, 20}, 1);
    Input::move({30, 40}, 1);
    Runtime::step();
    EXPECT_TRUE(Input::pointer(1).isDown && Input::anythingPressed());
    EXPECT_EQ(Input::pointer(1).position, Vec2(30, 40));
    EXPECT_EQ(Input::pointer(1).pressedAt, Vec2(10, 20));
    EXPECT_EQ(Input::events().size(), 2u);
}

TEST(Input, MovesByKeysAndStick) {
    auto game = InputActions::parse(GAME, "game");
    auto& movement = (*game)["Player"]["Movement"];
    key("d", true);
    Runtime::step();
    // The key is held, but an action that is not enabled reads as zero.
    EXPECT_EQ(movement.value(), Vec2());
    movement.enable();
    EXPECT_EQ(movement.value(), Vec2(1, 0));  // held already
    key("w", true);
    Runtime::step();
    // Two keys at once would give (1, 1) with length 1.41; the vector is brought back to length 1,
    // so the diagonal is no faster.
    EXPECT_NEAR(movement.value().length(), 1, 1e-6);
    EXPECT_NEAR(movement.value().angle(), 45, 1e-4);
    key("a", true);
    Runtime::step();
    // Left and right cancel each other out, which leaves only up.
    EXPECT_EQ(movement.value(), Vec2(0, 1));
    for (auto* name : {"w", "a", "d"}) key(name, false);
    // 0.3 lies beyond the dead zone of 0.2, and the normalizing stretches it to full length.
    Input::set("<Gamepad>/leftStick", {0, -0.3f});
    Runtime::step();
    EXPECT_EQ(movement.value(), Vec2(0, -1));
    Input::set("<Gamepad>/leftStick", {});
    Runtime::step();
    EXPECT_EQ(movement.value(), Vec2());
    EXPECT_THROW((*game)["Player"]["Jump"], KeyNotFoundException);
    // A processor that is not known is refused while parsing, not when the action is first used.
    EXPECT_THROW(InputActions::parse(R"({"maps": [{"actions": [{"bindings": [{"processors": "Invert"}]}]}]})",
                                     "wrong"),
                 FormatException);
}

TEST(Input, ThreeQuickTapsInOnePlaceCastTheUltimate) {
    auto game = InputActions::parse(GAME, "game");
    int casts = 0;
    auto& ultimate = (*game)["Player"]["Ultimate"];
    ultimate.performed.push_back([&](const InputAction&) { ++casts; });
    // Taps made before enabling must not be counted towards the three needed later.
    for (int i = 0; i < 3; ++i) tap();
    EXPECT_EQ(casts, 0);
    ultimate.enable();
    for (int i = 0; i < 3; ++i) tap();
    EXPECT_EQ(casts, 1);
    // The cast has used up its three taps, so these two start a new count. The pause of a second
    // drops them, and the tap after it is a first one again, not a third.
    tap(), tap();
    EXPECT_EQ(casts, 1);
    Runtime::step(1);  // too late
    tap();
    EXPECT_EQ(casts, 1);
    Runtime::step(1);
    for (int i = 0; i < 3; ++i) {  // steering is no tapping
        Input::press({100, 100});
        Runtime::step();
        // Let go 100 away from where it was pressed, which is too far for a tap.
        Input::release({200, 100});
        Runtime::step();
    }
    EXPECT_EQ(casts, 1);
}

TEST(Input, TellsPressAndReleaseOfOneFrameInOrder) {
    auto game = InputActions::parse(GAME, "game");
    auto& ui = (*game)["UI"];
    std::string trace;
    auto& pointer = ui["PointerDown"];
    // While a listener runs, the pointer stands where it was at that event, so the trace shows 1
    // and 2 and not the final 3.
    pointer.performed.push_back([&](const InputAction& a) {
        trace += (a.isPressed() ? "down " : "up ") + toText(Input::pointer().position.x) + " ";
    });
    pointer.performed.push_back([&](const InputAction& a) {
        // Disabling the map in the middle of the frame's events takes effect at once: the press at
        // 3 is not told any more.
        if (!a.isPressed()) ui.disable();
        throw Exception("listener");
    });
    ui.enable();
    Input::press({1, 0});
    Input::release({2, 0});
    Input::press({3, 0});
    LogCapture log;
    Runtime::step();
    EXPECT_EQ(trace, "down 1 up 2 ");
    // One for the press and one for the release: a listener that throws is logged and keeps
    // neither later events nor the frame from going on.
    EXPECT_EQ(log.count("listener"), 2);
}

TEST(Input, TellsAsLongAsThePlayerLooksAtAnotherWindow) {
    auto hear = [](SDL_WindowEventID what) {
        SDL_Event e{};
        e.type = SDL_WINDOWEVENT;
        e.window.event = what;
        Input::handle(e);
    };
    // Each call runs a frame, so calling it twice asks about two frames in a row.
    auto isLeft = [] {
        Runtime::step();
        return Input::wasPressed("<Window>/left");
    };
    EXPECT_FALSE(isLeft());
    hear(SDL_WINDOWEVENT_FOCUS_LOST);
    // Unlike a key, this control counts as pressed anew in each frame until the focus is back.
    EXPECT_TRUE(isLeft() && isLeft());
    hear(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_FALSE(isLeft());

    // No frame runs while the window is minimised.
    hear(SDL_WINDOWEVENT_FOCUS_LOST);
    // Lost and regained between two frames: the absence is still told, once.
    hear(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(isLeft());
    EXPECT_FALSE(isLeft());
}

TEST(Input, UnderstandsAWindow) {
    SDL_Event e{};
    e.type = SDL_KEYDOWN;
    e.key.keysym.scancode = SDL_SCANCODE_LSHIFT;
    Input::handle(e);
    e = {};
    e.type = SDL_MOUSEBUTTONDOWN;
    e.button.button = SDL_BUTTON_LEFT;
    e.button.x = 100, e.button.y = 100;
    Input::handle(e);
    // SDL names fingers by arbitrary ids, while pointers are numbered from 0 as they arrive.
    // Finger 7 takes pointer 0 and lifts again; finger 9 holds pointer 1.
    for (auto [finger, type] : {std::pair(7, SDL_FINGERDOWN), {9, SDL_FINGERDOWN}, {7, SDL_FINGERUP}}) {
        e = {};
        e.type = type;
        e.tfinger.fingerId = finger;
        Input::handle(e);
    }
    Runtime::step();
    EXPECT_TRUE(Input::isDown("<Keyboard>/leftShift"));
    // SDL counts y downwards from the top and the input counts it upwards: 1280 - 100 = 1180.
    // Event 0 is the shift key.
    EXPECT_EQ(Input::events()[1].value, Vec2(100, 1180));
    EXPECT_FALSE(Input::pointer(0).isDown);
    EXPECT_TRUE(Input::pointer(1).isDown);
}
