/*
 * Costs are read from command texts and then shown as a label, an icon and a crossed-out old
 * price. The first test fixes which texts are accepted, which are accepted with a log entry and
 * which throw. The others set up localized texts and, through QueriesOfTest, the answers of a
 * store, since a store product shows the store's own price text and not the number in the table.
 */
#include "data/rewards/shop/productcost.h"

#include "data/rewards/shop/productinfo.h"
#include "data/rewards/shop/queriesoftest.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"
#include "support/germannumbers.h"

namespace Tavik {

using enum VoProduct::CostType;

TEST(ProductCost, ReadsCommandStrings) {
    struct Case {
        const char* text;
        ProductCost cost;
        const char* error;  // that the log gets
    };
    // An empty error means that nothing may be logged, and nullptr that reading throws. Commas
    // separate parameters, so "1,000" is a price of 1 with a spare parameter that is ignored. A
    // bad amount becomes 0 and only logs. A bare number is taken as a cost type if there is one,
    // as with 7, and refused otherwise, as with 9.
    const Case cases[] = {
        {"softcurrency( 100 )", {SoftCurrency, 100}, ""},
        {"SoftCurrency(1,000)", {SoftCurrency, 1}, ""},
        {"HardCurrency(50.0)", {HardCurrency, Decimal(500, 1)}, ""},
        {"HardCurrency", {HardCurrency, 0}, "CostType: HardCurrency param is not valid, expected 1 params"},
        {"SoftCurrency(all)", {SoftCurrency, 0}, "Decimal parse failed from all"},
        {"Item(ticket, 5)", {Item, 5, "ticket"}, ""},
        {"Item(, 5)", {Item, 5, "!ErrorCostParam"}, "Item ID from String value is null or whitespace"},
        {"Item(ticket, few)", {Item, 0, "ticket"}, "Item Decimal Amount parse failed from few"},
        {"IAP(gems)", {IAP, 0}, "expected 2 params | input: gems , traceId: IAP(gems)"},
        {"IAP(gems, 0.99, 7)", {IAP, Decimal(99, 2), "gems"}, ""},
        {"Ads", {Ads, 0}, ""},
        {"Ads()", {Ads, 0}, ""},
        {"Ads(Gacha_Gear_Ad)", {Ads, 0, "Gacha_Gear_Ad"}, ""},
        {"DailyClick(3)", {DailyClick, 0}, ""},
        {"7", {OutOfStock, 0}, ""},
        {"", {Unknown, 0}, nullptr},
        {"Gold(5)", {Unknown, 0}, nullptr},
        {"SoftCurrency(5", {Unknown, 0}, nullptr},
        {"9", {Unknown, 0}, nullptr},
        {"257(100)", {Unknown, 0}, nullptr},  // its lowest byte would be SoftCurrency
    };
    for (auto& [text, cost, error] : cases) {
        runtime::LogCapture log;
        if (error) {
            EXPECT_EQ(ProductCost(text), cost) << text;
            EXPECT_EQ(log.count() > 0, *error != 0) << text;
            EXPECT_TRUE(log.has(error) || !*error) << text;
        } else {
            EXPECT_THROW(ProductCost{text}, ArgumentException) << text;
        }
    }
    // The loop accepts this more special exception as an ArgumentException too, so the exact type
    // is checked here.
    EXPECT_THROW(ProductCost("9"), ArgumentOutOfRangeException);
}

TEST(ProductCost, ShowsWhatItCosts) {
    QueriesOfTest queries;
    loadTable<LocalizationInfo>(R"([{"key": "freePrice", "extraData": {"value_en": "Free"}},
                                    {"key": "error_cost", "extraData": {"value_en": "?"}}])");
    struct Case {
        const char *cost, *label, *icon, *oldPrice;
    };
    // The old price is the price times 1.5 without decimals: 99 gives 148.5 and shows as 149. It
    // has thousands separators, as in 7,500, while the label does not, as in x5000. Without a
    // store answer, IAP shows the error text.
    const Case cases[] = {
        {"SoftCurrency(99)", "99", "Common-icon-coin", "149"},
        {"HardCurrency(50.0)", "50.0", "Common-icon-gem", "75"},
        {"Item(ticket, 5000)", "x5000", "", "7,500"},
        {"Ads", "Free", "Common-icon-ads", "0"},
        {"DailyClick", "Free", "", "0"},
        {"OutOfStock", "", "Common-icon-tick", "0"},
        {"Unknown", "UNKNOWN0", "", "0"},
        {"IAP(gems, 1)", "?", "", "0"},
    };
    for (auto& [text, label, icon, oldPrice] : cases) {
        ProductCost cost(text);
        EXPECT_EQ(cost.getCostDisplayText(), label);
        EXPECT_EQ(cost.getCostDisplayIcon(), icon) << text;
        EXPECT_EQ(cost.getFakeOldPrice(1.5f), oldPrice) << text;
    }
    numberMarks() = GERMAN_NUMBERS;
    ProductCost germanCost("HardCurrency(1250.5)");
    EXPECT_EQ(germanCost.getCostDisplayText() + " " + germanCost.getFakeOldPrice(2), "1250,5 2.501");
    EXPECT_EQ(germanCost.toText(), "HardCurrency(1250.5)") << "as tables have it";

    // The fraction is cut off toward zero, so -7.9 gives -7 and not -8. One more than the largest
    // 32-bit number throws and does not wrap.
    EXPECT_EQ(ProductCost("HardCurrency(-7.9)").priceAsInt(), -7);
    EXPECT_THROW(ProductCost("HardCurrency(2147483648)").priceAsInt(), OverflowException);
}

TEST(ProductCost, AsksTheStoreForItsPrice) {
    loadTable<VoProductInfo>(R"([{"productId": "gems", "androidStoreId": "store.gems"}])");
    loadTable<LocalizationInfo>(R"([{"key": "error_cost", "extraData": {"value_en": "?"}}])");
    QueriesOfTest queries;
    queries->productInfo = [](auto& id) {
        Info<VoProductInfo> product;
        // For an unknown id `product` stays null, which is how the gold below comes to show the
        // error text.
        VoProductInfo::manager().tryGetValue(id, product);
        return product;
    };
    std::string storeText;
    // `storeText` is captured by reference, so each case can change what the store answers without
    // a new function.
    queries->localizedPrice = [&](auto& storeId, auto& price) {
        EXPECT_EQ(storeId, "store.gems");
        price = Decimal(499, 2);
        return storeText;
    };
    // The old price takes over the currency sign and its place from the store's text, but not the
    // number in it: the last text says 1.234,00 and still gives 30. The dot of "kr." belongs to
    // the sign. The store's 4.99 times 6 is 29.94, shown as 30.
    const std::pair<const char*, const char*> cases[] = {
        {"$4.99", "$30"}, {"4,99 €", "30 €"}, {"1.234,00 kr.", "30 kr."}};
    for (auto& [text, oldPrice] : cases) {
        storeText = text;
        EXPECT_EQ(ProductCost("IAP(gems, 5)").getCostDisplayText(), text);
        EXPECT_EQ(ProductCost("IAP(gems, 5)").getFakeOldPrice(6), oldPrice);
    }
    EXPECT_EQ(ProductCost("IAP(gold, 5)").getCostDisplayText(), "?");
    // An empty text from the store counts as no answer.
    storeText = "";
    EXPECT_EQ(ProductCost("IAP(gems, 5)").getCostDisplayText(), "?");
}

}
