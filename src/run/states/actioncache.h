#pragma once
// Something that will interrupt the fight, and waits for its turn in BattleState::ActionQueue.
#include <any>

#include "basics/names.h"

namespace Tavik {

// The lead has risen by one level or more.
struct LevelUpParam {
    int previousLevel = 0, currentLevel = 0;
};

struct ActionCache {
    MEMBER_ENUM(Key, std::int32_t, OpenAnvil,
                OpenTreasure,      // int: the kind of chest
                EnterBossFight,    // BossEvent*; empty for a mini-boss
                GetLevelUpReward,  // LevelUpParam
                ExitBossFight, );
    Key actionKey{};
    std::any param;

    static ActionCache createInstance(Key key, std::any param = {}) { return {key, std::move(param)}; }
};

}
