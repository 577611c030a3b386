#pragma once
// What products cost now, how often they can be bought, and when they are on offer.
#include "data/rewards/shop/productinfo.h"
#include "data/rewards/shop/productstock.h"

namespace Tavik::VoProduct {

// The cost of the next purchase. For daily products that depends on what is left in stock today.
ProductCost getUpdatedCost(const IProductInfo& info);
ProductCost getDailyProductCost(const IProductInfo& info, bool isAlsoUnlimited);

inline bool isDailyLimited(const IProductInfo& info) {
    return info.purchaseLimitType == PurchaseLimitType::PerDay ||
           info.purchaseLimitType == PurchaseLimitType::PerDayAndUnlimited;
}

// How many there are when a shop opens; 0 for products that do not run out.
std::uint32_t getUpdatedMaxBuy(const IProductInfo& info);
List<ProductsStock> toStocks(const List<Ptr<const IProductInfo>>& products);
// Fills the list with the products in stock, as far as the catalogue knows them.
void toInfos(const List<ProductsStock>& stocks, List<Ptr<const IProductInfo>>& results);

// Whether every condition is met that is not ignored; the first that is not ends the search. `displayId`
// names the bundle display that asks. Throws for a chapter, date or number of days that is none.
using ConditionType = ProductDisplayCondition::Type;
bool isAllMet(const List<ProductDisplayCondition>& conditions, const std::string& displayId = {},
              const List<ConditionType>& ignoredTypes = {});
bool isMet(const ProductDisplayCondition& condition, const std::string& displayId = {});
// Start and end of a condition by date, which begins on a day like "24-12-2026". Throws when either is no
// date.
std::pair<DateTime, DateTime> daysOnOffer(const std::string& firstDay, int days);

// "30% OFF" and "30%"; both are empty without a discount.
std::string getDiscountTagText(const IProductInfo& info);
std::string getDiscountTagPercent(float discountPercentage);

// The store's kinds: 0 consumable, 1 not consumable, 2 subscription; -1 when the store does not sell it.
constexpr int toStoreProductType(IAPProductType iapType) { return int(iapType) - 1; }
// Whether kind and id are both set. Only one of them is logged as an error.
bool isValidIAPProduct(IAPProductType iapType, const std::string& storeId);

}
