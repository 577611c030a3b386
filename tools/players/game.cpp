#include "players/game.h"

#include "client/clientmain.h"
#include "client/packages.h"
#include "runtime/device/device.h"

namespace Tavik {

// Errors in the log that ordinary play brings.
constexpr const char* ORDINARY_LINES[] = {
    "No Internet Connection. Cannot get server time.",
    "RewardedAdLoadFailed, retry Attempt",  // without a network
};

Game::Game() {
    registerGame();
    Device::facts().applicationId = "gloamrun";
    Device::facts().version = "1.0";
    Device::facts().memoryMegabytes = 8000;
    Device::facts().reachability = runtime::Reachability::Local;
    Device::record(&deviceRequests);
    settings.develop = true;
    for (auto* line : ORDINARY_LINES) log.allow(line);
    GameStateMachine::instance().onBeforeChangeStateFromTo().AddListener({this, &Game::noteChange});
}

Game::~Game() {
    GameStateMachine::instance().onBeforeChangeStateFromTo().RemoveListener({this, &Game::noteChange});
    Device::record(nullptr);
}

void Game::noteChange(const GameStateID*, const GameStateID* to) { _visited.push_back(to->toText()); }

void Game::launch() { runtime::createObject("ClientMain").add<ClientMain>(); }

void Game::start() {
    launch();
    waitForState(GameStateID::MainMenu);
}

bool Game::isIn(const GameStateID& state) const {
    auto& machine = GameStateMachine::instance();
    return machine.hasStarted() && machine.currentState() == state;
}

void Game::waitForState(const GameStateID& state, double limit) {
    waitFor([&] { return isIn(state); }, limit, "the state " + state.toText());
}

}
