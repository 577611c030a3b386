/*
 * Weighs requests against each other and carries out at most one per frame. Each request passes
 * arbitrate, which refuses it, makes it `_next` or hands it to postpone; onFrame enters `_next` in
 * a later frame and, once in combat, puts the postponed ones through arbitrate again.
 */
#include "run/states/dungeonstatemachine.h"

#include "battle/clock/dungeontime.h"
#include "run/states/battlestate.h"

namespace Tavik {

using ID = DungeonStateID;

// A pause goes before the plain ones, since its screen is up already when it is asked for.
enum class Weight { Plain, Pause, Death, End, Result };

static Weight weightOf(const ID& id) {
    if (id == ID::GameOverResult) return Weight::Result;
    if (id == ID::GameOver) return Weight::End;
    if (id == ID::Paused) return Weight::Pause;
    return id == ID::Respawn ? Weight::Death : Weight::Plain;
}

static bool breaksIntoCombat(const ID& id) {
    return id == ID::Paused || id == ID::Respawn || id == ID::UltimateCast;
}

const IGameClock& DungeonStateMachine::currentClock() const { return DungeonTime::getClock(); }

void DungeonStateMachine::initialize(IDungeonContext& battle) {
    context = battle;
    for (auto& state : allStates())
        if (state) state->initialize(battle);
}

bool DungeonStateMachine::tryGoToState(const ID& id, std::any param) {
    return arbitrate({&id, std::move(param)});
}

bool DungeonStateMachine::tryGoToState(const ID& id, std::any param, ActionCache cause) {
    return arbitrate({&id, std::move(param), std::move(cause)});
}

bool DungeonStateMachine::arbitrate(Change change) {
    const ID& id = *change.id;
    if (!isPossible(id, change.param)) return false;
    // A second request for the same state counts as granted, but the param of the first stays. One
    // with a cause goes on, so that its action returns to the queue.
    if (_next && *_next->id == id && !change.cause) return true;
    if (mustWait(id) || (_next && weightOf(*_next->id) >= weightOf(id))) return postpone(std::move(change));

    change.frame = Time::frameCount();
    if (auto displaced = std::exchange(_next, std::move(change))) postpone(std::move(*displaced));
    return true;
}

bool DungeonStateMachine::isPossible(const ID& id, const std::any& param) const {
    if (!object().isActive() || !canGoToState(id) || !isReady(id, param)) return false;
    if (Weight now = weightOf(currentState()->state()); now >= Weight::End) return weightOf(id) > now;
    if (weightOf(id) >= Weight::End) return true;
    bool isEnding = stage()->hasEnded() || (_next && weightOf(*_next->id) >= Weight::End);
    // Asking for a pause while paused is refused, unless another change is already due; then the
    // pause waits for combat.
    bool isThereAlready = breaksIntoCombat(id) && isIn(id) && !_next;
    return !isEnding && !isThereAlready;
}

bool DungeonStateMachine::mustWait(const ID& id) const {
    return breaksIntoCombat(id) && !(id == ID::Paused ? canPause() : isInCombat());
}

// False for a mere step on the way back into combat: what has displaced it will take that way itself.
bool DungeonStateMachine::postpone(Change change) {
    if (change.cause) {
        BattleState::ActionQueue().push_front(std::move(*change.cause));
        return true;
    }
    if (!breaksIntoCombat(*change.id)) return false;
    std::erase_if(_postponed, [&](const Change& other) { return other.id == change.id; });
    _postponed.push_back(std::move(change));
    return true;
}

void DungeonStateMachine::onFrame() {
    if (_next && _next->frame < Time::frameCount()) {
        // `_next` is emptied first, because entering a state may ask for another one, as
        // ResumeCombat does; that request must not compete with the change being carried out.
        Change change = *std::exchange(_next, std::nullopt);
        forceGoToState(*change.id, std::move(change.param));
        // The list is swapped out before the loop, since arbitrate may postpone again: of a
        // waiting pause and death, the death becomes `_next` and the pause returns to the list.
        if (isInCombat())
            for (Change& postponed : std::exchange(_postponed, {})) arbitrate(std::move(postponed));
    }
    ComponentStateMachine::onFrame();
}

void DungeonStateMachine::clear() {
    // Runs when the function ends, so requests made by the state on its way out are forgotten too.
    ScopeGuard forget([this] {
        _next.reset();
        _postponed.clear();
        ComponentStateMachine::clear();
    });
    if (currentState()) currentState()->onExit(nullptr);
}

}
