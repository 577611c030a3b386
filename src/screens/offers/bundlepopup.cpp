/*
 * Takes a promoted offer from the shop's event to its answer. _setData() checks product, price and
 * artwork, picks one of four looks, fills it through showOffer() and remembers the offer in
 * _currentPromotion. The buy button, shared by the looks through one callback, works on that
 * remembered offer. The purchase ends later, when another offer may be on screen, so its outcome
 * closes the popup just when the same offer is still open.
 */
#include "screens/offers/bundlepopup.h"

#include "data/rewards/shop/productrules.h"
#include "mainbase/shop/shopservice.h"
#include "screens/router/popups.h"
#include "screens/shop/productcard.h"
#include "screens/shop/purchaseutil.h"

namespace Tavik {

// ---- one look

void PopUpBundleElement::setCharacterImage(int slot, std::string imageName) {
    constexpr std::string_view FOLDER = "Image/Character/Portrait/FullBody/", ENDING = ".psd";
    // Slots count from 1 and the array from 0. Slot 0 or 4 is logged and changes nothing.
    if (slot < 1 || slot > std::ssize(_characters))
        return LogUtil::logError("Invalid Character Image slot number");
    // A full path is cut to the bare name: "Image/Character/Portrait/FullBody/Hero.psd" becomes
    // "Hero". A name without the folder is used as it is, even if it ends in ".psd".
    if (imageName.find(FOLDER) != std::string::npos) {
        auto shortName = imageName;
        for (auto part : {FOLDER, ENDING})
            if (auto at = shortName.find(part); at != std::string::npos) shortName.erase(at, part.size());
        LogUtil::log(formatText("<color=green>{0} image name {1} can replaced to {2} in excel</color>",
                                typeName<PopUpBundleElement>(), imageName, shortName));
        imageName = shortName;
    }
    showSprite(_characters[slot - 1], imageName);
}

void PopUpBundleElement::setDiscountValueLabel(const std::string& text) {
    UIE_Text_DiscountValue.setText(text);
    UIE_Text_DiscountValue.setEnabled(!text.empty());
}

TaskCancelAction PopUpBundleElement::setLimitedTime(TimeSpan span, const std::string& format) {
    UIE_Panel_LimitedTime.setRemainTime(span, DateTimeUtil::toHHMM, format);
    // The task holds `this`, so the caller must cancel the returned action before the element is
    // destroyed.
    return DateTimeScheduler::Shared().addRepeatingTask(
        0, 60, [this] { UIE_Panel_LimitedTime.tickTimePerMinute(); });
}

// ---- showing

PopUpBundlePanelUI::PopUpBundlePanelUI() {
    for (auto& layout : _layouts) {
        layout.setEnabled(false);
        layout.setPurchaseCallback({this, &PopUpBundlePanelUI::onBundlePurchaseButtonClicked});
    }
}

void PopUpBundlePanelUI::followPromoter() {
    // Allocated and not deleted, so no destructor runs for it when the program ends.
    static auto& following = *new Registration;
    following = PopUpBundlePromoter::offerShown().register_(
        [](const PromotionDisplay& offer) { show(MAIN_BASE, GameStateID::MainMenu).inquire(offer); });
}

PopUpBundlePanelUI& PopUpBundlePanelUI::show(const std::string& groupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<PopUpBundlePanelUI>(groupName, stateId);
}

// However many offers wait, it takes one place on the stack of popups.
void PopUpBundlePanelUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    if (!isOnStack()) AwaitablePopup::onPanelShown(stateParam, prevState);
}

void PopUpBundlePanelUI::internalHidePanel() {
    if (isOnStack()) popSelf();  // an offer that is declined at once has not come so far
    playAnimation("hidePanel");
    // The look stays in memory after hiding, and its timer would tick on without this.
    _limitedTimeReg.dispatch();
}

PopUpBundleElement* PopUpBundlePanelUI::layoutFor(const PromotionDisplay& data) {
    // Asked from the third image down, so the highest filled slot decides: with images 1 and 2
    // set, look 2 is taken. The item image counts just when no character is set.
    if (!data.characterImage3.empty()) return &_layouts[3];
    if (!data.characterImage2.empty()) return &_layouts[2];
    if (!data.characterImage1.empty()) return &_layouts[1];
    return data.itemImage1.empty() ? nullptr : &_layouts[0];
}

