// Who outlives whom among events, properties, containers and their views. The sanitizers are the judges.
#include <gtest/gtest.h>

#include "reactive/collection.h"
#include "reactive/observable/indexed.h"
#include "reactive/property.h"

using namespace Tavik;

TEST(Lifetimes, APropertysListenerEndsWithItsHandle) {
    ReactiveProperty<int> level{1};
    int withHandle = 0, forGood = 0;
    {
        // Goes out of scope after the 2, so the 3 reaches only the listener registered for good.
        auto handle = level.register_([&](int now) { withHandle = now; });
        level.registerForGood([&](int now) { forGood = now; });
        level.setValue(2);
    }
    level.setValue(3);
    EXPECT_EQ(withHandle, 2);
    EXPECT_EQ(forGood, 3);
}

TEST(Lifetimes, AnOuterFireKeepsItsOwnValues) {
    VoEvent<int> changed;
    int value = 5;
    List<int> heard;
    // raise hears 5 and fires 6 before note has heard 5. note then gets 6 first, and still 5 from
    // the outer fire, although value is 6 by now.
    auto raise = changed.register_([&](int now) {
        if (now == 5) changed.fire(value = 6);
    });
    auto note = changed.register_([&](int now) { heard.push_back(now); });
    changed.fire(value);
    EXPECT_EQ(heard, (List<int>{6, 5}));
}

TEST(Lifetimes, AOnceListenerThatEndsAFireWaitsForTheNext) {
    VoEvent<> event;
    int calls = 0;
    auto handle = event.registerOnce([&] {
        // An int is not an Exception, so it leaves fire() instead of being logged, and the
        // listener stays. Its second call returns and uses it up; the third fire finds nobody.
        if (++calls == 1) throw 7;
    });
    EXPECT_THROW(event.fire(), int);
    event.fire();
    event.fire();
    EXPECT_EQ(calls, 2);
}

TEST(Lifetimes, ItemsOfAClearedCollectionFindItEmpty) {
    ReactiveCollection<std::shared_ptr<void>> items;
    int sizeSeen = -1;
    // The deleter reads the collection while clear() drops the item, so the size must be 0 by
    // then.
    items.add(std::shared_ptr<void>(nullptr, [&](void*) { sizeSeen = items.size(); }));
    items.clear();
    EXPECT_EQ(sizeSeen, 0);
}

TEST(Lifetimes, AViewDoesNotReadASourceThatHasGone) {
    // Held by a unique_ptr, the list has no shared owner. The view cannot keep it alive and has to
    // notice its end.
    auto member = std::make_unique<VoSeq<int>>(List<int>{1, 2});
    auto byValue = makePtr<IndexedSeq<int, int>>(*member, [](int value) { return value; });
    member = nullptr;
    EXPECT_THROW(byValue->values(), NullReferenceException);
}

TEST(Lifetimes, AHandleKeepsAMapThatAskedForItsEventInItsConstructor) {
    struct Eager : VoMap<int, int> {
        // No shared owner exists during construction, so the event can find its own only later.
        Eager() { onAdded(); }
    };
    auto map = makePtr<Eager>();
    std::weak_ptr watched = map;
    auto handle = map->onAdded()->register_([](int, int) {});
    map = nullptr;
    EXPECT_FALSE(watched.expired());
}
