#pragma once
// The strip on which the main menu tells how something has turned out. Each message rises and fades by
// itself, five at a time. It stops no finger, and nobody has to hide it.
//
//   CompactMessagePopup::showSystemMessage(VoPurchase::MessageType::OutOfStamina, "MainBase");
#include "mainbase/purchase/messagetype.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class CompactMessagePopup final : public PopupPanelElement {
public:
    static constexpr auto PATH = "UI/MainBase/Popup/CompactMessagePopup";
    static constexpr int LABELS = 5;
    CompactMessagePopup();

    static CompactMessagePopup& show(const std::string& stateGroupName, const StateID& stateId);
    // The text of "msg_" and the type's name; no text for None. Logs a blank group, and gives nothing then.
    static CompactMessagePopup* showSystemMessage(VoPurchase::MessageType type,
                                                  const std::string& stateGroupName);
    void showMessage(const std::string& messageContent);  // a sixth takes the place of the oldest

    StaticUISequence<TweenElement> messageList{*this, "messageList"};

private:
    void onPanelShown(const Ptr<StateParam>&, int) override {}  // it stays off the stack of popups

    int _pivot = 0;  // the label that was used last
};

}
