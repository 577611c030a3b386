// In which order a grouping and its groups tell of one change of their source.
#include "reactive/older/grouped.h"

#include <gtest/gtest.h>

using namespace ZephEngine;
using namespace ZephEngine::observable;

namespace {

using Numbers = MutableSeq<int>;
using Trace = std::vector<std::string>;

// Integer division: 11 and 12 belong to group 1, 21 to group 2.
int tens(const int& number) { return number / 10; }

// "+2 []" and "-2 []": the group of the twenties entered or left the map, and what it then held.
// "2: +0 21", "2: -0 21", "2: 0 21>22": what the group itself told.
struct Listener {
    explicit Listener(Numbers& source) : groups(GroupExtension::groupBy(source, tens)) {
        handles += ChangeEventsExtension::register_(
            *groups,
            [this](int key, const auto& group) {
                // The contents are written down at the moment of the event, which shows whether
                // the group was filled before or after it entered or left the map.
                trace.push_back(formatText("+{0} {1}", key, text(*group)));
                // A group that comes back is the same object and still has its listener; a second
                // registration would note its events twice.
                if (!known[key]) listen(key);
            },
            [this](int key, const auto& group) {
                trace.push_back(formatText("-{0} {1}", key, text(*group)));
            },
            [this](int, const auto&, const auto&) { trace.push_back("a grouping tells of no updates"); });
        for (int key : groups->keys()) listen(key);
    }
    // The key need not be in the map: operator[] hands out an empty group, and that same object
    // enters the map once an item arrives.
    void listen(int key) {
        known[key] = true;
        handles += ChangeEventsExtension::register_(
            *(*groups)[key],
            [this, key](int i, int item) { trace.push_back(formatText("{0}: +{1} {2}", key, i, item)); },
            [this, key](int i, int old) { trace.push_back(formatText("{0}: -{1} {2}", key, i, old)); },
            [this, key](int i, int item, int old) {
                trace.push_back(formatText("{0}: {1} {2}>{3}", key, i, old, item));
            });
    }
    static std::string text(const Seq<int>& group) {
        std::string all;
        for (int item : group) all += (all.empty() ? "" : " ") + toText(item);
        return "[" + all + "]";
    }

    Trace trace;
    std::map<int, bool> known;
    Ptr<Group<int, int>> groups;
    RegistrationGroup handles;
};

// An early group is as old as the grouping and hears of a change before it does, a late one afterwards.
struct Row {
    const char* name;
    // These numbers are in the source before the grouping is built, so their groups are early
    // ones. prepare then runs with the listener attached but its events thrown away, and expected
    // describes change alone.
    std::vector<int> before;
    void (*prepare)(Numbers&, Listener&);
    void (*change)(Numbers&);
    Trace expected;
};
void nothing(Numbers&, Listener&) {}

// A wholly new group enters the map already filled, as in "+2 [21]", and its own add is not noted
// because listening starts with that event. Positions count within the group: when 21, 11, 22
// becomes 21, 23, 22, the 23 lands between the other two, hence "2: +1 23".
const Row ROWS[] = {
    {"added to a group", {11}, nothing, [](Numbers& s) { s.insert(0, 12); }, {"1: +0 12"}},
    {"added without a group", {11}, nothing, [](Numbers& s) { s.add(21); }, {"+2 [21]"}},
    {"added to an early empty group",
     {11},
     [](Numbers& s, Listener&) { s.removeAt(0); },
     [](Numbers& s) { s.add(12); },
     {"1: +0 12", "+1 [12]"}},
    {"added to a late empty group",
     {},
     [](Numbers&, Listener& l) { l.listen(1); },
     [](Numbers& s) { s.add(12); },
     {"+1 []", "1: +0 12"}},
    {"added to a late group that was emptied",
     {},
     [](Numbers& s, Listener&) {
         // The group came and went with the listener attached. It is therefore late but known, and
         // on its return it enters empty and then tells of its item once.
         s.add(11);
         s.removeAt(0);
     },
     [](Numbers& s) { s.add(12); },
     {"+1 []", "1: +0 12"}},
    {"removed, others stay", {11, 21, 12}, nothing, [](Numbers& s) { s.remove(12); }, {"1: -1 12"}},
    {"removed the last", {11, 21}, nothing, [](Numbers& s) { s.remove(21); }, {"-2 []", "2: -0 21"}},
    {"removed the last of a late group",
     {},
     [](Numbers& s, Listener&) { s.add(21); },
     [](Numbers& s) { s.remove(21); },
     {"-2 []", "2: -0 21"}},
    {"updated within a group", {21, 11}, nothing, [](Numbers& s) { s.update(1, 12); }, {"1: 0 11>12"}},
    {"moved between early groups",
     {21, 11, 22},
     nothing,
     [](Numbers& s) { s.update(1, 23); },
     {"2: +1 23", "-1 []", "1: -0 11"}},
    {"moved to a new group",
     {11},
     nothing,
     [](Numbers& s) { s.update(0, 21); },
     {"-1 []", "1: -0 11", "+2 [21]"}},
    {"moved from a late group to a new one",
     {},
     [](Numbers& s, Listener&) { s.add(11); },
     [](Numbers& s) { s.update(0, 21); },
     {"+2 [21]", "-1 []", "1: -0 11"}},
    {"moved from an early group to a late empty one",
     {11, 12},
     [](Numbers&, Listener& l) { l.listen(2); },
     [](Numbers& s) { s.update(0, 21); },
     {"1: -0 11", "+2 []", "2: +0 21"}},
};

TEST(EngineGroups, TellInOrder) {
    for (const Row& row : ROWS) {
        SCOPED_TRACE(row.name);
        auto source = makePtr<Numbers>();
        for (int number : row.before) source->add(number);
        Listener listener(*source);
        row.prepare(*source, listener);
        // Drops what building and preparing noted, so that the one change is compared.
        listener.trace.clear();
        row.change(*source);
        EXPECT_EQ(listener.trace, row.expected);
    }
}

TEST(EngineGroups, KeepOneGroupForEachKey) {
    auto source = makePtr<Numbers>();
    auto groups = GroupExtension::groupBy(*source, tens);
    // operator[] makes the group for a key without items but leaves it out of the map, so
    // contains() denies it and get() throws.
    auto asked = (*groups)[1];
    EXPECT_FALSE(groups->contains(1));
    EXPECT_THROW(groups->get(1), KeyNotFoundException);
    source->add(11);
    EXPECT_EQ(groups->get(1), asked);
    EXPECT_EQ((*asked)[0], 11);
    source->removeAt(0);
    EXPECT_TRUE(groups->empty());
    // The emptied group has left the map, yet the key still leads to the same object.
    EXPECT_EQ((*groups)[1], asked);

    // A group that somebody holds goes on without the grouping.
    groups = {};
    source->add(12);
    // It was empty before, so the one item is the 12 added after the grouping was let go.
    EXPECT_EQ(asked->size(), 1);
}

}
