/*
 * Asks the player how to go on after a failure and returns the answer as a future. The public
 * methods log or word the failure, then pass a question to enquire(); _setData() fills the text
 * and the buttons from it, and the button pressed resolves the future with its own flag.
 * showError() leaves acting on the answer to its caller, while the fatal and the unreadable-save
 * questions act on it themselves. One instance serves every question.
 */
#include "client/errors/errorconfirmationui.h"

#include "client/platformcontroller.h"
#include "data/table/localizationinfo.h"
#include "flow/gamestatemachine.h"

namespace Tavik {

// This dialog may have to tell that the tables of texts are missing.
static std::string textOr(const char* key, const char* english) {
    std::string text;
    return LocalizationInfo::manager().tryGetString(key, text) ? text : english;
}

ErrorConfirmationUI& ErrorConfirmationUI::instance() {
    static auto& panel = *new ErrorConfirmationUI;
    return panel;
}

ErrorConfirmationUI::ErrorConfirmationUI() { initialize(PATH); }

ErrorConfirmationUI::Choice::Choice(ErrorConfirmationUI& dialog, std::string_view path,
                                    ErrorResolution resolution)
    : ButtonElement(dialog, path), resolution(resolution) {
    // The dialog is held by reference. That works because the panel owns its buttons and is itself
    // never destroyed.
    setLeftClick([&dialog, resolution] { dialog.hideAndResolve(resolution); });
}

void ErrorConfirmationUI::Choice::offer(ErrorResolution options, const char* key, const char* english) {
    // A button is enabled only if its flag is among the options. With Ignore | SoftRestart = 5,
    // Retry (2) is off because 5 | 2 is 7. Freeze (16) alone leaves all four off.
    setEnabled(ErrorResolutionExtension::isFlagExist(options, resolution));
    setProperty("buttonText", textOr(key, english));
}

Future<ErrorResolution> ErrorConfirmationUI::showError(const std::exception_ptr& exception,
                                                       ErrorResolution options) {
    LogUtil::logError(exception);
    return enquire({extractMessage(exception, options), options});
}

Future<ErrorResolution> ErrorConfirmationUI::showErrorWithCause(const std::exception_ptr& exception,
                                                                ErrorResolution options) {
    LogUtil::logError(exception);
    return enquire({extractMessage(exception, options) + "\n\n" + messageOf(exception), options});
}

void ErrorConfirmationUI::showFatalError(const std::exception_ptr& exception) {
    std::string message =
        textOr("ERROR_CANNOT_GO_ON", "The game cannot go on.") + "\n\n" + messageOf(exception);
    // This question does not pass through ErrorHandler, so the restart has to be carried out in
    // the handler here. Ignore means leaving, with exit code 1.
    enquire({message, ErrorResolution::HardRestart | ErrorResolution::Ignore, true})
        .onSuccess([](ErrorResolution chosen) {
            if (chosen == ErrorResolution::HardRestart) return PlatformController::hardRestartGame();
            PlatformController::quitGame(1);
        });
}

void ErrorConfirmationUI::offerNewGame(const std::exception_ptr& exception,
                                       const std::filesystem::path& keptIn, Callback<> begin) {
    LogUtil::logException(exception);
    std::string where =
        formatText(textOr("ERROR_SAVE_UNREADABLE",
                          "Your progress cannot be read. It is kept in\n{0}\nalso if you begin a new game."),
                   keptIn.string());
    // The HardRestart flag only carries the answer "New game" here. It calls begin() and does not
    // relaunch the game.
    enquire({where + "\n\n" + messageOf(exception), ErrorResolution::HardRestart | ErrorResolution::Ignore,
             /*ignoringLeaves=*/true, /*relaunchingForgets=*/true})
        .onSuccess([begin](ErrorResolution chosen) {
            chosen == ErrorResolution::HardRestart ? begin() : PlatformController::quitGame(1);
        });
}

// Goes from the most exact wording to the most general. A server refusal is tried first by its own
// text, then by its number, and if it has neither it falls through to the text that merely names
// the ways on.
std::string ErrorConfirmationUI::extractMessage(const std::exception_ptr& exception,
                                                ErrorResolution options) const {
    if (auto* refusal = errorAs<ZephServerException>(exception)) {
        const std::string& reason = refusal->serverMessage;
        if (std::string text;
            LocalizationInfo::manager().tryGetString(ErrorMessage::getLocalizationKey(reason), text))
            return reason == "BANNED" ? formatText(text, _userId) : text;
        // Without a text, "ITEM_NOT_FOUND" becomes "(13001)" followed by the general protocol
        // text.
        if (int code = ErrorCode::getErrorCode(reason); code >= 0)
            return ZephException::getLocalized("PROTOCOL_ERROR", code);
    }
    // localized() is virtual: a WebRequestException answers with the network text, whatever its
    // own message says.
    if (auto* named = errorAs<ZephException>(exception)) return named->localized();
    if (errorAs<FileLoadException>(exception)) return ZephException::getLocalized("FILE_DOWNLOAD_FAILED", -1);
    return ErrorResolutionExtension::getErrorMessage(options);
}

// Sets every button each time, also those that are not offered, since the same panel still carries
// the labels and states of the question before.
void ErrorConfirmationUI::_setData(const Data& data) {
    setProperty("headingText", textOr("ERROR_HEADING", "Something went wrong"));
    _text.setLabel(data.message);
    if (data.ignoringLeaves)
        _ignoreButton.offer(data.options, "ERROR_BUTTON_LEAVE", "Leave");
    else
        _ignoreButton.offer(data.options, "ERROR_BUTTON_IGNORE", "Ignore");
    _retryButton.offer(data.options, "ERROR_BUTTON_RETRY", "Try again");
    _softRestartButton.offer(data.options, "ERROR_BUTTON_RESTART", "Restart");
    if (data.relaunchingForgets)
        _hardRestartButton.offer(data.options, "ERROR_BUTTON_NEW_GAME", "New game");
    else
        _hardRestartButton.offer(data.options, "ERROR_BUTTON_RELAUNCH", "Start anew");
}

void ErrorConfirmationUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    AnimatedAsyncPopupPanelElement::onPanelShown(stateParam, prevState);
    GameStateMachine::instance().registerBlockingBackButton(*this);
}

void ErrorConfirmationUI::internalHidePanel() {
    // Undoes the registration made in onPanelShown(), in reverse order: first the back button,
    // then the base class hides the panel. The two must stay a pair.
    GameStateMachine::instance().unregisterBlockingBackButton(*this);
    AnimatedAsyncPopupPanelElement::internalHidePanel();
}

}
