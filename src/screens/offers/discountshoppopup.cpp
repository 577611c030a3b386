/*
 * Shows three tabs of products below a row of milestone rewards, all drawn from one DisplayDesc
 * snapshot. setDisplay stores the snapshot and switchSaleGroup draws one tab from it, so a change
 * of tab reuses the data already held. After a claim or a successful purchase, refreshDisplay
 * fetches a new snapshot and keeps the tab. One repeating task ticks the countdown: it is replaced
 * whenever a tab is drawn, and cancelled when the popup hides or is destroyed.
 */
#include "screens/offers/discountshoppopup.h"

#include "core/text/localnumber.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/offers/shopserviceui.h"
#include "screens/shop/purchaseutil.h"
#include "ui/panel/registry.h"

namespace Tavik {

namespace {

using DisplayDesc = DiscountShopFSPopup::DisplayDesc;
using VoProduct::Category, VoProduct::Theme;

struct Tab {
    Category category;
    // A member pointer, so that a row can pick its shop out of whichever DisplayDesc is current.
    DisplayDesc::ShopDesc DisplayDesc::*shop;
    const char* titleKey;
    Theme theme;
};
// The same index is used for these rows and for _tabs, so both must keep one order: row 1 is the
// weekly shop and drives UIE_Button_TabWeekly.
constexpr Tab TABS[] = {
    {Category::DiscountShop_Daily, &DisplayDesc::dailyShop, "ui_discount_shop_popup_title_daily",
     Theme::SkyBlue},
    {Category::DiscountShop_Weekly, &DisplayDesc::weeklyShop, "ui_discount_shop_popup_title_weekly",
     Theme::Magenta},
    {Category::DiscountShop_Monthly, &DisplayDesc::monthlyShop, "ui_discount_shop_popup_title_monthly",
     Theme::Yellow},
};

// A category without a row falls back to the daily one, so the returned reference is always valid.
const Tab& tabOf(Category category) {
    auto* tab = std::ranges::find(TABS, category, &Tab::category);
    return tab == std::end(TABS) ? TABS[0] : *tab;
}

// Needs milestones that ascend by days, with infoIdx rising by one. With 3, 7 and 14 days at
// infoIdx 1, 2 and 3, a progress of 7 matches exactly and gives 2, 8 stops at the third and gives
// 3 - 1 = 2, and 20 passes them all and gives 3.
int lastMilestoneReached(const DisplayDesc& desc) {
    for (auto& milestone : desc.progressDesc) {
        // The progress is unsigned. Widened to a signed type, it lets the difference go below zero
        // instead of wrapping.
        auto daysToGo = milestone.requiredPurchaseDayCount - std::int64_t(desc.currentShopProgress);
        if (daysToGo >= 0) return daysToGo == 0 ? milestone.infoIdx : milestone.infoIdx - 1;
    }
    return desc.progressDesc.empty() ? 0 : desc.progressDesc.back().infoIdx;
}

}

// ---- milestones

void DiscountShopFSPopup::ProgressPanelElement::setPurchaseProgress(
    const DisplayDesc& desc, SquareIconElementNew::IconCallback onRewardClick) {
    auto& milestones = desc.progressDesc;
    setProperty("DAYS", toText(desc.currentShopProgress));
    UIE_Fill_ProgressBar.updateMinMax(0, std::ssize(milestones));
    // Progress short of a first milestone whose infoIdx is 0 gives -1, which the max lifts to the
    // bar's minimum.
    UIE_Fill_ProgressBar.setCurrent(std::max(lastMilestoneReached(desc), 0));

    Rewards shown;
    // Even a milestone without rewards gets an icon, because label finds its milestone by the
    // icon's index.
    for (auto& milestone : milestones)
        shown.push_back(milestone.rewards.empty() ? RewardInfo::empty() : milestone.rewards[0]);
    auto label = [&](SquareIconElementNew& icon) {
        auto& milestone = milestones[icon.index];
        icon.setProperty("state", stateText(milestone.claimState));
        icon.setProperty("REQ", toText(milestone.requiredPurchaseDayCount));
        // onProgressRewardClicked casts this back to exactly int; a value of another type would
        // make the cast throw.
        icon.cacheInfo.userData = milestone.infoIdx;
    };
    UIE_ProgressRewardList.setRewards(shown, label, std::move(onRewardClick));
}

// Tries the claim whatever state the icon shows, so the service decides. A refusal falls back to
// the preview of the reward.
void DiscountShopFSPopup::onProgressRewardClicked(SquareIconElementNew& icon) {
    LocalRewardDispatcher::Result rewards;
    if (!MainBaseServices::shop().tryClaimDiscountShopProgress(std::any_cast<int>(icon.cacheInfo.userData),
                                                               rewards))
        return onPreviewItemClicked(icon);
    VoPurchaseUtil::handleRewardResult(rewards, /*showRewardPopUp=*/true);
    refreshDisplay();
}

// ---- the popup

DiscountShopFSPopup::DiscountShopFSPopup() {
    backButton.setLeftClick({this, &DiscountShopFSPopup::goBack});
    for (int i = 0; i < std::ssize(TABS); ++i)
        _tabs[i].setBusyLeftClick([this, i] { onSaleGroupTabClicked(TABS[i].category); });
}

DiscountShopFSPopup& DiscountShopFSPopup::show(const std::string& groupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<DiscountShopFSPopup>(groupName, stateId);
}

void DiscountShopFSPopup::hidePanel() {
    PopupPanelElement::hidePanel();
    // Stops the ticks while the popup is hidden; the next setDisplay starts them again through
    // setShopRefreshTime.
    _refreshTask.dispatch();
}

void DiscountShopFSPopup::setDisplay(const DisplayDesc& desc, Category category) {
    // Must come before switchSaleGroup, which reads the shops from _currentDesc.
    _currentDesc = desc;
    UIE_PurchaseProgress.setPurchaseProgress(desc, {this, &DiscountShopFSPopup::onProgressRewardClicked});
    _gems.setText(localNumber(formatNumber(MainBaseServices::wallet().getTotalDiamondCurrency(), "N0")));
    switchSaleGroup(category);
}

void DiscountShopFSPopup::refreshDisplay() {
    setDisplay(ShopService::UI::getDiscountShopDisplayDesc(), _currentCategory);
}

// ---- tabs

void DiscountShopFSPopup::onSaleGroupTabClicked(Category category) {
    if (category != _currentCategory) switchSaleGroup(category);
}

// Redraws even when the category stays the same, since a refresh brings new products to the open
// tab. Only the click handler skips the tab that is already open.
void DiscountShopFSPopup::switchSaleGroup(Category category) {
    using Option = ShopProductElement::DisplayOption;
    _currentCategory = category;
    auto& tab = tabOf(category);
    auto& shop = _currentDesc.*tab.shop;
    setProperty("SHOP_TAB_TITLE", LocalizationKey{tab.titleKey}.localized());
    for (int i = 0; i < std::ssize(TABS); ++i)
        _tabs[i].setProperty("state", TABS[i].category == category ? "On" : "Off");
    setShopRefreshTime(shop.refreshTimeLocal);
    UIE_SaleGroup.setProperty("state", stateText(tab.theme));
    UIE_SaleGroup.setProductToSale(shop.products, {this, &DiscountShopFSPopup::onProductSelected},
                                   {this, &DiscountShopFSPopup::onPreviewItemClicked}, nullptr,
                                   ShopProductElementExtension::unsetFlag(Option::All, Option::SetName));
}

void DiscountShopFSPopup::setShopRefreshTime(DateTime refreshTime) {
    UIE_Timer_Refresh.setRemainTime(refreshTime - DateTimeUtil::nowDateTime(), DateTimeUtil::toDHHMM,
                                    LocalizationKey{"ui_discount_shop_popup_shop_refresh_fmt"}.localized());
    // Cancels the previous task before its handle is overwritten; otherwise each redraw would
    // leave one more task ticking the same timer.
    _refreshTask.dispatch();
    _refreshTask = DateTimeScheduler::Shared().addRepeatingTask(
        0, 60, [this] { UIE_Timer_Refresh.tickTimePerMinute(); });
}

void DiscountShopFSPopup::onProductSelected(ShopProductElement& card) {
    std::string productId = card.productId;  // the card does not outlive a redraw
    VoPurchaseUtil::purchaseOnce(productId, [this](const VoPurchaseUtil::Outcome& outcome) {
        if (outcome.hasException()) return;
        VoPurchaseUtil::handlePurchaseResult(outcome.value(), /*showRewardPopUp=*/true);
        // If the popup was hidden before the result came, a redraw would start the task that
        // hidePanel has stopped. The purchase is logged either way.
        if (outcome.value().transactionSuccess && enabled()) refreshDisplay();
        VoPurchaseUtil::logPurchase(outcome.value());
    });
}

}
