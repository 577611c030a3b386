#pragma once
// What a character costs and is worth at each level, and at each grade.
#include "data/table/infomanager.h"

namespace Tavik {

struct CharacterLevelInfo : ConfigInfo<std::int32_t, CharacterLevelInfo> {
    static constexpr std::string_view DATA_PREFIX = "Character/CharacterLevelInfo";
    std::int32_t level = 0;
    std::int32_t expToNextLevel = 0;  // paid in essence, and as much again in gold
    std::int32_t levelAttackBase = 0, levelHealthBase = 0;
    std::int32_t cumulativeExp = 0;  // running total of the costs

    std::int32_t cost() const { return expToNextLevel; }

    // What comes back for a character of the level `to`: essence, which is the running total of the last
    // level paid for, and gold, which is the sum. The total only counts where the one of `from` is above 0.
    static std::pair<std::int32_t, std::int32_t> getCostBetweenLevel(int from, int to);

    std::int32_t _key() const { return level; }
    void fields(FieldList& f) {
        f("level", level)("expToNextLevel", expToNextLevel)("levelAttackBase", levelAttackBase);
        f("levelHealthBase", levelHealthBase)("cumulativeExp", cumulativeExp);
        f.outdated<std::int32_t>();
    }
};

// A step of the ladder of grades: what reaching the grade costs, and what all grades up to it add.
struct CharacterUpgradeConfig {
    static constexpr bool AS_BYTES = true;
    std::int32_t grade = 0;
    std::int32_t costGrade = 0, costCount = 0;  // so many characters of that grade are merged into it
    bool needSameCard = false;
    std::int32_t gradeAttackBase = 0, gradeHealthBase = 0;

    bool valid() const { return grade > 0; }
    void fields(FieldList& f) {
        f("grade", grade)("costGrade", costGrade)("costCount", costCount)("needSameCard", needSameCard);
        f("gradeAttackBase", gradeAttackBase)("gradeHealthBase", gradeHealthBase);
    }
};

// Only the first row is read.
struct CharacterGradeConfigInfo : ConfigInfo<std::int32_t, CharacterGradeConfigInfo> {
    static constexpr std::string_view DATA_PREFIX = "Character/CharacterGradeConfigInfo";
    std::int32_t id = 0;
    List<CharacterUpgradeConfig> upgradeTable;

    // The step of that grade, or the one after it. Not valid when there is none.
    static CharacterUpgradeConfig getUpgradeConfig(int grade);
    static CharacterUpgradeConfig getNextGradeConfig(int grade);

    std::int32_t _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("upgradeTable", upgradeTable); }
};

}
