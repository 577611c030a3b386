/*
 * Runs a start-up step and sees to how it ends, well or badly. What a step throws while it is
 * entered and what its futures report later both arrive in fail, and success arrives in
 * goToNextState. Both first ask whether the step is still the current one, so a late result cannot
 * disturb a flow that has moved on.
 */
#include "client/start/startupflowstate.h"

#include "client/errors/errorconfirmationui.h"
#include "client/platformcontroller.h"
#include "runtime/device/device.h"
#include "runtime/runtime.h"
#include "ui/panel/uiroot.h"

namespace Tavik {

void giveUp(const std::exception_ptr& failure) {
    LogUtil::logException(failure);
    UIRoot::instance().loadLocalPanel(ErrorConfirmationUI::PATH, false).onComplete([failure](auto& view) {
        if (!view.hasException()) return ErrorConfirmationUI::instance().showFatalError(failure);
        Device::alert("Gloamrun cannot go on", messageOf(failure));
        PlatformController::quitGame(1);
    });
}

void StartUpStep::onEnter() {
    runtime::Runtime::hurry(1);
    try {
        // Only what is thrown before _onEnter returns is caught here. Work that fails later comes
        // to fail through after.
        _onEnter();
    } catch (const std::exception&) {
        fail(std::current_exception());
    }
}

void StartUpStep::fail(const std::exception_ptr& failure) const {
    if (!isCurrentGameState()) return LogUtil::logWarning(messageOf(failure));  // it comes too late
    if (errorAs<Halt>(failure) || errorAs<RestartGameException>(failure))
        return LogUtil::logException(failure);
    giveUp(failure);
}

void StartUpStep::goToNextState(Ptr<StateParam> param) {
    NextFrame::execute(
        [this, param = std::move(param)] {
            // Asked when the frame has come, not when the call is made, since the flow can change
            // in between.
            if (isCurrentGameState()) goToState(_nextGameState, param);
        },
        1);
}

std::string StartUpStep::requiredText(const std::string& key, const std::string& step) const {
    auto text = param<std::string>(key);
    if (trimText(text).empty()) throw Exception("Missing or Invalid " + key + " Params in " + step);
    return text;
}

}
