/*
 * Decides who answers a failure and carries out a restart if that is the answer. A handler
 * registered for the exception's exact type goes first; without one the dialog asks the player,
 * with options that the failure itself may narrow. Both kinds of answer pass through carryOut().
 */
#include "client/errors/errorhandler.h"

#include "client/errors/errorconfirmationui.h"
#include "client/platformcontroller.h"
#include "flow/gamestatemachine.h"

namespace Tavik {

using enum ErrorResolution;

static ErrorHandler::CustomErrorHandler always(ErrorResolution answer) {
    return [answer](const std::exception_ptr&, ErrorResolution) { return futures::success(answer); };
}

OrderedMap<std::string, ErrorHandler::CustomErrorHandler>& ErrorHandler::handlers() {
    // Built at first use and never destroyed, so handlers can be added from any place at any time.
    // The two built-in entries keep aborted work from opening a dialog.
    static auto& all = *[] {
        auto* builtIn = new OrderedMap<std::string, CustomErrorHandler>;
        builtIn->add(typeid(FutureAbortedException).name(), always(NoHandle));
        builtIn->add(typeid(WebRequestAbortedException).name(), always(Ignore));
        return builtIn;
    }();
    return all;
}

static ErrorHandler::Answer carryOut(ErrorResolution chosen) {
    // Only a restart ends the caller's work by failing the future. Ignore, Retry and the like are
    // handed back for the caller to act on.
    if (chosen != SoftRestart && chosen != HardRestart) return futures::success(chosen);
    chosen == SoftRestart ? ErrorHandler::softRestart() : ErrorHandler::hardRestart();
    return futures::failure<ErrorResolution>(makeError(RestartGameException(chosen)));
}

ErrorHandler::Answer ErrorHandler::handleError(const std::exception_ptr& exception, ErrorResolution option) {
    // A restart is already chosen, so a caller that reports this failure again must not bring up a
    // second dialog.
    if (errorAs<RestartGameException>(exception)) return futures::failure<ErrorResolution>(exception);

    auto* type = runtime::typeOfError(exception);
    // Looks up the exact type, so a handler for a base class does not answer for derived ones. An
    // unknown type goes to the dialog.
    auto* handler = type ? handlers().find(type->name()) : nullptr;
    Answer answer = handler ? (*handler)(exception, option)
                            : showErrorPopup(exception, finalizeErrorResolution(option, exception));
    return answer.flatmap(carryOut);
}

ErrorResolution ErrorHandler::finalizeErrorResolution(ErrorResolution options,
                                                      const std::exception_ptr& exception) {
    // Compared with the server's whole message. A match replaces the caller's options: Ignore |
    // Retry becomes SoftRestart alone for "Unauthorized", and Freeze leaves no button for
    // "BANNED".
    constexpr std::pair<std::string_view, ErrorResolution> FORCED[] = {
        {"Unauthorized", SoftRestart},
        {"User is not authorized to access this resource with an explicit deny", SoftRestart},
        {"MAINTENANCE", Freeze},
        {"BANNED", Freeze}};

    if (errorAs<SanityCheckException>(exception)) return SoftRestart;
    if (auto* refusal = errorAs<ZephServerException>(exception))
        for (auto [reason, forced] : FORCED)
            if (refusal->serverMessage == reason) return forced;
    return options;
}

ErrorHandler::Answer ErrorHandler::showErrorPopup(const std::exception_ptr& exception,
                                                  ErrorResolution options) {
    return ErrorConfirmationUI::instance().showError(exception, options);
}

void ErrorHandler::softRestart() { GameStateMachine::instance().restartGame(); }
void ErrorHandler::hardRestart() { PlatformController::hardRestartGame(); }

}
