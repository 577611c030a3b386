/*
 * Drives a visit to the shop, from filling the page to booking a purchase on it. A tapped card
 * goes either straight to purchase or through the confirm popup, whose callback ends in the same
 * purchase. From there VoPurchaseUtil pays, and the outcome comes back first to the popup, then to
 * onProductPurchaseResult, which shows it and updates the card. The answer can come after the
 * player has left the shop, so the page is touched only while this state is current.
 */
#include "screens/shop/shopstate.h"

#include "data/rewards/shop/productrules.h"
#include "mainbase/shop/shopservice.h"
#include "screens/shop/productconfirmpopup.h"
#include "screens/shop/purchaseutil.h"

namespace Tavik {

// One shared object for all callers, never freed. Whoever wants other values must make an own
// parameter, as goToCurrencyShop does, because a change here would reach every later user.
const Ptr<ShopUIStageParam>& ShopUIStageParam::Default() {
    static const auto& param = *new auto(makePtr<ShopUIStageParam>());
    return param;
}

// ---- the page

void MainMenuShopUIState::pageUIOnPanelShowing(MainMenuShopPageUI& page, const Ptr<StateParam>& param) {
    using enum VoProduct::Category;
    ShopDisplayDesc shelves;
    MainBaseServices::shop().addDisplayingProducts(
        shelves, {ChapterChest, Bundle, DailyShop, HardCurrency, SoftCurrency});
    // Hidden before the shelves are built, so they are first seen in the fade. Each path below
    // must therefore end in fadeInSalesGroup.
    page.setSalesGroupAlpha(0);
    page.setProductGroupsForSale(shelves, {this, &MainMenuShopUIState::onProductSelected});

    // A null parameter or one of another type gives null here and means an ordinary visit.
    auto* wish = dynamic_cast<ShopUIStageParam*>(param.get());
    if (!wish || !wish->focusToCurrencies) return page.fadeInSalesGroup();
    // The shelves must stand before the list can jump to the last ones.
    NextFrame::execute([this] { focusCurrencySaleGroup(/*doTransition=*/false); }, 3);
    // One frame after the jump, 4 against 3, so the move to the currencies happens while the page
    // is still transparent.
    NextFrame::execute([&page] { page.fadeInSalesGroup(); }, 4);
}

// The transition is for a page already in view: it blanks the list, jumps and fades in. While the
// page is being opened, false is passed, since it is transparent already and has its own fade
// waiting.
void MainMenuShopUIState::focusCurrencySaleGroup(bool doTransition) {
    if (doTransition) panel().setSalesGroupAlpha(0);
    panel().setFocusToCurrencies();
    if (doTransition) panel().fadeInSalesGroup();
}

// ---- buying

void MainMenuShopUIState::onProductSelected(ShopProductElement& element) {
    auto product = element.productInfo;  // a card that sells out is gone before the purchase returns
    switch (product->confirmType) {
        case VoProduct::PurchaseConfirmType::DirectPurchase:
            return purchase(product->productId);
        case VoProduct::PurchaseConfirmType::ShowDetailPopUp:
            return showPurchaseConfirmPopUp(*product);
    }
    // Reached only by a value outside the two cases, since both of them return.
    throw ArgumentOutOfRangeException("confirmType");
}

void MainMenuShopUIState::showPurchaseConfirmPopUp(const IProductInfo& product) {
    if (menuPopup<ShopProductConfirmPopupUI>().enabled()) return;  // by the first half of a double tap
    auto cost = VoProduct::getUpdatedCost(product);
    // Copies the id, because product is a reference that need not last until the player taps
    // confirm.
    auto proceedToPurchase = [this,
                              productId = std::string(product.productId)](ShopProductConfirmPopupUI& popUp) {
        purchase(productId, [&popUp](bool isPaid) {
            if (popUp.enabled()) popUp.completeAndHide(isPaid);  // he need not have waited for the store
        });
    };
    // The future from inquire is not used: the buying hangs on confirmCallback, which gets the
    // popup and closes it with the outcome.
    ShopProductConfirmPopupUI::show(MAIN_BASE, ID)
        .inquire({.title = LocalizationKey{"ui_shop_purchase_confirm_title"}.localized(),
                  .includedRewards = product.rewards,
                  .productName = product.getLocalizedProductName(),
                  .productIconName = product.iconPath,
                  .productDesc = product.getLocalizedProductDesc(),
                  .costIconName = cost.getCostDisplayIcon(),
                  .costDesc = cost.getCostDisplayText(),
                  .confirmButtonColor = GameStyle::ButtonColor::Blue,
                  .confirmCallback = proceedToPurchase,
                  .isPricedInMoney = cost.costType == VoProduct::CostType::IAP});
}

// A tap that purchaseOnce drops calls nothing back, so a popup stays open as it was. Otherwise
// onComplete hears true only for a transaction that succeeded; hasException is tested first, since
// a thrown outcome has no value to read.
void MainMenuShopUIState::purchase(const std::string& productId, Callback<bool> onComplete) {
    VoPurchaseUtil::purchaseOnce(productId, [this, onComplete](const VoPurchaseUtil::Outcome& outcome) {
        // First, since a popup leaves the stack only while the rewards do not lie on top of it.
        if (onComplete) onComplete(!outcome.hasException() && outcome.value().transactionSuccess);
        if (!outcome.hasException()) onProductPurchaseResult(outcome.value());
    });
}

void MainMenuShopUIState::onProductPurchaseResult(const VoPurchase::Result& result) {
    VoPurchaseUtil::handlePurchaseResult(result, /*showRewardPopUp=*/true);
    // Having no stock change is not the same as a change to 0: the first leaves the page alone,
    // the second can take the card away. After leaving the shop the map of cards is empty, hence
    // the check of the current state.
    if (result.stockChangesAfterPurchase && isCurrentGameState())
        panel().updateStockChanges(result.originalRequest.productID, *result.stockChangesAfterPurchase);
    VoPurchaseUtil::logPurchase(result);
}

}
