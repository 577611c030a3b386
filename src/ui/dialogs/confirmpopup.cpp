/*
 * Builds the texts of a yes-or-no question and wires the dialog's clicks to its answer. The data
 * constructor fills in the usual texts, _setData shows them and sets the callbacks, and cleanUp
 * takes the callbacks away.
 */
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

static std::string textOr(const ConfirmPopupData::Text& text, const std::string& usualKey) {
    // Only an absent text is replaced; an empty one stays empty, which is how the cancel button is
    // taken away.
    return text ? *text : LocalizationKey{usualKey}.localized();
}

// The message is a plain string, so here empty stands for left out, unlike the other texts.
ConfirmPopupData::ConfirmPopupData(std::string message, ConfirmPopupType type, Text heading,
                                   Text confirmButtonText, Text cancelButtonText, bool backgroundClickToClose)
    : popupType(type),
      heading(textOr(heading, "ui_common_confirm")),
      message(textOr(message.empty() ? Text() : message, "ui_common_confirm_message")),
      confirmButtonText(textOr(confirmButtonText, "ui_common_confirm")),
      cancelButtonText(textOr(cancelButtonText, "ui_common_cancel")),
      backgroundClickToClose(backgroundClickToClose) {}

ConfirmPopupPanelUI& ConfirmPopupPanelUI::instance() {
    static auto& panel = *new ConfirmPopupPanelUI;
    return panel;
}

void ConfirmPopupPanelUI::_setData(const Data& data) {
    constexpr int BELOW_SPOTLIGHT = 120, ABOVE_SPOTLIGHT = 126;
    setProperty("canvas_sortingOrder", data.isAboveSpotlight ? ABOVE_SPOTLIGHT : BELOW_SPOTLIGHT);
    // The flag is read at the tap, not when the dialog is filled; the two buttons answer
    // regardless of it.
    ElementCallback<> dismiss = [this] {
        if (!isBlockingBackEvent) hideAndResolve(false);
    };
    confirmButton.setLeftClick([this] { hideAndResolve(true); });
    _cancelButton.setLeftClick([this] { hideAndResolve(false); });
    _blocking.setLeftClick(data.backgroundClickToClose ? dismiss : nullptr);

    bool isWarning = data.popupType == ConfirmPopupType::warning;
    _topBarImage.setCurrentState(data.popupType);
    _warningPart.setEnabled(isWarning);

    setProperty("headingText", data.heading);
    setProperty("msgText", data.message);
    confirmButton.setText(data.confirmButtonText);
    // A warning hides the button even when a text was given.
    _cancelButton.setEnabled(!isWarning && !data.cancelButtonText.empty());
    if (_cancelButton.enabled()) _cancelButton.setProperty("cancelText", data.cancelButtonText);
}

void ConfirmPopupPanelUI::cleanUp() {
    confirmButton.resetCallback();
    _cancelButton.setLeftClick(nullptr);
    _blocking.setLeftClick(nullptr);
}

}
