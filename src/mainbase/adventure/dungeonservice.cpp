/*
 * Sends the player into a battle and later settles what it brought. startRun checks the battle and
 * takes the stamina, then goToDungeon changes the screen and books the entry. The result waits in
 * the dungeon save until payRun hands it to the other services and forgets it.
 */
#include "mainbase/adventure/dungeonservice.h"

#include "data/roster/characters/charactercardinfo.h"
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

static Ptr<DungeonPrepareParam> prepare(int chapterId, const std::string& stageId) {
    auto& team = MainBaseServices::playerTeam();
    auto param = makePtr<DungeonPrepareParam>();
    param->chapterId = chapterId;
    param->stageId = stageId;
    param->mainCharacter = team.getMainCharacter();
    // A supporter whose card the tables do not know is left out silently, and the battle can still
    // start. An unknown main character is kept, so that isPlayable can refuse the battle.
    for (auto& support : team.getSupportCharacters())
        if (CharacterCardInfo::manager().containsKey(support.cardId))
            param->supportCharacters.push_back(support);
    param->gears = team.teamGears();
    return param;
}

// Tells the player when it is not.
static bool isPlayable(const DungeonPrepareParam& param) {
    auto fault = param.fault();
    if (fault.empty()) return true;
    LogUtil::logWarning(fault);
    // The stage is checked before the hero, so with both at fault the player reads about the
    // stage.
    LocalizationKey reason{param.faultInStage().empty() ? "msg_unknown_hero" : "msg_unknown_stage"};
    MainBaseScreens::current().showToast(reason.localized(), 1.5f);
    return false;
}

bool DungeonService::startRun(int chapterId, const std::string& stageId, DifficultyMode difficultyMode,
                              MissionMode missionMode) {
    // Comes before the stamina is taken, so a battle refused here costs nothing.
    if (!isPlayable(*prepare(chapterId, stageId))) return false;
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
    // Keeps its own copy of the stage id. The caller's reference may lead to the selected stage in
    // the save, which postAdventureInfo sets before the event is sent.
    AdventureService::AdventureInfo choice{chapterId, stageId, difficultyMode, missionMode};
    MainBaseScreens::current().routeToDungeon(prepare(chapterId, stageId));

    OneWrite write;
    MainBaseServices::adventure().postAdventureInfo(choice);
    MainBaseServices::achievement().increment("mainStageEntryCount", 1);
    auto& account = MainBaseServices::playerProgress();
    TavikAnalytics::sendStageEnterEvent(
        {account.getTotalDaysSinceAccountCreated(), account.playerLevel(), chapterId, choice.stageId});
}

// --- what it brings

static DungeonSaveData& lastRun() { return PlayerDataGateway::instance()->dungeonSaveData(); }

// Null when no battle waits to be paid.
Ptr<DungeonResult> DungeonService::waitingResult() { return lastRun().getResult(); }

bool DungeonService::payRun() {
    auto result = waitingResult();
    if (!result) return false;
    OneWrite write;  // a game that ends in between would pay it again
    MainBaseServices::getService<DailyLoginService>().renewMissions();
    // The experience goes first, so that listeners to the result see the level it has led to.
    MainBaseServices::playerProgress().playerExpGain(result->playerExp);
    ServiceEvent::onDungeonResult(*result);
    // Comes last but within the same write, so the payment and the removal of the result belong
    // together. A second call then finds nothing and returns false.
    forgetRun();
    return true;
}

void DungeonService::forgetRun() {
    lastRun().clearResult();
    saveDungeonData();
}

}
