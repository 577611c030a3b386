/*
 * Checks a planned battle against the data tables and words the first fault found, so that the
 * caller can refuse it before it is loaded.
 */
#include "mainbase/adventure/dungeonprepareparam.h"

#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"

namespace Tavik {

std::string DungeonPrepareParam::faultInStage() const {
    Info<StageInfo> stage;
    if (!StageInfo::manager().tryGetValue(stageId, stage))
        return formatText("There is no stage \"{0}\"", stageId);
    // Goes by the map in the stage's row, as dungeonId is not filled in yet when the battle is
    // prepared.
    if (!DungeonInfo::manager().containsKey(stage->mapId))
        return formatText("There is no dungeon \"{0}\"", stage->mapId);
    return {};
}

std::string DungeonPrepareParam::faultInLeader() const {
    // Card and level are looked up separately; either one missing is enough.
    if (!CharacterCardInfo::manager().containsKey(mainCharacter.cardId) ||
        !CharacterLevelInfo::manager().containsKey(mainCharacter.level))
        return formatText("There is no character \"{0}\" of level {1}", mainCharacter.cardId,
                          mainCharacter.level);
    return {};
}

}
