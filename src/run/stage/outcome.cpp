// What the run has come to, as the main menu is told. The recorder and the result lie further up the stair,
// and only name these two.
#include "battle/combat/dungeonrecorder.h"
#include "battle/stats/levelcomponentdata.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "mainbase/adventure/dungeonresult.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/stage/dungeonplayerstatparam.h"
#include "run/stage/stage.h"
#include "runtime/names.h"

namespace Tavik {

// The time is measured against the start of the latest event, not its end. If that starts at 600,
// a time of 300 gives 0.5 and 660 gives 1.1, as there is no upper limit. Without events, or with
// all of them at 0, the part is 0.
static float partSurvived(const StageInfo& stage, float time) {
    float latest = 0;
    for (auto& event : stage.eventInfos) latest = std::max(latest, event.startTime);
    return latest > 0 ? time / latest : 0;
}

// Needs the scene manager and its stage to be there still. Victory has no bearing on the amounts,
// which follow from the time alone.
Ptr<DungeonResult> DungeonRecorder::getDungeonResult(float time, bool isVictory) const {
    auto& battle = *DungeonSceneManager::instance();
    const Stage& stage = *battle.stage;
    // These values stand if the chapter doesn't have the stage; the result is made nevertheless.
    int playerExp = 0, essence = 0, level = 1;
    if (auto* worth =
            ChapterInfo::Manager::tryGetStageByChapterIdAndStageId(stage.chapterId, stage.stageId())) {
        float part = partSurvived(*StageInfo::manager().get(stage.stageId()), time);
        // Rounded up, so half of 75 gives 38, and any time above 0 earns at least 1 where the
        // stage gives something.
        playerExp = int(std::ceil(part * float(worth->playerExp)));
        essence = int(std::ceil(part * float(worth->essence)));
        level = battle.dungeonWorldController->characterEntity().getRef<LevelComponentData>().level();
    } else {
        LogUtil::logError("stage(" + stage.stageId() + ") not found in ChapterInfoManager");
    }
    auto result =
        makePtr<DungeonResult>(stage.stageId(), stage.chapterId, isVictory, _counter.killCount,
                               _counter.bossKillCount, playerExp, essence, time, _counter.totalGold(),
                               makePtr<DungeonResult::Rewards>(rewardsRecord), level, _counter.gemSpendCount);
    result->storePlayerDamageStat();
    return result;
}

void DungeonResult::storePlayerDamageStat() {
    auto team = DungeonSceneManager::instance()->dungeonWorldController->characterTeam();
    // A new object for each call, because the store methods add to what is there and would
    // otherwise count the damage twice.
    playerDamageStatParam = makePtr<DungeonPlayerStatParam>();
    playerDamageStatParam->storeCharacterDamageStat(team->activeCharacters());
}

}
