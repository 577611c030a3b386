/*
 * Builds a description from the player's save and the product catalogue, and draws it with two
 * buttons: one for the day's gems, and one that buys the privilege or claims what has piled up.
 * Both click handlers act through the service and then draw a newly built description, so the
 * buttons follow the save. showLifetimePrivilegePopup both opens and fills the popup, while show
 * only opens it.
 */
#include "screens/offers/lifetimeprivilegepopup.h"

#include "data/rewards/shop/productrules.h"
#include "data/table/localizationinfo.h"
#include "mainbase/purchase/productcatalogue.h"
#include "screens/router/popups.h"
#include "screens/shop/purchaseutil.h"

namespace Tavik {

using Privilege = LifetimePrivilegeService;

// ---- what the service has to show

LifetimePrivilegePopup::DisplayDesc Privilege::UI::getDisplayDesc() {
    using enum OfferButtonState;
    auto& shop = *playerSave().shop;
    auto product = VoProductCatalogue::getPossibleProductInfo(PRODUCT_ID);
    // A product that the catalogue lacks still gives a description, with the error cost in place
    // of the price.
    auto cost = product ? VoProduct::getUpdatedCost(*product) : ProductCost::errorCost();
    int gems = getAccumulatedGemCount(shop);
    // For an owner, 0 gems make the button read as claimed and 1 or more make it claimable.
    // Without the privilege the state is Purchase, whatever the count.
    auto ofOwner = gems > 0 ? Claimable : Claimed;
    // Designated initialisers must follow the order in which DisplayDesc declares its fields, or
    // this does not compile.
    return {.privilegeAccumulatedGemCount = gems,
            .dailyGemCount = GameConfig::Gems::FREE_A_DAY,
            .perDayAccumulateGemCount = GameConfig::Gems::PILED_UP_A_DAY,
            .accumulateButtonState = isPrivilegePurchased() ? ofOwner : Purchase,
            .dailyGemButtonState = shop.isFreeDailyPrivilegeGemClaimed ? Claimed : Claimable,
            .privilegePrice = cost.getCostDisplayText(),
            .privilegePriceIcon = cost.getCostDisplayIcon()};
}

LifetimePrivilegePopup& Privilege::UI::showLifetimePrivilegePopup() {
    auto& popup = LifetimePrivilegePopup::show(MAIN_BASE, GameStateID::UI_Main_Home);
    popup.setDisplay(getDisplayDesc());
    return popup;
}

// ---- the popup

LifetimePrivilegePopup& LifetimePrivilegePopup::show(const std::string& groupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<LifetimePrivilegePopup>(groupName, stateId);
}

// The defaults suit the daily button, which is never in the state Purchase and so needs no price.
static void setButtonState(PriceButtonElement& button, OfferButtonState state,
                           const std::string& priceIcon = {}, const std::string& price = {}) {
    button.setProperty("state", stateText(state));
    showOfferButton(button, state, priceIcon, price);
}

void LifetimePrivilegePopup::setDisplay(const DisplayDesc& desc) {
    constexpr auto CLAIM_DESC = "ui_lifetime_privilege_popup_claim_desc_fmt";
    std::string format;
    bool hasText = LocalizationInfo::manager().tryGetString(CLAIM_DESC, format);
    // Without a localized format the key itself is shown, so the line does not stay blank.
    UIE_Text_ClaimDesc.setText(hasText ? formatText(format, desc.perDayAccumulateGemCount) : CLAIM_DESC);
    UIE_AccumulateGem.setProperty("GEM_ACC_COUNT", toText(desc.privilegeAccumulatedGemCount));
    setProperty("DAILY_FREE_GEM_COUNT", "x" + toText(desc.dailyGemCount));

    setButtonState(UIE_Button_DailyClaim, desc.dailyGemButtonState);
    // Both clicks are set at each draw and not in the constructor, because close removes them.
    UIE_Button_DailyClaim.setLeftClick({this, &LifetimePrivilegePopup::onDailyClaimClick});
    setButtonState(UIE_Button_PurchaseClaim, desc.accumulateButtonState, desc.privilegePriceIcon,
                   desc.privilegePrice);
    UIE_Button_PurchaseClaim.setLeftClick({this, &LifetimePrivilegePopup::onPrivilegePurchaseClaimClick});
}

void LifetimePrivilegePopup::close() {
    // The clicks go before the popup hides, so a late tap can neither claim nor buy.
    UIE_Button_DailyClaim.resetCallback();
    UIE_Button_PurchaseClaim.resetCallback();
    hidePanel();
}

void LifetimePrivilegePopup::onDailyClaimClick() {
    LocalRewardDispatcher::Result gems;
    bool isClaimed = Privilege::claimFreeDailyGem(gems);
    // Drawn after the claim, to show the save as the claim left it. A refused claim redraws too,
    // before its message appears.
    setDisplay(Privilege::UI::getDisplayDesc());
    if (!isClaimed) return showMenuMessage(VoPurchase::MessageType::OutOfStock);
    VoPurchaseUtil::handleRewardResult(gems, /*showRewardPopUp=*/true);
}

void LifetimePrivilegePopup::onPrivilegePurchaseClaimClick() {
    // Holds this until the purchase ends, so the popup object must still exist then. It redraws
    // for a failed outcome as well.
    auto showOutcome = [this](const VoPurchaseUtil::Outcome& outcome) {
        setDisplay(Privilege::UI::getDisplayDesc());
        VoPurchaseUtil::handleOutcome(outcome);
    };
    // The service function passed here serves both buying and claiming, so this handler does not
    // look at the button's state.
    VoPurchaseUtil::purchaseOnce(Privilege::PRODUCT_ID, showOutcome,
                                 Privilege::purchaseOrClaimAccumulatedGem);
}

}
