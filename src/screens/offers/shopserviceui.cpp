/*
 * Gathers the discount shop's data from the player's save, the milestone table and the shop
 * service, and opens the popup with it on the daily tab. It also starts the promotion of the
 * active bundles, or shows a message when there is nothing to promote.
 */
#include "screens/offers/shopserviceui.h"

#include "screens/router/popups.h"

namespace Tavik {

using DisplayDesc = DiscountShopFSPopup::DisplayDesc;
using VoProduct::Category;

void ShopService::UI::showCurrentActivePopUpBundle() {
    if (!getShopData()) return;
    // The check fills in why, which is read only when it fails.
    if (VoPurchase::MessageType why{}; !isBundlePromoteReady(why)) return showMenuMessage(why);
    if (MainBaseServices::shop().promoteActiveBundles() == 0)
        showMenuMessage(VoPurchase::MessageType::OutOfStock_LimitedBundle);
}

DiscountShopFSPopup& ShopService::UI::showDiscountShopFsPopUp() {
    auto& popup = DiscountShopFSPopup::show(MAIN_BASE, GameStateID::UI_Main_Home);
    popup.setDisplay(getDiscountShopDisplayDesc(), Category::DiscountShop_Daily);
    return popup;
}

static DisplayDesc::ProgressDesc describe(const VoLimitedDiscountAchievementInfo& milestone,
                                          const ShopData& shop) {
    using enum DisplayDesc::ProgressDesc::ClaimState;
    // Both sides are compared as signed 64-bit values, as the progress is unsigned. Reaching the
    // exact count is enough: 5 days meet a milestone of 5.
    bool isReached = std::int64_t(shop.discountShop.progress) >= milestone.requiredPurchaseDayCount;
    auto onceReached = DiscountShopKeeper::checkClaimedProgress(shop, milestone.index) ? Claimed : Claimable;
    return {milestone.index, milestone.requiredPurchaseDayCount, milestone.rewards,
            isReached ? onceReached : Normal};
}

// The display condition is not applied, so the list also holds products that it would leave out.
static DisplayDesc::ShopDesc describe(Category category, DateTime refreshTime) {
    return {refreshTime,
            {category, MainBaseServices::shop().getProductListByCategory(
                           category, /*filterByDisplayCondition=*/false)}};
}

DisplayDesc ShopService::UI::getDiscountShopDisplayDesc() {
    auto& shop = *playerSave().shop;
    DisplayDesc desc;
    desc.currentShopProgress = shop.discountShop.progress;
    // The table's order is kept, and the popup's progress bar relies on it.
    for (auto& milestone : VoLimitedDiscountAchievementInfo::manager().values())
        desc.progressDesc.push_back(describe(*milestone, shop));
    desc.dailyShop = describe(Category::DiscountShop_Daily, DateTimeUtil::getNextDayStartDateTime());
    desc.weeklyShop = describe(Category::DiscountShop_Weekly, DateTimeUtil::getNextWeekStartDateTime());
    desc.monthlyShop = describe(Category::DiscountShop_Monthly, DateTimeUtil::getNextMonthStartDateTime());
    return desc;
}

}
