/*
 * Plays the shop over many simulated days and compares the player's amounts with a separate, much
 * simpler calculation. Before each start a test sets the clock, which decides when daily, weekly
 * and monthly stock returns. Books does the expected sums, while Stock takes everything that the
 * real services offer. Shorter tests cover rising prices, stock that stays the same for a day, and
 * the weighted draw.
 */
#include "data/rewards/shop/productrules.h"
#include "data/table/loadtable.h"
#include "mainbase/offers/lifetimeprivilegeservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/shop/market.h"

namespace Tavik {

using namespace Currency;
using VoProduct::Category;

namespace {

// Fills a slot table with one slot whose pool holds one product, so that the draw has no choice
// and the result is known. The doubled braces are literal ones for the formatter. The costs are
// inserted as they are and must therefore be quoted JSON strings.
template <class Slot> void loadOneSlot(const std::string& productId, const std::string& costs) {
    loadTable<Slot>(formatText(R"json([{{"slotIndex": 1, "productPool": [{{"productId": "{0}", "cost": [{1}],
        "poolWeight": 1, "rewards": ["GiveCurrency(Essence, quantity=1)"]}}]}}])json",
                               productId, costs));
}

// What a player has who buys and claims all that he can. Days count from Monday, the 30th of November.
struct Books {
    std::int64_t gold = 100'000, gems = 600, essence = 0, tokens = 0;
    int lastDay = -1, daysOfMonth = 0;

    // Day 0 is in November, days 1 to 31 are December and day 32 is the first of January.
    static int monthOf(int day) { return day < 1 ? 11 : day < 32 ? 12 : 1; }
    void spend(int price) {
        gold -= price;
        ++essence;
    }
    void visit(int day) {
        // A second visit on the same day finds everything taken, so it changes nothing.
        if (day == lastDay) return;
        bool isFirst = lastDay < 0;
        // The daily slot sells twice, for nothing and then for 1 gold, and the daily discount once
        // for 10. The first visit adds the weekly 100 and the monthly 1000, so gold falls by 1111
        // and essence rises by 5.
        for (int price : {0, 1, 10}) spend(price);
        // Day 0 is a Monday, so dividing by 7 gives the calendar week.
        if (isFirst || day / 7 != lastDay / 7) spend(100);
        if (isFirst || monthOf(day) != monthOf(lastDay)) {
            spend(1000);
            daysOfMonth = 0;
        }
        // The token comes with the third day of shopping in a month. November has only day 0, so
        // the first one falls on day 3 and the next on day 34, the third of January.
        if (++daysOfMonth == 3) ++tokens;
        // Missed days are paid later: on day 10, after day 8, this adds 10 + 110 * 2 = 230. When
        // the clock goes back the difference is negative and counts as 0.
        gems += 10 + 110 * (isFirst ? 1 : std::max(day - lastDay, 0));
        // The month card is bought once, on day 0, and pays on days 0 to 29.
        if (day < 30) gems += 60;
        lastDay = day;
    }
};

struct Stock : Market {
    void takeAllThereIs() {
        // Three tries are one more than the largest stock here, so the last one always runs into
        // the limit. The books would show it if that purchase went through.
        for (auto category : {Category::DailyShop, Category::DiscountShop_Daily,
                              Category::DiscountShop_Weekly, Category::DiscountShop_Monthly})
            for (auto& product : shop().getProductListByCategory(category, true))
                for (int tries = 0; tries < 3; ++tries) buy(product->productId);
        LocalRewardDispatcher::Result granted;
        shop().tryClaimDiscountShopProgress(1, granted);
        SubscriptionService::claimSubscriptionDailyReward("month_card_s", granted);
        LifetimePrivilegeService::claimFreeDailyGem(granted);
        LifetimePrivilegeService::purchaseOrClaimAccumulatedGem();
    }
};

}

