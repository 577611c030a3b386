/*
 * Answers what a grade allows and adds: the next step, the level cap, the skills, and health and
 * attack. The steps of the ladder are written out in the code, while stats and texts come from
 * tables. It also builds the texts of skills and ultimates, adding them to a string of the caller.
 * A missing skill is logged, and a missing description shows up in the text itself.
 */
#include "data/roster/characters/charactercardutil.h"

#include "data/table/localizationinfo.h"

namespace Tavik {

int CharacterCardUtil::getNextGrade(int currentGrade) {
    // The ladder ends at 70, so the result can equal the grade passed in; a loop that climbs has
    // to stop there.
    if (currentGrade >= 70) return 70;
    // From 40 on there is a half step after each whole ten.
    bool hasHalfStep = currentGrade > 30 && getSubGrade(currentGrade) == 0;
    // 30 goes straight to 40, 40 to its half step 41, and 41 drops the 1 and goes on to 50.
    return hasHalfStep ? currentGrade + 1 : currentGrade - getSubGrade(currentGrade) + 10;
}

int CharacterCardUtil::getGradeLevelMaxCap(int grade) {
    constexpr std::pair<int, int> CAPS[] = {{10, 10}, {20, 20}, {30, 30}, {40, 40}, {41, 50},
                                            {50, 60}, {51, 70}, {60, 80}, {61, 90}};
    // Only exact grades match. 70 is not listed and gets the 100 below, as does any grade off the
    // ladder, such as 45.
    for (auto& [known, cap] : CAPS)
        if (known == grade) return cap;
    return 100;
}

int CharacterCardUtil::getSkillUnlockGradeBySkillSlot(int skillSlotIdx) {
    // Any index but 0 and 1 counts as the third slot. These grades must agree with the steps at
    // which getUnlockedSkillDescByGrade first gives each skill a level.
    return skillSlotIdx == 0 ? 40 : skillSlotIdx == 1 ? 50 : 70;
}

std::optional<int> CharacterCardUtil::UnlockedSkillDesc::getSkillLevelBySlot(int slotIdx) const {
    // An index outside 0 to 2 gives none, just like a locked skill.
    return slotIdx == 0 ? cSkill1Lv : slotIdx == 1 ? cSkill2Lv : slotIdx == 2 ? cSkill3Lv : std::nullopt;
}

CharacterCardUtil::UnlockedSkillDesc CharacterCardUtil::getUnlockedSkillDescByGrade(int grade) {
    static constexpr std::pair<int, UnlockedSkillDesc> STEPS[] = {
        {40, {1}}, {41, {2}}, {50, {2, 1}}, {51, {2, 2}}, {60, {2, 2}}, {61, {3, 3}}, {70, {3, 3, 1}}};
    UnlockedSkillDesc skills;
    // Each step lists all levels anew, not just what changes: 51 gives 2, 2 and none. A grade
    // between steps matches nothing and leaves all three locked.
    for (auto& [step, unlocked] : STEPS)
        if (step == std::min(grade, 70)) skills = unlocked;
    // A threshold rather than a step: going from 51 to 60 leaves the three skills as they were and
    // adds only this one.
    skills.hasSupportSkill = grade >= 60;
    return skills;
}

std::pair<float, float> CharacterCardUtil::getCharacterTotalHpAndAtk(int level, int grade) {
    auto& row = CharacterLevelInfo::manager().get(level);
    auto base = row ? *row : CharacterLevelInfo();
    auto step = CharacterGradeConfigInfo::getUpgradeConfig(grade);
    return {internal_compute_hp(base, step), internal_compute_atk(base, step)};
}

float CharacterCardUtil::internal_compute_hp(const CharacterLevelInfo& level,
                                             const CharacterUpgradeConfig& grade) {
    // Added as whole numbers and converted last; a float holds every whole number up to 16777216
    // exactly.
    return static_cast<float>(level.levelHealthBase + grade.gradeHealthBase);
}
float CharacterCardUtil::internal_compute_atk(const CharacterLevelInfo& level,
                                              const CharacterUpgradeConfig& grade) {
    return static_cast<float>(level.levelAttackBase + grade.gradeAttackBase);
}

// Adds to what the string already holds. Without the skill or its level the string stays as it was
// and only the log tells.
void CharacterCardUtil::appendLocalizedSkillDescString(const Info<DynamicSkillInfo>& skillInfo,
                                                       std::optional<int> levelDesc, std::string& str,
                                                       int fallbackLevel) {
    if (!skillInfo) return LogUtil::logError("SkillInfo is null");
    int level = levelDesc.value_or(fallbackLevel);
    auto* record = skillInfo->getLevelInfo(level);
    if (!record)
        return LogUtil::logError(formatText("{0} : lv{1} Info is missing", skillInfo->skillId, level));

    std::string text;
    if (!record->descriptionId.hasValue())
        str += formatText("ERROR: {0} : Lv{1} : {2}", skillInfo->skillId, record->level, "descriptionId");
    else if (!LocalizationInfo::manager().tryGetString(record->descriptionId.key, text))
        str += text;  // tells the missing key
    else
        str += record->getDescLocalization();
}

// The ultimate's skill; empty, and an error in the log, when there is none.
static Info<DynamicSkillInfo> findUltimate(const std::string& ultId) {
    Info<DynamicSkillInfo> skill;
    if (ultId.empty())
        LogUtil::logError("UltimateId is missing");
    else if (!DynamicSkillInfo::manager().tryGetValue(ultId, skill))
        LogUtil::logError("Unable to find " + ultId + " Info");
    return skill;
}

std::string CharacterCardUtil::getLocalizedUltimateName(const std::string& ultId) {
    auto skill = findUltimate(ultId);
    return skill ? skill->displayName.toText() : "";
}

void CharacterCardUtil::appendLocalizedUltimateDesc(const std::string& ultId, std::string& str) {
    auto skill = findUltimate(ultId);
    if (!skill) return;
    // No level is passed in, so the text is that of level 1 for every character.
    auto* record = skill->getLevelInfo(1);
    str += record ? record->getDescLocalization() : "ERROR: Ultimate Level 1 Desc Missing";
}

}
