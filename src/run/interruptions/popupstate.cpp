/*
 * Ties a popup to its state: when the popup is hidden combat resumes, and when the state is left
 * the popup is hidden.
 */
#include "run/interruptions/popupstate.h"

#include "ui/panel/panel.h"

namespace Tavik {

void PopupState::showUntilClosed(PopupPanelElement& popup, Ptr<StateParam> param) {
    _popup = &popup;
    _registrationGroup += popup.panelHidEvent().registerOnce([this] { backToCombat(); });
    popup.showPanel(std::move(param), state().value);
}

void PopupState::_onExit(const DungeonStateID*) {
    _registrationGroup.unregister();  // first: this closing is not the player's
    // The pointer is emptied first, so a second exit, or one without a popup, does nothing.
    if (auto* popup = std::exchange(_popup, nullptr); popup && popup->enabled()) popup->hidePanel();
}

}
