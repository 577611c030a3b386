#pragma once
// Where the game is. One state is active from the start on, and a change happens at once:
//
//   GameStateMachine::instance().goToState(GameStateID::MainMenu);
#include "core/states/statemachine.h"
#include "flow/gamestateid.h"

namespace Tavik {

class UIPanelElement;

class GameStateMachine {
public:
    // A state, and the group with which it shares its data: "Bootstrapping", "MainBase" or "Dungeon".
    struct Member {
        Ptr<GameFlowState<GameStateID>> state;
        std::string group;
    };

    static GameStateMachine& instance();

    // Takes in the states of the game. Of two with one id the first stays.
    void onInitialize(const List<Member>& states);
    void initialize(const List<Member>& states) { onInitialize(states); }
    const List<Member>& states() const { return _states; }

    void start(Ptr<StateParam> param) { goToState(GameStateID::Start, std::move(param)); }
    void goToState(const GameStateID& stateId, Ptr<StateParam> param = {});
    void restartGame() { goToState(GameStateID::RestartGame); }

    SharedData& sharedData(const std::string& group) { return _machine.getSharedDataDictionary(group); }
    bool hasStarted() const { return bool(_machine.currentGameState()); }
    const GameStateID& currentState() const;  // throws before the start

    // Called with the state that is being left, or none, and the one that comes.
    auto& onBeforeChangeStateFromTo() { return _machine.onBeforeChangeStateFromTo; }

    // Who keeps the player from going back.
    bool allowBackButton = true;
    List<const UIPanelElement*> blockingBackButtons;
    void registerBlockingBackButton(const UIPanelElement& panel);
    void unregisterBlockingBackButton(const UIPanelElement& panel);

private:
    GameStateMachine();

    StateMachine<GameStateID> _machine;
    List<Member> _states;
};

}
