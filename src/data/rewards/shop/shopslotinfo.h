#pragma once
// Shops whose offers change: each slot has a pool, from which one product is drawn when the shop refreshes.
// Every product of a pool can be bought once for each of its costs until then.
#include "data/rewards/shop/productinfo.h"

namespace Tavik {

struct VoDailyShopProductInfo : ProductInfo<VoDailyShopProductInfo> {
    std::int32_t poolWeight = 0;  // its chance among the products of the pool

    // Makes it a product of that category which can be bought once for each cost.
    void postProcessParse(VoProduct::Category fixedCategory);

    void fields(FieldList& f) {
        IProductInfo::fields(f);
        f("poolWeight", poolWeight);
    }
};
using ProductPool = List<Ptr<VoDailyShopProductInfo>>;

// A slot as shops see it, whichever table it comes from.
struct IShopProductSlot {
    std::int32_t slotIndex = 0;
    ProductPool productPool;  // the lightest first, once the table has loaded

    const ProductPool& getProductPool() const { return productPool; }
    void sortPoolWeight();
    void postProcess(VoProduct::Category category);

    void fields(FieldList& f) { f("slotIndex", slotIndex)("productPool", productPool); }
};

template <class T> struct ShopSlotInfo : ConfigInfo<std::int32_t, T>, IShopProductSlot {
    std::int32_t _key() const { return slotIndex; }

    class Manager : public ConfigInfoManager<std::int32_t, T> {
        void onLoadComplete() override {
            this->finishInfos([](T& slot) { slot.postProcess(T::CATEGORY); });
        }
    };
};

struct VoDailyShopSlotInfo : ShopSlotInfo<VoDailyShopSlotInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoDailyShopSlotInfo";
    static constexpr auto CATEGORY = VoProduct::Category::DailyShop;
};
struct VoDailyDiscountSlotInfo : ShopSlotInfo<VoDailyDiscountSlotInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoDailyDiscountSlotInfo";
    static constexpr auto CATEGORY = VoProduct::Category::DiscountShop_Daily;
};
struct VoWeeklyDiscountSlotInfo : ShopSlotInfo<VoWeeklyDiscountSlotInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoWeeklyDiscountSlotInfo";
    static constexpr auto CATEGORY = VoProduct::Category::DiscountShop_Weekly;
};
struct VoMonthlyDiscountSlotInfo : ShopSlotInfo<VoMonthlyDiscountSlotInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoMonthlyDiscountSlotInfo";
    static constexpr auto CATEGORY = VoProduct::Category::DiscountShop_Monthly;
};

// A reward for those who bought something in the discount shops on so many days.
struct VoLimitedDiscountAchievementInfo : ConfigInfo<std::int32_t, VoLimitedDiscountAchievementInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoLimitedDiscountAchievementInfo";
    std::int32_t index = 0, requiredPurchaseDayCount = 0;
    Rewards rewards;

    std::int32_t _key() const { return index; }
    void fields(FieldList& f) {
        f("index", index)("requiredPurchaseDayCount", requiredPurchaseDayCount)("rewards", rewards);
    }
};

}
