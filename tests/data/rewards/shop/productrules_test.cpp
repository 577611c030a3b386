/*
 * The rules of the shop are called with hand-made products and conditions: how much is in stock,
 * which cost applies next, when a product may be displayed, and how discounts and store products
 * are described. What the rules would ask of the running game, such as stock, purchases or login
 * days, comes from QueriesOfTest, and the date from a replaced device clock. The slot tests load
 * tables and look at how their pools are turned into daily products.
 */
#include "data/rewards/shop/productrules.h"

#include "data/rewards/shop/queriesoftest.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"
#include "runtime/time/clock.h"
#include "support/germannumbers.h"

namespace Tavik {

using enum VoProduct::PurchaseLimitType;

namespace {

// The costs are 1, 2, 3 and so on, so a price tells which entry of the list was chosen. The maxBuy
// of 9 differs from the numbers of costs used here, which shows where a stock comes from.
IProductInfo product(VoProduct::PurchaseLimitType limit, int costs) {
    IProductInfo info;
    info.productId = "tea";
    info.purchaseLimitType = limit;
    info.maxBuy = 9;
    for (int i = 1; i <= costs; ++i) info.cost.emplace_back(VoProduct::CostType::SoftCurrency, i);
    return info;
}

}

TEST(ProductRules, EveryLimitHasItsStockAndItsCosts) {
    struct Case {
        VoProduct::PurchaseLimitType limit;
        int costs;
        unsigned fullStock;
        // With 4, 3, 2, 1 and 0 left in stock.
        const char* prices;
    };
    // A daily product has one cost for each purchase of the day, so its stock is the number of
    // costs and not maxBuy. With three costs, 3 left takes the first, 2 the second and 1 the
    // third. At 0 it is sold out, unless it is also unlimited, when the last cost stays. 4 left
    // would be an index before the first, which gives the default cost, shown as "-".
    const Case cases[] = {
        {Unlimited, 3, 0, "1 1 1 1 1"}, {PerAccount, 3, 9, "1 1 1 1 1"},
        {PerDay, 3, 3, "- 1 2 3 sold"}, {PerDayAndUnlimited, 3, 3, "- 1 2 3 3"},
        {PerDay, 0, 0, "- - - - sold"}, {PerDayAndUnlimited, 0, 0, "- - - - -"},
        {Unlimited, 0, 0, "- - - - -"},
    };
    QueriesOfTest queries;
    for (auto& [limit, costs, fullStock, prices] : cases) {
        auto info = product(limit, costs);
        EXPECT_EQ(VoProduct::getUpdatedMaxBuy(info), fullStock) << toText(limit);
        std::string shown;
        runtime::LogCapture log;
        for (unsigned left : {4, 3, 2, 1, 0}) {
            // Another id would get 100, which no list of costs reaches, so asking for the wrong
            // product shows in the prices.
            queries->inStockCount = [&](auto& id) { return id == "tea" ? left : 100; };
            auto cost = VoProduct::getUpdatedCost(info);
            shown += cost == ProductCost::outOfStock() ? " sold"
                     : cost == ProductCost()           ? " -"
                                                       : " " + cost.price.toText();
        }
        EXPECT_EQ(shown, std::string(" ") + prices) << toText(limit) << " with " << costs;
        bool isDaily = limit == PerDay || limit == PerDayAndUnlimited;
        // A log entry is due for each stock that is larger than the number of costs: one with
        // three costs (4 left), four with none (4 to 1 left). Nothing left is not an error.
        EXPECT_EQ(log.count("Possible Invalid InStock Count Index"), isDaily ? 4 - costs : 0);
    }
}

TEST(ProductRules, StocksKnowTheirProducts) {
    auto tea = makePtr<IProductInfo>(product(PerDay, 2));
    auto stocks = VoProduct::toStocks({tea});
    // The stock of 2 comes from the two costs, as the product is sold per day.
    EXPECT_EQ(stocks, (List<ProductsStock>{{"tea", 2}}));
    stocks.push_back({"gone", 1});
    QueriesOfTest queries;
    queries->productInfo = [&](auto& id) { return id == "tea" ? tea : nullptr; };
    // The list starts with two entries to show that toInfos replaces what it finds there. The
    // unknown product "gone" is dropped and leaves no null behind.
    List<Ptr<const IProductInfo>> products = {nullptr, nullptr};
    VoProduct::toInfos(stocks, products);
    EXPECT_EQ(products, (List<Ptr<const IProductInfo>>{tea}));
}

TEST(ProductRules, EveryDisplayCondition) {
    runtime::DeviceClock::replace([] { return DateTime(2024, 3, 8); });
    ScopeGuard realClock([] { runtime::DeviceClock::replace({}); });
    QueriesOfTest queries;
    queries->clearedChapters = {2};
    queries->clearedStages = {"stage_1"};
    queries->purchaseCount = [](auto& id) { return id == "gems" ? 3 : 0; };
    queries->loginDays = 7;
    queries->wasLastDungeonLost = true;
    queries->promotionStatus = [](auto& id) {
        // Only "shown" has a status, with two displays today. Another id gets null, as for a
        // promotion that was not displayed yet.
        auto status = makePtr<PromotionShowStatus>(id);
        status->dailyDisplayCount = 2;
        return id == "shown" ? status : nullptr;
    };

    using enum ProductDisplayCondition::Type;
    struct Case {
        ProductDisplayCondition condition;
        bool isMet;
        const char* error = "";
        const char* displayId = "";
    };
    // Dates are day-month-year with a number of days, and both ends count: 1 March and 7 days
    // still holds on 8 March, but 6 days do not. With 7 login days, a 6 is enough for
    // LoginDaysGreaterOrEqual but not for LoginDaysReachedCountFirst. Two displays are below 3 but
    // not below 2, and a promotion without a status passes without a parameter.
    const Case cases[] = {
        {{None, {}}, true},
        {{ChapterClear, {"2"}}, true},
        {{ChapterClear, {"3"}}, false},
        {{ChapterClear, {"0"}}, false, "ChapterClear Param cannot be less than 1"},
        {{ChapterClear, {}},
         false,
         "Type: ChapterClear param is not valid, expected 1 params | input:  , traceId: ChapterClear"},
        {{StageClear, {"stage_1"}}, true},
        {{StageClear, {""}}, false, "StageClear Param cannot be empty"},
        {{DateUtc, {"1-3-2024", "7"}}, true},
        {{DateUtc, {"1-3-2024", "6"}}, false},
        {{DateUtc, {"8-3-2024", "0"}}, true},
        {{DateUtc, {"9-3-2024", "5"}}, false},
        {{DateUtc, {"1-3-2024"}}, false, "expected 2 params"},
        {{ProductPurchased, {"gems"}}, true},
        {{ProductPurchased, {"gold"}}, false},
        {{ProductPurchased, {""}}, false, "ProductPurchased_isMet: productId is null or empty"},
        {{ProductNotPurchased, {"gems"}}, false},
        {{ProductNotPurchased, {"gold"}}, true},
        {{ProductNotPurchased, {""}}, false, "ProductNotPurchased_isMet: productId is null or empty"},
        {{LoginDaysReachedCountFirst, {"7"}}, true},
        {{LoginDaysReachedCountFirst, {"6"}}, false},
        {{LoginDaysReachedCountFirst, {"x"}},
         false,
         "Unable to parse LoginDaysReachedCountFirst_isMet param[0] to int"},
        {{LoginDaysGreaterOrEqual, {"6"}}, true},
        {{LoginDaysGreaterOrEqual, {"8"}}, false},
        {{NormalStageClearCountFirst, {}}, true, "NormalStageClearCountFirst_isMet: Not Implemented"},
        {{NormalStageLostCountFirst, {}}, true, "NormalStageLostCountFirst_isMet: Not Implemented"},
        {{DailyDisplayCountBelow, {}}, true, "", "new"},
        {{DailyDisplayCountBelow, {"3"}}, true, "", "shown"},
        {{DailyDisplayCountBelow, {"2"}}, false, "", "shown"},
        {{DailyDisplayCountBelow, {"-1"}}, false, "", "shown"},
        {{LastDungeonFailed, {}}, true},
        {{NotAutoPopUp, {}}, false},
    };
    for (auto& [condition, isMet, error, displayId] : cases) {
        runtime::LogCapture log;
        auto text = toText(condition.type) + " " + runtime::joinText(condition.param, ",");
        EXPECT_EQ(VoProduct::isMet(condition, displayId), isMet) << text;
        // A condition logs at most once, and one that is simply unmet logs nothing.
        EXPECT_EQ(log.count(), *error ? 1 : 0) << text;
        EXPECT_TRUE(log.has(error) || !*error) << text;
    }
    // These inputs throw in place of logging: a chapter that is no number, a date with the wrong
    // separator, a day that does not exist and an unknown type.
    EXPECT_THROW(VoProduct::isMet({ChapterClear, {"two"}}), FormatException);
    EXPECT_THROW(VoProduct::isMet({DateUtc, {"1/3/2024", "7"}}), ArgumentException);
    EXPECT_THROW(VoProduct::isMet({DateUtc, {"30-2-2024", "7"}}), ArgumentOutOfRangeException);
    EXPECT_THROW(VoProduct::isMet({ProductDisplayCondition::Type(13), {}}), ArgumentOutOfRangeException);

    EXPECT_TRUE(VoProduct::isAllMet({}));
    // The unmet NotAutoPopUp ends the check, so the malformed chapter after it is not read and
    // does not throw.
    EXPECT_FALSE(VoProduct::isAllMet({{None, {}}, {NotAutoPopUp, {}}, {ChapterClear, {"two"}}}));
    // Types in the last list are passed over, so the NotAutoPopUp that failed above no longer
    // counts.
    EXPECT_TRUE(VoProduct::isAllMet({{None, {}}, {NotAutoPopUp, {}}}, "", {LastDungeonFailed, NotAutoPopUp}));
}

TEST(ProductRules, DiscountsAndStoreKinds) {
    // 0.3f is slightly more than 0.3 and must still show as 30, while the half percent of 0.125 is
    // kept. A discount of zero or less has no tag.
    const std::pair<float, const char*> cases[] = {
        {0.3f, "-30%"}, {0.125f, "-12.5%"}, {0.5f, "-50%"}, {0, ""}, {-1, ""}};
    loadTable<LocalizationInfo>(R"([{"key": "ui_shop_discount_tag", "extraData": {"value_de": "-{0}"}}])");
    // The suffix "_de" selects the column value_de, the only one this table has. The language
    // alone does not change how numbers are written, so the loop still expects a decimal point.
    LocalizationInfo::manager().setLanguage({"German", "_de", "Deutsch"});
    for (auto& [value, text] : cases) {
        IProductInfo info;
        info.discountTagValue = value;
        EXPECT_EQ(VoProduct::getDiscountTagText(info), text);
    }
    EXPECT_EQ(VoProduct::getDiscountTagPercent(0.35f), "35%");
    numberMarks() = GERMAN_NUMBERS;
    // German number marks bring a decimal comma and a no-break space before the percent sign.
    EXPECT_EQ(VoProduct::getDiscountTagPercent(0.125f), "12,5\u00a0%");
    for (float none : {0.0f, -0.1f}) EXPECT_EQ(VoProduct::getDiscountTagPercent(none), "");

    using enum VoProduct::IAPProductType;
    runtime::LogCapture log;
    IProductInfo info;
    std::string storeId;
    int kind = 5;
    EXPECT_FALSE(info.isValidIAPProduct(storeId, kind));
    // On failure the caller's 5 is overwritten with -1, so an old kind cannot be mistaken for an
    // answer.
    EXPECT_EQ(kind, -1);
    // With neither a store id nor a kind set, the product is just not one of the store, which is
    // no error. Once one of the two is set, the other must be there too, or a log entry names what
    // is absent.
    EXPECT_EQ(log.count(), 0);
    info.iapProductType = Subscription;
    EXPECT_FALSE(info.isValidIAPProduct(storeId, kind));
    EXPECT_TRUE(log.has("IAP Store Id Not Set "));
    info.androidStoreId = "store.card";
    EXPECT_TRUE(info.isValidIAPProduct(storeId, kind));
    EXPECT_EQ(storeId + toText(kind), "store.card2");
    info.iapProductType = VoProduct::IAPProductType::None;
    EXPECT_FALSE(info.isValidIAPProduct(storeId, kind));
    EXPECT_TRUE(log.has("IAP Store Type Not Set store.card"));
}

TEST(ShopSlots, MakeTheirPoolsDailyProducts) {
    runtime::LogCapture log;
    // The four slot tables share this text. The pool is not in the order of its weights, a brings
    // a category of its own, and c has no cost, so each thing that the slots change can be seen.
    constexpr const char* SLOTS = R"json([{"slotIndex": 1, "productPool": [
        {"productId": "a", "poolWeight": 5, "category": "Bundle", "cost": ["Ads", "SoftCurrency(5)"]},
        {"productId": "b", "poolWeight": 1, "cost": ["Ads"]},
        {"productId": "c", "poolWeight": 3}]}, {"slotIndex": 2}])json";
    auto check = [](auto& slots, VoProduct::Category category) {
        std::string pool;
        for (auto& product : slots.get(1)->getProductPool()) {
            pool += formatText("{0} {1} {2}, ", product->productId, product->poolWeight, product->maxBuy);
            EXPECT_EQ(product->category, category);
            EXPECT_EQ(product->purchaseLimitType, PerDay);
        }
        // The products are sorted by weight, lightest first, and maxBuy is the number of costs: 2
        // for a, 1 for b and 0 for c.
        EXPECT_EQ(pool, "b 1 1, c 3 0, a 5 2, ");
        EXPECT_TRUE(slots.get(2)->getProductPool().empty());
    };
    loadTable<VoDailyShopSlotInfo>(SLOTS);
    loadTable<VoDailyDiscountSlotInfo>(SLOTS);
    loadTable<VoWeeklyDiscountSlotInfo>(SLOTS);
    loadTable<VoMonthlyDiscountSlotInfo>(SLOTS);
    using enum VoProduct::Category;
    check(VoDailyShopSlotInfo::manager(), DailyShop);
    check(VoDailyDiscountSlotInfo::manager(), DiscountShop_Daily);
    check(VoWeeklyDiscountSlotInfo::manager(), DiscountShop_Weekly);
    check(VoMonthlyDiscountSlotInfo::manager(), DiscountShop_Monthly);
    // The product without a cost is logged once for each of the four tables.
    EXPECT_EQ(log.count("c has no cost"), 4);
}

TEST(ProductQueries, AreNotMadeUpWhileNobodyAnswers) {
    // This test sets no answers of its own and relies on QueriesOfTest to have cleared those of
    // earlier tests. A missing answer must throw, since a made-up yes or no could pass for a real
    // one.
    EXPECT_THROW(ProductCost().checkCurrencySufficient(), InvalidOperationException);
}

}
