/*
 * Writes records into the shared login, shop and statistics controllers and reads the views made
 * from them: calendars on offer, products by catalogue and pairs of statistics. The views follow
 * each write, so a test can read them at once. Firing onBeforeRestartGame empties the calendars
 * and products and disposes of their conditions, but keeps the login count.
 */
#include <gtest/gtest.h>

#include "data/older/controllers/shopcontroller.h"
#include "data/older/controllers/statisticscontroller.h"
#include "data/older/controllers/zephdailylogincontroller.h"
#include "data/older/restart.h"

using namespace ZephGameEngine;
using runtime::LogCapture;

namespace {

// Tells when nobody needs its answer any more.
struct Open final : ICondition {
    bool isOpen, isDisposed = false;
    explicit Open(bool open) : isOpen(open) {}
    bool isCompleted() const override { return isOpen; }
    // Throws so that a controller which begins to listen here, instead of asking isCompleted(), is
    // noticed.
    Event<>& onCompletionChanged() override { throw NotSupportedException(); }
    void Dispose() override { isDisposed = true; }
};

struct Goods final : IProductInfo {
    std::string id, catalog;
    Goods(std::string id, std::string catalog) : id(std::move(id)), catalog(std::move(catalog)) {}
    std::string productId() const override { return id; }
    std::string catalogId() const override { return catalog; }
};

// Days count from 0. The index decides where the calendar stands among the others.
Ptr<ZephDailyLoginRewardInfo> calendarOf(int days, bool looping, int index) {
    auto info = makePtr<ZephDailyLoginRewardInfo>();
    info->looping = looping;
    info->index = index;
    for (int day = 0; day < days; ++day) info->dayInfo.push_back({day, {}});
    return info;
}

}

TEST(DailyLogin, OffersTheNextDayOfACalendar) {
    struct Case {
        int days;
        bool looping;
        int claimed, day;
    };
    // A looping calendar starts over: 9 claimed of 7 days gives 9 - 7 = 2. One that does not loop
    // has nothing after its last day, and a calendar without days offers none even when looping.
    // The -1 stands for no day.
    for (auto [days, looping, claimed, day] :
         {Case{7, true, 9, 2}, {7, true, 7, 0}, {7, false, 6, 6}, {7, false, 7, -1}, {0, true, 3, -1}}) {
        ZephDailyLoginController::CalendarRecord record{"days", claimed, calendarOf(days, looping, 0), {}};
        auto* found = record.tryGetDailyLoginDayInfo();
        EXPECT_EQ(found ? found->day : -1, day) << days << " days, claimed " << claimed;
        EXPECT_EQ(record.isAvailable(), day >= 0);
    }
}

TEST(DailyLogin, ShowsAvailableCalendarsInOrderUntilTheGameStartsAgain) {
    auto& logins = ZephDailyLoginController::instance();
    auto shown = [&] {
        std::string ids;
        for (auto record : *logins.calendars) ids += record->calendarId;
        return ids;
    };
    auto put = [&](const char* id, int index, int claimed, Ptr<ICondition> condition) {
        logins.calendarProgressMap->upsert(makePtr<ZephDailyLoginController::CalendarRecord>(
            id, claimed, calendarOf(3, false, index), condition));
    };
    auto open = makePtr<Open>(true);
    put("d", 2, 0, {});
    put("c", 1, 0, open);
    put("b", 1, 0, {});
    put("a", 0, 0, makePtr<Open>(false));
    // a has the lowest index, but its condition is not met. b and c share index 1 and are ordered
    // by id, although c was put in first. b has no condition at all and counts as open.
    EXPECT_EQ(shown(), "bcd");
    // Replaces the record with the same id. All 3 days are claimed and the calendar does not loop,
    // so it disappears.
    put("b", 1, 3, {});
    EXPECT_EQ(shown(), "cd");

    // Set before the restart to show that the count survives it.
    logins.loginCount->setContent(3);
    onBeforeRestartGame().fire();
    EXPECT_EQ(shown(), "");
    EXPECT_TRUE(open->isDisposed);
    EXPECT_EQ(logins.loginCount->content(), 3);
}

TEST(Shop, ListsVisibleProductsByCatalogue) {
    auto& shop = ShopController::instance();
    auto put = [&](const char* id, const char* catalog, bool visible, const char* timedCatalog = nullptr) {
        auto product = makePtr<ShopController::Product>();
        product->productInfo = makePtr<Goods>(id, catalog);
        product->isVisible = visible;
        product->allConditions = {makePtr<Open>(true)};
        if (timedCatalog) {
            auto timed = makePtr<TimedProductInfo>();
            timed->catalogId = timedCatalog;
            product->timedProductInfo = timed;
        }
        shop.products->upsert(product);
        return product;
    };
    auto shown = [&] {
        std::string text;
        for (auto [catalog, products] : *shop.catalogs) {
            text += catalog + ":";
            for (auto product : *products) text += product->productId();
            text += " ";
        }
        return text;
    };
    put("a", "gems", true);
    // Kept so that its condition can still be looked at once the shop has dropped the product.
    auto b = put("b", "gems", true);
    put("c", "", true);
    put("d", "gold", true, "sale");
    put("e", "gold", true, " ");
    // The timed catalogue of d takes the place of gold. c has an empty catalogue and e a blank
    // timed one, so neither is listed, though both count among the visible products below.
    EXPECT_EQ(shown(), "gems:ab sale:d ");
    EXPECT_EQ(shop.visibleProducts->size(), 5);
    put("a", "gems", false);
    EXPECT_EQ(shown(), "gems:b sale:d ");

    onBeforeRestartGame().fire();
    EXPECT_EQ(shown(), "");
    EXPECT_TRUE(shop.products->empty());
    EXPECT_TRUE(castPtr<Open>(b->allConditions[0])->isDisposed);
}

TEST(Statistics, CanBeFollowedBeforeThereAreAny) {
    auto& statistics = StatisticsController::instance();
    // Both views are taken before anything is written, and must be filled later rather than stay
    // empty for good.
    auto today = statistics.getStatisticsPairs(StatisticsType::Statistics_UseFeature, true);
    auto ever = statistics.getStatisticsPairs(StatisticsType::Statistics_UseFeature, false);
    statistics.getStatistics(StatisticsType::Statistics_UseFeature, true)->upsert("shop", 2);
    EXPECT_EQ(today->size(), 1);
    EXPECT_EQ((*today)[0].b, 2);
    // The flag separates two sets: what is written under true does not appear under false.
    EXPECT_TRUE(ever->empty());
}
