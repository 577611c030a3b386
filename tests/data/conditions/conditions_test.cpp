/*
 * Builds conditions from text commands and checks when they hold, when they tell their listeners
 * and which commands they refuse. The fixture puts its own time behind the device clock; moveTo
 * changes it and steps the runtime, upon which time windows notice that they began or ended.
 * Switch is a condition the tests turn by hand, and follow writes each change into trace, so the
 * order of events can be compared as text. The later tests drop conditions and listeners in the
 * middle of an event, and the last one measures the memory left behind.
 */
#include <gtest/gtest.h>

#include "core/time/synchronizedtime.h"
#include "data/conditions/clockconditions.h"
#include "data/conditions/conditionfactory.h"
#include "runtime/runtime.h"
#include "runtime/time/clock.h"

using namespace ZephGameEngine;
using runtime::DeviceClock, runtime::LogCapture, runtime::Runtime;

namespace {

// Stands in for the player's state: Switch(name) follows a named switch.
class Switch final : public Condition {
public:
    // Conditions built from text own their switches, so tests reach them by name here. The map
    // holds bare pointers and no entry is removed when its switch goes, so look a name up only
    // while the condition around it lives.
    static inline OrderedMap<std::string, Switch*> all;
    explicit Switch(const std::string& name) { all.set(name, this); }
    void turn(bool on) { changeCompleted(on); }
};

class ConditionsTest : public testing::Test {
protected:
    DateTime now = DateTime(2026, 12, 25, 12);  // a Friday
    std::string trace;
    LogCapture log;
    // Declared after trace, so the registrations end before the text their listeners write to.
    // They outlive the conditions local to a test body, which go before the members of the fixture
    // do.
    RegistrationGroup handles;

    static void SetUpTestSuite() {
        // The decoder is registered once, before the first test, since a command can only be built
        // when its name is known.
        ConditionFactory::registerDecoder("Switch", ConditionDecoder([](const List<std::string>& arguments) {
                                              return std::make_unique<Switch>(arguments[0]);
                                          }));
    }
    void SetUp() override {
        // The function reads the time from this fixture, so TearDown has to take it out again
        // before the fixture is destroyed.
        DeviceClock::replace([this] { return now; });
        ZephEngineBridge::SynchronizedTime::synchronize(now);
    }
    void TearDown() override { DeviceClock::replace({}); }

    void moveTo(DateTime time) {
        now = time;
        // Changing the time alone tells nobody. The step lets the windows look at the clock, and
        // its length stays the same however far the time jumps.
        Runtime::step(0.1);
    }
    // Writes the name and the new value at each change.
    void follow(const std::string& name, ICondition& condition) {
        // The listener keeps a reference, so the condition must be alive whenever it is told of a
        // change of its own.
        handles += condition.onCompletionChanged().register_(
            [this, name, &condition] { trace += name + (condition.isCompleted() ? "+ " : "- "); });
    }
    static std::string window(DateTime start, DateTime expiry) {
        // The blanks inside the brackets are deliberate: the decoder has to accept them around its
        // numbers.
        return formatText("DateTime( {0}, {1} )", start.unixMilliseconds(), expiry.unixMilliseconds());
    }
};

}

TEST_F(ConditionsTest, FollowTheClock) {
    const DateTime noon = now, evening = noon + TimeSpan::fromHours(6), sunday = noon + TimeSpan::fromDays(2);
    const std::string party = window(evening, sunday);
    struct Case {
        std::string command;
        bool onFriday, inTheEvening, onSaturday, onSunday, onMonday;
    };
    // The party runs from Friday 18:00 to Sunday 12:00. Days count from Sunday as 0 to Saturday as
    // 6, so 7 matches no day. An AND without parts holds and an OR without parts does not.
    // DateTime(1,2) ended two milliseconds into 1970, so its NOT holds throughout.
    const Case cases[] = {
        {party, false, false, true, false, false},
        {"NOT(" + party + ")", true, true, false, true, true},
        {"DayOfWeek(0, 6)", false, false, true, true, false},
        {"DayOfWeek(7)", false, false, false, false, false},
        {"DayOfWeek", false, false, false, false, false},
        {"AND", true, true, true, true, true},
        {"OR", false, false, false, false, false},
        {"NOT( DateTime( 1 , 2 ) )", true, true, true, true, true},
        {"OR(" + party + ",DateTime(1,2))", false, false, true, false, false},
        {"AND(" + party + ",NOT(DateTime(1,2)))", false, false, true, false, false},
        // The day alone tells of no change; the party's begin and end do.
        {"AND(DayOfWeek(0,6)," + party + ")", false, false, true, false, false},
    };
    // These conditions live through all the moves and must follow the clock, while the fresh ones
    // built below must know the right state from the start. Both are held to the same expectation.
    std::vector<std::unique_ptr<ICondition>> conditions;
    for (auto& each : cases) conditions.push_back(ConditionFactory::makeCondition(each.command));
    auto expect = [&](DateTime time, bool Case::*expected) {
        moveTo(time);
        for (std::size_t i = 0; i < conditions.size(); ++i) {
            EXPECT_EQ(conditions[i]->isCompleted(), cases[i].*expected) << cases[i].command << now.toText();
            auto fresh = ConditionFactory::makeCondition(cases[i].command);
            EXPECT_EQ(fresh->isCompleted(), cases[i].*expected) << cases[i].command << now.toText();
        }
    };
    expect(noon, &Case::onFriday);
    expect(evening, &Case::inTheEvening);  // neither end belongs to the window
    expect(noon + TimeSpan::fromDays(1), &Case::onSaturday);
    expect(sunday, &Case::onSunday);
    expect(noon + TimeSpan::fromDays(3), &Case::onMonday);
}

