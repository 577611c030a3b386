/*
 * Ends a state's registrations when it is left, and finds the machine and the stage for it.
 */
#include "run/states/statebase.h"

#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"

namespace Tavik {

void StateBase::onExit(const DungeonStateID* nextState) {
    _registrationGroup.unregister();
    State::onExit(nextState);
}

DungeonStateMachine& StateBase::stateMachine() const { return *object().get<DungeonStateMachine>(); }

bool StateBase::request(const DungeonStateID& id, std::any param) const {
    return stateMachine().tryGoToState(id, std::move(param));
}

// Throws std::bad_cast when the context's stage is not a Stage.
Stage& StateBase::stage() const { return dynamic_cast<Stage&>(*context->stage()); }

}
