/*
 * Follows bonuses that run out: first a single status fed by several sources, then the saved data
 * that holds such statuses together with subscription records, and at last the static bridge that
 * game code calls. A status keeps a computed value that changes when a source is set or a
 * recalculation is asked for, not by time passing. The bridge reads the clock and the storage
 * through replaceable providers, which its test sets and puts back.
 */
#include "data/rewards/extrarewardstatus.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "core/datetimeutil.h"
#include "runtime/time/clock.h"

namespace Tavik {

using Bridge = GrExtraPlayerRewardStatusBridge;

TEST(TimedStatus, CombinesWhatHasNotRunOut) {
    TimedStatus<std::int32_t> status;
    struct Step {
        const char* source;  // none: only recalculates
        int value, duration, now;
        bool isStackable;
        int sum;
    };
    // One status runs through all steps, so their order matters. A stackable repeat of a source
    // replaces the value but adds its duration to the old end: "a" falls from 5 to 3 and lasts
    // until 11,000 plus 10,000. Without stacking the end is counted from now, 12,000 plus 10,000.
    // The end itself still counts, so b drops out at 11,001. The refused source at 90,000 does not
    // even recalculate, or the sum would be 0 instead of 12.
    const Step steps[] = {
        {"a", 5, 10'000, 1'000, true, 5},    // until 11,000
        {"b", 2, 10'000, 1'000, true, 7},    // until 11,000
        {"a", 3, 10'000, 2'000, true, 5},    // until 21,000
        {nullptr, 0, 0, 11'000, true, 5},    // b still counts
        {nullptr, 0, 0, 11'001, true, 3},    //
        {"a", 4, 10'000, 12'000, false, 4},  // until 22,000
        {"c", 1, 0, 12'000, true, 5},        // this moment only
        {"c", 8, 100, 12'050, true, 12},     // until 12,100
        {"  ", 9, 100, 90'000, true, 12},    // refused
        {nullptr, 0, 0, 22'001, true, 0},
    };
    runtime::LogCapture log;
    for (auto& [source, value, duration, now, isStackable, sum] : steps) {
        source ? status.setSource(source, value, duration, now, isStackable) : status.recalculate(now);
        EXPECT_EQ(status.currentValue(), sum) << now;
    }
    EXPECT_EQ(log.count("Extra Reward Status SourceId is null or whitespace"), 1);

    // For bool, one true source is enough. At 15 both true sources have ended, at 10 and at 5, and
    // the remaining "no" gives false.
    TimedStatus<bool> either;
    either.setSource("yes", true, 10, 0, true);
    either.setSource("no", false, 20, 0, true);
    either.setSource("also", true, 5, 0, true);
    EXPECT_TRUE(either.currentValue());
    either.recalculate(15);
    EXPECT_FALSE(either.currentValue());
}

TEST(SubscriptionData, IsSavedWithItsSources) {
    SubscriptionData data;
    auto saved = [&] { return runtime::parseJson(SerializationWriter::textOf(data), "save"); };
    auto json = saved();
    // A status without sources is written as null, not as an empty list.
    EXPECT_EQ(json["adsFreeStatus"].dump(), R"({"_sources":null})");
    data.extraPatrolEarningScaler.setSource("card", Decimal(1, 1), 500, 0, true);
    data.setSubscriptionRecord({"card", 5'000, false});
    // A record with the same id takes the place of the earlier one, which is why the end at 6,000
    // counts below and one record is removed, not two.
    data.setSubscriptionRecord({"card", 6'000, false});
    json = saved();

    runtime::LogCapture log;
    SubscriptionData loaded{SerializationInfo(json)};
    EXPECT_EQ(log.count(), 0);
    // The computed value is not part of the save. After loading it is zero until a recalculation,
    // here at 500, the last moment at which the source counts.
    EXPECT_EQ(loaded.extraPatrolEarningScaler.currentValue(), Decimal());
    loaded.recalculateExtraRewardStatus(500);
    EXPECT_EQ(loaded.extraPatrolEarningScaler.currentValue(), Decimal(1, 1));

    // Unlike a status source, a record has already ended at its end time: 5,999 is the last moment
    // to claim, and at 6,000 it can be removed. A second attempt finds nothing and returns false.
    EXPECT_TRUE(loaded.isAnySubscriptionClaimable(5'999));
    EXPECT_FALSE(loaded.isAnySubscriptionClaimable(6'000));
    List<SubscriptionRecord> removed;
    EXPECT_FALSE(loaded.removeExpiredSubscriptionRecord(5'999, removed, 1'000));
    EXPECT_TRUE(loaded.removeExpiredSubscriptionRecord(6'000, removed, 1'000));
    EXPECT_FALSE(loaded.removeExpiredSubscriptionRecord(6'001, removed, 6'000));
    EXPECT_EQ(removed.size(), 1u);
}

TEST(ExtraRewardStatus, GrowsWithEachReward) {
    auto now = DateTime(2026, 12, 24);
    // The clock holds a reference to the local variable, so assigning to it later moves the time
    // for the bridge too.
    runtime::DeviceClock::replace([&] { return now; });
    // Runs on leaving the test, even by an exception, and before the time variable is destroyed,
    // so no clock is left that refers to it.
    ScopeGuard restore([] {
        runtime::DeviceClock::replace({});
        Bridge::setStorageProvider([] { return nullptr; });
    });
    runtime::LogCapture log;
    // Without storage the bonus is logged and dropped, and reading gives 0. It is not kept for
    // later, so the same call is repeated once the save exists.
    Bridge::setExtraMaxEnergyStatus("card", 20, 7);
    EXPECT_TRUE(log.has("No save is open for the bonus of card"));
    EXPECT_EQ(Bridge::getExtraMaxStaminaStatus().currentValue(), 0) << "there is no save yet";

    auto data = makePtr<SubscriptionData>();
    Bridge::setStorageProvider([&] { return data; });
    Bridge::setExtraMaxEnergyStatus("card", 20, 7);
    Bridge::setExtraQuickPatrolCountStatus("card", 2, 1);
    Bridge::setExtraQuickPatrolCountStatus("gift", 3, 1);
    Bridge::setExtraPatrolEarningStatus("card", Decimal(1, 1), 1);
    // Two grants of 7 days from the same source add up to 14 days, which the checks after the time
    // jump rely on.
    for (int i = 0; i < 2; ++i) Bridge::setAdsFreeStatus("card", true, 7);
    EXPECT_EQ(Bridge::getExtraMaxStaminaStatus().currentValue(), 20);
    EXPECT_EQ(Bridge::getExtraQuickPatrolCountStatus().currentValue(), 5);
    EXPECT_EQ(Bridge::getExtraPatrolEarningStatus().currentValue(), Decimal(1, 1));

    now = now + TimeSpan::fromDays(14);
    EXPECT_EQ(Bridge::getExtraMaxStaminaStatus().currentValue(), 20) << "until the next recalculation";
    Bridge::recalculateAllStatus(DateTimeUtil::now());
    EXPECT_EQ(Bridge::getExtraMaxStaminaStatus().currentValue(), 0);
    EXPECT_TRUE(Bridge::getAdsFreeStatus().currentValue());
    // Exactly 14 days later the doubled grant still counts; one unit more ends it.
    Bridge::recalculateAllStatus(DateTimeUtil::now() + 1);
    EXPECT_FALSE(Bridge::getAdsFreeStatus().currentValue());
}

}
