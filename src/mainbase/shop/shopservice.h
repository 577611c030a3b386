#pragma once
// The shop: what is on offer, what is in stock, and the way to buy it.
//
//   MainBaseServices::shop().purchaseProduct("product_gold_2", 1).onSuccess(...);  // also for a refusal
//
// Stock is drawn anew at the first login of a day, a week and a month.
#include "mainbase/offers/popupbundlepromoter.h"
#include "mainbase/purchase/purchase.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"
#include "mainbase/shop/shopdisplaydesc.h"
#include "mainbase/shop/shopkeeper.h"

namespace Tavik {

class ShopService : public IMainBaseService,
                    public IServiceEventOnMainBaseUIEnter,
                    public IServiceEventOnPlayerDailyLoggedIn,
                    public IServiceEventOnPlayerWeeklyLoggedIn,
                    public IServiceEventOnPlayerMonthlyLoggedIn {
public:
    struct UI;  // opens its popups; see screens/offers/shopserviceui.h

    ShopService();  // from now on the rules of products get their answers

    DailyShopKeeper dailyShop;
    DiscountShopKeeper discountShop;
    PopUpBundlePromoter bundlePromoter;

    static ShopData* getShopData();  // none while there is no save

    // The red dots. Free is also what costs an advert.
    static ReactiveProperty<bool>& anyFreeItemAvailable();
    static ReactiveProperty<bool>& anyFreeDiscountShopClaimable();
    static ReactiveProperty<bool>& anyActiveBundleToPurchase();

    // --- what is on offer

    // The changing shops answer with their stock, unfiltered.
    ProductList getProductListByCategory(VoProduct::Category category, bool filterByDisplayCondition);
    static bool checkDisplayCondition(const IProductInfo& product);
    // Categories without anything to show are left out.
    void addDisplayingProducts(ShopDisplayDesc& shopDisplayDesc, const List<VoProduct::Category>& categories);
    void appendByCategory(VoProduct::Category cat, ShopDisplayDesc& shopDisplayDesc);

    // --- stock and purchases

    static bool checkStock(const std::string& productId, int amount, VoPurchase::MessageType& msg);
    static std::uint32_t askInStockCount(const std::string& productId, CustomStockType stockType);
    // Takes one, whatever the count.
    static bool consumeProductStock(CustomStockType stockType, const std::string& productId,
                                    std::uint32_t& remainingStock, int consumeCount, ShopData* shopData,
                                    bool autoSave = true);
    // Price, goods and stock are stored in one write.
    Future<VoPurchase::Result> purchaseProduct(const std::string& productID, int amount);

    // The reward for having bought in the discount shops on so many days of the month.
    bool tryClaimDiscountShopProgress(int progressIndex, LocalRewardDispatcher::Result& rewardResult);

    // --- bundles that pop up

    static Ptr<PromotionShowStatus> getPromotionStatus(const std::string& promotionId);
    static bool isBundlePromoteReady(VoPurchase::MessageType& errMsg);  // they need the store
    bool addPopUpBundleToActive(const std::string& popUpId);
    void resolveExpiredPromotion();  // ends those whose time is over, and grants what they leave behind
    int promoteActiveBundles();      // shows all that are on offer, and tells how many

    // --- events

    void register_(PlayerDataGateway& playerDataGateway) override;
    void onMainBaseUIEnter() override;
    void onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;
    void onPlayerWeeklyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;
    void onPlayerMonthlyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;

private:
    ShopKeeper::TrackingSlotStock* stockOf(VoProduct::Category category);  // none for fixed offers
    void afterPurchase(VoPurchase::Result& result);
    bool hasFreeProduct(const List<VoProduct::Category>& categories);
    void updateRedDots();

    bool _initialized = false;
};

}
