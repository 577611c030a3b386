// What is special about single views; how all of them follow their source is in seqviews_test.cpp and
// mapviews_test.cpp.
#include "reactive/older/aggregated.h"
#include "reactive/older/casted.h"
#include "reactive/older/filtered.h"
#include "reactive/older/reindexed.h"
#include "reactive/older/sorted.h"
#include "reactive/older/trace.h"

namespace {

TEST(EngineViews, KeepTheFirstOfTwoEqualKeys) {
    LogCapture logs;
    MutableMap<int, int> map;
    map.add(1, 10);
    // Dividing makes 10 the entry with key 1, and 11 would get key 1 too, since 11 / 10 is 1.
    auto byTens = ReIndexedMapExtension::reIndexBy(map, [](int value) { return value / 10; });
    // The clash fails in the view's listener, after the source has taken the entry: the map ends
    // with two entries while the view still gives 10 for key 1.
    EXPECT_EQ(failuresOf([&] { map.add(2, 11); }), 1u);
    EXPECT_TRUE(logs.has("An item with the same key has already been added. Key: 1"));
    EXPECT_EQ(map.size(), 2);
    EXPECT_EQ(byTens->get(1), 10);
    // Here both entries exist before the view does, so the clash comes up while it is built and
    // reaches the caller as an exception.
    EXPECT_THROW(ReIndexedMapExtension::reIndexBy(map, [](int value) { return value / 10; }),
                 ArgumentException);
}

TEST(EngineViews, SortWithEqualKeys) {
    LogCapture logs;
    struct Day {
        int order;
        int id;
    };
    MutableSeq<Ptr<Day>> days;
    auto first = makePtr<Day>(1, 1), twin = makePtr<Day>(1, 1), changing = makePtr<Day>(2, 1);
    days.add(first);
    auto sorted = SortedSeqExtension::sortBy(
        days, [](auto& day) { return day->order; }, [](auto& day) { return day->id; });
    days.add(twin);  // takes the other's place
    EXPECT_EQ(sorted->size(), 1);
    EXPECT_EQ((*sorted)[0], twin);
    // The view holds twin in the place of first, so this removal finds nothing to take out: it is
    // logged and twin stays.
    days.remove(first);
    EXPECT_TRUE(logs.has("SortedSeq: attempt to remove a removed value"));
    days.add(changing);
    // The element was filed under order 2, but its removal looks for order 3. It is not found and
    // stays in the view, which therefore ends with twin and changing.
    changing->order = 3;
    days.remove(changing);
    EXPECT_TRUE(
        logs.has("SortedSeq: attempt to remove a non-existing sort key. Please make sure the sort key is "
                 "immutable"));
    EXPECT_EQ(sorted->size(), 2);
}

TEST(EngineViews, CastElementsWhenTheyAreRead) {
    struct Item {
        virtual ~Item() = default;
        std::string toText() const { return "item"; }
    };
    struct Coin : Item {};
    LogCapture logs;
    MutableMap<int, Ptr<Item>> items;
    items.add(1, makePtr<Coin>());
    items.add(2, {});
    auto coins = CastedMapExtension::castToCovariant<Coin>(items);
    EXPECT_EQ(Ptr<Item>(coins->get(1)), items.get(1));
    EXPECT_EQ(coins->get(2), nullptr);

    // A plain Item is no Coin, yet adding it does no harm: size and contains need no cast, and
    // only reading the element throws.
    items.add(3, makePtr<Item>());  // nobody listens to the coins
    EXPECT_EQ(coins->size(), 3);
    EXPECT_TRUE(coins->contains(3));
    EXPECT_THROW(coins->find(3), InvalidCastException);

    Trace trace;
    auto handle = note(trace, *coins);
    // With a listener present the update has to hand over the old value too, and that is still the
    // plain Item. The cast fails, so the trace lacks the update; the removal that follows concerns
    // a Coin and is heard.
    EXPECT_EQ(failuresOf([&] { items.update(3, makePtr<Coin>()); }), 1u);
    items.remove(3);
    EXPECT_EQ(trace, Trace{"-3 item"});
}

TEST(EngineSingle, SumsUpAndTellsOfDifferencesOnly) {
    MutableSeq<double> numbers;
    auto sum = AggregatedSeqExtension::aggregate(numbers, std::plus<>(), std::minus<>());
    EXPECT_EQ(sum->content(), 0);
    Trace trace;
    auto handle = note(trace, *sum);
    // Adding 0 leaves the sum at 0 and is not announced. Then 0 + 6 = 6, replacing 0 by 2 gives 6
    // - 0 + 2 = 8, and removing the 6 gives 2.
    numbers.add(0);
    numbers.add(6);
    numbers.update(0, 2);
    numbers.removeAt(1);
    EXPECT_EQ(trace, (Trace{"0 0>6", "0 6>8", "0 8>2"}));
}

// A listener may drop the last hold on the view that calls it.
TEST(EngineViews, MayEndInTheirOwnEvent) {
    MutableSeq<int> numbers;
    auto all = FilteredSeqExtension::filterBy(numbers, [](int) { return true; });
    std::weak_ptr<void> gone = all;
    Registration handle;
    handle = all->onAdded()->register_([&](int, int) { handle = {}; });
    all = {};
    // The registration alone keeps the view alive now, until the listener empties it.
    EXPECT_FALSE(gone.expired());
    numbers.add(1);
    EXPECT_TRUE(gone.expired());
    numbers.add(2);
}

}
