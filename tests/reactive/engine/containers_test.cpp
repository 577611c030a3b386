// What the engine's lists and maps promise to those who write and listen.
#include <gtest/gtest.h>

#include "reactive/engine/aggregated.h"
#include "reactive/engine/casted.h"
#include "reactive/engine/filtered.h"
#include "reactive/engine/reindexed.h"
#include "reactive/engine/sorted.h"

using namespace ZephEngine;
using namespace ZephEngine::observable;
using runtime::LogCapture;

namespace {

using Trace = std::vector<std::string>;

// Notes each event of a container as "+key value", "-key value" or "key old>new".
template <class K, class V>
Registration note(Trace& trace, ChangeEvents<K, V>& source, const std::string& name = {}) {
    return ChangeEventsExtension::register_(
        source, [&trace, name](auto& k, auto& v) { trace.push_back(name + formatText("+{0} {1}", k, v)); },
        [&trace, name](auto& k, auto& v) { trace.push_back(name + formatText("-{0} {1}", k, v)); },
        [&trace, name](auto& k, auto& v, auto& old) {
            trace.push_back(name + formatText("{0} {1}>{2}", k, old, v));
        });
}

const auto fail = [] { throw Exception("a listener failed"); };

std::size_t failuresOf(auto write) {
    try {
        write();
    } catch (const EventFireException& e) {
        return e.exceptions.size();
    }
    return 0;
}

TEST(EngineSeq, RefusesPositionsOutside) {
    MutableSeq<int> seq;
    seq.add(7);
    Trace trace;
    auto handle = note(trace, seq);
    EXPECT_THROW(seq.insert(2, 1), IndexOutOfRangeException);
    EXPECT_THROW(seq.removeAt(1), IndexOutOfRangeException);
    EXPECT_THROW(seq.update(-1, 1), IndexOutOfRangeException);
    EXPECT_THROW(seq.remove(8), IndexOutOfRangeException);
    EXPECT_EQ(seq.size(), 1);
    seq.insert(1, 7);
    seq.remove(7);  // the first one
    seq.update(0, 7);
    EXPECT_EQ(trace, (Trace{"+1 7", "-0 7", "0 7>7"}));
}

TEST(EngineSeq, EndsWalksByAChange) {
    MutableSeq<int> seq;
    MutableMap<int, int> map;
    for (int i : {1, 2}) seq.add(i), map.add(i, i);
    EXPECT_THROW(for (int i : seq) seq.update(0, i), InvalidOperationException);
    EXPECT_THROW(for (auto [key, value] : map) map.remove(key), InvalidOperationException);
    for (auto [key, value] : map) map.update(key, value + 1);  // no entry comes or goes
    EXPECT_EQ(map.get(2), 3);
}

TEST(EngineMap, TellsListsFirstAndItselfLast) {
    MutableMap<std::string, int> map;
    Trace trace;
    auto own = note(trace, map, "map ");
    auto values = map.values();
    auto pairs = map.pairs();
    auto first = note(trace, *values, "values "), second = note(trace, *pairs, "pairs ");
    map.add("a", 1);
    map.upsert("a", 2);
    map.clear();
    EXPECT_EQ(trace, (Trace{"values +0 1", "pairs +0 (a, 1)", "map +a 1",          //
                            "values 0 1>2", "pairs 0 (a, 1)>(a, 2)", "map a 1>2",  //
                            "values -0 2", "pairs -0 (a, 2)", "map -a 2"}));
    EXPECT_EQ(map.values(), values);
}

TEST(EngineMap, RefusesWrongKeys) {
    KeyedSet<int, int> set([](int value) { return value % 10; });
    set.add(11);
    Trace trace;
    auto handle = note(trace, set);
    EXPECT_THROW(set.add(21), ArgumentException);
    EXPECT_THROW(set.update(12), KeyNotFoundException);
    EXPECT_THROW(set.get(2), KeyNotFoundException);
    EXPECT_FALSE(set.find(2));
    EXPECT_TRUE(trace.empty());
    set.upsert(21);
    set.upsert(12);
    EXPECT_EQ(trace, (Trace{"1 11>21", "+2 12"}));
}

TEST(EngineEvents, WatchOneKeyOrAll) {
    MutableMap<std::string, int> map;
    int one = 0, any = 0;
    auto watch = ChangeEventsExtension::monitor(map, "a", [&] { ++one; });
    auto follow = ChangeEventsExtension::onAnyChange(map, [&] { ++any; });
    map.add("a", 1);
    map.add("b", 1);
    map.update("a", 1);
    map.clear();
    EXPECT_EQ(one, 3);
    EXPECT_EQ(any, 5);
    follow.unregister();
    watch = {};
    map.add("a", 1);
    EXPECT_EQ(one + any, 8);
    EXPECT_FALSE(ChangeEventsExtension::register_(map, {}, {}, {}));
}

// Every step of a change is done, whoever fails; the writer then gets one exception with all that was thrown.
TEST(EngineEvents, FinishAChangeThoughListenersFail) {
    LogCapture logs;
    MutableMap<int, int> map;
    map.add(1, 10);
    auto values = map.values();
    auto byValue = ReIndexedMapExtension::reIndexBy(map, [](int value) { return value; });
    Trace trace;
    auto badValues = ChangeEventsExtension::onAnyChange(*values, fail);
    auto badView = ChangeEventsExtension::onAnyChange(*byValue, fail);
    auto badMap = ChangeEventsExtension::onAnyChange(map, fail);
    auto good = note(trace, map, "map "), goodView = note(trace, *byValue, "view ");

    // The view moves its entry, which is two changes.
    EXPECT_EQ(failuresOf([&] { map.update(1, 20); }), 4u);
    EXPECT_EQ(logs.count("a listener failed"), 4);
    EXPECT_EQ(trace, (Trace{"view -10 10", "view +20 20", "map 1 10>20"}));
    EXPECT_EQ((*values)[0], 20);

    // Each removal is a change of its own, so clearing ends with the first that fails.
    badValues = badView = badMap = {};
    map.add(2, 30);
    badMap = ChangeEventsExtension::onAnyChange(map, fail);
    EXPECT_EQ(failuresOf([&] { map.clear(); }), 1u);
    EXPECT_EQ(map.keys(), std::vector{2});
}

TEST(EngineViews, KeepTheFirstOfTwoEqualKeys) {
    LogCapture logs;
    MutableMap<int, int> map;
    map.add(1, 10);
    auto byTens = ReIndexedMapExtension::reIndexBy(map, [](int value) { return value / 10; });
    EXPECT_EQ(failuresOf([&] { map.add(2, 11); }), 1u);
    EXPECT_TRUE(logs.has("An item with the same key has already been added. Key: 1"));
    EXPECT_EQ(map.size(), 2);
    EXPECT_EQ(byTens->get(1), 10);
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
    days.remove(first);
    EXPECT_TRUE(logs.has("SortedSeq: attempt to remove a removed value"));
    days.add(changing);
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

    items.add(3, makePtr<Item>());  // nobody listens to the coins
    EXPECT_EQ(coins->size(), 3);
    EXPECT_TRUE(coins->contains(3));
    EXPECT_THROW(coins->find(3), InvalidCastException);

    Trace trace;
    auto handle = note(trace, *coins);
    EXPECT_EQ(failuresOf([&] { items.update(3, makePtr<Coin>()); }), 1u);
    items.remove(3);
    EXPECT_EQ(trace, Trace{"-3 item"});
}

TEST(EngineSingle, HoldsOneValueOrNone) {
    MutableSingleSeq<double> single;
    Trace trace;
    auto handle = note(trace, single);
    EXPECT_THROW(single.content(), Exception);
    EXPECT_FALSE(single.tryGetContent());
    single.unSet();
    single.setContent(3);
    single.setContent(3);
    single.setContent(4);
    EXPECT_EQ(single[5], 4);
    int walked = 0;
    for (double value : single) {
        single.unSet();
        EXPECT_EQ(value, 4);
        ++walked;
    }
    EXPECT_EQ(walked, 1);
    EXPECT_TRUE(single.empty());
    EXPECT_EQ(trace, (Trace{"+0 3", "0 3>4", "-0 4"}));
}

TEST(EngineSingle, SumsUpAndTellsOfDifferencesOnly) {
    MutableSeq<double> numbers;
    auto sum = AggregatedSeqExtension::aggregate(numbers, std::plus<>(), std::minus<>());
    EXPECT_EQ(sum->content(), 0);
    Trace trace;
    auto handle = note(trace, *sum);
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
    EXPECT_FALSE(gone.expired());
    numbers.add(1);
    EXPECT_TRUE(gone.expired());
    numbers.add(2);
}

}
