/*
 * Fills one popup from a Data and resolves the enquiry with the string that belongs to the tapped
 * button. setData keeps a copy, since the buttons look up their results only when tapped.
 */
#include "gameui/rewards/itemrequestpopup.h"

namespace Tavik {

ItemRequestPopupUI::ItemRequestPopupUI() {
    closeButton.spliceInto(content, "closeButton");
    blocking.setLeftClick({this, &ItemRequestPopupUI::onClickClose});
    // The order matters: setData takes element 0 as the left button and element 1 as the right.
    buttons.addElement().setLeftClick([this] { hideAndResolve(_data.leftButtonResult); });
    buttons.addElement().setLeftClick([this] { hideAndResolve(_data.rightButtonResult); });
}

static void showButton(ConfirmButtonElement& button, const std::string& text) {
    button.setEnabled(!text.empty());
    button.setButtonByStyle({.text = text, .color = ConfirmButtonElement::ColorState::blue});
}

void ItemRequestPopupUI::setData(const Data& data) {
    _data = data;
    content.setProperty("headingText", data.heading);
    content.setProperty("msgText", data.message);
    showButton(buttons[0], data.leftButtonText);
    showButton(buttons[1], data.rightButtonText);

    // Icons of the previous question go first; then items come before gear.
    content.clearSequence();
    for (auto& itemId : data.itemList) addIcon().setItem(itemId);
    for (auto& gear : data.gearList) addIcon().setGearRecord(gear);
}

ItemIconDisplayUI& ItemRequestPopupUI::addIcon() {
    ItemIconDisplayUI& icon = content.addElement();
    icon.resetView();
    return icon;
}

}