void PopUpBundlePanelUI::_setData(const PromotionDisplay& data) {
    auto decline = [this](const std::string& why) {
        LogUtil::logError(why);
        hideAndResolve(false);
    };
    auto product = VoProductCatalogue::getPossibleProductInfo(data.id);
    // An unknown product rejects the enquiry, while a missing price or missing artwork is logged
    // and answered with false. The checks come before anything is drawn.
    if (!product) return hideAndReject("Invalid Product ID");
    auto cost = VoProduct::getUpdatedCost(*product);
    // An IAP price can lack its text; the offer is then declined rather than shown without a
    // price.
    if (cost.costType == VoProduct::CostType::IAP && cost.getCostDisplayText().empty())
        return decline("IAP Price " + data.id + " is empty");
    auto* chosen = layoutFor(data);
    if (!chosen) return decline(formatText("Invalid Promotion Format: {0}", data.title.key));

    showOffer(*chosen, data, product->rewards);
    chosen->UIE_Button_Purchase.setCost(cost);
    // Compared by address, so exactly one look is left on and that of the offer before goes off.
    for (auto& layout : _layouts) layout.setEnabled(&layout == chosen);
    _currentPromotion = data;
}

void PopUpBundlePanelUI::showOffer(PopUpBundleElement& layout, const PromotionDisplay& data,
                                   const Rewards& rewards) {
    layout.setBundleTitle(data.title.localized());
    layout.setCharacterImage(1, data.characterImage1);
    layout.setCharacterImage(2, data.characterImage2);
    layout.setCharacterImage(3, data.characterImage3);
    layout.setItemImage(data.itemImage1);
    // A value of 0 or less gives an empty text, and that hides the label.
    layout.setDiscountValueLabel(
        data.discountTagValue > 0 ? VoProduct::getDiscountTagPercent(data.discountTagValue) : "");
    layout.setDiscountDescLabel(data.desc1.localized());
    layout.setPurchaseDescLabel(data.desc2.localized());
    layout.setPreviewRewards(rewards, [this](SquareIconElementNew& icon) { showRewardPreview(*this, icon); });

    // Ends the countdown of the offer before. An offer without a time limit would otherwise leave
    // it running.
    _limitedTimeReg.dispatch();
    layout.setTimerDisplayEnable(data.isTimeLimited());
    if (data.isTimeLimited())
        _limitedTimeReg = layout.setLimitedTime(TimeSpan::fromMilliseconds(double(data.remainTimeInMS)),
                                                LocalizationKey{"ui_popupbundlepopup_time"}.localized());
}

// ---- buying

void PopUpBundlePanelUI::onBundlePurchaseButtonClicked() {
    MainBaseServices::shop().resolveExpiredPromotion();  // it may have run out while it was shown
    // An offer without a time limit skips this check and goes straight to the purchase.
    if (_currentPromotion.isTimeLimited() && !ShopService::getPromotionStatus(_currentPromotion.id)) {
        showMenuMessage(VoPurchase::MessageType::OutOfStock_LimitedBundle);
        return hideAndResolve(false);
    }
    // The id is copied because _currentPromotion may have changed when the outcome arrives. If A
    // is bought and B is open by then, A's rewards are still handled and B stays.
    VoPurchaseUtil::purchaseOnce(_currentPromotion.id, [this, id = _currentPromotion.id](auto& outcome) {
        bool isStillShown = hasCurrentEnquiry() && _currentPromotion.id == id;
        if (outcome.hasException()) {
            LogUtil::logError(formatText("Purchase Failed: {0}", outcome.exception()));
            if (isStillShown) hideAndReject(toText(outcome.exception()));
            // A failed outcome holds no value, so the code below must not be reached.
            return;
        }
        // Before the rewards lie on top of it: only the topmost popup leaves the stack.
        if (isStillShown && outcome.value().transactionSuccess) hideAndResolve(true);
        // Runs for an unsuccessful transaction too; in that case the popup stays open.
        VoPurchaseUtil::handlePurchaseResult(outcome.value(), /*showRewardPopUp=*/true);
    });
}

}