TEST_F(Stock, FortyDaysOfShoppingAgreeWithTheBooks) {
    dropLoginRewards();
    loadTable<VoProductInfo>(R"json([
      {"productId": "month_card_s", "cost": ["DailyClick"], "rewards": ["GiveSubscription(month_card_s)"]},
      {"productId": "lifetime_privilege", "cost": ["DailyClick"], "rewards": ["GiveLifetimePrivilege"]}])json");
    // The costs contain a bracket followed by a quotation mark, which would end a raw string
    // without its own delimiter.
    loadOneSlot<VoDailyShopSlotInfo>("daily", R"json("DailyClick", "SoftCurrency(1)")json");
    loadOneSlot<VoDailyDiscountSlotInfo>("of the day", R"json("SoftCurrency(10)")json");
    loadOneSlot<VoWeeklyDiscountSlotInfo>("of the week", R"json("SoftCurrency(100)")json");
    loadOneSlot<VoMonthlyDiscountSlotInfo>("of the month", R"json("SoftCurrency(1000)")json");
    loadTable<VoLimitedDiscountAchievementInfo>(
        R"json([{"index": 1, "requiredPurchaseDayCount": 3, "rewards": ["GiveCurrency(ReviveToken, quantity=1)"]}])json");
    Books books;
    auto visit = [&](int day, int hour) {
        SCOPED_TRACE(formatText("day {0}, {1} o'clock", day, hour));
        now = DateTime(2026, 11, 30) + TimeSpan::fromHours(day * 24 + hour);
        startGame();
        // A free item waits only at the first visit of a day.
        EXPECT_EQ(ShopService::anyFreeItemAvailable().value(), day != books.lastDay);
        if (books.lastDay < 0) {
            setAmount(GOLD, books.gold);
            buy("month_card_s");
        }
        takeAllThereIs();
        books.visit(day);
        EXPECT_EQ(std::tuple(amountOf(GOLD), amountOf(GEMS), amountOf(ESSENCE), amountOf(REVIVE_TOKENS)),
                  std::tuple(books.gold, books.gems, books.essence, books.tokens));
        EXPECT_FALSE(ShopService::anyFreeItemAvailable() || LifetimePrivilegeService::anyGemClaimable() ||
                     SubscriptionService::anySubscriptionRewardClaimable());
    };
    // Of the 45 days five are left out, which makes forty. The loop stops at the first failure,
    // because a wrong amount would be carried into every later day.
    for (int day = 0; day < 45 && !HasFailure(); ++day) {
        if (day == 9 || (day >= 19 && day <= 22)) continue;
        visit(day, 8);
        visit(day, 23);
        if (day == 26) visit(23, 9);  // the clock is set back, and right again the next morning
    }
}

TEST_F(Stock, PricesRiseThroughTheDayAndTheLastMayStay) {
    loadTable<VoProductInfo>(R"json([{"productId": "tea", "cost": ["DailyClick", "SoftCurrency(7)"],
        "purchaseLimitType": "PerDayAndUnlimited", "rewards": ["GiveCurrency(Essence, quantity=1)"]}])json");
    loadOneSlot<VoDailyShopSlotInfo>("twice", R"json("DailyClick", "DailyClick")json");
    startGame();
    // The costs are used in order: free with one purchase left, then 7 gold with none left. With
    // this limit type the third purchase still succeeds at the last price, and that switch is
    // logged once.
    for (auto [price, left] : {std::pair(0, 1u), {7, 0u}, {7, 0u}}) {
        auto result = buy("tea");
        EXPECT_EQ(result.transactionCost.costDefinition.priceAsInt(), price);
        EXPECT_EQ(result.stockChangesAfterPurchase, left);
    }
    EXPECT_EQ(log.count("switching to Unlimited Version"), 1);
    // Two costs mean a stock of two, so asking for three is refused as a whole.
    EXPECT_EQ(refusalOf("twice", 3), VoPurchase::MessageType::OutOfStock);
}

TEST_F(Stock, StaysTheSameAllDay) {
    startGame();
    auto drawn = shop().getProductListByCategory(Category::DailyShop, true);
    EXPECT_EQ(std::ssize(drawn), VoDailyShopSlotInfo::manager().count());
    now = now + TimeSpan::fromMilliseconds(123);  // the seed of a draw
    startGame();
    // The later clock would seed another draw, so an equal list shows that the first one was kept
    // across the start.
    EXPECT_EQ(shop().getProductListByCategory(Category::DailyShop, true), drawn);
}

TEST_F(Stock, IsDrawnByWeight) {
    ProductPool pool;
    // The weights add up to 10, so 10,000 draws should give about 1000 picks for each point of
    // weight, within 7 percent. For weight 0 the tolerance is 0 as well: it must never be picked.
    // The fixed seed makes the outcome repeatable.
    for (int weight : {0, 1, 3, 6}) pool.emplace_back(makePtr<VoDailyShopProductInfo>())->poolWeight = weight;
    std::mt19937 random(5);
    std::map<const IProductInfo*, int> picks;
    for (int i = 0; i < 10'000; ++i) ++picks[ShopKeeper::ProductGenerator::drawFromPool(pool, &random).get()];
    for (auto& product : pool)
        EXPECT_NEAR(picks[product.get()], product->poolWeight * 1000, product->poolWeight * 70);
    // A pool whose weights are all zero yields no product.
    EXPECT_FALSE(ShopKeeper::ProductGenerator::drawFromPool({pool[0]}));
}

}
