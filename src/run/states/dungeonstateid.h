#pragma once
// What a battle may be doing. Time passes only in Playing and BossFight.
#include "core/states/stateid.h"

namespace Tavik {

class DungeonStateID final : public StateID {
public:
    static const DungeonStateID Preparing, Playing, SkillSelecting, OpenTreasure, OpenAnvil, GameOver, Paused,
        Respawn, ResumeCombat, BossFight, UltimateCast, GameStart, GameOverResult;

    std::string toText() const override { return _name; }

private:
    DungeonStateID(int value, const char* name) : StateID(value), _name(name) {}
    const char* _name;
};

}
