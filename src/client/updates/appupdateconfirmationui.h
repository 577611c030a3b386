#pragma once
// Tells that the game must be updated, and opens the page where that is done. It cannot be closed.
#include "ui/panel/panel.h"

namespace Tavik {

class AppUpdateConfirmationUI final : public UIPanelElement {
public:
    struct Param : StateParam {
        explicit Param(std::string url) : url(std::move(url)) {}
        std::string url;  // without a web address there is no button
    };

    static AppUpdateConfirmationUI& instance();

private:
    AppUpdateConfirmationUI() = default;
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;

    ButtonElement _okButton{*this, "okButton"};
};

}
