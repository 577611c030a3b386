/*
 * Checks two small runtime services: random numbers that repeat for a seed, and a device clock
 * whose source can be swapped.
 */
#include <gtest/gtest.h>

#include <set>

#include "basics/names.h"
#include "runtime/random.h"
#include "runtime/time/clock.h"

using namespace runtime;

TEST(Random, RepeatsWithItsSeedAndStaysInRange) {
    auto draw = [] {
        Random::seed(7);
        std::vector<int> all;
        for (int i = 0; i < 200; ++i) all.push_back(Random::range(-2, 3));
        return all;
    };
    auto first = draw();
    EXPECT_EQ(first, draw());
    // Whole-number ranges leave out their upper end, so 3 must not appear among the 200 draws.
    EXPECT_EQ(std::set<int>(first.begin(), first.end()), (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(Random::range(4, 4), 4);
    EXPECT_EQ(Random::range(INT32_MIN, INT32_MIN + 1), INT32_MIN);
    for (int i = 0; i < 1000; ++i) {
        float f = Random::range(1.0f, 1.5f);
        EXPECT_TRUE(f >= 1.0f && f <= 1.5f);
    }
}

TEST(DeviceClock, CanBeReplaced) {
    EXPECT_GT(DeviceClock::utcNow().year(), 2020);
    DeviceClock::replace([] { return DateTime(2026, 1, 1); },
                         [](DateTime) { return TimeSpan::fromHours(2); });
    EXPECT_EQ(DeviceClock::localNow().toText(), "2026-01-01 02:00:00");
    // Empty functions bring the real clock back; otherwise the fixed date would leak into later
    // tests.
    DeviceClock::replace({});
    EXPECT_NE(DeviceClock::utcNow(), DateTime(2026, 1, 1));
}
