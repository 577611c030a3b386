/*
 * Fills the one shared dialog from a request and keeps a copy, from which the button handlers read
 * their results once tapped.
 */
#include "ui/dialogs/messagepopupui.h"

namespace Tavik {

MessagePopupUI& MessagePopupUI::instance() {
    static auto& panel = *new MessagePopupUI;
    return panel;
}

void MessagePopupUI::setData(const Request& request) {
    _request = request;
    setHeading(request.heading);
    setMessage(request.message);
    setMessagePopupTheme(request.theme);
    // With a single style given, button 0 gets it and button 1 is switched off.
    for (int i = 0; i < buttons.size(); ++i) {
        if (i < std::ssize(request.buttonSettings))
            setButton(buttons[i], request.buttonSettings[i]);
        else
            buttons[i].setEnabled(false);
    }
    blocking.setInteractable(request.allowTabToClose);
    closeButton.setEnabled(request.showCloseButton);
}

}
