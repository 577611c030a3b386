/*
 * Connects the game's flow to the battle. On entry it builds a battle or takes up the one that is
 * there, then wires the battle's end and the pause button to the states that follow.
 */
#include "run/flow/dungeoncombatstate.h"

#include "flow/input/inputsystemmanager.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/screens/result/dungeonresultui.h"
#include "run/screens/runningbattle.h"

namespace Tavik {

Future<std::any> DungeonCombatState::beginShowPanelAsync() {
    InputSystemManager::instance().setInputSystemState(InputSystemState::Dungeon);
    DungeonSceneManager& battle = *DungeonSceneManager::instance();
    if (stateParam) {
        // Set before initialize, so that what is built there can already reach the display.
        IBattleHud::current = &panel();
        if (!battle.initialize(dynamic_cast<const DungeonPrepareParam&>(*stateParam))) {
            tearDownRun();
            goToState(GameStateID::MainMenu);
            // This future never completes, so the entry stops here while goToState leads to the
            // menu.
            return Promise<std::any>().future();  // there is nothing to show
        }
        panel().resetDisplay();
    }
    currentStateRegs += battle.dungeonEnded.register_({this, &DungeonCombatState::endGame});
    currentStateRegs += panel().pauseGameClicked.register_([this] { pauseGame(); });
    return futures::success();
}

void DungeonCombatState::onPanelShowing(const Ptr<StateParam>&) {
    // Taken again on each showing, because hiding the panel drops the display's subscription.
    characterEntity = RunningBattle::team().leadCharacter.entity;
    _characterDisplaySub = panel().initializeCharacterInfo(characterEntity);
}

void DungeonCombatState::pauseGame() {
    if (DungeonSceneManager::instance()->dungeonWorldController->dungeonStateMachine->canPause())
        goToState(GameStateID::Dungeon_Pause);
}

void DungeonCombatState::endGame(const Ptr<DungeonResult>& result) {
    goToState(GameStateID::Dungeon_Result, makePtr<ResultStateParam>(result));
}

}
