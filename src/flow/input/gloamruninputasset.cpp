/*
 * Builds the input actions from a JSON text in the code and binds them to named members, so the
 * game reaches an action without looking it up. The helpers at the end add or remove a callback in
 * an action's listener lists without ever doubling it.
 */
#include "flow/input/gloamruninputasset.h"

namespace Tavik::Gloamrun {

using runtime::InputAction;

// Not a file: the game listens to the player before it has loaded any.
static constexpr std::string_view ACTIONS = R"json({
  "name": "GloamrunInputAsset",
  "maps": [
    {"name": "Player", "actions": [
      {"name": "Movement", "type": "Value", "expectedControl": "Vector2", "initialStateCheck": true, "bindings": [
        {"name": "Keyboard", "path": "2DVector", "parts": [
          {"name": "Up", "path": "<Keyboard>/w", "groups": "Keyboard"},
          {"name": "Right", "path": "<Keyboard>/d", "groups": "Keyboard"},
          {"name": "Left", "path": "<Keyboard>/a", "groups": "Keyboard"},
          {"name": "Down", "path": "<Keyboard>/s", "groups": "Keyboard"}]},
        {"path": "<Gamepad>/leftStick", "processors": "NormalizeVector2,StickDeadzone(min=0.2)"}]},
      {"name": "UltimateSkill", "type": "Button", "expectedControl": "Button", "bindings": [
        {"path": "<Touchscreen>/primaryTouch/tap", "interactions": "MultiTap(tapCount=3)"}]}]},
    {"name": "UI", "actions": [
      {"name": "PointerDown", "type": "PassThrough", "expectedControl": "Button", "bindings": [
        {"path": "<Pointer>/press"}]}]}],
  "schemes": [{"name": "Keyboard", "bindingGroup": "Keyboard"}]
})json";

// The asset is declared before Player and UI, whose initializers look up maps and actions in it;
// moved below them, it would be read before it exists. The names in the JSON must match those
// look-ups.
InputSystem::GloamrunInputAsset::GloamrunInputAsset()
    : asset(runtime::InputActions::parse(ACTIONS, "GloamrunInputAsset")) {}

static void setCallback(InputAction::Listeners& listeners, const Callback<InputAction>& callback,
                        bool isAdd) {
    // Erasing first makes repeated calls harmless: adding twice leaves one entry, and removing an
    // absent callback changes nothing. A callback added again moves to the end of the list.
    std::erase(listeners, callback);
    if (isAdd) listeners.push_back(callback);
}

void InputActionExtension::setPerformedCallback(InputAction& action, const Callback<InputAction>& callback,
                                                bool isAdd) {
    setCallback(action.performed, callback, isAdd);
}

void InputActionExtension::setStartedCallback(InputAction& action, const Callback<InputAction>& callback,
                                              bool isAdd) {
    setCallback(action.started, callback, isAdd);
}

}
