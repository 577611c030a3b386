#pragma once
// The part of what services ask of the screens that needs no page of the main menu: messages and toasts. The
// main menu derives from it, and answers the rest.
#include "gameui/notices/compactmessagepopup.h"
#include "mainbase/services/mainbasescreens.h"
#include "ui/dialogs/toast.h"

namespace Tavik {

class MainBaseNotices : public MainBaseScreens {
public:
    void showSystemMessage(VoPurchase::MessageType message) override {
        CompactMessagePopup::showSystemMessage(message, "MainBase");
    }
    void showToast(const std::string& text, float seconds) override {
        QuickShowMessagePopupUI::instance().show(text, seconds);
    }
    bool tellOfRefusedSave(Callback<> tryAgain) override;  // not during a fight, but at its end
};

}
