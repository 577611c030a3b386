/*
 * Pins down what VoSeq and VoMap tell their listeners: which event, with which values and in which
 * order, and that a rejected call tells nothing. Hearer registers for the four events of a
 * container and writes each as a line of text; take() hands over the lines and empties the list,
 * so the next comparison starts afresh. The map tests also follow pairs(), a list of the map's
 * entries that has to be up to date before the map's own listeners hear of a change, even when
 * those write again or are ended.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "reactive/observable/map.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

// Writes down what a container tells, in one line each.
template <class K, class V> struct Hearer {
    std::vector<std::string> heard;
    RegistrationGroup handles;

    explicit Hearer(IObservableEventHandler<K, V>& source) {
        handles += source.onAdded()->register_(
            [this](const K& key, const V& value) { note("added {0} {1}", key, value); });
        handles += source.onRemoved()->register_(
            [this](const K& key, const V& value) { note("removed {0} {1}", key, value); });
        handles += source.onUpdated()->register_([this](const K& key, const V& value, const V& old) {
            note("updated {0} {1} {2}", key, value, old);
        });
        handles += source.onCleared()->register_([this] { note("cleared"); });
    }
    void note(const char* pattern, const auto&... values) { heard.push_back(formatText(pattern, values...)); }
    std::vector<std::string> take() { return std::exchange(heard, {}); }
};
template <class K, class V> Hearer(VoMap<K, V>&) -> Hearer<K, V>;
// A list tells its changes by index, so the key type is int.
template <class T> Hearer(VoSeq<T>&) -> Hearer<int, T>;

}

TEST(VoSeq, TellsEachChange) {
    VoSeq<std::string> seq(List<std::string>{"a", "b"});
    Hearer listener(seq);
    seq.add("a");
    seq.insert(3, "d");
    // Takes the first match in a, b, a, d and returns its index. The set() after it tells an
    // update although b replaces b.
    EXPECT_EQ(seq.remove("a"), 0);
    seq.set(0, "b");
    seq.add(seq[2]);  // from its own storage
    seq.removeAt(1);
    EXPECT_THAT(listener.take(), ElementsAre("added 2 a", "added 3 d", "removed 0 a", "updated 0 b b",
                                             "added 3 d", "removed 1 a"));
    EXPECT_THAT(seq, ElementsAre("b", "d", "d"));

    int made = 0;
    // Three items are there, so two are made. The count of 1 below is already reached: nothing is
    // made or removed.
    seq.ensureSeqCount(5, [&] { return std::to_string(++made); });
    seq.ensureSeqCount(1, [&] { return std::to_string(++made); });
    seq.clear();
    // Clearing an empty list tells nothing, unlike an empty map, which tells cleared again.
    seq.clear();
    EXPECT_THAT(listener.take(), ElementsAre("added 3 1", "added 4 2", "cleared"));
}

TEST(VoSeq, FailsBeforeAnythingChanges) {
    VoSeq<int> seq(List<int>{1, 2});
    Hearer listener(seq);
    EXPECT_THROW(seq.remove(3), IndexOutOfRangeException);
    EXPECT_THROW(seq.removeAt(2), IndexOutOfRangeException);
    EXPECT_THROW(seq.insert(3, 0), IndexOutOfRangeException);
    EXPECT_THROW(seq.insert(-1, 0), IndexOutOfRangeException);
    EXPECT_THROW(seq.set(-1, 0), IndexOutOfRangeException);
    EXPECT_THROW(seq[2], IndexOutOfRangeException);
    EXPECT_THROW(VoSeq<int>(-1), ArgumentOutOfRangeException);
    // set() takes effect and is the one event heard; the loop then fails on its next step because
    // the list has changed under it.
    EXPECT_THROW(for (int item : seq) seq.set(0, item), InvalidOperationException);
    EXPECT_EQ(listener.heard.size(), 1u);
}

TEST(VoMap, TellsEachChange) {
    VoMap<std::string, int> map;
    Hearer listener(map);
    map.add("a", 1);
    // Ignored, as the key is there: the upsert that follows still tells 1 as the old value.
    map.add("a", 2);
    map.upsert("a", 1);
    map.upsert("b", 2);
    map.update("b", 3);
    // Tells an update with the stored 3 and the given old value 2, and changes nothing.
    map.setDirty("b", 2);
    EXPECT_THAT(listener.take(),
                ElementsAre("added a 1", "updated a 1 1", "added b 2", "updated b 3 2", "updated b 3 2"));

    EXPECT_THROW(map.remove("c"), KeyNotFoundException);
    EXPECT_THROW(map.update("c", 0), KeyNotFoundException);
    EXPECT_THROW(map.setDirty("c", 0), KeyNotFoundException);
    EXPECT_THROW(map.get("c"), KeyNotFoundException);
    EXPECT_EQ(map.find("c"), nullptr);
    map.clear();
    map.clear();
    EXPECT_THAT(listener.take(), ElementsAre("removed a 1", "removed b 3", "cleared", "cleared"));

    map.unregister();
    map.add("a", 1);
    EXPECT_TRUE(listener.heard.empty());
}

TEST(VoMap, PairsHearFirst) {
    VoMap<std::string, int> map;
    map.add("a", 1);
    Hearer listener(map);
    // Asked for after listener has registered, and still told before it. A missing side shows as a
    // default pair, (, 0).
    auto pairs = map.pairs();
    EXPECT_EQ(pairs, map.pairs());
    auto handle = ObservableEventHandlerExtension::onAnyChange(
        *pairs, [&](int index, const Pair<std::string, int>& now, const Pair<std::string, int>& old) {
            listener.note("pair {0} {1} {2}", index, now, old);
        });
    map.add("b", 2);
    map.update("b", 3);
    // Brings no line for the pair, whose contents are still (b, 3).
    map.setDirty("b", 4);
    map.remove("a");
    EXPECT_THAT(listener.take(),
                ElementsAre("pair 1 (b, 2) (, 0)", "added b 2", "pair 1 (b, 3) (b, 2)", "updated b 3 2",
                            "updated b 3 4", "pair 0 (, 0) (a, 1)", "removed a 1"));
    EXPECT_THAT(*pairs, ElementsAre(Pair<std::string, int>{"b", 3}));
}

// A listener that writes again, or adds while the map is being emptied, leaves nothing behind.
TEST(VoMap, ListenersMayWrite) {
    VoMap<int, int> map;
    auto pairs = map.pairs();
    RegistrationGroup handles;
    int removed = 0;
    handles += map.onRemoved()->register_([&](int key, int) {
        if (++removed < 3) map.add(key + 10, 0);
    });
    handles += map.onAdded()->register_([&](int key, int) {
        if (key < 3) map.upsert(key + 1, 0);
    });
    map.add(1, 0);
    EXPECT_THAT(map.keys(), ElementsAre(1, 2, 3));
    EXPECT_EQ(pairs->size(), 3);
    // The first two removals each add a key, and clear() removes those as well: 3 + 2 makes 5.
    map.clear();
    EXPECT_EQ(removed, 5);
    EXPECT_TRUE(map.empty() && pairs->empty());

    // Puts back each key that goes, so a clear() that went on until the map was empty would never
    // end.
    handles += map.onRemoved()->register_([&](int key, int) { map.add(key, 0); });
    map.add(5, 0);
    map.clear();  // comes to an end all the same
    EXPECT_THAT(map.keys(), ElementsAre(5));
}

// A map that goes back to its pool takes no listener along, but its pairs stay right.
TEST(VoMap, UnregisterKeepsThePairs) {
    VoMap<int, int> map;
    auto pairs = map.pairs();
    int heard = 0;
    auto onMap = map.onAdded()->register_([&](int, int) { ++heard; });
    auto onPairs = pairs->onAdded()->register_([&](int, const Pair<int, int>&) { heard += 10; });
    map.unregister();
    map.add(1, 1);
    EXPECT_EQ(heard, 10);
    EXPECT_EQ(pairs->size(), 1);

    pairs = {};
    auto early = map.registerView([&](auto&) { map.unregister(); });
    pairs = map.pairs();
    map.add(2, 2);  // they have yet to hear of it when all listeners are ended
    // Entries 1 and 2 must both be there: ending the listeners in the middle of an add may not
    // cost the pairs that entry.
    EXPECT_EQ(pairs->size(), 2);
}
