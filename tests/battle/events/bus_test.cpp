// The keyed broker, and the bus that is made of four of them.
#include <gmock/gmock.h>

#include "battle/entities/unitworld.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/levelcomponentdata.h"

using namespace Tavik;

namespace {

struct KeyedBroker : testing::Test {
    MessageBroker<int, int> broker;
    std::string calls;

    // The handler writes down its name before it runs `then`, so the string shows who was called
    // even if `then` throws. `then` is copied into the handler, since the parameter is gone when a
    // message comes.
    Subscription listen(
        char name, std::function<void()> then = [] {}) {
        return broker.subscribe(1, [=, this](int) {
            calls += name;
            then();
        });
    }
    std::string publish(int key = 1) {
        broker.publish(key, 0);
        return std::exchange(calls, {});
    }
};

TEST_F(KeyedBroker, ANewcomerTakesTheLowestFreeSlot) {
    auto a = listen('a'), b = listen('b');
    EXPECT_EQ(publish(2), "");
    a.Dispose();
    EXPECT_THROW(a.Dispose(), ObjectDisposedException);
    auto c = listen('c');
    // The slot has passed from a to c. Dropping the spent subscription must not end c; "cb" shows
    // that c is still there, ahead of b.
    a = {};
    EXPECT_EQ(publish(), "cb");
    b = {};
    EXPECT_EQ(publish(), "c");
}

TEST_F(KeyedBroker, HandlersComeAndGoDuringAMessage) {
    Subscription a, b, c;
    // The newcomer is added during the round but first called in the next. b is ended before its
    // turn and is skipped, and a ends its own subscription while its handler runs.
    a = listen('a', [&] {
        c = listen('c');
        a = b = {};
    });
    b = listen('b');
    EXPECT_EQ(publish(), "a");
    EXPECT_EQ(publish(), "c");
}

TEST_F(KeyedBroker, AnExceptionEndsOneRoundOnly) {
    auto a = listen('a', [] { throw Exception(); }), b = listen('b');
    EXPECT_THROW(publish(), Exception);
    a.Dispose();
    // The a is left over from the failed round, where the exception left publish before the string
    // was taken; only b is called now.
    EXPECT_EQ(publish(), "ab");
}

TEST_F(KeyedBroker, DisposedItFinishesTheRoundAndThenKeepsQuiet) {
    // The round under way still reaches b. Afterwards publishing is silent and subscribing throws,
    // but an old subscription can still be given back.
    auto a = listen('a', [&] { broker.dispose(); }), b = listen('b');
    EXPECT_EQ(publish(), "ab");
    EXPECT_EQ(publish(), "");
    EXPECT_THROW(auto late = listen('c'), ObjectDisposedException);
    b.Dispose();
}

TEST_F(KeyedBroker, FiltersRunLowestFirstAndMayStopAMessage) {
    struct Filter : MessageHandlerFilter<int> {
        Filter(int rank, char name, std::string& calls) : rank(rank), name(name), calls(calls) {}
        int order() const override { return rank; }
        void handle(const int& message, const Handler& next) override {
            calls += name;
            // A filter stops the message by not calling next. Message 0 passes all three; message
            // 1 equals the rank of z, which runs first, so y, x and the handler are not reached.
            if (message != rank) next(message);
        }
        int rank;
        char name;
        std::string& calls;
    };
    auto filter = [&](int rank, char name) { return makePtr<Filter>(rank, name, calls); };
    auto handle = SubscriberExtensions::subscribe(broker, 1, [&](int) { calls += '!'; },
                                                  {filter(2, 'x'), filter(1, 'y'), filter(1, 'z')});
    // Of two filters with the same order, the later one in the list runs first.
    EXPECT_EQ(publish(), "zyx!");
    broker.publish(1, 1);
    EXPECT_EQ(calls, "z");
}

TEST_F(KeyedBroker, ADisposedBagEndsWhatItHoldsAndWhatItGets) {
    CompositeDisposable bag;
    auto a = listen('a'), b = listen('b');
    DisposableExtensions::addTo(a, &bag);
    bag.Dispose();
    EXPECT_EQ(publish(), "b");
    // The bag is already disposed, so it ends b at once instead of keeping it.
    bag.add(b);
    EXPECT_EQ(publish(), "");
    EXPECT_THROW(bag.add({}), ArgumentNullException);
}

TEST(BattleBus, CarriesTypedPayloadsUntilItIsReleased) {
    using Key = UnitEntityEvent::Key;
    auto bus = DungeonEventSystem::instance();
    int sum = 0;
    auto handle = bus->unitEntityEvents().subscribe(Key::AddExp, [&](const UnitEntityEvent& event) {
        EXPECT_FALSE(event.valueAs<float>() || event.changedArg());
        sum += *event.valueAs<int>() * event.entity.index;
    });
    bus->dispatchUnitEntityEvent({3, 1}, Key::AddExp, 5);
    bus->dispatchUnitEntityEvent({3, 1}, Key::Die, 5);
    bus->release();
    EXPECT_NE(DungeonEventSystem::instance(), bus);
    for (auto each : {bus, DungeonEventSystem::instance()})
        each->dispatchUnitEntityEvent({3, 1}, Key::AddExp, 5);
    // Only the first dispatch counts, 5 times index 3. Die is another key, and after the release
    // neither the old bus nor its successor reaches the handler.
    EXPECT_EQ(sum, 15);
}

TEST(BattleBus, TellsOfANewLevelWhileTheComponentStillHasTheOldOne) {
    auto level = makePtr<LevelComponentData>(1, 9);
    std::vector<std::string> told;
    auto handle = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::PropertyChange, [&](const UnitEntityEvent& event) {
            EXPECT_EQ(event.entity, level->owner());
            told.push_back(formatText("{0} {1} at {2}", event.changedArg()->property,
                                      event.valueAs<PropertyChangeArg<int>>()->newValue, level->level()));
        });
    level->setLevel(2);
    UnitEntity hero = UnitWorld::create().createEntity(UnitEntity::Tag::Character, level);
    level->levelUp(3, 4, 50);
    EXPECT_THROW(level->setLevel(10), ArgumentException);
    EXPECT_THROW(level->setNextLevelExp(0), ArgumentException);
    hero.destroy();
    level->setLevel(4);
    // levelUp tells of level 3 before storing it, hence the 2, and of the experience afterwards.
    // Changes made without an owner, to 2 and to 4, and the refused ones are absent.
    EXPECT_THAT(told, testing::ElementsAre("Level 3 at 2", "ExpToNextLevel 50 at 3"));
}

}
