/*
 * Holds what the shop saves and the rules for changing it: stock lists by type, progress in the
 * discount shop and the promotions on show. Lookups hand out the stored stock entry or promotion
 * itself, so a change made through them is part of the next save. Nothing here starts a write or
 * reads the clock; the caller passes the time in.
 */
#include "mainbase/save/parts/shopdata.h"

#include "core/names.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

using namespace SerializationInfoExtension;
using SavedEntries::readNumber;

// --- stock

StockHouse::StockHouse(const SerializationInfo& info) {
    using enum CustomStockType;
    // None and Any are left out because they name no list. Each read has its own try, so an
    // unreadable list is logged and skipped while the others still load.
    for (auto type : {Shop_Daily, Shop_Daily_Extra, Discount_Daily, Discount_Weekly, Discount_Monthly}) {
        try {
            if (List<ProductsStock> stocks; info.read(enumName(type), stocks))
                setStocks(type, std::move(stocks));
        } catch (const SerializationException& error) {
            LogUtil::logWarning(failureText("StockHouse", enumName(type), error));
        }
    }
}

void StockHouse::GetObjectData(SerializationWriter& w) const {
    for (auto [type, stocks] : _stockMap) w(toText(type), stocks);
}

void StockHouse::setStocks(CustomStockType stockType, List<ProductsStock> stocks) {
    _stockMap.set(stockType, std::move(stocks));
}

ProductsStock& StockHouse::getStockRecordRef(const std::string& id, CustomStockType type) {
    for (auto [listType, stocks] : _stockMap) {
        // Any lets every list through, and the first match in map order wins; another type narrows
        // the search to its own list.
        if (type != CustomStockType::Any && type != listType) continue;
        for (auto& stock : stocks)
            if (stock.isValid() && stock.id == id) return stock;
    }
    // Cleared on each miss, so that what a caller wrote into the placeholder last time doesn't
    // show up again. All misses share this one object.
    return _unlisted = {};
}

bool StockHouse::consumeStock(CustomStockType type, const std::string& id, std::uint32_t& remainingStock) {
    auto& stock = getStockRecordRef(id, type);
    bool isInStock = stock.inStockCount > 0;
    // Taking only from a positive count keeps it from passing below 0: a count of 1 gives true
    // with 0 remaining, the next call false, again with 0.
    if (isInStock) --stock.inStockCount;
    remainingStock = stock.inStockCount;
    return isInStock;
}

// --- the discount shop

DiscountShopProgress::DiscountShopProgress(const SerializationInfo& info)
    : progress(readNumber(info, "progress", 0u)), progressQuota(readNumber(info, "progressQuota", 1)) {
    tryGetHashSetFromArray(info, "claimedProgresses", claimedProgresses, "DiscountShopProgress");
}

void DiscountShopProgress::GetObjectData(SerializationWriter& w) const {
    w("progress", progress)("progressQuota", progressQuota)("claimedProgresses", claimedProgresses);
}

void DiscountShopProgress::setDiscountShopProgress(std::uint32_t newProgress, int newQuota) {
    progress = newProgress;
    progressQuota = newQuota;
}

void DiscountShopProgress::resetProgress() {
    progress = 0;
    claimedProgresses.clear();
}

// --- the whole

ShopData::ShopData(const SerializationInfo& info) {
    constexpr std::string_view TRACE_ID = "ShopData";
    tryGetStructValue(info, "stockHouse", stockHouse, {}, TRACE_ID);
    tryGetStructValue(info, "discountShop", discountShop, {}, TRACE_ID);
    tryGetList(info, "promotionStatus", _promotionStatus, TRACE_ID);
    // The promotion methods dereference each status without a check, so nulls must go before any
    // of them runs.
    std::erase(_promotionStatus, nullptr);
    isFreeDailyPrivilegeGemClaimed = tryGetBoolean(info, "isFreeDailyPrivilegeGemClaimed", false);
    accumulatedPrivilegeGem = readNumber(info, "accumulatedPrivilegeGem", 0);
}

void ShopData::GetObjectData(SerializationWriter& w) const {
    w("stockHouse", stockHouse)("discountShop", discountShop).orNull("promotionStatus", _promotionStatus);
    w("isFreeDailyPrivilegeGemClaimed", isFreeDailyPrivilegeGemClaimed);
    w("accumulatedPrivilegeGem", accumulatedPrivilegeGem);
}

bool ShopData::operator==(const ShopData& o) const {
    auto isBare = [](const ShopData& shop) {
        return shop.stockHouse.isEmpty() && shop._promotionStatus.empty();
    };
    // An object equals itself even with stock in it; two separate ones with the same stock do not.
    return this == &o || (isBare(*this) && isBare(o) && discountShop == o.discountShop &&
                          isFreeDailyPrivilegeGemClaimed == o.isFreeDailyPrivilegeGemClaimed &&
                          accumulatedPrivilegeGem == o.accumulatedPrivilegeGem);
}

// --- promotions

int ShopData::indexOfPromotion(const std::string& id) const {
    // A blank id is never searched for, so it finds nothing even if a stored status has one.
    if (trimText(id).empty()) return -1;
    return ListExtension::firstIndexOf(_promotionStatus, [&](auto& status) { return status->id == id; });
}

Ptr<PromotionShowStatus> ShopData::getPromotionStatusRef(const std::string& promotionId) const {
    int index = indexOfPromotion(promotionId);
    return index < 0 ? nullptr : _promotionStatus[index];
}

void ShopData::setPromotionStatus(Ptr<PromotionShowStatus> status) {
    // The status must not be null. One with a known id takes over the old one's place in the list.
    int index = indexOfPromotion(status->id);
    if (index < 0) return _promotionStatus.push_back(std::move(status));
    _promotionStatus[index] = std::move(status);
}

bool ShopData::removePromotionStatus(const std::string& id, Promotions* removed) {
    int index = indexOfPromotion(id);
    if (index < 0) return false;
    if (removed) removed->push_back(_promotionStatus[index]);
    _promotionStatus.erase(_promotionStatus.begin() + index);
    return true;
}

bool ShopData::removeExpiredPromotionStatus(std::int64_t nowUnixTimeMilliseconds, Promotions* removed) {
    int count = ListExtension::removeWhere(_promotionStatus, [&](auto& status) {
        // The expiry moment itself counts as over: an expiry of 1000 is removed at 1000 but kept
        // at 999. The test also collects, so each status must be put to it just once.
        bool isOver = status->willExpire() && status->expiryUnixTime <= nowUnixTimeMilliseconds;
        if (isOver && removed) removed->push_back(status);
        return isOver;
    });
    return count > 0;
}

void ShopData::resetDailyPromotionStatus() {
    for (auto& status : _promotionStatus) status->resetDailyDisplayCount();
}

}
