/*
 * Adjusts the ordinary battle states for a player's first run. The combat and pause states run
 * their base behaviour first and then switch the screens to their tutorial form. The result state
 * ends the stage with a result built here, most of it fixed beforehand.
 */
#include "run/interruptions/tutorialstates.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/stats/levelcomponentdata.h"
#include "flow/input/inputsystemmanager.h"
#include "mainbase/adventure/dungeonresult.h"
#include "run/flow/preloadstates.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/screens/panelgroup.h"
#include "run/screens/pause/dungeonpauseui.h"
#include "run/screens/result/dungeonresultui.h"

namespace Tavik {

// Kill counts come from the recorder and the level from the caller. Victory, 30 seconds, 1000 gold
// and 100 essence are the same however the battle went.
static Ptr<DungeonResult> makeTutorialResult(int level) {
    auto counted = DungeonRecorder::instance().currentCounter();
    auto result = makePtr<DungeonResult>();
    result->stageId = TutorialDungeonPreloadState::STAGE_ID;
    result->isVictory = true;
    result->killCounter = counted.killCount;
    result->bossKillCounter = counted.bossKillCount;
    result->dungeonCharacterLevel = level;
    result->survivedTime = 30;
    result->goldAmount = 1000;
    result->essenceAmount = 100;
    result->rewards = makePtr<DungeonResult::Rewards>();
    result->rewards->add("character_22",
                         RewardRecord("character_22", ProductRewardCommandType::GiveCharacter, 2, 10, 1));
    result->storePlayerDamageStat();
    return result;
}

// Each entry puts the steering hint up, and internalUpdate takes it down again.
void TutorialCombatState::_onEnter(const DungeonStateID* prevState, const std::any& param) {
    CombatState::_onEnter(prevState, param);
    DungeonMainUI::get().showTutorialPart(true);
}

void TutorialCombatState::internalUpdate(float deltaTime) {
    CombatState::internalUpdate(deltaTime);
    DungeonMainUI& hud = DungeonMainUI::get();
    // Once the image is off the first test fails, so the prompt changes only once per entry and
    // the input is no longer read.
    if (hud.tutorialControlImage.enabled() && InputSystemManager::instance().getMovementInput().length() > 0)
        hud.showTutorialControlImage(false);
}

void TutorialPauseState::_onEnter(const DungeonStateID* prevState, const std::any& param) {
    PauseState::_onEnter(prevState, param);
    getPanel().setTutorial(true);
}

// The end of the stage brings up the result, so the advert is taken away after that.
void TutorialGameOverResultState::_onEnter(const DungeonStateID*, const std::any&) {
    context->stage()->endStage(
        makeTutorialResult(context->characterEntity().getRef<LevelComponentData>().level()));
    battlePanel<DungeonResultUI>().resultView.adDoubleCoinButton.setEnabled(false);
}

}
