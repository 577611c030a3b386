#pragma once
// A soft restart: from wherever the game is back to the main menu, with a new login, and without ending the
// program. Its steps are those of this file, with the version check as the second; then the start goes on
// with "UIInitialization".
#include "client/backend/login.h"
#include "client/start/steps.h"

namespace Tavik {

// Closes all popups and drops what waits for the back end.
struct RestartGameState final : StartUpFlowState<RestartGameState> {
    RestartGameState() : StartUpFlowState(GameStateID::RestartGame, GameStateID::RestartVersionCheck) {}
    void _onEnter() override;
};

// The sign-in with a platform, which no way of logging in needs.
class ExternalLoginState : public StartUpStep {
protected:
    using StartUpStep::StartUpStep;
    void _onEnter() override;
};

// Logs in, and keeps the user's id, the server's time and the token for later requests.
class BackEndLoginState : public StartUpStep {
protected:
    using StartUpStep::StartUpStep;

private:
    void _onEnter() override;
    void login();
    std::unique_ptr<LoginParam> createLoginParam(const std::string& userId) const;
    void doLoginSuccess(const AuthenticationResultData& result);
    void saveUserId(const std::string& userId);
    void handleErrorAfterLogin(const std::exception_ptr& failure);

    std::string _authMethod;
    Ptr<ILoginBridge> _loginBridge;
};

struct RestartExternalLoginState final : ExternalLoginState, OneInstance<RestartExternalLoginState> {
    RestartExternalLoginState()
        : ExternalLoginState(GameStateID::RestartExternalLogin, GameStateID::RestartBackEndLogin) {}
};

struct RestartBackEndLoginState final : BackEndLoginState, OneInstance<RestartBackEndLoginState> {
    RestartBackEndLoginState()
        : BackEndLoginState(GameStateID::RestartBackEndLogin, GameStateID::RestartInitialization) {}
};

// The scene of the battle is still there.
struct RestartInitializationState final : InitializationState {
    RestartInitializationState()
        : InitializationState(GameStateID::RestartInitialization, GameStateID::UIInitialization) {}
    Future<bool> loadBattleScene() override { return futures::sFalse(); }
};

}
