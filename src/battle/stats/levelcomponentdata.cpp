/*
 * Guards a hero's level, experience and threshold: the setters check first, then announce where a
 * change is told, then store.
 */
#include "battle/stats/levelcomponentdata.h"

namespace Tavik {

void LevelComponentData::setLevel(int newLevel) {
    if (newLevel < 0 || newLevel > _maxLevel)
        throw ArgumentException(formatText("Level must be in range [0, {0}]", _maxLevel));
    // Runs while _level still holds the old value, which it passes on; assigned first, the new
    // value would be reported twice.
    propertyUpdated(UnitProperty::Level, newLevel, _level);
    _level = newLevel;
}

void LevelComponentData::setMaxLevel(int newMaxLevel) {
    if (newMaxLevel < 1) throw ArgumentException("MaxLevel must be greater than 0");
    _maxLevel = newMaxLevel;
}

void LevelComponentData::setExp(int newExp) {
    if (newExp < 0) throw ArgumentException("Exp must be greater and equal to 0");
    _exp = newExp;
}

void LevelComponentData::setNextLevelExp(int newValue) {
    if (newValue < 1) throw ArgumentException("ExpToNextLevel must be greater than 0");
    propertyUpdated(UnitProperty::ExpToNextLevel, newValue, _expToNextLevel);
    _expToNextLevel = newValue;
}

// The three are new totals, not increments.
void LevelComponentData::levelUp(int level, int exp, int expToNextLevel) {
    setLevel(level);
    setExp(exp);
    setNextLevelExp(expToNextLevel);
}

void LevelComponentData::awake(int maxLevel, int expToNextLevel) {
    // Level 1 fits every maximum that setMaxLevel accepts, and setMaxLevel itself doesn't look at
    // the level.
    setLevel(1);
    setMaxLevel(maxLevel);
    _exp = 0;
    setNextLevelExp(expToNextLevel);
}

}
