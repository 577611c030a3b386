#pragma once
// What a battle needs to know: where it plays, and with whom.
#include "core/states/stateid.h"
#include "data/records/characterrecord.h"
#include "data/records/gearrecord.h"

namespace Tavik {

struct DungeonPrepareParam final : Tavik::StateParam {
    std::int32_t chapterId = 0;
    std::string stageId;
    std::string dungeonId;  // the stage's map; filled in while the battle loads
    CharacterRecord mainCharacter;
    List<CharacterRecord> supportCharacters;  // may hold empty records
    List<GearRecord> gears;                   // by GearType; empty records for none
    std::int32_t dungeonLevelUpSkillRerollCount = 1;

    // Why there can be no such battle, as a line for the log; empty when there can. The save may be of a
    // later version, which has more of everything.
    std::string faultInStage() const;
    std::string faultInLeader() const;
    std::string fault() const {
        auto inStage = faultInStage();
        return inStage.empty() ? faultInLeader() : inStage;
    }
};

}
