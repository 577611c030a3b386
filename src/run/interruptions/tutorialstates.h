#pragma once
// What is different in a new player's first battle: it tells him what to do, cannot be left, and ends in the
// same victory whatever has happened. These stand in the tutorial's world in place of the usual ones.
#include "run/interruptions/pausestate.h"
#include "run/states/combatstates.h"
#include "run/states/passingstates.h"

namespace Tavik {

class TutorialGameStartState final : public GameStartState {};

// Shows how to steer, until he does.
class TutorialCombatState final : public CombatState {
protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void internalUpdate(float deltaTime) override;
};

class TutorialPauseState final : public PauseState {
protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

class TutorialGameOverState final : public GameOverState {
protected:
    void _onEnter(const DungeonStateID*, const std::any&) override {
        request(DungeonStateID::GameOverResult);
    }
};

class TutorialGameOverResultState final : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::GameOverResult;
    const DungeonStateID& state() const override { return Id; }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

}
