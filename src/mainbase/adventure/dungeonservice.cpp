#include "mainbase/adventure/dungeonservice.h"

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/team/playerteamservice.h"
#include "platform/services/analytics.h"

namespace Tavik {

static bool canLeave(const std::string& stageId) {
    return !stageId.empty() && MainBaseServices::playerTeam().getMainCharacter().isValid();
}

bool DungeonService::startRun(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                              MissionMode missionMode) {
    if (!canLeave(stageId)) return false;
    OneWrite write;
    auto& energy = MainBaseServices::energy();
    if (!energy.useEnergy(EnergyService::STAMINA, GameConfig::Energy::STAMINA_OF_A_RUN)) {
        energy.notEnoughEnergyAction(EnergyService::STAMINA);
        return false;
    }
    goToDungeon(chapterId, stageId, difficultyMode, missionMode);
    return true;
}

void DungeonService::goToDungeon(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                                 MissionMode missionMode) {
    if (!canLeave(stageId)) return;
    auto& team = MainBaseServices::playerTeam();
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
