/*
 * Uses a fixed set of labels in turn, so that messages can overlap without new elements being
 * made. The static functions bring up the popup, and showMessage moves the pivot on and starts
 * that label's tween. The end of the tween disables the label again.
 */
#include "gameui/notices/compactmessagepopup.h"

#include "data/table/localizationinfo.h"
#include "flow/gamestateid.h"
#include "ui/panel/registry.h"

namespace Tavik {

CompactMessagePopup::CompactMessagePopup() {
    messageList.initSequence(LABELS);
    for (TweenElement& label : messageList) {
        label.setEnabled(false);
        label.setTweenFinishCallback([&label](const std::string&) { label.setEnabled(false); });
    }
}

CompactMessagePopup& CompactMessagePopup::show(const std::string& stateGroupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<CompactMessagePopup>(stateGroupName, stateId);
}

CompactMessagePopup* CompactMessagePopup::showSystemMessage(VoPurchase::MessageType type,
                                                            const std::string& stateGroupName) {
    if (trimText(stateGroupName).empty()) {
        LogUtil::logError("StateGroup Name is not assigned null or empty");
        return nullptr;
    }
    CompactMessagePopup& strip = show(stateGroupName, GameStateID::UI_Main_Home);
    // None still brings up the strip and returns it, so a caller can put in a text of its own.
    if (type != VoPurchase::MessageType::None)
        strip.showMessage(LocalizationInfo::manager().getString("msg_" + stateText(type)));
    return &strip;
}

void CompactMessagePopup::showMessage(const std::string& messageContent) {
    // With five labels the order is 1, 2, 3, 4, 0, so the sixth message is back at label 1.
    _pivot = (_pivot + 1) % LABELS;
    TweenElement& label = messageList[_pivot];
    // Puts the newest label last among its siblings.
    label.setProperty("setSiblingIndex", LABELS - 1);
    label.setEnabled(true);
    label.setProperty("label", messageContent);
    label.startTween("start");
}

}