TEST_F(ConditionsTest, AWindowTellsOfItsBeginAndItsEnd) {
    const DateTime start = now + TimeSpan::fromHours(1), expiry = start + TimeSpan::fromHours(1);
    DateTimeCondition condition(start, expiry);
    follow("open", condition);
    EXPECT_EQ(condition.timeUntilStart(), TimeSpan::fromHours(1));

    moveTo(start);
    EXPECT_EQ(trace, "");
    // While the time counts as not synchronised, the window knows that it has started but holds
    // back the news.
    ZephEngineBridge::SynchronizedTime::setInitialized(false);
    moveTo(start + TimeSpan::fromSeconds(1));
    EXPECT_EQ(trace, "");  // waits until a server has told the time
    EXPECT_TRUE(condition.hasStarted());
    ZephEngineBridge::SynchronizedTime::setInitialized(true);
    // The time stays the same here; the step alone delivers the change that was held back.
    moveTo(now);
    EXPECT_EQ(trace, "open+ ");
    moveTo(expiry);
    // Nine more days bring no second "open- ": a window that has ended stays quiet.
    moveTo(expiry + TimeSpan::fromDays(9));
    EXPECT_EQ(trace, "open+ open- ");

    trace.clear();
    DateTimeCondition dropped(now + TimeSpan::fromHours(1), now + TimeSpan::fromHours(2));
    follow("dropped", dropped);
    // The object and its listener both remain, so only Dispose can explain the silence. The move
    // of 90 minutes lands in the middle of the window and would otherwise open it.
    dropped.Dispose();
    moveTo(now + TimeSpan::fromMinutes(90));
    EXPECT_EQ(trace, "");
}

TEST_F(ConditionsTest, RefuseWhatTheyCannotRead) {
    auto failure = [](const std::string& command) {
        try {
            ConditionFactory::makeCondition(command);
        } catch (const Exception& error) {
            return std::string(typeName(typeid(error))) + ": " + error.message();
        }
        return std::string("none");
    };
    // Empty brackets hold one empty argument, which is a missing command, and so does the comma at
    // the end of "OR(AND,)". That differs from a bare "AND", which has no arguments and is
    // accepted.
    for (auto command : {"", " ", "AND()", "NOT()", "OR(AND,)"})
        EXPECT_EQ(failure(command), "NullReferenceException: Condition String is NULL") << command;
    for (std::string command : {"and(DayOfWeek(1))", "Party", "dateTime(1,2)"})
        EXPECT_EQ(failure(command), "NotSupportedException: Unknown Condition: " + command);
    // The message names the innermost command that failed, with its blanks removed, not the whole
    // text.
    EXPECT_EQ(failure("NOT(AND(Party( 1 )))"), "NotSupportedException: Unknown Condition: Party(1)");

    EXPECT_THROW(ConditionFactory::makeCondition("AND(DayOfWeek(1)"), ArgumentException);
    EXPECT_THROW(ConditionFactory::makeCondition("NOT"), IndexOutOfRangeException);
    EXPECT_THROW(ConditionFactory::makeCondition("DateTime(1)"), IndexOutOfRangeException);
    EXPECT_THROW(ConditionFactory::makeCondition("DateTime(1,soon)"), FormatException);
    EXPECT_THROW(ConditionFactory::makeCondition("DayOfWeek()"), FormatException);
    // The number fits 64 bits and is read without trouble, but lies far beyond the last date a
    // DateTime can hold, so the error concerns the range and not the format.
    EXPECT_THROW(ConditionFactory::makeCondition("DateTime(1,999999999999999999)"),
                 ArgumentOutOfRangeException);

    EXPECT_FALSE(ConditionFactory::tryMakeCondition(""));
    EXPECT_FALSE(ConditionFactory::tryMakeCondition("Party(1)"));
    EXPECT_TRUE(ConditionFactory::tryMakeCondition("AND"));
    // Only an empty text or an unknown name at the outermost level gives null. An unknown name
    // further in still throws, so callers of tryMakeCondition must expect exceptions too.
    EXPECT_THROW(ConditionFactory::tryMakeCondition("NOT(Party)"), NotSupportedException);
}

