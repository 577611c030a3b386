/*
 * Changes the player's save directly or through the services, past the conditions of normal play.
 * Heroes and login dates are written into the save records and stored here with savePlayerData();
 * chapters, energy and the tutorial go through their services. The functions for a whole table
 * walk its rows and mostly call the one for a single entry.
 */
#include "screens/debug/cheats.h"

#include "core/datetimeutil.h"
#include "data/battle/stages/stageinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/save/newkeys.h"
#include "screens/router/router.h"

namespace Tavik::Cheats {

void addCharacters(const std::string& cardId, int level, int grade, int amount) {
    for (int i = 0; i < amount; ++i) {
        // A fresh id for each copy, so that the same card can be owned several times as separate
        // records.
        CharacterRecord character(NewKeys::guid(), cardId, DateTimeUtil::nowDateTime().unixSeconds(), level,
                                  grade);
        playerSave().dormitory->addRecord(character);
    }
    savePlayerData();
}

void addAllCharacter() {
    // Stands over the whole loop because addCharacters() saves on every call, which makes ten
    // calls for each card.
    OneWrite write;
    for (auto& card : CharacterCardInfo::manager().values())
        for (int grade : {10, 20, 30, 40, 41, 50, 51, 60, 61, 70}) addCharacters(card->cardId, 1, grade, 1);
    LogUtil::log("Added All Characters");
}

// ---- chapters and stages

void unlockChapter(int chapterId) {
    // The debug page hands over -1 where no number is typed.
    if (chapterId < 0) return;
    ChapterPlayRecord record;
    if (AdventureService::unlockChapter(chapterId, *playerSave().adventure, MainBaseServices::achievement(),
                                        record, /*unlockFirstStage=*/true))
        LogUtil::log("Debug Unlocked Chapter " + toText(chapterId));
    else
        LogUtil::logError("Debug Failed to unlock Chapter " + toText(chapterId));
}

void clearChapter(int chapterId) {
    if (chapterId < 0) return;
    AdventureService::clearChapter(chapterId, *playerSave().adventure, MainBaseServices::achievement());
    LogUtil::log("Debug Cleared Chapter " + toText(chapterId));
}

void unlockAllChapter() {
    for (auto& chapter : ChapterInfo::manager().values()) unlockChapter(chapter->chapterId);
}

void clearAllChapter() {
    for (auto& chapter : ChapterInfo::manager().values()) clearChapter(chapter->chapterId);
}

void unlockAllStage() {
    OneWrite write;
    auto& adventure = *playerSave().adventure;
    for (auto& stage : StageInfo::manager().values()) {
        // Only stages without a record get a blank one; what was already played keeps its results.
        if (!MainBaseServices::adventure().getStageRecord(stage->key()))
            adventure.setStageRecord(StagePlayRecord(stage->key()));
        LogUtil::log("Unlock Stage " + stage->key());
    }
    // The first row in the table's order, which needs at least one chapter with at least one
    // stage.
    auto& first = *ChapterInfo::manager().values()[0];
    adventure.setLastFirstClearedChapterStageInfo(ChapterStagePair{first.chapterId, first.stages[0].stageId});
}

// ---- the account

void progressToNextLoginDay() {
    LoginRecord login = playerSave().progress->loginRecord.value();
    // One day and one millisecond back, 86400001 in all, so that the last login lies more than a
    // full day before its old time.
    login.lastLoginTime -= DateTimeUtil::getMillisecondsFromDays(1) + 1;
    playerSave().progress->setLoginRecord(login);
    savePlayerData();
}

void refillEnergy() {
    // The maximum and not the gap: with 20 of 60 this asks for 60 more.
    int amount = EnergyService::getMaxEnergyAmount(EnergyService::STAMINA);
    EnergyRecord record;
    MainBaseServices::energy().addEnergy(EnergyService::STAMINA, amount, record);
    LogUtil::log(formatText("Refilled Energy {0}", amount));
}

void resetTutorial() {
    // The step is set back before the route, so that the dungeon is entered with the tutorial
    // already at its start.
    MainBaseServices::playerProgress().setTutorialStep(TutorialStep::T1_FirstTimeLogin, /*force=*/true,
                                                       /*sendAnalytics=*/false);
    MainBaseUIRouter::routeToTutorialDungeon();
}

}
