/*
 * Changes the shared controllers that conditions watch and compares the signals a condition gives
 * with a short trace. A Follower registers on a condition made from a command; the test then
 * writes to the inventory, shop, profile, login count or statistics, and take() returns what was
 * heard. The controllers are reached through instance(), so values written early in a test still
 * hold for conditions made later in it.
 */
#include "data/conditions/playerconditions.h"

#include <gtest/gtest.h>

#include "data/conditions/conditionfactory.h"
#include "data/older/controllers/shopcontroller.h"
#include "data/older/controllers/subscriptioncontroller.h"
#include "data/older/controllers/userprofilecontroller.h"
#include "data/older/controllers/zephdailylogincontroller.h"
#include "data/older/controllers/zephinventorycontroller.h"
#include "runtime/time/clock.h"

using namespace ZephGameEngine;
using runtime::DeviceClock, runtime::LogCapture;

namespace {

struct Goods final : IProductInfo {
    std::string productId() const override { return "chest"; }
    std::string catalogId() const override { return {}; }
};

// Follows one condition: "u" for each step of an objective, "+" and "-" for a new value.
struct Follower {
    std::unique_ptr<ICondition> condition;
    std::string trace;
    // Declared last, so it is destroyed first, while the condition and the trace that the handlers
    // use still exist.
    RegistrationGroup handles;

    // The handlers keep this, so a Follower must stay where it was built. What the condition
    // already was before they were registered leaves no mark in the trace.
    explicit Follower(const std::string& command) : condition(ConditionFactory::makeCondition(command)) {
        handles += condition->onCompletionChanged().register_(
            [this] { trace += condition->isCompleted() ? "+" : "-"; });
        // A condition that is no Objective gives null here and is followed by its completion
        // alone.
        if (auto* objective = dynamic_cast<Objective*>(condition.get()))
            handles += objective->onUpdated().register_([this] { trace += "u"; });
    }
    // Empties the trace as well, so each expectation covers just the signals since the last
    // take().
    std::string take() { return std::exchange(trace, ""); }
};

}

TEST(PlayerConditions, FollowWhatThePlayerHas) {
    LogCapture log;
    auto& inventory = ZephInventoryController::instance();
    auto give = [&](const char* id, int amount) { inventory.setStackableItemAmount("currency", id, amount); };
    Follower ruby("Currency(ruby,100)"), tickets("Currency(ticket_*,10)");
    give("ruby", 40);
    give("ruby", 100);
    give("ruby", 120);
    give("ruby", 50);
    // The amounts are totals, not additions: 40 gives u, 100 gives u+, 120 gives u as nothing
    // flips, and 50 gives u-.
    EXPECT_EQ(ruby.take(), "uu+uu-");
    give("ticket_a", 6);
    give("ticket_b", 4);
    give("ticket_a", 5);
    give("gem", 100);
    // The pattern adds up both tickets: 6 gives u, 6 + 4 = 10 gives u+, 5 + 4 = 9 gives u-. The
    // gem matches neither condition.
    EXPECT_EQ(tickets.take(), "uu+u-");
    EXPECT_EQ(ruby.take(), "");

    Follower chests("PurchasedProduct(chest,2)");
    for (int count = 1; count <= 3; ++count) {
        ShopController::Product product{makePtr<Goods>(), {}, count, true, {}};
        ShopController::instance().products->upsert(makePtr<ShopController::Product>(product));
    }
    ShopController::instance().products->clear();
    EXPECT_EQ(chests.take(), "uu+");  // stays met
    EXPECT_TRUE(chests.condition->isCompleted());

    Follower level("AccountLevel(10)");
    auto& profile = *UserProfileController::instance().profile;
    profile.upsert("userId", "7");
    profile.upsert("levelRecord", "9");
    profile.upsert("levelRecord", "10");
    profile.upsert("levelRecord", "1");
    EXPECT_EQ(level.take(), "uu+");
    // The follower stayed silent when the level fell to 1, but a condition made now starts from
    // that level and is not met.
    EXPECT_FALSE(ConditionFactory::makeCondition("AccountLevel(10)")->isCompleted());

    Follower logins("DailyLogin(2)"), disposed("DailyLogin(1)");
    disposed.condition->Dispose();
    auto& count = *ZephDailyLoginController::instance().loginCount;
    for (int days : {0, 1, 2, 3, 1}) count.setContent(days);
    // The target is reached at 2 and lost again at 1. Unlike a purchase or an account level, this
    // condition can go back.
    EXPECT_EQ(logins.take(), "+-");
    EXPECT_EQ(disposed.take(), "");

    EXPECT_TRUE(ConditionFactory::makeCondition("VipEquals(0)")->isCompleted());
    EXPECT_FALSE(ConditionFactory::makeCondition("Vip(1)")->isCompleted());
}

