/*
 * Readies the debug page as it is about to show: its dropdowns are filled from the character, gear
 * and item tables, then its buttons are tied to the cheats.
 */
#include "screens/debug/debugstate.h"

#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/iteminfo.h"
#include "screens/debug/cheats.h"

namespace Tavik {

// Works for a row type with a static manager() whose values() point to rows with a key(). The keys
// are copied in the table's own order.
template <class Row> static List<std::string> keysOfTable() {
    List<std::string> keys;
    for (auto& row : Row::manager().values()) keys.push_back(row->key());
    return keys;
}

void MainMenuDebugUIState::pageUIOnPanelShowing(MainMenuDebugPageUI& page, const Ptr<StateParam>&) {
    page.setUp();
    page.setCharacterDropdownOptions(keysOfTable<CharacterCardInfo>());
    page.setGearDropdownOptions(GearInfo::manager().gearIdByType);
    page.setItemDropdownOptions(keysOfTable<ItemInfo>());
    page.setCurrencyOptions();

    // The page is captured by reference, so card, level and grade are those chosen at the moment
    // of the click, not those of the set-up. This registration is kept in currentStateRegs.
    currentStateRegs += page.characterAddButtonClickEvent().register_([&page](int amount) {
        Cheats::addCharacters(page.getSelectedCharacterCardId(), page.getSelectedCharacterLevel(),
                              page.getSelectedCharacterGrade(), amount);
    });
    page.generateAllCharacterRecordButton.setLeftClick(Cheats::addAllCharacter);
    page.unlockChapterButton.setLeftClick(
        [&page] { Cheats::unlockChapter(page.getSelectedUnlockChapterId()); });
    page.unlockAllChapterButton.setLeftClick(Cheats::unlockAllChapter);
    page.clearChapterButton.setLeftClick([&page] { Cheats::clearChapter(page.getSelectedClearChapterId()); });
    page.clearAllChapterButton.setLeftClick(Cheats::clearAllChapter);
    page.unlockAllStageButton.setLeftClick(Cheats::unlockAllStage);
    page.nextLoginDayButton.setLeftClick(Cheats::progressToNextLoginDay);
    page.refillStaminaEnergyButton.setLeftClick(Cheats::refillEnergy);
    page.resetTutorialButton.setLeftClick(Cheats::resetTutorial);
}

}
