#pragma once
// What the player's save keeps about products on offer: how many are left, and which bundles were shown.
#include "basics/fields.h"
#include "basics/names.h"

namespace Tavik {

// How often a product can still be bought before its shop refreshes.
struct ProductsStock {
    std::string id;  // of the product
    std::uint32_t inStockCount = 0;

    bool isValid() const { return !trimText(id).empty(); }
    bool operator==(const ProductsStock&) const = default;
    void fields(FieldList& f) { f("id", id)("inStockCount", inStockCount); }
};

// The promotion of a bundle that pops up by itself.
struct PromotionShowStatus {
    std::string id;  // of the bundle display
    std::uint32_t dailyDisplayCount = 0;
    std::int64_t expiryUnixTime = 0;  // in milliseconds; 0 or less: never

    PromotionShowStatus() = default;
    explicit PromotionShowStatus(std::string id) : id(std::move(id)) {}

    void resetDailyDisplayCount() { dailyDisplayCount = 0; }
    bool willExpire() const { return expiryUnixTime > 0; }

    bool operator==(const PromotionShowStatus&) const = default;
    std::string toText() const {
        return formatText("PromotionShowStatus {{ id = {0}, dailyDisplayCount = {1}, expiryUnixTime = {2} }}",
                          id, dailyDisplayCount, expiryUnixTime);
    }
    void fields(FieldList& f) {
        f("id", id)("dailyDisplayCount", dailyDisplayCount)("expiryUnixTime", expiryUnixTime);
    }
};

}
