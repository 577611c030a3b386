/*
 * Clears away what the old session left and logs in again. RestartGameState tears down the
 * interface, the battle and the queued requests, and the login states then follow as steps of the
 * startup flow. BackEndLoginState asks its bridge to log in, checks the answer and spreads user
 * id, server time and token to those who need them. An error in handling the answer leads back to
 * login, so the step is left only after a success.
 */
#include "client/start/restart.h"

#include "client/backend/requestclient.h"
#include "client/errors/errorconfirmationui.h"
#include "client/errors/errorhandler.h"
#include "client/platformcontroller.h"
#include "flow/panelflowstate.h"
#include "flow/settings.h"
#include "gameui/loading/loadingui.h"
#include "run/dungeonscenemanager.h"
#include "runtime/device/device.h"
#include "runtime/store/preferences.h"
#include "screens/router/router.h"
#include "ui/models/studio.h"

namespace Tavik {

// Closes the router before the things its pages may show are taken away. Battle and studio may not
// exist, as a restart can come from any place, so both are tested for null. The requests are
// dropped before the new login, so none of the old session is sent with the new token.
void RestartGameState::_onEnter() {
    MainBaseUIRouter::close();
    if (auto battle = DungeonSceneManager::instance()) battle->destroyDungeon();
    if (auto& studio = AnimatedModelStudio::instance()) studio->setOpen(false);
    PopupPanelElement::clearPopupStacks();
    UIPanelController::instance().clearUIStacks();
    UserServerRequestClient::instance().clearQueuedRequests();
    goToNextState();
}

void ExternalLoginState::_onEnter() {
    if (!AuthenticateMethod::isExternalLoginRequired(param<std::string>("AuthenticateMethod")))
        return goToNextState();
    LoadingUI::instance().showPanelLocalized("Loading_ExternalLogin", true);
    // Reached only if the method demands an external login. Other methods have already gone on to
    // the next state above.
    throw NotSupportedException("External Login is not supported");
}

void BackEndLoginState::_onEnter() {
    LoadingUI::instance().showPanelLocalized("Loading_BackEndLogin", false);
    _authMethod = param<std::string>("AuthenticateMethod");
    // Kept as a member because login may run several times, and its answer arrives after this
    // method has returned.
    _loginBridge = PlatformController::getLoginBridge(_authMethod);
    login();
}

void BackEndLoginState::login() {
    auto userId = param<std::string>("UserId");
    // The id given to the flow wins, and the guest id from the settings is used only where there
    // is none.
    if (userId.empty()) userId = GameSettings::current().guestUserId;
    ErrorConfirmationUI::instance().setUserId(userId);
    after(_loginBridge->login(*createLoginParam(userId)),
          [this](const AuthenticationResultData& result) { doLoginSuccess(result); });
}

std::unique_ptr<LoginParam> BackEndLoginState::createLoginParam(const std::string& userId) const {
    auto made = std::make_unique<LoginParam>();
    if (_authMethod == AuthenticateMethod::DEVELOPMENT) {
        auto dev = std::make_unique<DevLoginParam>();
        if (std::string experiment; tryGetSharedDataAs("ExperimentId", experiment))
            dev->experimentId = experiment;
        // The experiment is set before this move, since afterwards the object is held as a plain
        // LoginParam.
        made = std::move(dev);
    }
    made->userId = userId;
    return made;
}

// They go into a header of every later request.
static void demandOneLine(const std::string& userId, const std::string& sessionToken) {
    // Finds all control characters, codes 0 to 31, and so both carriage return and line feed. The
    // unsigned type matters: a UTF-8 byte such as 0xC3 would be -61 as a signed char and would
    // wrongly count as less than a blank.
    auto breaksLine = [](unsigned char letter) { return letter < ' '; };
    if (std::ranges::any_of(userId + sessionToken, breaksLine))
        throw FormatException("The answer to the login has a line break in the user or the token.");
}

// Checks the profile and both texts before anything is stored, so a malformed answer leaves the
// saved id and the token untouched. The next state is entered last, when all of it is in place.
void BackEndLoginState::doLoginSuccess(const AuthenticationResultData& result) {
    try {
        if (!result.profile) throw FormatException("The answer to the login has no profile.");
        const std::string& userId = result.profile->userId;
        demandOneLine(userId, result.sessionToken);
        saveUserId(userId);
        SynchronizedTime::synchronize(result.timestamp);
        UserServerRequestClient::instance().setAuthorizationToken(userId + "&" + result.sessionToken);
        Device::crashFields().set("Game User ID", userId);
        setSharedData("Profile", result);
        goToNextState();
    } catch (const std::exception& cause) {
        LogUtil::logException(Exception(
            formatText("Error occurred after login success: loginResult={0}\n{1}", result, cause.what())));
        handleErrorAfterLogin(std::current_exception());
    }
}

// Shared data serves the steps of this run, and the preferences keep the id for the next start.
void BackEndLoginState::saveUserId(const std::string& userId) {
    setSharedData("UserId", userId);
    runtime::Preferences::get().setText(PreferenceKeys::localUserId(), userId);
    runtime::Preferences::get().save();
}

// Retry is the only answer offered, so the choice is ignored and the login begins again with a new
// request.
void BackEndLoginState::handleErrorAfterLogin(const std::exception_ptr& failure) {
    after(ErrorHandler::handleError(failure, ErrorResolution::Retry), [this](ErrorResolution) { login(); });
}

}
