/*
 * Works out what a hero is now and after one more grade, and sets up cards that show a hero
 * without list marks. The constructor builds both stages from the same record, and skillChanges
 * compares the skill levels of their two grades.
 */
#include "screens/heroes/mergepreview.h"

#include "data/roster/characters/charactercardutil.h"

namespace Tavik {

// Works on its own copy, so the core keeps his grade. The level is not raised: both stages compare
// the same level at different grades.
static MergePreview::Stage stageAt(CharacterRecord record, int grade) {
    record.grade = grade;
    auto [hp, attack] = CharacterCardUtil::getCharacterTotalHpAndAtk(record.level, grade);
    // The record is moved away here, so its level had to be read in the line above.
    return {std::move(record), CharacterCardUtil::getGradeLevelMaxCap(grade), hp, attack};
}

MergePreview::MergePreview(const CharacterRecord& core)
    : before(stageAt(core, core.grade)), after(stageAt(core, CharacterCardUtil::getNextGrade(core.grade))) {}

std::string MergePreview::skillChanges(std::string_view unlockMark, std::string_view raiseMark) const {
    auto& info = CharacterCardInfo::manager().get(before.record.cardId);
    auto levelsBefore = CharacterCardUtil::getUnlockedSkillDescByGrade(before.record.grade);
    auto levelsAfter = CharacterCardUtil::getUnlockedSkillDescByGrade(after.record.grade);
    std::string lines;
    for (int slot = 0; info && slot < std::ssize(info->characterSkills); ++slot) {
        auto level = levelsAfter.getSkillLevelBySlot(slot);
        // Skips skills that are still locked after the step and those whose level stays the same.
        // A skill going from none to 1 gets the unlock mark, one going from 1 to 2 the raise mark.
        if (!level || level == levelsBefore.getSkillLevelBySlot(slot)) continue;
        auto& skill = DynamicSkillInfo::manager().get(info->characterSkills[slot]);
        lines += level == 1 ? unlockMark : raiseMark;
        lines += (skill ? skill->getDescLocalizationByLevel(*level) : "") + "\n";
    }
    return lines;
}

void showPlainly(CharacterListCardUI& card, const CharacterRecord& record) {
    CharacterListCardUIExtension::setCharacterRecord(card, record, /*skipTag=*/true);
    CharacterListCardUIExtension::setCharacterCardInfo(card, CharacterCardInfo::manager().get(record.cardId));
    card.setMessage("");
    card.setEquipment(false);
    card.setBlocker(false);
    card.setAlpha(1);
    card.setEnabled(true);
}

// The reset keeps an earlier hero from showing if the card is enabled again later.
void showMaterial(CharacterListCardUI& card, const CharacterRecord& material) {
    if (!material.cardId.empty()) return showPlainly(card, material);
    card.resetView();
    card.setEnabled(false);
}

}
