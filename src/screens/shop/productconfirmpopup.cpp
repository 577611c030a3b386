/*
 * Fills the panel for one product at a time and turns its buttons into an answer. setData writes a
 * Content into the elements and binds the confirm button to the callback that came with it, and
 * cleanUp lets go of the rewards and that callback. Cancel answers false at once, while confirm
 * leaves the panel open until its callback, or a later close, calls completeAndHide.
 */
#include "screens/shop/productconfirmpopup.h"

#include "ui/panel/registry.h"

namespace Tavik {

ShopProductConfirmPopupUI::ShopProductConfirmPopupUI() {
    UIE_Button_Cancel.setLeftClick([this] { completeAndHide(false); });
}

ShopProductConfirmPopupUI& ShopProductConfirmPopupUI::show(const std::string& groupName,
                                                           const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<ShopProductConfirmPopupUI>(groupName, stateId);
}

// Showing and asking both come here; it takes one place on the stack of popups.
void ShopProductConfirmPopupUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    if (!isOnStack()) AsyncPopupPanelElement::onPanelShown(stateParam, prevState);
}

void ShopProductConfirmPopupUI::setData(const Content& content) {
    setProperty("headingText", content.title);
    setProperty("PRODUCT_NAME", content.productName);
    setProperty("PRODUCT_DESC", content.productDesc);
    UIE_Image_ProductIcon.setSpriteName(content.productIconName);
    UIE_ListView_IncludedRewards.setRewards(content.includedRewards);
    UIE_Button_Confirm.setPrice(content.costIconName, content.costDesc);
    UIE_Button_Confirm.setColor(content.confirmButtonColor);
    UIE_Button_Confirm.setPricedInMoney(content.isPricedInMoney);
    // Captures a copy of the callback, since content is only a reference and the click comes long
    // after setData has returned. An empty callback makes the click do nothing.
    UIE_Button_Confirm.setLeftClick([this, confirm = content.confirmCallback] {
        if (confirm) confirm(*this);
    });
}

void ShopProductConfirmPopupUI::cleanUp() {
    UIE_ListView_IncludedRewards.clearSequence();
    UIE_Button_Confirm.setLeftClick(nullptr);
}

}
