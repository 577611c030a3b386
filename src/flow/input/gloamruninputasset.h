#pragma once
// What keys, pads and touches mean to the game: its actions, each under a name of its own.
#include "runtime/input/actions.h"
#include "runtime/names.h"

namespace Tavik {

namespace Gloamrun::InputSystem {

class GloamrunInputAsset {
public:
    // All actions are disabled at first.
    GloamrunInputAsset();

    struct Actions {
        runtime::InputMap& map;
        runtime::InputMap& Get() const { return map; }
        void Enable() const { map.enable(); }
        void Disable() const { map.disable(); }
    };
    struct PlayerActions : Actions {
        runtime::InputAction& Movement = map["Movement"];  // of length 1, or zero
        runtime::InputAction& UltimateSkill = map["UltimateSkill"];
    };
    struct UIActions : Actions {
        runtime::InputAction& PointerDown = map["PointerDown"];
    };

    const Ptr<runtime::InputActions> asset;
    const PlayerActions Player{{(*asset)["Player"]}};
    const UIActions UI{{(*asset)["UI"]}};

    List<runtime::InputAction*> actions() const {
        return {&Player.Movement, &Player.UltimateSkill, &UI.PointerDown};
    }
};

}

// Both leave the callback there once, or not at all.
namespace Gloamrun::InputActionExtension {
void setPerformedCallback(runtime::InputAction& action, const Callback<runtime::InputAction>& callback,
                          bool isAdd);
void setStartedCallback(runtime::InputAction& action, const Callback<runtime::InputAction>& callback,
                        bool isAdd);
}

}
