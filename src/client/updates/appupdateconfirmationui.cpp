/*
 * Sets up the update button anew at each showing, so that it opens the address given with that
 * showing.
 */
#include "client/updates/appupdateconfirmationui.h"

#include "client/backend/endpoints.h"
#include "client/platformcontroller.h"

namespace Tavik {

AppUpdateConfirmationUI& AppUpdateConfirmationUI::instance() {
    static auto& panel = *new AppUpdateConfirmationUI;
    return panel;
}

void AppUpdateConfirmationUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    UIPanelElement::onPanelShown(stateParam, prevState);
    auto param = castPtr<Param>(stateParam);
    _okButton.setEnabled(param && isWebAddress(param->url));
    // The one panel serves every showing, so a callback left from an earlier one would still hold
    // the old address.
    if (!_okButton.enabled()) return _okButton.setLeftClick(nullptr);
    _okButton.setLeftClick([url = param->url] { PlatformController::openUrl(url); });
}

}
