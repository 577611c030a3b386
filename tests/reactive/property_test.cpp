/*
 * Checks when a ReactiveProperty calls its listeners: at once on registration with the value it
 * holds, then whenever a set value counts as a change for its type, or on request. heardOf
 * registers a listener, sets a list of values and returns the texts heard, so the first text is
 * the value from before the list. The later tests cover listeners that throw, a property destroyed
 * by its own listener, and the release of ended listeners.
 */
#include "reactive/property.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Tavik;
using testing::ElementsAre;

namespace {

// A saved row: the key alone decides whether two are equal.
struct Row {
    std::string key;
    int level = 0;
    bool operator==(const Row& o) const { return key == o.key; }
    std::string toText() const { return key + std::to_string(level); }
};

// What a listener hears while the values are set one after the other.
template <class T> std::vector<std::string> heardOf(ReactiveProperty<T>& property, std::vector<T> values) {
    std::vector<std::string> heard;
    auto handle = property.register_([&](const T&) { heard.push_back(property.toText()); });
    for (const T& value : values) property.setValue(value);
    // The listener writes to the local list, so it has to end before the list goes back to the
    // caller.
    handle.unregister();
    return heard;
}

}

TEST(ReactiveProperty, AnnouncesWhatItsTypeCallsAChange) {
    ReactiveProperty<bool> flag;
    EXPECT_THAT(heardOf(flag, {false, true, true, false}), ElementsAre("False", "True", "False"));

    ReactiveProperty<Row> row({"bat", 1});
    EXPECT_THAT(heardOf(row, {{"bat", 2}, {"owl", 3}}), ElementsAre("bat1", "owl3"));

    StringReactiveProperty text;
    // Setting null over null is announced, while setting an empty text over an empty text is not.
    // Hence five texts: one for the registration and one for each value but the second "".
    EXPECT_THAT(heardOf(text, {std::nullopt, "", "", std::nullopt, std::nullopt}),
                ElementsAre("NULL", "NULL", "", "NULL", "NULL"));

    auto bat = makePtr<Row>(Row{"bat", 1});
    ReactiveProperty<Ptr<Row>> shared;
    // Pointers are compared by the rows they point to, so the second "bat" is no change and the
    // first pointer stays in place. Null over null is announced here as well.
    EXPECT_THAT(heardOf(shared, {nullptr, bat, makePtr<Row>(Row{"bat", 2})}),
                ElementsAre("NULL", "NULL", "bat1"));
    EXPECT_EQ(shared.value().get(), bat.get());
}

TEST(ReactiveProperty, ChangesThatNoComparisonSeesAreAnnouncedOnRequest) {
    ReactiveProperty<Row> row({"bat", 1});
    std::vector<int> levels;
    auto handle = row.register_([&](const Row& now) { levels.push_back(now.level); });
    row.setValueAndForceFire({"bat", 2});
    // An edit in place is not noticed by itself; level 3 is heard only through notifyChanged().
    row.refValue().level = 3;
    row.notifyChanged();
    EXPECT_THAT(levels, ElementsAre(1, 2, 3));
}

TEST(ReactiveProperty, AFailureReachesTheWriterAndLeavesAOnceListenerForTheNextChange) {
    ReactiveProperty<int> property{1};
    std::vector<int> behind;
    bool fails = false;
    // The call made on registration does not use up a once listener; it still waits for a change.
    auto once = property.registerOnce([&](int) {
        if (fails) throw Exception("no");
    });
    auto last = property.register_([&](int value) { behind.push_back(value); });

    fails = true;
    // The exception stops the announcement before last is reached, so 2 and 3 are missing from
    // behind, but the new value is kept.
    EXPECT_THROW(property.setValue(2), Exception);
    EXPECT_EQ(property, 2);
    EXPECT_THROW(property.setValue(3), Exception);
    // The throw comes before the assignment, so once keeps its old handle. The failed listener is
    // not kept either, or setting 4 would throw.
    EXPECT_THROW(once = property.register_([](int) { throw Exception("at once"); }), Exception);
    fails = false;
    property.setValue(4);
    fails = true;
    // The once listener ended after its first success, at 4, and can no longer fail here.
    property.setValue(5);
    EXPECT_THAT(behind, ElementsAre(1, 4, 5));
}

TEST(ReactiveProperty, OutlivesAnAnnouncementInWhichItIsDestroyed) {
    auto property = std::make_unique<ReactiveProperty<std::string>>("old");
    std::vector<std::string> heard;
    auto first = property->register_([&](const std::string& value) {
        // Destroys the property in the middle of its own setValue; this listener must still run to
        // its end and the second one must still hear "new".
        if (value == "new") property = nullptr;
        heard.push_back(value);
    });
    auto second = property->register_([&](const std::string& value) { heard.push_back(value); });
    property->setValue("new");
    EXPECT_THAT(heard, ElementsAre("old", "old", "new", "new"));
}

TEST(ReactiveProperty, FreesListenersThatHaveEnded) {
    ReactiveProperty<int> property;
    auto token = std::make_shared<int>();
    // Each listener holds a copy of the token, so a use count of 1 proves that none of the
    // thousand is still stored.
    for (int i = 0; i < 1000; ++i) property.register_([token](int) {}).unregister();
    EXPECT_EQ(token.use_count(), 1);
    auto handle = property.register_([token](int) {});
    property.clear();
    handle = {};
    EXPECT_EQ(token.use_count(), 1);
}
