#pragma once
// Asks the player yes or no:
//
//   ConfirmPopupPanelUI::instance().inquire({"Leave the run?"}).onSuccess([](bool yes) { ... });
//
// A new question interrupts the one that is shown, which comes back afterwards.
#include "ui/dialogs/confirmbutton.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

NAMED_ENUM(ConfirmPopupType, std::int32_t, normal, warning);  // a warning has no cancel button

struct ConfirmPopupData {
    using Text = std::optional<std::string>;

    // An empty message, and each text that is left out, is the usual one in the player's language. An empty
    // `cancelButtonText` takes that button away.
    ConfirmPopupData(std::string message, ConfirmPopupType type = ConfirmPopupType::normal, Text heading = {},
                     Text confirmButtonText = {}, Text cancelButtonText = {},
                     bool backgroundClickToClose = true);
    bool operator==(const ConfirmPopupData&) const = default;

    ConfirmPopupType popupType;
    std::string heading, message, confirmButtonText, cancelButtonText;
    bool backgroundClickToClose;  // a tap beside the dialog means no
    // For a question that may come at any moment: the spotlight of a tutorial does not cover it.
    bool isAboveSpotlight = false;
};

class ConfirmPopupPanelUI final : public AnimatorAsyncPopupPanelElement<ConfirmPopupData, bool> {
public:
    using Data = ConfirmPopupData;
    static constexpr auto PATH = "LocalUI/ConfirmPopup/ConfirmPopupUI";
    static ConfirmPopupPanelUI& instance();

    Future<bool> inquire(Data data) { return enquire(std::move(data)); }
    Future<bool> inquire() { return inquire(Data("")); }  // "Are you sure?"

    ConfirmButton confirmButton{*this, "confirmButton"};

private:
    ConfirmPopupPanelUI() = default;
    void _setData(const Data& data) override;
    void cleanUp() override;
    void onClickClose(const Sender&) override {}

    UIElement _warningPart{*this, "warningPart"};
    StateControlElement<ConfirmPopupType> _topBarImage{*this, "topBarImage"};
    ButtonElement _cancelButton{*this, "cancelButton"}, _blocking{*this, "blocking"};
};

}
