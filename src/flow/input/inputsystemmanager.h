#pragma once
// Switches the player's actions between the menu, where any press closes a tooltip, and the battle, where he
// steers and calls for the ultimate.
#include "flow/input/gloamruninputasset.h"
#include "reactive/event.h"

namespace Tavik {

namespace Gloamrun::InputSystem {

NAMED_ENUM(InputSystemState, std::int32_t, None, MainMenu, Dungeon);

class InputSystemManager {
public:
    static InputSystemManager& instance();

    InputSystemState currentInputState() const { return _state; }
    // None also drops all who listen for presses.
    void setInputSystemState(InputSystemState state);

    // Of length 1; zero at rest and outside of a battle.
    Vec2 getMovementInput() const { return _inputAsset.Player.Movement.value(); }
    // In the menu: a press anywhere, with its place on the screen.
    VoEvent<Vec2> onPointerDownEvent;
    // In a battle: three quick taps.
    VoEvent<> onUltimateInput;

    // A battle asks for single fingers to be followed, and no more at its end. Nothing to do: the engine
    // follows them at all times.
    void onEnable() {}
    void onDisable() {}

    // In pixels. Without a touch screen the touch is at zero and the pointer is the mouse.
    static bool hasTouch();
    static Vec2 currentMousePosition_Screen();
    static Vec2 currentTouchPosition_Screen();
    static Vec2 currentPointerPosition_Screen();

private:
    InputSystemManager() = default;
    void onPointer(const runtime::InputAction& action);
    void onUltimate(const runtime::InputAction&) { onUltimateInput.fire(); }

    GloamrunInputAsset _inputAsset;
    InputSystemState _state = InputSystemState::None;
};

}

using Gloamrun::InputSystem::InputSystemManager, Gloamrun::InputSystem::InputSystemState;

}
