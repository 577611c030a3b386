/*
 * Works out what a product costs at the moment, how often it can be bought and whether its
 * conditions are met. The purchase limit type selects the rule: daily products step through their
 * cost list as the stock falls, while the others use the first cost. isMet judges a single
 * condition and isAllMet a whole list. No state is kept here; facts about the player, the stock
 * and the catalogue come from ProductQueries::current(), which must be installed before they are
 * needed.
 */
#include "data/rewards/shop/productrules.h"

#include <algorithm>

#include "core/datetimeutil.h"
#include "core/extensions.h"
#include "core/text/localnumber.h"
#include "data/rewards/shop/productqueries.h"
#include "data/table/commandstringutil.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

std::string IProductInfo::getLocalizedProductName() const {
    return LocalizationInfo::manager().getString(productId);
}
std::string IProductInfo::getLocalizedProductDesc() const {
    return LocalizationInfo::manager().getString(productDescId);
}
bool IProductInfo::isValidIAPProduct(std::string& storeId, int& productType) const {
    // Both outputs are filled even when the result is false.
    storeId = getStoreId();
    productType = VoProduct::toStoreProductType(iapProductType);
    return VoProduct::isValidIAPProduct(iapProductType, storeId);
}

namespace VoProduct {

// --- costs and stock

static ProductCost costAt(const IProductInfo& info, std::int64_t index) {
    // An index outside the list, such as that of an empty list, gives a default cost, whose type
    // is Unknown.
    return ArrayExtension::isValidIndex(info.cost, index) ? info.cost[index] : ProductCost();
}

ProductCost getUpdatedCost(const IProductInfo& info) {
    switch (info.purchaseLimitType) {
        case PurchaseLimitType::PerDay:
            return getDailyProductCost(info, false);
        case PurchaseLimitType::PerDayAndUnlimited:
            return getDailyProductCost(info, true);
        default:
            return costAt(info, 0);
    }
}

ProductCost getDailyProductCost(const IProductInfo& info, bool isAlsoUnlimited) {
    // Both numbers are signed 64-bit, so costs - left can go below zero instead of wrapping
    // around.
    std::int64_t costs = std::ssize(info.cost), left = ProductQueries::current().inStockCount(info.productId);
    // With nothing left, the last cost goes on for PerDayAndUnlimited, and PerDay is out of stock.
    if (left == 0) return isAlsoUnlimited ? costAt(info, costs - 1) : ProductCost::outOfStock();
    if (left > costs) LogUtil::logError("Possible Invalid InStock Count Index");
    // The stock counts down while the index counts up: of 3 costs, 3 left picks index 0 and 1 left
    // picks index 2. With 4 left the index is -1, which costAt turns into the Unknown cost.
    return costAt(info, costs - left);
}

std::uint32_t getUpdatedMaxBuy(const IProductInfo& info) {
    switch (info.purchaseLimitType) {
        case PurchaseLimitType::PerDay:
        case PurchaseLimitType::PerDayAndUnlimited:
            // One purchase for each cost. getDailyProductCost depends on this: a full stock has to
            // equal the length of the list for the first cost to come first.
            return info.cost.size();
        case PurchaseLimitType::PerAccount:
            return info.maxBuy;
        default:
            // Here 0 means that no maximum applies, not that nothing is left.
            return 0;
    }
}

List<ProductsStock> toStocks(const List<Ptr<const IProductInfo>>& products) {
    return ListExtension::map(products, [](auto& info) {
        // The entries are dereferenced unchecked, so the list must not hold null.
        return ProductsStock{info->productId, getUpdatedMaxBuy(*info)};
    });
}

void toInfos(const List<ProductsStock>& stocks, List<Ptr<const IProductInfo>>& results) {
    results.clear();
    // Unknown ids are skipped, so the results can be shorter than the stocks and positions need
    // not match.
    for (auto& stock : stocks)
        if (auto info = ProductQueries::current().productInfo(stock.id)) results.push_back(std::move(info));
}

// --- conditions

namespace {

using Parameters = List<std::string>;

int wholeNumber(const std::string& text) {
    // Bad text throws here, whereas countOf logs it and returns none.
    if (auto number = parseNumber<std::int32_t>(text)) return *number;
    throw FormatException("Input string was not in a correct format: \"" + text + "\"");
}

// The first parameter as a number. None, with an error in the log, when it is no number.
std::optional<std::int32_t> countOf(const ProductDisplayCondition& condition) {
    // Callers must have checked that there is a parameter before they come here.
    auto count = parseNumber<std::int32_t>(condition.param[0]);
    if (!count) LogUtil::logError(formatText("Unable to parse {0}_isMet param[0] to int", condition.type));
    return count;
}

bool isChapterCleared(const ProductDisplayCondition& condition) {
    int chapterId = wholeNumber(condition.param[0]);
    if (chapterId < 1) LogUtil::logError("ChapterClear Param cannot be less than 1");
    return ProductQueries::current().hasClearedChapter(chapterId);
}

bool isStageCleared(const ProductDisplayCondition& condition) {
    if (condition.param[0].empty()) LogUtil::logError("StageClear Param cannot be empty");
    return ProductQueries::current().hasClearedStage(condition.param[0]);
}

bool isInDays(const ProductDisplayCondition& condition) {
    // The first parameter is the first day, the second the number of days.
    auto [start, end] = daysOnOffer(condition.param[0], wholeNumber(condition.param[1]));
    return DateTimeUtil::todayIsBetween(start, end);
}

// Neither of both is met for an empty id.
bool isPurchased(const ProductDisplayCondition& condition, bool expected) {
    if (condition.param[0].empty()) {
        LogUtil::logError(formatText("{0}_isMet: productId is null or empty", condition.type));
        return false;
    }
    // Comparing with expected serves both conditions: a count of 0 is false for ProductPurchased
    // and true for ProductNotPurchased.
    return (ProductQueries::current().purchaseCount(condition.param[0]) > 0) == expected;
}

}

bool isMet(const ProductDisplayCondition& condition, const std::string& displayId) {
    // Has to come first in each condition below that reads parameters, since the helpers index
    // param without checking its size.
    auto has = [&](int count) {
        return CommandStringUtil::checkParam(condition.param, count, condition.type,
                                             EnumStringUtil::get(condition.type));
    };
    auto loginDays = [] { return std::int32_t(ProductQueries::current().loginDays()); };
    switch (condition.type) {
        case ConditionType::None:
            return true;
        case ConditionType::ChapterClear:
            return has(1) && isChapterCleared(condition);
        case ConditionType::StageClear:
            return has(1) && isStageCleared(condition);
        case ConditionType::DateUtc:
            return has(2) && isInDays(condition);
        case ConditionType::ProductPurchased:
            return has(1) && isPurchased(condition, true);
        case ConditionType::ProductNotPurchased:
            return has(1) && isPurchased(condition, false);
        case ConditionType::LoginDaysReachedCountFirst: {
            auto days = has(1) ? countOf(condition) : std::nullopt;
            // Met on that one day only: with 7 it holds at 7 login days and no longer at 8. An
            // unreadable number is not met.
            return days && loginDays() == *days;
        }
        case ConditionType::LoginDaysGreaterOrEqual: {
            auto days = has(1) ? countOf(condition) : std::nullopt;
            return days && loginDays() >= *days;
        }
        case ConditionType::NormalStageClearCountFirst:
        case ConditionType::NormalStageLostCountFirst:
            LogUtil::logError(formatText("{0}_isMet: Not Implemented", condition.type));
            return true;
        case ConditionType::DailyDisplayCountBelow: {
            // The only condition that uses displayId. A bundle without a promotion has no count
            // yet, so it passes before its parameter is even looked at.
            auto status = ProductQueries::current().promotionStatus(displayId);
            if (!status) return true;
            auto limit = has(1) ? countOf(condition) : std::nullopt;
            // The limit itself is excluded: with 3 the condition holds for counts of 0 to 2. The
            // signed 64-bit count also compares correctly with a negative limit.
            return limit && std::int64_t(status->dailyDisplayCount) < *limit;
        }
        case ConditionType::LastDungeonFailed:
            return ProductQueries::current().wasLastDungeonLost();
        case ConditionType::NotAutoPopUp:
            // Can be passed only by a caller of isAllMet that puts this type among the ignored
            // ones.
            return false;
    }
    // Every type returns above, so only a value outside the enum arrives here.
    throw ArgumentOutOfRangeException("type");
}

bool isAllMet(const List<ProductDisplayCondition>& conditions, const std::string& displayId,
              const List<ConditionType>& ignoredTypes) {
    // An empty list is met. Ignored types are tested first, so their conditions are neither
    // evaluated nor logged, and the first unmet condition ends the search.
    return std::ranges::all_of(conditions, [&](auto& condition) {
        return ListExtension::contains(ignoredTypes, condition.type) || isMet(condition, displayId);
    });
}

// --- the store and discounts

bool isValidIAPProduct(IAPProductType iapType, const std::string& storeId) {
    // Kind and id must both be set. Having just one of them is logged as a mistake in the table,
    // while having neither is a plain false, as for a product that the store does not sell.
    bool hasId = !StringExtension::isNullOrWhiteSpace(storeId);
    if (iapType != IAPProductType::None) {
        if (!hasId) LogUtil::logError("IAP Store Id Not Set " + storeId);
        return hasId;
    }
    if (hasId) LogUtil::logError("IAP Store Type Not Set " + storeId);
    return false;
}

std::pair<DateTime, DateTime> daysOnOffer(const std::string& firstDay, int days) {
    auto day = DateTimeUtil::parseDateMonthYear(firstDay, '-');
    DateTime start(day.year, day.month, day.day);
    // The end is the midnight after the last day: with 7 days it follows the seventh.
    return {start, start + TimeSpan::fromDays(days)};
}

std::string getDiscountTagPercent(float discountPercentage) {
    // Written as a negation so that NaN gives an empty text too, along with 0 and negative values.
    if (!(discountPercentage > 0)) return "";
    return localNumber(Decimal::fromFloat(discountPercentage * 100).toText() + "%");
}
std::string getDiscountTagText(const IProductInfo& info) {
    // Tested here as well, since otherwise the localized text would be wrapped around an empty
    // percentage.
    if (!(info.discountTagValue > 0)) return "";
    return formatText(LocalizationKey{"ui_shop_discount_tag"}.localized(),
                      getDiscountTagPercent(info.discountTagValue));
}

}

}
