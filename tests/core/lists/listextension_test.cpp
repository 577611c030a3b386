/*
 * Checks the list helpers for searching, removing, converting, growing, shuffling and drawing on
 * short literal lists. The plain helpers are compared with results worked out by hand. The random
 * ones are held to properties true of whatever order comes out, or to a share within a tolerance
 * after a fixed seed.
 */
#include "core/lists/listextension.h"

#include <gtest/gtest.h>

#include <set>

using namespace Tavik;
using namespace ZephEngine;
namespace Lists = ZephEngine::ListExtension;

static bool isEven(int i) { return i % 2 == 0; }

TEST(ListExtension, Finds) {
    List<int> items{4, 7, 9, 7};
    EXPECT_EQ(Lists::firstIndexOf(items, [](int i) { return i == 7; }), 1);
    EXPECT_EQ(Lists::indexOf(items, 8), -1);
    EXPECT_EQ(Lists::indexOf(List<std::string>{"a", "Bow"}, "bow", runtime::equalsIgnoringCase), 1);
    EXPECT_TRUE(Lists::contains(items, 9) && Lists::any(items, isEven));
    // No match gives the default of the element type, which for int can't be told from a 0 that
    // was found.
    EXPECT_EQ(Lists::firstOrDefault(items, [](int i) { return i > 50; }), 0);
}

TEST(ListExtension, WalksSeeWhatACallbackAppends) {
    List<std::string> items{"first"}, seen;
    Lists::forLoop(items, [&](const std::string& item) {
        // The size is read anew at each step: the first two visits append, the third finds three
        // items and stops. The push comes before item is used, so item must survive the list
        // moving its elements.
        if (items.size() < 3) items.push_back("later");
        seen.push_back(item);
    });
    EXPECT_EQ(seen, (List<std::string>{"first", "later", "later"}));
}

TEST(ListExtension, RemovesFromTheEnd) {
    List<int> items{1, 2, 3, 4}, asked;
    // Going from the back, a removal shifts only items that were already asked about, so none is
    // skipped.
    EXPECT_EQ(Lists::removeWhere(items, [&](int i) { return asked.push_back(i), isEven(i); }), 2);
    EXPECT_EQ(items, (List<int>{1, 3}));
    EXPECT_EQ(asked, (List<int>{4, 3, 2, 1}));
    EXPECT_EQ(Lists::removeLast(items), 3);
    EXPECT_EQ(Lists::random(items), 1);
    items.clear();
    EXPECT_THROW(Lists::removeLast(items), IndexOutOfRangeException);
    EXPECT_THROW(Lists::random(items), IndexOutOfRangeException);
}

TEST(ListExtension, Converts) {
    List<int> items{1, 2, 3, 4};
    auto tenfold = [](int i) { return i * 10; };
    EXPECT_EQ(Lists::map(items, tenfold), (List<int>{10, 20, 30, 40}));
    // The filter sees the source value, not the converted one. Filtering afterwards would keep
    // four items, since 10, 20, 30 and 40 are even.
    EXPECT_EQ(EnumerableExtension::toListWhere(items, isEven, tenfold), (List<int>{20, 40}));
    EXPECT_EQ(Lists::toDictionary(items, tenfold).get(30), 3);
    // isEven as the key selector yields just true and false, so item 3 repeats the key of item 1.
    EXPECT_THROW(Lists::toDictionary(items, isEven), ArgumentException);

    OrderedMap<std::string, int> prices;
    prices.add("bow", 5);
    prices.add("axe", 3);
    auto text = [](auto entry) { return formatText("{0}={1}", entry.key, entry.value); };
    // Entries come in the order they were added, not sorted; the index of "AXE" below rests on
    // this too.
    EXPECT_EQ(Lists::toList(prices, text), (List<std::string>{"bow=5", "axe=3"}));
    auto name = [](auto entry) { return entry.key; };
    EXPECT_EQ(EnumerableExtension::indexOf(prices, "AXE", name, runtime::equalsIgnoringCase), 1);
}

