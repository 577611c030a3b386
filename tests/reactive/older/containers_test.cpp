// What the engine's lists and maps promise to those who write and listen.
#include "reactive/older/reindexed.h"
#include "reactive/older/single.h"
#include "reactive/older/trace.h"

namespace {

TEST(EngineSeq, RefusesPositionsOutside) {
    MutableSeq<int> seq;
    seq.add(7);
    Trace trace;
    auto handle = note(trace, seq);
    // With one element, 0 and 1 are places to insert at, while removing and updating need an
    // element and so refuse 1 already. None of the refused calls may leave an event in the trace.
    EXPECT_THROW(seq.insert(2, 1), IndexOutOfRangeException);
    EXPECT_THROW(seq.removeAt(1), IndexOutOfRangeException);
    EXPECT_THROW(seq.update(-1, 1), IndexOutOfRangeException);
    EXPECT_THROW(seq.remove(8), IndexOutOfRangeException);
    EXPECT_EQ(seq.size(), 1);
    seq.insert(1, 7);
    seq.remove(7);  // the first one
    // Writing an equal value is still told as an update, "0 7>7".
    seq.update(0, 7);
    EXPECT_EQ(trace, (Trace{"+1 7", "-0 7", "0 7>7"}));
}

TEST(EngineSeq, EndsWalksByAChange) {
    MutableSeq<int> seq;
    MutableMap<int, int> map;
    for (int i : {1, 2}) seq.add(i), map.add(i, i);
    // For a list, even an update that writes the same value ends the walk. A map ends its walk
    // when an entry goes, but stands updates, as the loop further down shows.
    EXPECT_THROW(for (int i : seq) seq.update(0, i), InvalidOperationException);
    EXPECT_THROW(for (auto [key, value] : map) map.remove(key), InvalidOperationException);
    for (auto [key, value] : map) map.update(key, value + 1);  // no entry comes or goes
    EXPECT_EQ(map.get(2), 3);
}

TEST(EngineMap, TellsListsFirstAndItselfLast) {
    MutableMap<std::string, int> map;
    Trace trace;
    // Registered before the two lists exist, yet told after them: the order of the tellers does
    // not follow the order of registering.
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
    // Asking again gives the same list object, not another copy.
    EXPECT_EQ(map.values(), values);
}

TEST(EngineMap, RefusesWrongKeys) {
    // The key is the last digit, so 21 collides with 11 under key 1, and 12 has the unused key 2.
    // The refused calls tell nothing; upsert then replaces in the first case and adds in the
    // second.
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
    // Key "a" is added, updated with an equal value and removed by clear(), which makes three. The
    // other counter also hears "b" come and go, which makes five.
    EXPECT_EQ(one, 3);
    EXPECT_EQ(any, 5);
    follow.unregister();
    watch = {};
    map.add("a", 1);
    EXPECT_EQ(one + any, 8);
    // With no callback given there is nothing to register, and the result is an empty
    // registration.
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
    // Registered after the failing listeners, so their events show that a failure does not cut the
    // round short.
    auto good = note(trace, map, "map "), goodView = note(trace, *byValue, "view ");

    // The view moves its entry, which is two changes.
    EXPECT_EQ(failuresOf([&] { map.update(1, 20); }), 4u);
    // One failure comes from the list of values, one from the map and two from the view, which
    // drops key 10 and adds key 20.
    EXPECT_EQ(logs.count("a listener failed"), 4);
    EXPECT_EQ(trace, (Trace{"view -10 10", "view +20 20", "map 1 10>20"}));
    EXPECT_EQ((*values)[0], 20);

    // Each removal is a change of its own, so clearing ends with the first that fails.
    badValues = badView = badMap = {};
    map.add(2, 30);
    badMap = ChangeEventsExtension::onAnyChange(map, fail);
    EXPECT_EQ(failuresOf([&] { map.clear(); }), 1u);
    // Key 1 is gone although its listener failed; key 2 stays because the clearing stopped there.
    EXPECT_EQ(map.keys(), std::vector{2});
}

TEST(EngineSingle, HoldsOneValueOrNone) {
    MutableSingleSeq<double> single;
    Trace trace;
    auto handle = note(trace, single);
    EXPECT_THROW(single.content(), Exception);
    EXPECT_FALSE(single.tryGetContent());
    // Clearing an empty single and setting the value it already has are both silent, so the trace
    // holds just three events.
    single.unSet();
    single.setContent(3);
    single.setContent(3);
    single.setContent(4);
    EXPECT_EQ(single[5], 4);
    int walked = 0;
    // Unlike a list, it can be emptied during a walk. The loop variable is a copy and still reads
    // 4, and the walk ends after one round.
    for (double value : single) {
        single.unSet();
        EXPECT_EQ(value, 4);
        ++walked;
    }
    EXPECT_EQ(walked, 1);
    EXPECT_TRUE(single.empty());
    EXPECT_EQ(trace, (Trace{"+0 3", "0 3>4", "-0 4"}));
}

}
