/*
 * Lays out held equipment as a grid, with empty places after the filled ones, and fires
 * skillSelected with the level info of a clicked card.
 */
#include "run/screens/cards/inventory.h"

namespace Tavik {

static constexpr int ROW = 3, LEAST_PLACES = 6;

void InventoryCardUI::setEmpty() {
    setFilled(false);
    levelIndicator.setEnabled(false);
    finalDot.setEnabled(false);
}

void InventoryCardUI::setFilled(bool isFilled) {
    emptyBgObj.setEnabled(!isFilled);
    cardBackground.setEnabled(isFilled);
    icon.setEnabled(isFilled);
    button.setInteractable(isFilled);
}

EquipmentInventoryUI::EquipmentInventoryUI(Parent parent, std::string_view path)
    : StaticUISequence(parent, path) {
    resetSeqSize(LEAST_PLACES);
}

void EquipmentInventoryUI::setDisplay(const List<DungeonItemCardUIBase::DisplayDesc>& equipmentDisplay) {
    int filled = std::ssize(equipmentDisplay);
    // Rounds up to whole rows: 7 cards give (7 + 2) / 3 * 3 = 9 places, while 0 or 4 give 6.
    int places = std::max(LEAST_PLACES, (filled + ROW - 1) / ROW * ROW);
    ensureSeqSize(*this, places);
    for (int i = 0; i < size(); ++i) {
        InventoryCardUI& card = (*this)[i];
        // Cards beyond the places needed now are switched off.
        card.setEnabled(i < places);
        if (i >= filled) {
            card.setEmpty();
            continue;
        }
        card.setActive();
        card.setDisplay(equipmentDisplay[i]);
        // Keeps only the pointer, so the level info must live as long as the card can be clicked.
        card.button.setLeftClick([this, shown = equipmentDisplay[i].levelInfo] {
            if (shown) skillSelected.fire(shown);
        });
    }
}

}