TEST(EnumerableExtension, LargestOfNegativeValuesIsNotTheDefault) {
    auto itself = [](int i) { return i; };
    // A maximum that started from 0 instead of the first element would answer 0 here.
    EXPECT_EQ(EnumerableExtension::maxOrDefault(List<int>{-3, -1}, itself), -1);
    EXPECT_EQ(EnumerableExtension::maxOrDefault(List<int>{}, itself), 0);
    EXPECT_EQ(EnumerableExtension::firstIndexOf(List<int>{3, 8, 10}, isEven), 1);
}

TEST(ListExtensions, Grow) {
    List<std::string> team{"a", "b"};
    // Index 4 needs five items, so 2 and 3 are filled with defaults before the last is set.
    ListExtensions::ensureSizeAndSet(team, 4, "x");
    EXPECT_EQ(team, (List<std::string>{"a", "b", "", "", "x"}));
    int made = 0;
    // The factory runs once per missing item: indexes 5 and 6 get "0" and "1". The smaller size
    // that follows removes nothing.
    ListExtensions::ensureSize(team, 7, [&] { return toText(made++); });
    ListExtensions::ensureSize(team, 3);
    EXPECT_EQ(team.size(), 7u);
    EXPECT_EQ(team[6], "1");
    EXPECT_THROW(ListExtensions::ensureSizeAndSet(team, -1, "x"), IndexOutOfRangeException);
    int index;
    EXPECT_FALSE(ListExtensions::tryIndexOf(team, "none", index));
    EXPECT_EQ(index, -1);
    // The result holds positions, not values: 2 and 4 stand at 1 and 3.
    EXPECT_EQ(ListExtensions::selectIndex(List<int>{1, 2, 3, 4}, isEven), (List<int>{1, 3}));
}

TEST(ListExtensions, ShuffleLeavesNothingInPlace) {
    for (int round = 0; round < 200; ++round) {
        List<int> items{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
        ListExtensions::shuffleByDeconstruction(items, 2, 3);
        // Start 2 and count 3 cover indexes 2 to 4. Those must have moved, the rest must not.
        for (int i = 0; i < 10; ++i) EXPECT_EQ(items[i] == i, i < 2 || i > 4);
        // The count is cut at the end of the list, leaving indexes 8 and 9. Since neither may stay
        // in place, a swap is the one possible result.
        ListExtensions::shuffleByDeconstruction(items, 8, 10);
        EXPECT_EQ(items[8], 9);
        EXPECT_EQ(items[9], 8);
        ListExtensions::shuffleByDeconstruction(items);
        EXPECT_EQ(std::set<int>(items.begin(), items.end()).size(), 10u);
    }
}

TEST(ListExtensions, WeightedDraw) {
    runtime::Random::seed(3);
    auto weight = [](int i) { return float(i); };
    int drawn[5] = {};
    for (int i = 0; i < 4000; ++i) ++drawn[ListExtensions::weightedRandom(List<int>{1, 0, 3}, weight)];
    EXPECT_EQ(drawn[0], 0);
    // The weights 1, 0 and 3 add up to 4, so 3 is expected in three quarters of 4000 draws. The
    // tolerance is over five standard deviations.
    EXPECT_NEAR(drawn[3], 3000, 150);
    EXPECT_EQ(ListExtensions::weightedRandom(List<int>{}, weight), 0);
    // With a total weight of zero nothing is drawn, and the answer is the default 0, which isn't
    // in the list.
    EXPECT_EQ(ListExtensions::weightedRandom(List<int>{5, 6}, [](int) { return 0.0f; }), 0);
    // A weight so small that the draw can only be the whole total.
    auto tiny = [](int i) { return i == 7 ? 1e-45f : 0; };
    for (int i = 0; i < 20; ++i) EXPECT_EQ(ListExtensions::weightedRandom(List<int>{5, 7, 6}, tiny), 7);
}
