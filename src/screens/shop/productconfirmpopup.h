/*
 * Declares the data a purchase question needs and the panel that asks it, with a bool as the
 * answer. A caller shows the panel, passes a Content to inquire and gets a future; the base class
 * hands the data to setData. Cancel, the close click and hidePanel all run into completeAndHide
 * with false, so only the confirm callback has a reason to pass true.
 */
#pragma once
// Shows what is in a product before it is bought. Its buy button only calls back: who buys closes the popup.
#include "gameui/icons/rewardicons.h"
#include "screens/shop/pricebutton.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

// Declared ahead because the two types need each other: the content's callback takes the popup,
// and the popup's base class takes the content.
class ShopProductConfirmPopupUI;

struct ShopProductConfirmContent {
    std::string title;
    Rewards includedRewards;
    std::string productName, productIconName, productDesc, costIconName, costDesc;
    GameStyle::ButtonColor confirmButtonColor{};
    Callback<ShopProductConfirmPopupUI&> confirmCallback;
    bool isPricedInMoney = false;
};

class ShopProductConfirmPopupUI final : public AsyncPopupPanelElement<ShopProductConfirmContent, bool> {
public:
    using Content = ShopProductConfirmContent;
    static constexpr auto PATH = "UI/MainBase/Popup/ShopProductConfirmPopupUI";
    ShopProductConfirmPopupUI();

    static ShopProductConfirmPopupUI& show(const std::string& groupName, const StateID& stateId);
    Future<bool> inquire(Content content) { return enquire(std::move(content)); }
    void completeAndHide(bool result) { hideAndResolve(result); }
    // Hiding from outside counts as a refusal, so a future from inquire is resolved instead of
    // being left to wait.
    void hidePanel() override { completeAndHide(false); }

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void onClickClose(const Sender&) override { completeAndHide(false); }
    void setData(const Content& content) override;
    void cleanUp() override;

    SpriteElement UIE_Image_ProductIcon{*this, "UIE_Image_ProductIcon"};
    RewardSquareIconElementListNew UIE_ListView_IncludedRewards{*this, "UIE_ListView_IncludedRewards"};
    ButtonElement UIE_Button_Cancel{*this, "UIE_Button_Cancel"};
    PriceButtonElement UIE_Button_Confirm{*this, "UIE_Button_Confirm"};
};

}