// A change inside a change: the shared event is being fired when the outer conditions fire it again.
TEST_F(ConditionsTest, OuterConditionsTellAfterInnerOnes) {
    auto both = ConditionFactory::makeCondition("AND(OR(Switch(a),Switch(b)),NOT(Switch(c)))");
    auto never = ConditionFactory::makeCondition("NOT(Switch(d))");
    auto &a = *Switch::all.get("a"), &b = *Switch::all.get("b"), &c = *Switch::all.get("c");
    follow("both", *both);
    follow("a", a);
    follow("c", c);
    follow("never", *never);

    a.turn(true);
    EXPECT_EQ(trace, "a+ both+ ");
    EXPECT_TRUE(log.has("Recursive call of SmartEvent.fire()"));
    // The OR already holds through a, so b changes nothing further out. Turning c on twice writes
    // a single "c+ ", as a value that stays the same is not told.
    b.turn(true);
    c.turn(true);
    c.turn(true);
    EXPECT_EQ(trace, "a+ both+ c+ both- ");

    // A listener builds a condition that listens, turns another switch and drops the condition it hears of.
    trace.clear();
    std::unique_ptr<ICondition> made;
    // The handle must be kept, for the registration ends with it.
    auto once = both->onCompletionChanged().registerOnce([&] {
        made = ConditionFactory::makeCondition("NOT(Switch(e))");
        follow("made", *made);
        Switch::all.get("e")->turn(true);
        both.reset();
    });
    // The call runs inside a switch that belongs to both, and the listener destroys both before it
    // returns. Firing must therefore be the last use a condition makes of itself, and a, b and c
    // may not be touched afterwards.
    c.turn(false);
    EXPECT_FALSE(both);
    EXPECT_FALSE(made->isCompleted());
    Switch::all.get("e")->turn(false);
    EXPECT_EQ(trace, "c- both+ made- made+ ");
}

TEST_F(ConditionsTest, AListenerMayDropTheConditionItHearsOf) {
    auto dropped = std::make_unique<Switch>("a");
    Switch other("b");
    // Registered before the follower, so the switch has already gone when the next listener is
    // asked whether the change concerns it.
    handles += dropped->onCompletionChanged().register_([&] { dropped.reset(); });
    follow("other", other);  // asks which condition it was, after that one has gone
    dropped->turn(true);
    EXPECT_FALSE(dropped);
    EXPECT_EQ(trace, "");
}

TEST_F(ConditionsTest, AListenerForOnceHearsOnlyOfItsOwnCondition) {
    Switch a("a"), b("b");
    int heard = 0;
    auto once = a.onCompletionChanged().registerOnce([&] { ++heard; });
    {
        // This handle ends with its block and takes the listener along; otherwise heard would
        // reach 101.
        auto dropped = a.onCompletionChanged().registerOnce([&] { heard += 100; });
    }
    // The change of b passes through the shared event but must not use up the one call that waits
    // for a.
    b.turn(true);
    EXPECT_EQ(heard, 0);
    a.turn(true);
    a.turn(false);
    EXPECT_EQ(heard, 1);
}

#if defined(__SANITIZE_ADDRESS__)
// Comes from the runtime of the address sanitizer, hence the guard around this test.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();

// Shops build the conditions of all their rows at each look.
TEST_F(ConditionsTest, LeaveNothingBehindWhenTheyAreDropped) {
    const DateTime yesterday = now - TimeSpan::fromDays(1), nextWeek = now + TimeSpan::fromDays(7);
    // All three commands hold on the fixture's Friday, day 5. The window from nextWeek to nextWeek
    // has no length and cannot open, and the NOT in the other two holds because none of their
    // parts does.
    const std::string commands[] = {
        "AND(" + window(yesterday, nextWeek) + ",NOT(" + window(nextWeek, nextWeek) + "),DayOfWeek(5))",
        "NOT(OR(Subscription(card),DailyLogin(3),Vip(1),AccountLevel(9),PurchasedProduct(chest,1)))",
        "NOT(OR(Currency(gem,5),Currency(gem*,5),Statistics_UseFeature(shop*,1,daily)))",
    };
    auto look = [&](int times) {
        for (int i = 0; i < times; ++i) {
            for (auto& command : commands) {
                auto condition = ConditionFactory::makeCondition(command);
                auto handle = condition->onCompletionChanged().register_([] {});
                EXPECT_TRUE(condition->isCompleted()) << command;
            }
        }
        return __sanitizer_get_current_allocated_bytes();
    };
    // The first thousand rounds pay for whatever is set up once and kept. The next 3000 build 9000
    // conditions, so with 10,000 bytes allowed even two bytes left by each, 18,000 in all, would
    // fail.
    std::size_t before = look(1000);
    EXPECT_LT(look(3000), before + 10'000);
}
#endif
