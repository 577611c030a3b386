/*
 * Wraps the one state machine of the game: states are registered with their groups, and each
 * change goes through goToState. Beside that it keeps a list of the panels that block the back
 * button, each at most once.
 */
#include "flow/gamestatemachine.h"

#include "data/older/restart.h"
#include "ui/panel/panel.h"

namespace Tavik {

GameStateMachine& GameStateMachine::instance() {
    static auto& machine = *new GameStateMachine;
    return machine;
}

GameStateMachine::GameStateMachine() {
    // Hooked to the machine itself, so the restart event fires before the old state is left,
    // whoever asks for the change.
    _machine.onBeforeChangeStateFromTo.AddListener([](const GameStateID*, const GameStateID* next) {
        if (*next == GameStateID::RestartGame) ZephGameEngine::onBeforeRestartGame().fire();
    });
}

void GameStateMachine::onInitialize(const List<Member>& states) {
    for (auto& member : states) {
        _machine.registerState(member.state, member.group);
        _states.push_back(member);
    }
}

void GameStateMachine::goToState(const GameStateID& stateId, Ptr<StateParam> param) {
    _machine.changeState(stateId, std::move(param));
}

const GameStateID& GameStateMachine::currentState() const { return _machine.currentGameState()->stateId(); }

void GameStateMachine::registerBlockingBackButton(const UIPanelElement& panel) {
    // Only the address is kept, so a panel has to unregister before it is destroyed. A second
    // registration just warns, and a single unregister still releases the button.
    if (std::ranges::count(blockingBackButtons, &panel) == 0) return blockingBackButtons.push_back(&panel);
    LogUtil::logWarning(
        formatText("{0} has disallow back button more than once, did you forget to unregister it?",
                   typeName(typeid(panel))));
}

void GameStateMachine::unregisterBlockingBackButton(const UIPanelElement& panel) {
    if (std::erase(blockingBackButtons, &panel) > 0) return;
    LogUtil::logWarning(
        formatText("Failed to remove {0} in blocking back buttons, did you unregister it twice?",
                   typeName(typeid(panel))));
}

}
