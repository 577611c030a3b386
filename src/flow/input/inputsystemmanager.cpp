/*
 * Turns raw input actions into two events, a press in the menu and the ultimate in battle.
 * setInputSystemState decides which actions are enabled and which callbacks are attached, and the
 * callbacks fire the events.
 */
#include "flow/input/inputsystemmanager.h"

#include "runtime/input/input.h"

namespace Tavik::Gloamrun::InputSystem {

using InputActionExtension::setPerformedCallback;
using runtime::Input;

InputSystemManager& InputSystemManager::instance() {
    // Never deleted: the callbacks given to the actions hold its address.
    static auto& manager = *new InputSystemManager;
    return manager;
}

void InputSystemManager::setInputSystemState(InputSystemState state) {
    auto& player = _inputAsset.Player;
    auto& ui = _inputAsset.UI;
    // Done ahead of the switch for each state, so entering Dungeon attaches the callback and any
    // other state detaches it.
    setPerformedCallback(player.UltimateSkill, {this, &InputSystemManager::onUltimate},
                         state == InputSystemState::Dungeon);
    switch (state) {
        case InputSystemState::None:
            player.Disable();
            // Listeners dropped here must register again to hear presses in the next menu.
            onPointerDownEvent.clear();
            break;
        case InputSystemState::MainMenu:
            player.Disable();
            ui.Enable();
            // Stays attached during a battle, where the disabled map keeps it quiet; setting it
            // again on the next visit does not double it.
            setPerformedCallback(ui.PointerDown, {this, &InputSystemManager::onPointer}, true);
            break;
        case InputSystemState::Dungeon:
            player.Enable();
            ui.Disable();
            break;
    }
    _state = state;
}

void InputSystemManager::onPointer(const runtime::InputAction& action) {
    // Changes reported while the control is not pressed, such as its release, are passed over.
    if (action.isPressed()) onPointerDownEvent.fire(currentPointerPosition_Screen());
}

bool InputSystemManager::hasTouch() { return Input::hasTouchScreen(); }

// The mouse and the first finger are one pointer to the engine.
Vec2 InputSystemManager::currentPointerPosition_Screen() { return Input::pointer().position; }

Vec2 InputSystemManager::currentMousePosition_Screen() { return currentPointerPosition_Screen(); }

Vec2 InputSystemManager::currentTouchPosition_Screen() {
    return hasTouch() ? currentPointerPosition_Screen() : Vec2();
}

}
