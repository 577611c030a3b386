#pragma once
// The base of the steps that start and restart the game. Each does one piece of work and names the step that
// follows a frame later:
//
//   void InfoLoadState::_onEnter() { goOnAfter(loadTables()); }
//
// A step that fails never leaves the player waiting: the error dialog tells him why, and lets him start anew
// or leave.
#include "core/names.h"
#include "flow/flowstate.h"

namespace Tavik {

// Logs the failure and shows it in the error dialog. Where even that cannot be loaded, a message box of
// the system tells it, and the game ends with 1.
void giveUp(const std::exception_ptr& failure);

class StartUpStep : public GameFlowState<GameStateID> {
public:
    // A failure of which the player has been told in another way. It is only logged.
    struct Halt : Exception {
        using Exception::Exception;
    };

    const GameStateID& stateId() const final { return _stateId; }
    const GameStateID& nextGameState() const { return _nextGameState; }

    // A start-up parameter; a T as it is at first where there is none.
    template <class T> T param(const std::string& key) const {
        T value{};
        tryGetSharedDataAs(key, value);
        return value;
    }

protected:
    StartUpStep(const GameStateID& stateId, const GameStateID& next)
        : _stateId(stateId), _nextGameState(next) {}

    virtual void _onEnter() = 0;
    void onExit(const GameStateID*) override {}

    // Not when the flow has gone elsewhere by then, as a restart does in the middle of a step.
    void goToNextState(Ptr<StateParam> param = {});
    // Throws where the parameter is missing or blank. `step` is how the message names this one.
    std::string requiredText(const std::string& key, const std::string& step) const;

    // Calls back when the work has succeeded.
    template <class A, class F> void after(const Future<A>& work, F goOn) {
        futures::tryMap(work, std::move(goOn)).onFailure([this](const std::exception_ptr& failure) {
            fail(failure);
        });
    }
    template <class A> void goOnAfter(const Future<A>& work) {
        after(work, [this](const A&) { goToNextState(); });
    }
    template <class A, class F> static auto then(const Future<A>& work, F next) {
        return futures::tryFlatmap(work, std::move(next));
    }
    void fail(const std::exception_ptr& failure) const;

private:
    void onEnter() final;

    const GameStateID &_stateId, &_nextGameState;
};

template <class T> class StartUpFlowState : public StartUpStep, public OneInstance<T> {
protected:
    using StartUpStep::StartUpStep;
};

}
