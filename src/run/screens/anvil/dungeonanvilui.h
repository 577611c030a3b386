#pragma once
// The anvil: all that the team holds, of which the player picks one thing to make better. He may also walk
// on.
#include "run/screens/cards/inventory.h"
#include "ui/panel/panel.h"

namespace Tavik {

class DungeonAnvilUI : public PopupPanelElement {
public:
    using LevelInfos = List<const IEquipmentLevelInfo*>;

    DungeonAnvilUI();

    EquipmentInventoryUI weaponInventory{*this, "weaponInventory"},
        passiveInventory{*this, "passiveInventory"};
    ButtonElement closeButton{*this, "closeButton"};

    auto& weaponSelected() { return weaponInventory.skillSelected; }
    auto& passiveSelected() { return passiveInventory.skillSelected; }

    // Entries that are none are left out. What has reached its last level cannot be picked.
    void setInventory(const LevelInfos& weaponInfos, const LevelInfos& supplyInfos);
};

}
