#pragma once
// Everything the shop sells is a product. These are its records; the rules are in productrules.h.
#include "data/rewards/rewardinfo.h"
#include "data/rewards/shop/productcost.h"

namespace Tavik {

namespace VoProduct {

NAMED_ENUM(Category, std::uint8_t, None, HardCurrency, SoftCurrency, ChapterChest, DailyShop, MonthCard,
           Bundle, LimitedBundle, GrowthFund, Account, DiscountShop_Daily, DiscountShop_Weekly,
           DiscountShop_Monthly, );

NAMED_ENUM(PurchaseConfirmType, std::uint8_t, DirectPurchase, ShowDetailPopUp);

NAMED_ENUM(PurchaseLimitType, std::uint8_t, Unlimited,
           PerDay,              // once for each of its costs
           PerAccount,          // maxBuy times
           PerDayAndUnlimited,  // after that the last cost stays
);

NAMED_ENUM(IAPProductType, std::uint8_t, None, Consumable, NonConsumable, Subscription);

// Colours and shine of the product's element on the shop page.
NAMED_ENUM(Theme, std::uint8_t, Gray, Red, Green, Magenta, Yellow, Blue, SkyBlue);
NAMED_ENUM(Effect, std::uint8_t, None, Shiny);

}

// What must be so for a product to be offered, or for a bundle to pop up.
struct ProductDisplayCondition {
    // The comments tell the parameters.
    MEMBER_ENUM(Type, std::int32_t, None,
                ChapterClear,                // chapter id
                StageClear,                  // stage id
                DateUtc,                     // first day as day-month-year, number of days
                ProductPurchased,            // product id
                ProductNotPurchased,         // product id
                LoginDaysReachedCountFirst,  // days: exactly so many
                LoginDaysGreaterOrEqual,     // days
                NormalStageClearCountFirst,  // always met
                NormalStageLostCountFirst,   // always met
                DailyDisplayCountBelow,      // how often a day the bundle may pop up
                LastDungeonFailed,
                NotAutoPopUp,  // never met
    );

    Type type{};
    List<std::string> param;

    bool operator==(const ProductDisplayCondition&) const = default;
    void fields(FieldList& f) { f("type", type)("param", param); }
};

// A product as everybody sees it, whichever table it comes from.
struct IProductInfo {
    NullableString productId;  // also the key of its name
    NullableString productDescId;
    VoProduct::Category category{};
    List<ProductCost> cost;  // more than one: of the first purchase of a day, of the second ..
    List<ProductDisplayCondition> displayCondition;  // all of them
    VoProduct::PurchaseConfirmType confirmType{};
    VoProduct::PurchaseLimitType purchaseLimitType{};
    std::uint32_t maxBuy = 0;
    NullableString iconPath;
    bool showRewardPreview = false;
    Rewards rewards;
    std::int32_t displayPriority = 0;  // not read
    VoProduct::Theme theme{};
    VoProduct::Effect effect{};
    float discountTagValue = 0;  // 0.3 shows as 30%
    NullableString androidStoreId;
    NullableString iosStoreId;  // not read
    VoProduct::IAPProductType iapProductType{};

    const std::string& getStoreId() const { return androidStoreId; }
    std::string getLocalizedProductName() const;
    std::string getLocalizedProductDesc() const;
    // Whether the store sells it, with the store's id and kind; see VoProduct::toStoreProductType.
    bool isValidIAPProduct(std::string& storeId, int& productType) const;

    void fields(FieldList& f) {
        f("productId", productId)("productDescId", productDescId)("category", category)("cost", cost);
        f("displayCondition", displayCondition)("confirmType", confirmType);
        f("purchaseLimitType", purchaseLimitType)("maxBuy", maxBuy)("iconPath", iconPath);
        f("showRewardPreview", showRewardPreview)("rewards", rewards)("displayPriority", displayPriority);
        f("theme", theme)("effect", effect)("discountTagValue", discountTagValue);
        f("androidStoreId", androidStoreId)("iosStoreId", iosStoreId)("iapProductType", iapProductType);
    }
};

template <class T> struct ProductInfo : ConfigInfo<std::string, T>, IProductInfo {
    const std::string& _key() const { return productId; }
};

// The products that are always on offer.
struct VoProductInfo : ProductInfo<VoProductInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoProductInfo";
};

}
