#pragma once
// The error dialog: says what went wrong, with a button for each way on.
#include <filesystem>

#include "client/errors/errors.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

struct ErrorQuestion {
    std::optional<std::string> message;
    ErrorResolution options = ErrorResolution::NoHandle;
    // The game cannot go on: the button that ignores says "Leave", the one that starts anew perhaps "New
    // game".
    bool ignoringLeaves = false, relaunchingForgets = false;
};

class ErrorConfirmationUI final : public AnimatedAsyncPopupPanelElement<ErrorQuestion, ErrorResolution> {
public:
    using Data = ErrorQuestion;
    static constexpr auto PATH = "LocalUI/ErrorConfirmationUI";

    static ErrorConfirmationUI& instance();

    // Logs the failure and asks. The answer is the flag of the button that was pressed.
    Future<ErrorResolution> showError(const std::exception_ptr& exception, ErrorResolution options);
    // The same, with the failure's own words below the message.
    Future<ErrorResolution> showErrorWithCause(const std::exception_ptr& exception, ErrorResolution options);
    // For a game that cannot go on: names the cause, and offers to start anew or to leave. It needs no table.
    void showFatalError(const std::exception_ptr& exception);
    // For a save that cannot be read: names the cause and where it is kept, and offers to begin a new game or
    // to leave.
    void offerNewGame(const std::exception_ptr& exception, const std::filesystem::path& keptIn,
                      Callback<> begin);

    std::string extractMessage(const std::exception_ptr& exception, ErrorResolution options) const;
    void setUserId(std::string userId) { _userId = std::move(userId); }  // a banned player is told it

private:
    ErrorConfirmationUI();
    void _setData(const Data& data) override;
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void internalHidePanel() override;
    void onClickClose(const Sender&) override {}

    struct Choice : ButtonElement {
        Choice(ErrorConfirmationUI& dialog, std::string_view path, ErrorResolution resolution);
        void offer(ErrorResolution options, const char* key, const char* english);
        ErrorResolution resolution;
    };

    LabelElement _text{*this, "text", "text"};
    Choice _ignoreButton{*this, "ignoreButton", ErrorResolution::Ignore};
    Choice _retryButton{*this, "retryButton", ErrorResolution::Retry};
    Choice _softRestartButton{*this, "softRestartButton", ErrorResolution::SoftRestart};
    Choice _hardRestartButton{*this, "hardRestartButton", ErrorResolution::HardRestart};
    std::string _userId;
};

}
