/*
 * Declares the bundle popup and the element for its looks. The panel owns four such elements and
 * keeps one of them enabled; the element just puts given texts, images and rewards into its parts
 * and knows nothing of the offer. An offer enters through inquire(), is laid out by _setData(),
 * and is answered through the returned future. The countdown belongs to a look but is cancelled by
 * the panel, which keeps its handle.
 */
#pragma once
// Offers one bundle at a time; of several, the newest first. The answer is false for one that cannot be
// offered.
#include "gameui/icons/rewardicons.h"
#include "mainbase/offers/promotiondisplay.h"
#include "screens/shop/pricebutton.h"
#include "ui/panel/asyncpopup.h"
#include "ui/text/timers/timertext.h"

namespace Tavik {

// One of the popup's four looks, which differ in their artwork.
class PopUpBundleElement : public UIElement {
public:
    using UIElement::UIElement;

    void setBundleTitle(const std::string& title) { UIE_Text_BundleTitle.setText(title); }
    void setCharacterImage(int slot, std::string imageName);  // 1 to 3
    void setItemImage(const std::string& imageName) { showSprite(UIE_Image_Item_1, imageName); }
    // An empty text hides the label.
    void setDiscountValueLabel(const std::string& text);
    void setDiscountDescLabel(const std::string& text) { UIE_Text_DiscountDesc.setText(text); }
    void setPurchaseDescLabel(const std::string& text) { UIE_Text_PurchaseDesc.setText(text); }
    void setPreviewRewards(const Rewards& rewards, SquareIconElementNew::IconCallback onPreviewIconClick) {
        UIE_ListView_PreviewRewards.setRewards(rewards, {}, std::move(onPreviewIconClick));
    }
    // Just shows or hides the timer; setLimitedTime() is what starts it, and the handle it returns
    // is what stops it.
    void setTimerDisplayEnable(bool enable) { UIE_Panel_LimitedTime.setEnabled(enable); }
    TaskCancelAction setLimitedTime(TimeSpan span,
                                    const std::string& format);  // counts down until it is cancelled
    void setPurchasePrice(const std::string& costIcon, const std::string& costDesc) {
        UIE_Button_Purchase.setPrice(costIcon, costDesc);
    }
    void setPurchaseCallback(ElementCallback<> callback) {
        UIE_Button_Purchase.setLeftClick(std::move(callback));
    }

    // Public because the panel sets the cost on the button directly.
    PriceButtonElement UIE_Button_Purchase{*this, "UIE_Button_Purchase"};

private:
    SpriteElement UIE_Image_Item_1{*this, "UIE_Image_Item_1"};
    // Slot 1 is at index 0; setCharacterImage() does the shift.
    SpriteElement _characters[3]{
        {*this, "UIE_Image_Character_1"}, {*this, "UIE_Image_Character_2"}, {*this, "UIE_Image_Character_3"}};
    TextElement UIE_Text_DiscountValue{*this, "UIE_Text_DiscountValue"};
    TextElement UIE_Text_DiscountDesc{*this, "UIE_Text_DiscountDesc"};
    TextElement UIE_Text_PurchaseDesc{*this, "UIE_Text_PurchaseDesc"};
    TextElement UIE_Text_BundleTitle{*this, "UIE_Text_BundleTitle"};
    RewardSquareIconElementListNew UIE_ListView_PreviewRewards{*this, "UIE_ListView_PreviewRewards"};
    TimerTextElement UIE_Panel_LimitedTime{*this, "UIE_Panel_LimitedTime"};
};

// An enquiry takes a PromotionDisplay and gives a bool. It can also be rejected, for an unknown
// product or a failed purchase, so a caller has to expect an error as well as an answer.
class PopUpBundlePanelUI final : public AnimatedAsyncPopupPanelElement<PromotionDisplay, bool> {
public:
    static constexpr auto PATH = "UI/MainBase/Popup/PopupBundlePopup";
    PopUpBundlePanelUI();
    // The repeating task points into one of the looks. This body runs before the members are
    // destroyed, so the task ends while that look still exists.
    ~PopUpBundlePanelUI() override { _limitedTimeReg.dispatch(); }

    static void followPromoter();  // from now on it shows whatever the shop promotes
    static PopUpBundlePanelUI& show(const std::string& groupName, const StateID& stateId);
    Future<bool> inquire(PromotionDisplay data) { return enquire(std::move(data)); }

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void _setData(const PromotionDisplay& data) override;
    // Closing answers true, just as a purchase does, so true does not prove that anything was
    // bought.
    void onClickClose(const Sender&) override { hideAndResolve(true); }
    void internalHidePanel() override;

    // Returns a pointer into _layouts by index, so the order of that array must stay item, one,
    // two, three characters.
    PopUpBundleElement* layoutFor(const PromotionDisplay& data);  // none for an offer without artwork
    void showOffer(PopUpBundleElement& layout, const PromotionDisplay& data, const Rewards& rewards);
    void onBundlePurchaseButtonClicked();

    // By the number of heroes on them.
    PopUpBundleElement _layouts[4]{{*this, "UIE_PopUpBundleElement_Item"},
                                   {*this, "UIE_PopUpBundleElement_Character_1"},
                                   {*this, "UIE_PopUpBundleElement_Character_2"},
                                   {*this, "UIE_PopUpBundleElement_Character_3"}};
    // A copy of the offer last laid out in full; one that is declined on the way does not replace
    // it. The buy button takes its id and time limit from here.
    PromotionDisplay _currentPromotion;
    // Holds one countdown at most: showOffer() cancels the old one before it stores the next, and
    // hiding cancels it too.
    TaskCancelAction _limitedTimeReg;
};

}
