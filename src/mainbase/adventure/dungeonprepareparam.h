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
};

}
