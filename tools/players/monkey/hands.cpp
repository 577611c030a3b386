// What the monkey does with fingers and keys.
#include "players/monkey/monkey.h"
#include "runtime/canvas/canvas.h"
#include "runtime/input/input.h"

namespace Tavik {

using runtime::Input;
using enum runtime::PointerHandler::Gesture;

namespace {

// Finger 0 does the ordinary taps. The resting finger has a number of its own because it stays
// down while the others come and go.
constexpr int SECOND_FINGER = 1, RESTING_FINGER = 2;
// Those that matter most stand twice.
constexpr const char* KEYS_TO_HIT[] = {"escape",
                                       "escape",
                                       "return",
                                       "return",
                                       "space",
                                       "up",
                                       "down",
                                       "left",
                                       "right",
                                       "tab",
                                       "p",
                                       "r",
                                       "1",
                                       "2",
                                       "3",
                                       "<Gamepad>/a",
                                       "<Gamepad>/b",
                                       "<Gamepad>/y",
                                       "<Gamepad>/start",
                                       "<Gamepad>/dpdown"};
constexpr const char* KEYS_TO_HOLD[] = {"w", "a", "s", "d", "down", "right", "return", "escape"};
constexpr const char* TEXTS[] = {"1", "3", "25", "0", "-4", "x", "ä", "\b", "\b\b\b", "\n"};

// Aim works in canvas units, Input in pixels: at 0.5 pixels per unit, (360, 120) becomes (180,
// 60). Game's own press, move and release take the canvas point as it is.
Vec2 onScreen(Vec2 onCanvas) { return onCanvas * runtime::Canvas::pixelsPerUnit(); }

// Both come with the next frame.
void touch(Vec2 at, int finger = 0) {
    Input::press(onScreen(at), finger);
    Input::release(onScreen(at), finger);
}

}

// ---- fingers

Vec2 Monkey::aim(const char* gesture, int heardAs) {
    auto [at, name] = _aim.atSomething(heardAs);
    tell(formatText("{0} {1}", gesture, name));
    return at;
}

void Monkey::tap() {
    Vec2 at = aim("tap", CLICK);
    // One tap in four goes through Game's press and release; the others go down and up within a
    // single frame.
    if (_dice.oneIn(4)) {
        _game.press(at);
        _game.release(at);
    } else {
        touch(at);
        _game.step();
    }
}

void Monkey::tapBlindly() {
    auto [at, name] = _aim.atAnyPoint();
    bool isRightButton = _dice.oneIn(5);
    tell((isRightButton ? "right-click " : "tap ") + name);
    touch(at, isRightButton ? Input::RIGHT_BUTTON : 0);
    _game.step();
}

void Monkey::drum() {
    // Aims once for two to four taps, so the later ones hit whatever the first has brought to that
    // place. The last tap always gets its frame, or it would be left waiting for the next event.
    Vec2 at = aim("drum on", CLICK);
    for (int taps = 2 + _dice.below(3); taps > 0; --taps) {
        touch(at);
        if (taps == 1 || !_dice.oneIn(4)) _game.step();  // else two fall into one slow frame
    }
}

void Monkey::tapWithTwoFingers() {
    auto first = _aim.atSomething(CLICK), second = _aim.atSomething(CLICK);
    tell(formatText("tap both {0} and {1}", first.name, second.name));
    Input::press(onScreen(first.at));
    _game.press(second.at, SECOND_FINGER);
    Input::release(onScreen(first.at));
    // Half of the time a frame passes between the two lifts, so that the first finger is seen to
    // leave before the second.
    if (_dice.oneIn(2)) _game.step();
    _game.release(second.at, SECOND_FINGER);
}

void Monkey::hold() {
    Vec2 at = aim("hold", PRESS);
    _game.press(at);
    // Two to six frames of 0.3 s, so 0.6 to 1.8 s in all.
    _game.step(2 + _dice.below(5), 0.3);
    _game.release(at);
}

// It stays there through the events that follow.
void Monkey::restFinger() {
    // Each call turns the state over: the finger is lifted where it was put down, and the field is
    // emptied in the same step.
    if (_restingFinger) {
        tell("lift the resting finger");
        return _game.release(*std::exchange(_restingFinger, {}), RESTING_FINGER);
    }
    _restingFinger = aim("rest a finger on", PRESS | DRAG);
    _game.press(*_restingFinger, RESTING_FINGER);
}

void Monkey::drag() {
    // One drag in four starts on something that hears a press, which need not expect to be
    // dragged.
    Vec2 from = aim("drag", _dice.oneIn(4) ? PRESS : DRAG);
    Vec2 way{_dice.between(-400, 400), _dice.between(-900, 900)};
    Input::press(onScreen(from));
    // The way is covered in two moves: for (200, -600) first by (60, -180), then to the full
    // distance. The end may lie outside the canvas.
    _game.move(from + way * 0.3f);
    _game.move(from + way);
    _game.release(from + way);
}

void Monkey::turnWheel() {
    Input::move(onScreen(aim("turn the wheel over", WHEEL)));
    Input::add({runtime::InputEvent::WHEEL, {0, _dice.between(-12, 8)}});
    _game.step();
}

// ---- keys

void Monkey::pressKey() {
    std::string key = _dice.oneOf(KEYS_TO_HIT);
    tell("press " + key);
    _game.pressKey(key);
}

// As well through the events that follow.
void Monkey::holdKey() {
    bool wasDown = !_heldKey.empty();
    if (!wasDown) _heldKey = formatText("<Keyboard>/{0}", _dice.oneOf(KEYS_TO_HOLD));
    tell((wasDown ? "let go of " : "hold down ") + _heldKey);
    // 1 is down and 0 is up. wasDown was read beforehand, because letting go empties _heldKey, and
    // the empty name is what marks that no key is held.
    Input::set(wasDown ? std::exchange(_heldKey, {}) : _heldKey, {wasDown ? 0.0f : 1.0f, 0});
    _game.step();
}

void Monkey::type() {
    int choice = _dice.below(int(std::size(TEXTS)));
    // Told by number, as some texts are control characters: text 7 is a single backspace.
    tell(formatText("type text {0}", choice));
    _game.type(TEXTS[choice]);
}

// What is not held is skipped, so it may be called at any time and more than once.
void Monkey::letGo() {
    if (!_heldKey.empty()) Input::set(std::exchange(_heldKey, {}), {});
    if (_restingFinger) _game.release(*std::exchange(_restingFinger, {}), RESTING_FINGER);
}

}
