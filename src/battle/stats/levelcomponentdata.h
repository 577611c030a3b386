#pragma once
// The level that a hero has reached in this battle. A new level and a new threshold are told on the bus, as a
// PropertyChangeArg<int>. A value out of range throws ArgumentException and changes nothing.
#include <climits>

#include "battle/entities/unitcomponentdata.h"

namespace Tavik {

class LevelComponentData : public UnitComponentData {
public:
    LevelComponentData() = default;
    LevelComponentData(int level, int maxLevel)
        : _level(level), _maxLevel(maxLevel), _expToNextLevel(INT_MAX) {}

    int level() const { return _level; }
    int maxLevel() const { return _maxLevel; }
    int exp() const { return _exp; }
    int expToNextLevel() const { return _expToNextLevel; }

    void setLevel(int newLevel);
    void setMaxLevel(int newMaxLevel);
    void setExp(int newExp);
    void setNextLevelExp(int newValue);

    void levelUp(int level, int exp, int expToNextLevel);
    // Level 1, without experience.
    void awake(int maxLevel, int expToNextLevel);

protected:
    void onDispose() override { reset(); }

private:
    int _level = 1, _maxLevel = INT_MAX;
    int _exp = 0, _expToNextLevel = 0;
};

}