TEST(PlayerConditions, SumUpStatisticsByPattern) {
    auto spent = StatisticsController::instance().getStatistics(StatisticsType::Statistics_SpendCost, true);
    spent->upsert("gem", 100);
    Follower gems("Statistics_SpendCost( gem*, 500.5, daily)"), shops("Statistics_SpendCost(shop.*,1,daily)"),
        ever("Statistics_SpendCost(gem*,1,Daily)");
    spent->upsert("gem_paid", 400);
    spent->upsert("shop", 400);
    spent->upsert("gold", 400);
    // gem and gem_paid make 100 + 400 = 500, just short of 500.5; shop and gold do not match. With
    // gem at 101 the sum is 501, and the later 0 no longer counts.
    EXPECT_EQ(gems.take(), "u");
    spent->upsert("gem", 101);
    spent->upsert("gem", 0);
    EXPECT_EQ(gems.take(), "u+");
    // The dot asks for one more character, so shop.* passes over shop and matches shops below.
    EXPECT_EQ(shops.take(), "");
    spent->upsert("shops", 1);
    EXPECT_EQ(shops.take(), "u+");
    EXPECT_EQ(ever.take(), "");
    EXPECT_TRUE(ConditionFactory::makeCondition("Statistics_SpendCost(go*,400,daily)")->isCompleted());

    Command<> parsed;
    auto objective = ConditionFactory::tryMakeObjective("Statistics_UseFeature(a,2.5)", parsed);
    EXPECT_EQ(objective->target(), 2.5);
    EXPECT_EQ(parsed.type, "Statistics_UseFeature");
    EXPECT_FALSE(ConditionFactory::tryMakeObjective("DayOfWeek(1)", parsed));
    // The command is parsed even when its type makes no objective, so the variables are filled
    // although the result is null.
    EXPECT_EQ(parsed.variables, List<std::string>{"1"});
    EXPECT_THROW(ConditionFactory::makeCondition("Currency(gold)"), IndexOutOfRangeException);
    EXPECT_THROW(ConditionFactory::makeCondition("Vip(high)"), FormatException);
}

TEST(PlayerConditions, ASubscriptionRunsOutWhenItsRecordIsLookedAt) {
    DateTime now(2026, 12, 25);
    DeviceClock::replace([&] { return now; });
    auto& subscriptions = *SubscriptionController::instance().subscriptions;
    Follower card("Subscription(month_card)");
    auto put = [&](TimeSpan left) {
        subscriptions.upsert(makePtr<SubscriptionRecord>("month_card", now + left));
    };
    put(TimeSpan());
    EXPECT_EQ(card.take(), "+");  // the last moment still counts
    now = now + TimeSpan::fromDays(1);
    // Time alone changes nothing here: the condition is judged again when the record is written or
    // removed, as the next three steps do.
    EXPECT_TRUE(card.condition->isCompleted());
    put(TimeSpan::fromDays(-1));
    put(TimeSpan::fromDays(1));
    subscriptions.clear();
    EXPECT_EQ(card.take(), "-+-");
    // The clock's function refers to the local now, so it has to be taken away before the test
    // returns.
    DeviceClock::replace({});
}

// An objective may go in the middle of telling that it is met.
TEST(PlayerConditions, AListenerMayDropTheObjectiveItHearsOf) {
    auto objective = ConditionFactory::makeCondition("AccountLevel(50)");
    int heard = 0;
    auto met = objective->onCompletionChanged().register_([&] { ++heard; });
    // The update is told before the completion, so the objective is dropped while it is still at
    // work. The other handler must hear of the completion all the same.
    auto updated = dynamic_cast<Objective&>(*objective).onUpdated().register_([&] { objective.reset(); });
    UserProfileController::instance().profile->upsert("levelRecord", "50");
    EXPECT_FALSE(objective);
    EXPECT_EQ(heard, 1);
}
