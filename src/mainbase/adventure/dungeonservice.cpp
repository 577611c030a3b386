#include "mainbase/adventure/dungeonservice.h"

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/team/playerteamservice.h"
#include "platform/services/analytics.h"

namespace Tavik {

void DungeonService::goToDungeon(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                                 MissionMode missionMode) {
    auto& team = MainBaseServices::playerTeam();
    if (stageId.empty() || !team.getMainCharacter().isValid()) return;
    AdventureService::AdventureInfo choice{chapterId, stageId, difficultyMode, missionMode};

    auto param = makePtr<DungeonPrepareParam>();
    param->chapterId = chapterId;
    param->stageId = stageId;
    param->mainCharacter = team.getMainCharacter();
    for (auto& support : team.getSupportCharacters())
        if (support.isValid()) param->supportCharacters.push_back(support);
    param->gears = team.teamGears();
    MainBaseScreens::current().routeToDungeon(param);

    MainBaseServices::adventure().postAdventureInfo(choice, /*autoSave=*/false);
    MainBaseServices::achievement().increment("mainStageEntryCount", 1);
    auto& account = MainBaseServices::playerProgress();
    TavikAnalytics::sendStageEnterEvent(
        {account.getTotalDaysSinceAccountCreated(), account.playerLevel(), chapterId, choice.stageId});
}

}
