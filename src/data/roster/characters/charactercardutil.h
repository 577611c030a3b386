#pragma once
// What a character's grade brings. Characters climb a fixed ladder by merging: 10, 20, 30, 40, 41, 50, 51,
// 60, 61, 70.
#include <optional>

#include "data/battle/dynamicskillinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/grades.h"

namespace Tavik {

struct CharacterCardUtil : GradeRules {
    static int getNextGrade(int currentGrade);
    static int getGradeLevelMaxCap(int grade);  // the highest level that it allows
    static std::string getGradeLocalizedName(int totalGrade) {
        return nameOfGrade("character_item_grade_", totalGrade);
    }

    static int getSkillUnlockGradeBySkillSlot(int skillSlotIdx);
    // The levels of the three skills; none for one that is still locked.
    struct UnlockedSkillDesc {
        std::optional<int> cSkill1Lv = {}, cSkill2Lv = {}, cSkill3Lv = {};
        bool hasSupportSkill = false;

        std::optional<int> getSkillLevelBySlot(int slotIdx) const;
        bool operator==(const UnlockedSkillDesc&) const = default;
    };
    static UnlockedSkillDesc getUnlockedSkillDescByGrade(int grade);

    // Health and attack. A level or grade that is in no table adds nothing.
    static std::pair<float, float> getCharacterTotalHpAndAtk(int level, int grade);
    static float internal_compute_hp(const CharacterLevelInfo& level, const CharacterUpgradeConfig& grade);
    static float internal_compute_atk(const CharacterLevelInfo& level, const CharacterUpgradeConfig& grade);

    // What a skill does at its level, or at the fallback while it is locked, in the player's language.
    static void appendLocalizedSkillDescString(const Info<DynamicSkillInfo>& skillInfo,
                                               std::optional<int> levelDesc, std::string& str,
                                               int fallbackLevel);
    static std::string getLocalizedUltimateName(const std::string& ultId);
    static void appendLocalizedUltimateDesc(const std::string& ultId, std::string& str);
};

}
