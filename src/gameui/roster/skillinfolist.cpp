/*
 * Turns the table rows of a character, an ultimate or a piece of gear into lines of text with a
 * colour and a lit or dim state. Each list setter drops the old lines before it looks up the id,
 * so a failed lookup leaves nothing of the last owner behind. The text and the unlocking grade are
 * worked out per slot or level, and both end in UISkillInfoListItem::setSkill, which fills the
 * line.
 */
#include "gameui/roster/skillinfolist.h"

#include "data/config/gamestyle.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/gearrules.h"
#include "data/roster/grades.h"

namespace Tavik {
namespace {

// A skill that is still locked tells what its first level will do.
std::string describeSkill(const std::string& skillId, std::optional<int> level) {
    Info<DynamicSkillInfo> skill;
    // An unknown skill still yields a line, with its id in it, and the level stays blank for a
    // locked slot.
    if (!DynamicSkillInfo::manager().tryGetValue(skillId, skill))
        return formatText("ERROR: Dynamic SkillInfo {0} : Lv{1}", skillId, level ? toText(*level) : "");
    std::string text;
    CharacterCardUtil::appendLocalizedSkillDescString(skill, level, text, 1);
    return text;
}

}

void UISkillInfoListItem::setSkill(std::string_view text, int grade, bool isActive, bool isGear) {
    using namespace GameStyle::GradeColor;
    skillDescText.setText(text);
    skillDescTextStateControl.setCurrentState(isActive ? ActiveInactiveState::active
                                                       : ActiveInactiveState::inactive);
    // The grade here is the one that unlocks the line, not the one its owner has.
    gradeImage.setColor(isGear ? getGearColor(grade) : getCharacterColor32(grade));
}

void UICharacterSkillInfoList::setCharacterSkillSet(const std::string& characterId, int grade) {
    skillItemList.clearSequence();
    const Info<CharacterCardInfo>& card = CharacterCardInfo::manager().get(characterId);
    if (!card) return;
    if (card->characterSkills.empty())
        return skillItemList.addElement().setSkill("ERROR: SKILL", 0, true, false);

    auto unlocked = CharacterCardUtil::getUnlockedSkillDescByGrade(grade);
    for (int slot = 0; slot < std::ssize(card->characterSkills); ++slot) {
        std::string text = describeSkill(card->characterSkills[slot], unlocked.getSkillLevelBySlot(slot));
        // The slot decides the grade, and reaching it is enough: a slot that unlocks at 3 is dim
        // at grade 2 and lit at 3.
        int unlockGrade = CharacterCardUtil::getSkillUnlockGradeBySkillSlot(slot);
        skillItemList.addElement().setSkill(text, unlockGrade, grade >= unlockGrade, false);
    }
}

void UICharacterSkillInfoList::setCharacterUltimateSkill(const std::string& characterId) {
    skillItemList.clearSequence();
    const Info<CharacterCardInfo>& card = CharacterCardInfo::manager().get(characterId);
    if (!card) return;
    std::string text;
    CharacterCardUtil::appendLocalizedUltimateDesc(card->ultimateSkillId, text);
    // An ultimate is not compared with any grade, so it is lit at once in the lowest grade's
    // colour.
    skillItemList.addElement().setSkill(text, GradeRules::LOWEST, true, false);
}

void UIGearSkillInfoList::setGearSkill(const std::string& gearId, int grade) {
    clearSequence();
    const Info<GearInfo>& gear = GearInfo::manager().get(gearId);
    if (!gear) return;
    // The levels are compared with the main grade, not with the grade passed in. With a main grade
    // of 3, levels 1 to 3 are lit and level 4 is dim.
    int mainGrade = GameConfig::Gear::getMainGrade_SingleDigit(grade);
    for (const auto& [level, text] : gear->getGearDynamicSkillDesc())
        addElement().setSkill(text, level, mainGrade >= level, true);
}

}
