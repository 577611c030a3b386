/*
 * Runs the fight frame by frame and keeps the display in step with it. Handlers subscribed in
 * AddEvent put interruptions into ActionQueue or ask for a state directly; internalUpdate takes
 * one entry at a time, and take turns it into a request to the state machine. `_shown` remembers
 * the last time, kills, gold and boss health, so that unchanged values are not sent again.
 */
#include "run/states/battlestate.h"

#include "battle/battlescoped.h"
#include "battle/clock/dungeontime.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/systems/unitsystemmanager.h"
#include "flow/input/inputsystemmanager.h"
#include "run/battlehud.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"

namespace Tavik {

using ID = DungeonStateID;
using Action = ActionCache::Key;

std::deque<ActionCache>& BattleState::ActionQueue() {
    static auto& ofTheBattle = *new BattleScoped<std::deque<ActionCache>>;
    return *ofTheBattle;
}

// ---- coming and going

void BattleState::_onEnter(const ID*, const std::any&) {
    panel = IBattleHud::current;
    // The boss bar starts from nothing on each entry, so setMonsterBar shows it anew if bosses are
    // on the field. Seconds, kills and gold are kept.
    _shown.bosses.reset();
    InputSystemManager::instance().onEnable();
    resumeGame();
    AddEvent();
}

void BattleState::AddEvent() {
    using Key = CharacterEntityEvent::Key;
    auto bus = DungeonEventSystem::instance();
    auto& recorder = DungeonRecorder::instance();
    // StateBase::onExit ends this group, so each entry can subscribe afresh without doubling a
    // handler.
    auto& handles = _registrationGroup;
    handles += context->stage()->dungeonTimeChanged().register_({this, &BattleState::dungeonTimeChanged});
    handles += recorder.dungeonGoldChanged.register_({this, &BattleState::dungeonGoldChanged});
    handles += recorder.dungeonKillChanged.register_({this, &BattleState::dungeonKillChanged});
    handles += bus->characterEntityEvents().subscribe(Key::UltimateCasted, {this, &BattleState::onUltCast});
    handles += bus->characterEntityEvents().subscribe(Key::TreasureGet, &treasureGet);
    handles += bus->characterEntityEvents().subscribe(Key::AnvilGet, &anvilGet);
    handles +=
        bus->unitEntityEvents().subscribe(UnitEntityEvent::Key::PropertyChange, &handlePropertyChanged);
}

void BattleState::_onExit(const ID*) {
    InputSystemManager::instance().onDisable();
    pauseGame();
}

void BattleState::clear() {
    StateBase::clear();
    _shown = {};
}

void BattleState::resumeGame() {
    DungeonTime::resume();
    stateMachine().unpause();
    context->stage()->resume();
}

void BattleState::pauseGame() {
    DungeonTime::pause(true);
    stateMachine().pause();
}

void BattleState::gameOver() {
    // A death outside combat is postponed, yet the request returns true; the second test then
    // leaves the clock to the current state.
    if (request(ID::Respawn) && stateMachine().isInCombat()) pauseGame();
}

void BattleState::gameClear() {
    if (request(ID::GameOver) && stateMachine().isInCombat()) pauseGame();
}

// ---- the frame

void BattleState::internalUpdate(float) {
    if (stateMachine().timeScale() == 0) return;
    if (auto& queue = ActionQueue(); !queue.empty()) {
        // Popped before it is handled, because handling may put the same action back into the
        // queue; popping afterwards could remove the wrong entry.
        ActionCache first = std::move(queue.front());
        queue.pop_front();
        take(first);
    } else if (auto stage = context->stage()) {
        stage->update(DungeonTime::deltaTime());
    }
    UnitSystemManager::instance().update(DungeonTime::deltaTime());
    showLevel();
    setMonsterBar();
}

void BattleState::onLateFrame() {
    context->stage()->lateUpdate();
    DungeonRecorder::instance().boardCastUpdate();
}

// ---- interruptions

void BattleState::treasureGet(const CharacterEntityEvent& event) {
    ActionQueue().push_back({Action::OpenTreasure, event.value ? std::any(*event.value) : std::any()});
}

void BattleState::anvilGet(const CharacterEntityEvent&) { ActionQueue().push_back({Action::OpenAnvil, {}}); }

// A rise of several levels makes one action: from 3 to 5 gives {3, 5}, not two entries. Levels
// that stay or fall are ignored, as are other properties and units.
void BattleState::handlePropertyChanged(const UnitEntityEvent& event) {
    constexpr std::uint32_t LEAD = 1;
    auto* change = event.valueAs<PropertyChangeArg<int>>();
    if (!change || change->property != UnitProperty::Level || event.entity.unitId() != LEAD) return;
    if (change->newValue > change->oldValue)
        ActionQueue().push_back({Action::GetLevelUpReward, LevelUpParam{change->oldValue, change->newValue}});
}

void BattleState::take(const ActionCache& action) {
    auto goTo = [&](const ID& id, std::any param) {
        // The action goes along as the cause, so that a change which loses to a stronger one can
        // return it to the queue.
        stateMachine().tryGoToState(id, std::move(param), action);
    };
    switch (action.actionKey) {
        case Action::OpenAnvil:
            return goTo(ID::OpenAnvil, {});
        case Action::OpenTreasure:
            return goTo(ID::OpenTreasure, action.param);
        case Action::EnterBossFight:
            return enterBossFight(action);
        case Action::GetLevelUpReward:
            if (std::any_cast<LevelUpParam>(&action.param)) goTo(ID::SkillSelecting, action.param);
            return;
        case Action::ExitBossFight:
            if (panel) panel->hideBossHpDisplay();
            return goTo(ID::Playing, {});
    }
}

// The boss lets all others go first, but for another boss: the two would give way to each other for ever.
void BattleState::enterBossFight(const ActionCache& action) {
    // An empty param, as for a mini-boss, ends here: the action is used up and no other state is
    // asked for.
    if (!std::any_cast<BossEvent*>(&action.param)) return;
    auto goesFirst = [](const ActionCache& other) { return other.actionKey != Action::EnterBossFight; };
    // The action itself is already out of the queue. With boss A, a level-up and boss B waiting, A
    // moves behind B, the level-up is taken next, and then B sees only A and goes in first.
    if (std::ranges::any_of(ActionQueue(), goesFirst)) return ActionQueue().push_back(action);
    stateMachine().tryGoToState(ID::BossFight, action.param, action);
}

// ---- the display

void BattleState::showLevel() const {
    UnitEntity lead = context->characterEntity();
    if (!lead.isValid()) return;
    if (!panel) return LogUtil::logWarning("panel is null");
    if (auto* level = lead.tryGet<LevelComponentData>()) {
        panel->setLevelText(level->level());
        // The lower bound of 1 prevents a division by zero; 30 of 120 gives 0.25.
        panel->setTargetExpRatio(float(level->exp()) / float(std::max(level->expToNextLevel(), 1)));
    }
}

void BattleState::setMonsterBar() {
    auto& fight = stage().bossFightController;
    std::optional<BossFightController::Health> now;
    if (!fight.bossMonsters.empty()) now = fight.health();
    // Stored even without a panel. From none to some shows the bar and fills it, a changed value
    // only fills it, and from some to none hides it.
    auto before = std::exchange(_shown.bosses, now);
    if (now == before || !panel) return;
    if (!now) return panel->hideBossHpDisplay();
    if (!before) showBossHpBar(fight.bossMonsters[0]);
    updateBossHp(now->left, now->full);
}

// Needs a panel, as updateBossHp does; setMonsterBar has checked for one before it calls them.
void BattleState::showBossHpBar(UnitEntity bossEntity) {
    LogUtil::log("showBossHpBar");
    panel->showBossDisplay();
    panel->showBossWave(bossEntity);
}

void BattleState::updateBossHp(float newHp, float maxHp) { panel->updateBossHp(newHp, maxHp); }

void BattleState::dungeonTimeChanged(float time) {
    // The fraction is cut off: 125.9 becomes 125 and shows as 02:05, and later calls within that
    // second send nothing.
    int seconds = int(time);
    if (std::exchange(_shown.seconds, seconds) != seconds && panel)
        panel->setTimerText(formatText("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void BattleState::dungeonKillChanged(std::uint32_t count) {
    // Kills start at 0, so a first report of 0 is not sent; gold and seconds start empty, so their
    // first value is, even 0.
    if (std::exchange(_shown.kills, count) != count && panel) panel->setKillCounterText(toText(count));
}

void BattleState::dungeonGoldChanged(int count) {
    if (std::exchange(_shown.gold, count) != count && panel) panel->setCoinText(toText(count));
}

}
