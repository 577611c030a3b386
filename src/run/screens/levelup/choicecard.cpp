/*
 * Fills a level-up card from a description and opens it for a press. setDisplay lets the base
 * class draw the item, then decides on the tag, the hero's figure and his name, and makes the
 * button usable. reset takes back both press and callback, so a card needs setDisplay and
 * setClickAction again before it can be chosen.
 */
#include "run/screens/levelup/choicecard.h"

#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

SkillSelectionCardUI::SkillSelectionCardUI() {
    selectBtn.setProperty("selectElement", false);
    reset();
}

void SkillSelectionCardUI::setDisplay(const DisplayDesc& desc) {
    DungeonItemCardUIBase::setDisplay(desc);
    // An item at level 1 is new, while a pickup never is.
    newTag.setEnabled(desc.type != DungeonItemUIType::pickup && desc.level < 2);
    evoInfo.setEnabled(false);

    UIE_Character.setEnabled(desc.type == DungeonItemUIType::character);
    Info<CharacterCardInfo> hero;
    if (UIE_Character.enabled() && CharacterCardInfo::manager().tryGetValue(desc.characterId, hero)) {
        UIE_Character.setSkeletonByInfo(*hero);
        // For a weapon past level 1 the pattern yields the name alone.
        std::string pattern = newTag.enabled() ? LocalizationKey{"ui_dungeon_hero_joins"}.localized() : "{0}";
        UIE_Character.setProperty("heroName", formatText(pattern, hero->getLocalizedName()));
    }
    UIE_Character_Animator.setAnimatorState("Open");
    selectBtn.setInteractable(true);
}

void SkillSelectionCardUI::setCardBackground(BackGroundState state) {
    DungeonItemCardUIBase::setCardBackground(state);
    UIE_Character_State.setCurrentState(int(state));
}

void SkillSelectionCardUI::reset() {
    _slotDesc = {};
    selectBtn.resetCallback();
    selectBtn.setInteractable(false);
}

}
