/*
 * Runs the shop on top of the player's save: it lists products by category, checks and takes
 * stock, and follows up purchases, bundles and logins. A purchase goes from the stock check to the
 * payment, and on success through afterPurchase, which updates stock, discount progress and red
 * dots. Login events redraw the changing stocks. Methods that use shop() directly need a loaded
 * save; those that may run earlier ask getShopData() first.
 */
#include "mainbase/shop/shopservice.h"

#include "core/datetimeutil.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/productrules.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/shop/productanswers.h"

namespace Tavik {

using VoProduct::Category, VoProduct::CostType, VoProduct::PurchaseLimitType;
using VoPurchase::MessageType;

// Dereferences the save without a check and looks it up anew on each call, so no reference to an
// earlier save is kept here.
static ShopData& shop() { return *playerSave().shop; }

static const List<Category> FREE_CATEGORIES{Category::DailyShop, Category::HardCurrency,
                                            Category::SoftCurrency};
// Used twice: for the red dot of free discount items, and in afterPurchase to decide which
// purchases count towards the monthly progress. A category added here joins both.
static const List<Category> DISCOUNT_CATEGORIES{Category::DiscountShop_Daily, Category::DiscountShop_Weekly,
                                                Category::DiscountShop_Monthly};

static bool isFree(const ProductCost& cost) {
    return cost.costType == CostType::DailyClick || cost.costType == CostType::Ads;
}

// How often a product that is limited for each account can still be bought.
static std::int64_t purchasesLeft(const IProductInfo& product) {
    // Signed 64-bit arithmetic lets the result go below zero instead of wrapping: a maximum of 3
    // with 5 purchases gives -2. Callers therefore compare with `>= 1` or `> 0`, not with zero
    // alone.
    return std::int64_t(VoProduct::getUpdatedMaxBuy(product)) -
           PurchaseService::getPurchaseRecord(product.productId).purchaseCount;
}

ShopService::ShopService() { ProductQueries::setCurrent(makeProductAnswers()); }

ShopData* ShopService::getShopData() { return PlayerDataGateway::instance() ? &shop() : nullptr; }

// --- red dots

ReactiveProperty<bool>& ShopService::anyFreeItemAvailable() {
    // The property is allocated once and not deleted, so references to it stay valid even while
    // other statics are destroyed at exit. The two dots below work the same way.
    static auto& dot = *new ReactiveProperty<bool>;
    return dot;
}

ReactiveProperty<bool>& ShopService::anyFreeDiscountShopClaimable() {
    static auto& dot = *new ReactiveProperty<bool>;
    return dot;
}

ReactiveProperty<bool>& ShopService::anyActiveBundleToPurchase() {
    static auto& dot = *new ReactiveProperty<bool>;
    return dot;
}

// One free way to pay is enough, even if the product has other costs, but it must also be in
// stock. Looking through a changing shop can draw its stock if the save has none yet.
bool ShopService::hasFreeProduct(const List<Category>& categories) {
    for (auto category : categories)
        for (auto& product : getProductListByCategory(category, /*filterByDisplayCondition=*/true))
            if (ListExtension::any(product->cost, isFree) &&
                askInStockCount(product->productId, CustomStockType::Any) > 0)
                return true;
    return false;
}

// Reads stock and promotions as they are now, so callers run it after their changes. It needs a
// save.
void ShopService::updateRedDots() {
    anyFreeItemAvailable().setValue(hasFreeProduct(FREE_CATEGORIES));
    anyActiveBundleToPurchase().setValue(PopUpBundlePromoter::hasActivePromotion(shop()));
    anyFreeDiscountShopClaimable().setValue(hasFreeProduct(DISCOUNT_CATEGORIES));
}

// --- what is on offer

ShopKeeper::TrackingSlotStock* ShopService::stockOf(Category category) {
    // The daily extras are missing here because they hold just the daily counts of fixed offers;
    // those products are listed from the catalogue.
    if (category == Category::DailyShop) return &dailyShop.stock_Daily;
    if (category == Category::DiscountShop_Daily) return &discountShop.stock_Daily;
    if (category == Category::DiscountShop_Weekly) return &discountShop.stock_Weekly;
    if (category == Category::DiscountShop_Monthly) return &discountShop.stock_Monthly;
    return nullptr;
}

ProductList ShopService::getProductListByCategory(Category category, bool filterByDisplayCondition) {
    if (category == Category::None || !getShopData()) return {};
    // Asking may draw and save a missing stock. The result is a copy, so a later refresh of the
    // keeper's list does not change what the caller holds.
    if (bool refreshed = false; auto* stock = stockOf(category))
        return stock->getLatestProduct(shop(), refreshed);
    // Copied on purpose: the filter below erases entries, and without the copy they would vanish
    // from the catalogue's own list.
    auto products = *VoProductCatalogue::getProductListByCategory(category);
    if (filterByDisplayCondition)
        std::erase_if(products, [](auto& product) { return !checkDisplayCondition(*product); });
    return products;
}

// A product limited for each account disappears once it is used up: with a maximum of 3 and 3
// purchases, 0 are left. Other products stay visible when sold out, as stock is not looked at
// here. A limit type that enumDefined rejects hides the product.
bool ShopService::checkDisplayCondition(const IProductInfo& product) {
    if (!VoProduct::isAllMet(product.displayCondition)) return false;
    if (product.purchaseLimitType == PurchaseLimitType::PerAccount) return purchasesLeft(product) >= 1;
    return enumDefined(product.purchaseLimitType);
}

// The order of the categories becomes the order of the groups on the page.
void ShopService::addDisplayingProducts(ShopDisplayDesc& shopDisplayDesc, const List<Category>& categories) {
    for (auto category : categories) appendByCategory(category, shopDisplayDesc);
}

void ShopService::appendByCategory(Category cat, ShopDisplayDesc& shopDisplayDesc) {
    auto products = getProductListByCategory(cat, /*filterByDisplayCondition=*/true);
    if (!products.empty()) shopDisplayDesc.addProductGroup(cat, std::move(products));
}

// --- stock

static bool isInStock(const IProductInfo& product, int amount) {
    switch (product.purchaseLimitType) {
        case PurchaseLimitType::PerDay:
            // Widened to a signed type so that the unsigned count and the signed amount are
            // compared by value.
            return std::int64_t(ShopService::askInStockCount(product.productId, CustomStockType::Any)) >=
                   amount;
        case PurchaseLimitType::PerAccount:
            // The amount is checked as well, since 0 would otherwise pass for a product with
            // nothing left.
            return amount >= 1 && purchasesLeft(product) >= amount;
        case PurchaseLimitType::Unlimited:
        case PurchaseLimitType::PerDayAndUnlimited:
            // PerDayAndUnlimited passes even with an empty daily stock, because its sale goes on
            // without the daily limit.
            return true;
    }
    throw ArgumentOutOfRangeException("purchaseLimitType");
}

// `msg` is set on success too. An unknown product gets its own message, so callers can tell it
// from one that is sold out.
bool ShopService::checkStock(const std::string& productId, int amount, MessageType& msg) {
    if (auto product = VoProductCatalogue::getPossibleProductInfo(productId))
        msg = isInStock(*product, amount) ? MessageType::InStock : MessageType::OutOfStock;
    else
        msg = MessageType::ProductNotFound;
    return msg == MessageType::InStock;
}

// Without a save the count is 0, which reads the same as sold out.
std::uint32_t ShopService::askInStockCount(const std::string& productId, CustomStockType stockType) {
    return getShopData() ? shop().stockHouse.getStockRecordRef(productId, stockType).inStockCount : 0;
}

// `remainingStock` is set to 0 before anything can fail, so 0 alone does not prove that the last
// piece was taken; the return value does. A refused take is not saved.
bool ShopService::consumeProductStock(CustomStockType stockType, const std::string& productId,
                                      std::uint32_t& remainingStock, int, ShopData* shopData, bool autoSave) {
    remainingStock = 0;
    if (!shopData || !shopData->stockHouse.consumeStock(stockType, productId, remainingStock)) return false;
    savePlayerDataIf(autoSave);
    return true;
}

// --- purchases

// Both tell what is left.
static std::uint32_t takeFromDailyStock(const IProductInfo& product) {
    std::uint32_t remaining = 0;
    bool isConsumed =
        ShopService::consumeProductStock(CustomStockType::Any, product.productId, remaining, 1, &shop());
    // `isConsumed` is tested too, because a refused take can also leave 0. The message then marks
    // the purchase that used up the daily stock.
    if (isConsumed && remaining == 0 && product.purchaseLimitType == PurchaseLimitType::PerDayAndUnlimited)
        LogUtil::log("Daily Purchase reached, switching to Unlimited Version");
    LogUtil::log(formatText("Daily Shop Consumed {0}, remainingStock {1}", isConsumed, remaining));
    return remaining;
}

// Takes nothing itself: the count lives in the purchase record, which must already include this
// purchase. With a maximum of 3, the third purchase leaves 0, and the product's promotion is
// removed. A negative rest is reported as 0 instead of wrapping to a huge unsigned number.
static std::uint32_t takeFromAccountStock(const IProductInfo& product, const VoPurchase::Request& request) {
    if (!PurchaseService::getPurchaseRecord(product.productId).isValid())
        LogUtil::logError(formatText("Purchase Record not found after a Successful Purchase {0}", request));
    if (auto left = purchasesLeft(product); left > 0) return std::uint32_t(left);
    savePlayerDataIf(shop().removePromotionStatus(product.productId));
    return 0;
}

// If the reward failed, no stock is taken. For products without a limit
// `stockChangesAfterPurchase` keeps the value that it came with.
static void processStockChanges(VoPurchase::Result& result, const IProductInfo& product) {
    if (result.rewardResult && result.rewardResult->hasError)
        LogUtil::logError("Error Occured when redeeming reward, not processing Stock Changes : " +
                          result.rewardResult->errorMessage);
    else if (VoProduct::isDailyLimited(product))
        result.stockChangesAfterPurchase = takeFromDailyStock(product);
    else if (product.purchaseLimitType == PurchaseLimitType::PerAccount)
        result.stockChangesAfterPurchase = takeFromAccountStock(product, result.originalRequest);
}

// Turns purchases into days. The daily login sets the quota to 1, so the first paid purchase moves
// progress from, say, 4 to 5 and the quota to 0. Further purchases that day find the quota used up
// and just log.
static void countDiscountShopPurchase() {
    auto& month = shop().discountShop;
    if (month.progressQuota <= 0)
        return LogUtil::logWarning(
            formatText("Discount Shop Daily Progress Quota reached {0}", month.progressQuota));
    month.setDiscountShopProgress(month.progress + 1, month.progressQuota - 1);
    savePlayerData();
}

Future<VoPurchase::Result> ShopService::purchaseProduct(const std::string& productID, int amount) {
    // Refused before any payment starts. The refusal is a finished result carrying the reason, so
    // callers handle it on the same path as a purchase.
    if (MessageType why{}; !checkStock(productID, amount, why))
        return VoPurchase::Result::refused({VoPurchase::Request::MarketType::Shop, productID, amount}, why)
            .toFuture();
    // Opened before the payment so that the saves made on the way to the return fall into the same
    // write.
    OneWrite write;
    auto payment = PersistentServices::purchaseService().purchaseShopProduct(productID, amount);
    // The follow-up runs inside `map`, so the caller's handlers receive the result with the stock
    // changes filled in. It captures `this`: the service must outlive a pending payment.
    return payment.map([this](VoPurchase::Result result) {
        if (result.transactionSuccess) afterPurchase(result);
        return result;
    });
}

// Relies on the product being in the catalogue, as checkStock found it before the payment. Stock
// is settled first because the red dots read it at the end.
void ShopService::afterPurchase(VoPurchase::Result& result) {
    auto product = VoProductCatalogue::getPossibleProductInfo(result.originalRequest.productID);
    processStockChanges(result, *product);
    // Free and advert purchases do not move the monthly progress, even in the discount shops.
    if (ListExtension::contains(DISCOUNT_CATEGORIES, product->category) &&
        !isFree(result.transactionCost.costDefinition))
        countDiscountShopPurchase();
    updateRedDots();
}

bool ShopService::tryClaimDiscountShopProgress(int progressIndex,
                                               LocalRewardDispatcher::Result& rewardResult) {
    // Cleared first, so a refused claim does not show the reward of an earlier one.
    rewardResult = {};
    if (progressIndex <= 0 || !getShopData()) return false;
    auto& milestone = VoLimitedDiscountAchievementInfo::manager().get(progressIndex);
    if (!DiscountShopKeeper::isProgressClaimable(shop(), milestone)) return false;
    OneWrite write;
    // The reward and the mark that it was claimed belong to one write. A result of true means that
    // the claim was recorded; whether the reward had an error is told by `rewardResult`.
    rewardResult = MainBaseServices::reward().redeemDiscountShopProgressReward(milestone->rewards);
    if (rewardResult.hasError)
        LogUtil::logError("Claiming Discount Shop Progress Reward failed: " + rewardResult.errorMessage);
    shop().discountShop.addClaimedProgress(progressIndex);
    savePlayerData();
    return true;
}

// --- bundles

static void grantExpireRewards(const std::string& id) {
    // An unknown id is logged and skipped, so the remaining expired bundles are still handled. A
    // bundle without expiry rewards ends silently.
    Info<VoPopUpBundleDisplayInfo> offer;
    if (!VoPopUpBundleDisplayInfo::manager().tryGetValue(id, offer))
        return LogUtil::logError("Unable to find Expired PopUpBundleDisplayInfo: " + id);
    if (offer->expireRewards.empty()) return;
    if (auto grant = MainBaseServices::reward().redeemBundleExpiredReward(offer->expireRewards);
        grant.hasError)
        LogUtil::logError("PopUpBundleDisplayInfo [" + id +
                          "] Expire Reward causing Error: " + grant.errorMessage);
}

// The expired entries are moved out of the save before their rewards are granted, so the next call
// does not find them again. `expired` keeps them alive long enough to read their ids.
void ShopService::resolveExpiredPromotion() {
    OneWrite write;
    ShopData::Promotions expired;
    savePlayerDataIf(shop().removeExpiredPromotionStatus(DateTimeUtil::now(), &expired));
    for (auto& status : expired) grantExpireRewards(status->id);
    updateRedDots();
}

Ptr<PromotionShowStatus> ShopService::getPromotionStatus(const std::string& promotionId) {
    return getShopData() ? shop().getPromotionStatusRef(promotionId) : nullptr;
}

bool ShopService::isBundlePromoteReady(MessageType& errMsg) {
    return PersistentServices::purchaseService().isIAPReady(errMsg);
}

// False means either that there is no save or that the promoter did not add the bundle.
bool ShopService::addPopUpBundleToActive(const std::string& popUpId) {
    if (!getShopData()) return false;
    bool isAdded = PopUpBundlePromoter::addBundlePromotionStatus(shop(), popUpId);
    savePlayerData();
    return isAdded;
}

int ShopService::promoteActiveBundles() {
    OneWrite write;
    // Runs before the queue is filled, so that offers whose time is over are not shown again.
    resolveExpiredPromotion();
    bundlePromoter.queueAllActivePromotion(shop());
    int shown = bundlePromoter.promoteQueued(shop(), /*showPopUp=*/true);
    savePlayerData();
    return shown;
}

// --- events

void ShopService::register_(PlayerDataGateway&) {
    // Opens the daily shop at the first registration and not at later ones. The discount stocks
    // are not drawn here; they follow when their category is first listed or at a login refresh.
    if (bool refreshed = false; !std::exchange(_initialized, true)) dailyShop.openShop(shop(), refreshed);
}

void ShopService::onMainBaseUIEnter() {
    if (!getShopData()) return;
    OneWrite write;
    // While the store is not ready, expired bundles are left unresolved and nothing pops up; the
    // next entry tries again. The red dots are updated in both cases.
    if (MessageType why{}; isBundlePromoteReady(why)) {
        resolveExpiredPromotion();
        // Queues just the offers not yet seen, unlike promoteActiveBundles, which queues all
        // active ones.
        bundlePromoter.queueActiveUnseenAndValidPromotion(shop());
        bundlePromoter.promoteQueued(shop(), /*showPopUp=*/true);
        savePlayerData();
    }
    updateRedDots();
}

void ShopService::onPlayerDailyLoggedIn(const LoginRecord&, const LoginRecord&) {
    OneWrite write;
    // `refresh` draws anew even if the save has stock, unlike openShop, which fills in what is
    // missing. The single write spans all the changes of the day.
    dailyShop.stock_Daily.refresh(shop());
    dailyShop.stock_DailyExtras.refresh(shop());
    discountShop.stock_Daily.refresh(shop());
    // Sets the quota to 1 rather than adding to it, so days without a purchase do not pile up.
    DiscountShopKeeper::refreshDailyProgressQuota(shop());
    PopUpBundlePromoter::refreshDailyPromotionStatus(shop());
    updateRedDots();
}

// Touches the weekly stock alone; the daily and monthly ones have their own events.
void ShopService::onPlayerWeeklyLoggedIn(const LoginRecord&, const LoginRecord&) {
    discountShop.stock_Weekly.refresh(shop());
    updateRedDots();
}

// The progress starts over together with the new monthly stock, so purchase days of the old month
// do not count towards the new one.
void ShopService::onPlayerMonthlyLoggedIn(const LoginRecord&, const LoginRecord&) {
    DiscountShopKeeper::resetMonthlyPurchaseProgress(shop());
    discountShop.stock_Monthly.refresh(shop());
    updateRedDots();
}

}
