#pragma once
// What the shop remembers: its stock, the month's purchases in the discount shop, the bundles on promotion
// and the gems of the lifetime privilege. When any of it changes is for the shop's services to say.
#include <set>

#include "data/rewards/shop/productstock.h"
#include "mainbase/save/parts/rows.h"

namespace Tavik {

// The lists of stock, each refreshed at its own times. The save knows them by these names.
NAMED_ENUM(CustomStockType, std::int32_t, None = 0, Shop_Daily = 10, Shop_Daily_Extra = 11,
           Discount_Daily = 20, Discount_Weekly = 21, Discount_Monthly = 23,
           Any = 2147483647  // for searching all of them
);

class StockHouse {
public:
    StockHouse() = default;
    explicit StockHouse(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    // None before that list was first stocked.
    const List<ProductsStock>* getStocks(CustomStockType stockType) const {
        return _stockMap.find(stockType);
    }
    void setStocks(CustomStockType stockType, List<ProductsStock> stocks);

    // The stored entry, until the next setStocks. One that is not valid for a product that is not listed.
    ProductsStock& getStockRecordRef(const std::string& id, CustomStockType type);
    // Takes one. False when none is left.
    bool consumeStock(CustomStockType type, const std::string& id, std::uint32_t& remainingStock);

    bool isEmpty() const { return _stockMap.empty(); }

private:
    OrderedMap<CustomStockType, List<ProductsStock>> _stockMap;
    ProductsStock _unlisted;
};

struct DiscountShopProgress {
    std::uint32_t progress = 0;      // days of this month with a purchase
    std::int32_t progressQuota = 0;  // how many more can count today
    std::set<std::int32_t> claimedProgresses;

    DiscountShopProgress() = default;
    explicit DiscountShopProgress(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    void setDiscountShopProgress(std::uint32_t newProgress, int newQuota);
    bool isProgressClaimed(int progressIdx) const { return claimedProgresses.contains(progressIdx); }
    void addClaimedProgress(int progressIdx) { claimedProgresses.insert(progressIdx); }
    void resetProgress();  // the quota stays

    bool operator==(const DiscountShopProgress&) const = default;
};

class ShopData {
public:
    using Promotions = List<Ptr<PromotionShowStatus>>;

    ShopData() = default;
    explicit ShopData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    StockHouse stockHouse;
    DiscountShopProgress discountShop;

    const Promotions& getPromotionStatus() const { return _promotionStatus; }
    // The stored one itself, or none.
    Ptr<PromotionShowStatus> getPromotionStatusRef(const std::string& promotionId) const;
    void setPromotionStatus(Ptr<PromotionShowStatus> status);  // replaces the one with its id, or adds it
    // Both add what they take out to `removed`, and tell whether there was any.
    bool removePromotionStatus(const std::string& id, Promotions* removed = nullptr);
    bool removeExpiredPromotionStatus(std::int64_t nowUnixTimeMilliseconds, Promotions* removed = nullptr);
    void resetDailyPromotionStatus();

    bool isFreeDailyPrivilegeGemClaimed = false;
    std::int32_t accumulatedPrivilegeGem = 0;
    void consumeFreeDailyLifetimePrivilegeGem() { isFreeDailyPrivilegeGemClaimed = true; }
    void resetFreeDailyLifetimePrivilegeClaimState() { isFreeDailyPrivilegeGemClaimed = false; }
    void setAccumulatedPrivilegeGem(int gemCount) { accumulatedPrivilegeGem = gemCount; }

    // Two are equal only while neither has any stock or promotions.
    bool operator==(const ShopData& o) const;

private:
    int indexOfPromotion(const std::string& id) const;

    Promotions _promotionStatus;
};

}
