/*
 * Turns the team's weapons and supplies into two grids of cards, and hides the panel when the
 * close button is clicked.
 */
#include "run/screens/anvil/dungeonanvilui.h"

#include "run/screens/cards/itemdisplay.h"

namespace Tavik {

static void fill(EquipmentInventoryUI& grid, const DungeonAnvilUI::LevelInfos& held) {
    List<DungeonItemCardUIBase::DisplayDesc> cards;
    for (auto* levelInfo : held)
        if (levelInfo) cards.push_back(DungeonItemCardImpl::asHeld(*levelInfo));
    grid.setDisplay(cards);
    grid.resetScroll();
    // Has to follow setDisplay, which makes every filled card clickable. At level 5 of 5 the
    // button goes dead.
    for (int i = 0; i < std::ssize(cards); ++i)
        grid[i].button.setInteractable(cards[i].level < equipmentOf(*cards[i].levelInfo)->maxLevel());
}

DungeonAnvilUI::DungeonAnvilUI() {
    closeButton.setLeftClick([this] { hidePanel(); });
}

void DungeonAnvilUI::setInventory(const LevelInfos& weaponInfos, const LevelInfos& supplyInfos) {
    fill(weaponInventory, weaponInfos);
    fill(passiveInventory, supplyInfos);
}

}
