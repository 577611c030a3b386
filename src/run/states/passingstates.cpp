/*
 * Sets up field, team, stage and display, and picks the state that follows from within _onEnter.
 * The way in is Preparing, GameStart, Playing; the way back is ResumeCombat, then Playing or
 * BossFight. GameOver ends the stage and asks for no further state itself.
 */
#include "run/states/passingstates.h"

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/space/sceneutil.h"
#include "battle/team/characterunit.h"
#include "battle/team/unitteam.h"
#include "flow/input/inputsystemmanager.h"
#include "run/battlehud.h"
#include "run/stage/stage.h"

namespace Tavik {

void PrepareState::_onEnter(const DungeonStateID*, const std::any&) {
    MonsterInstanceManager::instance()->clearAll();
    context->worldInstance()->prepareDungeon();
    if (request(DungeonStateID::GameStart))
        LogUtil::log("PrepareState: Go to Playing");
    else
        LogUtil::logError("PrepareState: Can't go to Playing");
}

void GameStartState::_onEnter(const DungeonStateID*, const std::any&) {
    constexpr float CAMERA_SIZE = 10;
    // Input stays off until BattleState::_onEnter turns it on again in Playing.
    InputSystemManager::instance().onDisable();
    if (auto* panel = IBattleHud::current) {
        panel->showTutorialPart(false);
        panel->setCharacterPortrait();
    }
    CameraUtil::setCameraSize(CAMERA_SIZE);
    startGame(false);
}

void GameStartState::startGame(bool) {
    auto* panel = IBattleHud::current;
    if (panel) panel->hideControl();
    setUnitTeamMeshesEnable(context->characterTeam().get(), true);
    if (auto bars = context->characterUnit()->object().find("PlayerInfo")) bars->setActive(true);

    if (panel) panel->showControl();
    stage().setup(*context);
    if (panel) panel->resetDisplay();
    request(DungeonStateID::Playing);
}

void GameStartState::setUnitTeamMeshesEnable(const UnitTeam* team, bool enable) {
    // A missing team is passed over, as is a hero without a unit below.
    if (!team) return;
    for (auto& hero : team->activeCharacters())
        if (hero.unit) hero.unit->setRendererActive(enable);
}

void ResumeCombatState::_onEnter(const DungeonStateID*, const std::any& param) {
    auto& fight = stage().bossFightController;
    // With inBossFight and isMiniBossFight both true the fight goes on in Playing; inBossFight
    // alone leads to BossFight. The param is handed on either way.
    bool isAgainstABoss = fight.inBossFight && !fight.isMiniBossFight;
    request(isAgainstABoss ? DungeonStateID::BossFight : DungeonStateID::Playing, param);
}

void GameOverState::_onEnter(const DungeonStateID*, const std::any&) { context->stage()->endStage(nullptr); }

}
