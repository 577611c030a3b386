/*
 * Adds to BattleState what each of the two fights must listen for. The start and end of a boss
 * fight go through ActionQueue and wait their turn there, while victory and the lead's death go
 * straight to the state machine.
 */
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
    // Kept apart from `_registrationGroup`, which ends at each exit from the state.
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
    BattleState::_onEnter(prevState, param);
    _registrationGroup += stage().bossFightBegin().register_(&enterBossFight);
    // Needed even without bosses: the base has just reset `_shown.bosses`, so setMonsterBar would
    // see no difference and leave an old bar up.
    if (panel) panel->hideBossHpDisplay();
    setMonsterBar();  // for a mini-boss, whose fight goes on
}

void CombatState::enterBossFight(BossEvent* bossEvent) {
    // A null pointer becomes an empty param, since an any that holds a null BossEvent* would still
    // pass the type check in BattleState::enterBossFight.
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

void BossState::onExitBossFight(const DungeonEvent&) {
    ActionQueue().push_back({ActionCache::Key::ExitBossFight, {}});
}

}
