/*
 * Looks up what levels cost and what grades add. A missing level counts as no cost, and a missing
 * grade gives a config that is not valid, so callers need to check valid() before they trust its
 * numbers.
 */
#include "data/roster/characters/characterlevelinfo.h"

#include "data/roster/characters/charactercardutil.h"

namespace Tavik {

std::pair<std::int32_t, std::int32_t> CharacterLevelInfo::getCostBetweenLevel(int from, int to) {
    Info<CharacterLevelInfo> row;
    if (to - from == 1) {
        manager().tryGetValue(from, row);
        return row ? std::pair(row->expToNextLevel, row->expToNextLevel) : std::pair(0, 0);
    }
    std::int32_t total = 0, sum = 0;
    for (int level = from; level < to; ++level) {
        if (!manager().tryGetValue(level, row)) continue;
        sum += row->expToNextLevel;
        // With costs 10, 20 and 30 and running totals 10, 30 and 60, going from 1 to 4 sets the
        // total to 10, then to 60; the sum is 60 too.
        if (level == from || (level == to - 1 && total > 0)) total = row->cumulativeExp;
    }
    return {total, sum};
}

CharacterUpgradeConfig CharacterGradeConfigInfo::getUpgradeConfig(int grade) {
    // Grades off either end are an expected question and give an empty step without an error in
    // the log.
    if (grade < 10 || grade > 70) return {};
    if (manager().count() > 0)
        for (auto& step : manager().values()[0]->upgradeTable)
            if (step.grade == grade) return step;
    LogUtil::logError(formatText("Cannot find upgrade table item for grade {0}", grade));
    return {};
}

CharacterUpgradeConfig CharacterGradeConfigInfo::getNextGradeConfig(int grade) {
    // getNextGrade stays at 70, so without this check the top grade would get its own step as the
    // next one.
    return grade == 70 ? CharacterUpgradeConfig() : getUpgradeConfig(CharacterCardUtil::getNextGrade(grade));
}

}
