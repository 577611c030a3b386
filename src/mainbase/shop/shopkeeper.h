#pragma once
// The stock of the shops whose offers change. It is drawn when it is first asked for and at each refresh, and
// lies in the save in between.
#include <random>

#include "data/rewards/shop/shopslotinfo.h"
#include "mainbase/purchase/productcatalogue.h"
#include "mainbase/save/parts/shopdata.h"

namespace Tavik::ShopKeeper {

using SlotList = List<Info<IShopProductSlot>>;
using SlotPoolFn = std::function<SlotList()>;
using InfoPoolFn = std::function<ProductList()>;

namespace ProductGenerator {

// One product for each slot, by weight. A slot without any weight stays empty.
void generate_WeightedRandom(const SlotList& inputSlotsInfo, ProductList& outputResults);
// All that can be bought so many times a day.
void generate_isDailyLimitType(const ProductList& inputSlotsInfo, ProductList& outputResults);
Info<IProductInfo> drawFromPool(const ProductPool& pool, std::mt19937* random = nullptr);

}

// Both fill `buf` with new products, and store a full stock of each.
void refreshSlotInfo(ProductList& buf, const SlotList& genInput, CustomStockType stockType,
                     ShopData& shopData, bool autoSave = true);
void refreshDailyLimitInfo(ProductList& buf, const ProductList& genInput, CustomStockType stockType,
                           ShopData& shopData, bool autoSave = true);

// Both fill `buf` with what is stocked, and refresh a stock that the save does not have yet.
const ProductList& getLatestSlotProducts(ProductList& buf, const SlotPoolFn& slotPoolFn,
                                         CustomStockType stockType, ShopData& shopData, bool& refreshed,
                                         bool saveIfRefreshed = true);
const ProductList& getLatestDailyLimitedProducts(ProductList& buf, const InfoPoolFn& infoPoolFn,
                                                 CustomStockType stockType, ShopData& shopData,
                                                 bool& refreshed, bool saveIfRefreshed = true);

// One stock with the table that it comes from. Its list of products holds until its next call.
template <class PoolFn, auto GET_LATEST, auto REFRESH> class TrackingStock {
public:
    TrackingStock(CustomStockType type, PoolFn poolFn) : trackingType(type), _poolFn(std::move(poolFn)) {}

    const CustomStockType trackingType;

    const ProductList& getLatestProduct(ShopData& shopData, bool& refreshed, bool saveIfRefreshed = true) {
        return GET_LATEST(_products, _poolFn, trackingType, shopData, refreshed, saveIfRefreshed);
    }
    void refresh(ShopData& shopData, bool autoSave = true) {
        REFRESH(_products, _poolFn(), trackingType, shopData, autoSave);
    }

private:
    PoolFn _poolFn;
    ProductList _products;
};
using TrackingSlotStock = TrackingStock<SlotPoolFn, getLatestSlotProducts, refreshSlotInfo>;
using TrackingDailyLimitedStock =
    TrackingStock<InfoPoolFn, getLatestDailyLimitedProducts, refreshDailyLimitInfo>;

}

namespace Tavik {

struct DailyShopKeeper {
    DailyShopKeeper();

    ShopKeeper::TrackingSlotStock stock_Daily;
    ShopKeeper::TrackingDailyLimitedStock stock_DailyExtras;  // the daily limits of what is always on offer

    void openShop(ShopData& shopSave, bool& refreshed, bool saveIfRefreshed = true);
};

struct DiscountShopKeeper {
    DiscountShopKeeper();

    ShopKeeper::TrackingSlotStock stock_Daily, stock_Weekly, stock_Monthly;

    // The month's progress counts one purchase a day.
    static void refreshDailyProgressQuota(ShopData& data) { data.discountShop.progressQuota = 1; }
    static void resetMonthlyPurchaseProgress(ShopData& data) { data.discountShop.resetProgress(); }
    static bool checkClaimedProgress(const ShopData& shopData, int progressIndex) {
        return shopData.discountShop.isProgressClaimed(progressIndex);
    }
    static bool isProgressClaimable(const ShopData& shopData,
                                    const Info<VoLimitedDiscountAchievementInfo>& info);
};

}
