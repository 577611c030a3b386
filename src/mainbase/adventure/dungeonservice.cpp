#include "mainbase/adventure/dungeonservice.h"

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/services/serviceevent.h"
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

    OneWrite write;
    MainBaseServices::adventure().postAdventureInfo(choice);
    MainBaseServices::achievement().increment("mainStageEntryCount", 1);
    auto& account = MainBaseServices::playerProgress();
    TavikAnalytics::sendStageEnterEvent(
        {account.getTotalDaysSinceAccountCreated(), account.playerLevel(), chapterId, choice.stageId});
}

// --- what it brings

static DungeonSaveData& lastRun() { return PlayerDataGateway::instance()->dungeonSaveData(); }

Ptr<DungeonResult> DungeonService::waitingResult() { return lastRun().getResult(); }

bool DungeonService::payRun() {
    auto result = waitingResult();
    if (!result) return false;
    OneWrite write;  // a game that ends in between would pay it again
    MainBaseServices::getService<DailyLoginService>().renewMissions();
    MainBaseServices::playerProgress().playerExpGain(result->playerExp);
    ServiceEvent::onDungeonResult(*result);
    forgetRun();
    return true;
}

void DungeonService::forgetRun() {
    lastRun().clearResult();
    saveDungeonData();
}

}
