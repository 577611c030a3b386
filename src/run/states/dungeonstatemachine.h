#pragma once
// Leads a battle from state to state, and decides who comes first when several things happen at once.
//
//     Preparing -> GameStart -> Playing -----> SkillSelecting, OpenTreasure, OpenAnvil,    -> ResumeCombat
//                               BossFight      UltimateCast, Paused, Respawn                      |
//                                ^   |                                                            |
//                                |   +-> GameOver, from any of them                               |
//                                +----------------------------------------------------------------+
//
// A change that is asked for comes with the next frame, and only one comes in a frame: the end of the battle
// before the lead's death, that before a pause, that before the first of the others. Nothing is lost by it:
//
//     asked for in one frame        a level-up, a pause, the lead's death
//     what the player sees          Respawn, then Paused, then SkillSelecting
//
// A level-up or a chest goes back to the front of its queue; a pause, a death or an ultimate comes as soon as
// the fight goes on. These three also wait while the player makes a choice. After the end nothing else comes.
//
// Tried and dropped:
// - The way of the base class, which carries out all that was asked for, one after the other. The last one
//   stays, and the cards of a level-up were gone before anybody saw them.
// - A pause before a death, since its screen is up already. The hero lay dead behind it.
#include "reactive/states/componentstatemachine.h"
#include "run/states/actioncache.h"
#include "run/states/statebase.h"

namespace Tavik {

class DungeonStateMachine final : public ComponentStateMachine<DungeonStateID, StateBase> {
public:
    static constexpr auto FRAME_ROW = BattleRow::StateMachine;

    // Hands the context to all states.
    void initialize(IDungeonContext& battle);
    Ref<IDungeonContext> context;
    Ptr<DungeonWorldInstance> worldEntity() const { return context->worldInstance(); }
    Ptr<IStage> stage() const { return context->stage(); }

    // False when it will not come: the world has no such state, another change has won, or the battle is
    // over.
    bool tryGoToState(const DungeonStateID& id, std::any param = {});
    // The same, for an action that was taken from the queue.
    bool tryGoToState(const DungeonStateID& id, std::any param, ActionCache cause);

    bool isIn(const DungeonStateID& id) const { return currentState() && currentState()->state() == id; }
    bool isInCombat() const { return isIn(DungeonStateID::Playing) || isIn(DungeonStateID::BossFight); }
    // In combat or an ultimate's cut-in: a pause would come at once.
    bool canPause() const { return isInCombat() || isIn(DungeonStateID::UltimateCast); }

    void onFrame() override;
    // Leaves the current state for none, and forgets all that waits.
    void clear();

protected:
    const IGameClock& currentClock() const override;

private:
    struct Change {
        const DungeonStateID* id = nullptr;
        std::any param;
        std::optional<ActionCache> cause = {};
        std::int64_t frame = 0;  // in which it was asked for
    };
    bool arbitrate(Change change);
    bool isPossible(const DungeonStateID& id, const std::any& param) const;
    bool mustWait(const DungeonStateID& id) const;
    bool postpone(Change change);

    std::optional<Change> _next;
    List<Change> _postponed;
};

}
