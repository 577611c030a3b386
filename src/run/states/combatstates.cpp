#include "run/states/combatstates.h"

#include "battle/events/dungeoneventsystem.h"
#include "battle/input/dungeonplayercontroller.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/team/characterunit.h"
#include "run/battlehud.h"
#include "run/stage/stage.h"

namespace Tavik {

void CombatState::initialize(IDungeonContext& battle) {
    BattleState::initialize(battle);
    _endings = {};
    _endings += battle.stage()->onStageClear().register_([this] { gameClear(); });
    _endings += DungeonPlayerController::instance()->playerCharacterDeathEvent.register_(
        [this](Ref<CharacterUnit> lead, Ref<Unit> killer) { characterDeath(lead, killer); });
}

void CombatState::clear() {
    BattleState::clear();
    _endings.unregister();
}

void CombatState::_onEnter(const DungeonStateID* prevState, const std::any& param) {
    if (sameState(prevState, &DungeonStateID::GameStart)) ActionQueue().clear();
    BattleState::_onEnter(prevState, param);
    _registrationGroup += stage().bossFightBegin().register_(&enterBossFight);
    if (panel) panel->hideBossHpDisplay();
}

void CombatState::enterBossFight(BossEvent* bossEvent) {
    ActionQueue().push_back({ActionCache::Key::EnterBossFight, bossEvent ? std::any(bossEvent) : std::any()});
}

void BossState::_onEnter(const DungeonStateID* prevState, const std::any& param) {
    // He is yet to come, or has gone. The battle stays frozen for this frame, in which nobody would hear it.
    if (stage().bossFightController.bossMonsters.empty()) {
        request(DungeonStateID::Playing);
        return;
    }
    BattleState::_onEnter(prevState, param);
    _registrationGroup += DungeonEventSystem::instance()->dungeonEvents().subscribe(
        DungeonEvent::Key::ExitBossFight, {this, &BossState::onExitBossFight});
    setMonsterBar();
}

void BossState::_onExit(const DungeonStateID* nextState) {
    _bossHealth = {};
    _shownBoss = {};
    BattleState::_onExit(nextState);
}

void BossState::internalUpdate(float deltaTime) {
    setMonsterBar();
    BattleState::internalUpdate(deltaTime);
}

void BossState::setMonsterBar() {
    auto& bosses = stage().bossFightController.bossMonsters;
    if (!bosses.empty() && bosses[0] != _shownBoss) showBossHpBar(bosses[0]);
}

void BossState::showBossHpBar(UnitEntity bossEntity) {
    LogUtil::log("showBossHpBar");
    _shownBoss = bossEntity;
    if (auto* stats = bossEntity.tryGet<BossStatComponentData>())
        _bossHealth = stats->onHpChanged.register_({this, &BossState::updateBossHp});
    if (!panel) return;
    panel->showBossDisplay();
    panel->showBossWave(bossEntity);
}

void BossState::updateBossHp(float newHp, float maxHp) {
    if (panel) panel->updateBossHp(newHp, maxHp);
}

void BossState::onExitBossFight(const DungeonEvent&) {
    ActionQueue().push_back({ActionCache::Key::ExitBossFight, {}});
    _bossHealth = {};
}

}
