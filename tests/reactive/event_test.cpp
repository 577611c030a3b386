/*
 * Checks the order in which an event calls its listeners, what becomes of failures, and what may
 * be ended or destroyed while a fire is on. say() makes listeners that write a word into heard,
 * and tests compare that list with the calls they expect. A listener ends with its handle, so
 * those that must last go into the fixture's group, which outlives the events local to a test.
 */
#include "reactive/event.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "basics/log.h"
#include "reactive/clearbag.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

struct Events : testing::Test {
    std::vector<std::string> heard;
    RegistrationGroup handles;

    auto say(std::string what) {
        return [this, what](auto&...) { heard.push_back(what); };
    }
};

}

TEST_F(Events, FreedSlotsGoToNewcomersTheLastOneFirst) {
    VoEvent<> event;
    auto a = event.register_(say("a")), b = event.register_(say("b")), c = event.register_(say("c"));
    c.unregister();
    a = {};
    // Slots 2 and then 0 were freed. d takes 0, the last one freed, and e takes 2, so b in slot 1
    // is called between them.
    handles += event.register_(say("d"));
    handles += event.register_(say("e"));
    event.fire();
    EXPECT_THAT(heard, ElementsAre("d", "b", "e"));
}

TEST_F(Events, FailuresAreLoggedWhenEverybodyWasCalled) {
    VoEvent<int> event;
    handles += event.registerOnce([](int) { throw Exception("first"); });
    handles += event.register_([this](int value) { heard.push_back(std::to_string(value)); });
    handles += event.register_([](int) { throw Exception("second"); });
    handles += event.register_({});  // a mistake that shows at every fire

    runtime::LogCapture log;
    event.fire(5);
    EXPECT_THAT(heard, ElementsAre("5"));
    ASSERT_EQ(log.lines().size(), 3u);
    EXPECT_THAT(log.lines()[0].text, testing::HasSubstr("first"));
    EXPECT_THAT(log.lines()[1].text, testing::HasSubstr("second"));
    EXPECT_THAT(log.lines()[2].text, testing::HasSubstr("NullReferenceException"));

    log.clear();
    event.fire(6);
    // The once listener is used up even though it threw an Exception; the lasting one fails again.
    EXPECT_FALSE(log.has("first"));
    EXPECT_TRUE(log.has("second"));
}

TEST_F(Events, AListenerMayDestroyTheEventAndEverythingAroundIt) {
    struct Screen {
        VoEvent<int> clicked;
        RegistrationGroup handles;
    };
    auto screen = std::make_unique<Screen>();
    std::string text = "kept by the closure";
    screen->handles += screen->clicked.register_([&, text](int) {
        // Destroys the event in the middle of its fire, and this closure's handle with it. text is
        // still read on the next line, so the running closure has to outlive both.
        screen.reset();
        heard.push_back(text);
    });
    screen->handles += screen->clicked.register_(say("never: its handle went with the screen"));
    handles += screen->clicked.register_(say("somebody else"));
    screen->clicked.fire(1);
    EXPECT_THAT(heard, ElementsAre("kept by the closure", "somebody else"));
}

TEST_F(Events, AHandleKeepsTheOwnerAliveUntilTheListeningEnds) {
    struct Container : std::enable_shared_from_this<Container> {
        std::optional<VoEvent<int, int>> added;
    };
    auto container = std::make_shared<Container>();
    // A plain pointer, since a shared one inside the container would keep it alive for good.
    // shared_from_this() needs an owner, so the event is set up after make_shared.
    container->added.emplace([at = container.get()] { return at->shared_from_this(); });
    std::weak_ptr<Container> watch = container;
    auto kept = container->added->register_([](int, int) {});
    auto once = container->added->registerOnce([&](int, int) { kept.unregister(); });
    auto* event = &*container->added;

    container = nullptr;
    ASSERT_FALSE(watch.expired());
    event->fire(1, 2);  // ends both, and with them the container
    EXPECT_TRUE(watch.expired());
    kept.unregister();
}

TEST_F(Events, OneThatFiresAgainHearsOfItOnlyOnceWhenItAskedForOnce) {
    VoEvent<int> event;
    handles += event.registerOnce([&](int value) {
        heard.push_back("once " + std::to_string(value));
        event.fire(value + 1);
    });
    handles += event.register_([&](int value) { heard.push_back("each " + std::to_string(value)); });
    event.fire(1);
    // The once listener is ended before it is called, so the inner fire(2) reaches only the other
    // one, and does so before the outer fire goes on with 1.
    EXPECT_THAT(heard, ElementsAre("once 1", "each 2", "each 1"));
    EXPECT_EQ(event.count(), 1);
}

TEST_F(Events, AnEventCanBeGivenToAButtonAsItsCallback) {
    auto closed = std::make_unique<VoEvent<>>();
    handles += closed->register_(say("closed"));
    // The argument is dropped. The callback must hold what it needs of the event, as it still
    // reaches the listener when closed is gone.
    Callback<std::string> clicked = *closed;
    clicked("button");
    closed = nullptr;
    clicked("button of a screen that is gone");
    EXPECT_THAT(heard, ElementsAre("closed", "closed"));
}

TEST_F(Events, ABagEndsTheListenersOfItsEventsTheLastEventFirst) {
    VoClearBag bag;
    bag.invokeClear();
    auto first = VoEventExtension::createWithBag(bag);
    auto second = VoEventExtension::createWithBag<int>(bag);
    auto tellEnd = [this](std::string name) {
        // A shared_ptr to nothing still runs its deleter when the last copy goes, so the name is
        // written when the listener's closure is destroyed.
        return std::shared_ptr<void>(nullptr, [this, name](void*) { heard.push_back(name); });
    };
    handles += first->register_([end = tellEnd("first")] {});
    handles += second->register_([end = tellEnd("second")](int) {});

    bag.invokeClear();
    EXPECT_THAT(heard, ElementsAre("second", "first"));
    EXPECT_EQ(bag.size(), 2u);
    handles += second->register_(say("next showing"));
    second->fire(1);
    EXPECT_EQ(heard.back(), "next showing");
    // With true the bag lets go of its events too; a plain clear keeps them for new listeners.
    bag.invokeClear(true);
    EXPECT_EQ(bag.size(), 0u);
    EXPECT_EQ(second->count(), 0);
}
