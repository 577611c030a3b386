/*
 * Drives a state machine through changes and compares the exact order of calls, written as one
 * line of text. Each Page adds a mark to a shared string: "+" on entry, "-" on exit and "~" on
 * clean-up, with the other state's letter in brackets, and a listener adds "from>to" between exit
 * and entry. Pages also run functions that a test gave them, which lets a test ask for changes,
 * throw, clear or destroy the machine from inside a call. The string is shared by the tests, so it
 * is emptied before each one and read through take().
 */
#include "core/states/statemachine.h"

#include <gtest/gtest.h>

using namespace Tavik;
using runtime::LogCapture;

namespace {

struct PageID : StateID {
    using StateID::StateID;
    static const PageID A, B, C, Missing;
};
const PageID PageID::A{0}, PageID::B{1}, PageID::C{2}, PageID::Missing{9};
struct OtherID : StateID {
    using StateID::StateID;
};

struct PageParam : StateParam {
    int value;
    explicit PageParam(int value) : value(value) {}
};

std::string trace;
std::string take() { return std::exchange(trace, ""); }
// Turns the number into a letter, so 0 is A and 2 is C; a null identifier, meaning no state, is a
// dash.
std::string nameOf(const PageID* id) { return id ? std::string(1, char('A' + id->value)) : "-"; }

// Writes down what happens to it, and runs what a test gave it.
struct Page : GameFlowState<PageID> {
    // A reference and not a copy, so the identifier has to outlive the page; the tests pass the
    // static constants.
    const PageID& id;
    std::function<void()> entering, leaving, cleaning;
    explicit Page(const PageID& id) : id(id) {}

    const PageID& stateId() const override { return id; }
    void onEnter() override {
        // Null when the change brought no PageParam; the mark then ends after the previous state,
        // as in "+A(-)" against "+B(A7)".
        auto param = castPtr<PageParam>(stateParam);
        trace += "+" + nameOf(&id) + "(" + nameOf(prevState) + (param ? toText(param->value) : "") + ") ";
        if (entering) entering();
    }
    void onExit(const PageID* next) override {
        trace += "-" + nameOf(&id) + "(" + nameOf(next) + ") ";
        if (leaving) leaving();
    }
    void cleanUp() override {
        trace += "~" + nameOf(&id) + " ";
        if (cleaning) cleaning();
    }
    using GameFlowState::goToState, GameFlowState::isCurrentGameState, GameFlowState::setSharedData,
        GameFlowState::stateParam, GameFlowState::tryGetSharedDataAs;
};

class StateMachineTest : public testing::Test {
protected:
    StateMachine<PageID> machine;
    Ptr<Page> a = makePtr<Page>(PageID::A), b = makePtr<Page>(PageID::B), c = makePtr<Page>(PageID::C);
    void SetUp() override {
        machine.registerState(a, "main");
        machine.registerState(b, "main");
        machine.registerState(c, "battle");
        machine.onBeforeChangeStateFromTo.AddListener(
            [](const PageID* from, const PageID* to) { trace += nameOf(from) + ">" + nameOf(to) + " "; });
        // Drops what the test before left in the shared string, as not each of them reads its
        // trace to the end.
        take();
    }
    std::string go(const PageID& id, Ptr<StateParam> param = {}) {
        machine.changeState(id, std::move(param));
        return take();
    }
    // Gives the message as text, so that an exception thrown inside a page's call can be put into
    // the trace without ending that call.
    std::string thrownBy(const std::function<void()>& action) {
        try {
            action();
        } catch (const Exception& e) {
            return e.message();
        }
        return "nothing";
    }
};

}

TEST(StateID, IsItsNumberAndItsType) {
    PageID three{3}, alsoThree{3};
    OtherID other{3};
    EXPECT_EQ(three, alsoThree);
    // The cast makes both sides plain StateID, so the comparison has to look at the real type:
    // both hold 3 and still differ. Their hashes may be equal, since a hash alone never decides
    // equality.
    EXPECT_FALSE(static_cast<StateID&>(three) == other);
    EXPECT_EQ(three.hash(), other.hash());
    EXPECT_TRUE(sameState(&three, &alsoThree));
    EXPECT_TRUE(sameState(nullptr, nullptr));
    EXPECT_FALSE(sameState(&three, nullptr));
    EXPECT_EQ(PageID{-1}.toText(), "StateID: -1");
}

TEST_F(StateMachineTest, ChangesInOneOrder) {
    // "->A" is the listener's mark for a change from no state to A, not an exit of A.
    EXPECT_EQ(go(PageID::A), "->A +A(-) ");
    EXPECT_EQ(go(PageID::B, makePtr<PageParam>(7)), "-A(B) A>B +B(A7) ");
    // A change to the current state is a full one: B is left and entered again.
    EXPECT_EQ(go(PageID::B), "-B(B) B>B +B(B) ");
    EXPECT_EQ(machine.currentGameState(), b);

    LogCapture log;
    // The trace stays empty, so an unknown identifier is refused before the current state is left.
    EXPECT_EQ(go(PageID::Missing), "");
    EXPECT_TRUE(log.has("Cannot Change State - State Not Found: StateID: 9"));
}

TEST_F(StateMachineTest, AChangeAskedForDuringAnEntryFollowsIt) {
    // B is already current while it is being entered. The first request waits until the entry is
    // over and keeps its parameter, which arrives as the 2 in "+C(B2)"; there is room for one, so
    // the second throws.
    b->entering = [&] {
        b->goToState(PageID::C, makePtr<PageParam>(2));
        trace += thrownBy([&] { b->goToState(PageID::A); }) + " ";
        EXPECT_TRUE(b->isCurrentGameState());
    };
    go(PageID::A);
    EXPECT_EQ(go(PageID::B), "-A(B) A>B +B(A) Cannot queue more than one state change!!! -B(C) B>C +C(B2) ");
}

TEST_F(StateMachineTest, RefusesChangesWhileAStateIsLeft) {
    go(PageID::A);
    auto refused = [&] { trace += thrownBy([&] { machine.changeState(PageID::C); }) + " "; };
    // Exit and clean-up both try to change the state. The refusal is caught in the page, so the
    // change or the clearing that was under way goes on.
    a->leaving = a->cleaning = refused;
    const std::string no = "Changing State Here is not allowed! ";
    EXPECT_EQ(go(PageID::B), "-A(B) " + no + "A>B +B(A) ");
    machine.clear();
    // Clearing leaves the current state with no next one and then cleans up all three in the order
    // of their registration.
    EXPECT_EQ(take(), "-B(-) ~A " + no + "~B ~C ");
    EXPECT_EQ(machine.currentGameState(), nullptr);
}

TEST_F(StateMachineTest, GoesOnAfterWhatAStateThrows) {
    go(PageID::A);
    auto fail = [] { throw Exception("broken"); };
    a->leaving = fail;
    // The exit failed before the change took place, so A is still current and the machine accepts
    // the next request.
    EXPECT_EQ(thrownBy([&] { go(PageID::B); }), "broken");
    EXPECT_EQ(machine.currentGameState(), a);
    a->leaving = nullptr;
    take();

    b->entering = [&] {
        b->goToState(PageID::C);  // nobody waits for it any more
        fail();
    };
    EXPECT_EQ(thrownBy([&] { go(PageID::B); }), "broken");
    EXPECT_EQ(machine.currentGameState(), b);
    take();
    // B became current although its entry threw. The trace ends with the entry of A, so the
    // waiting change to C was dropped with the failure.
    EXPECT_EQ(go(PageID::A), "-B(A) B>A +A(B) ");

    b->cleaning = fail;
    EXPECT_EQ(thrownBy([&] { machine.clear(); }), "broken");
    take();
    // The clean-up of B threw, yet the machine has forgotten its current state: no exit of A is
    // written and C has no previous state.
    EXPECT_EQ(go(PageID::C), "->C +C(-) ");
}

TEST_F(StateMachineTest, ClearDropsTheWaitingChange) {
    LogCapture log;
    b->entering = [&] {
        b->goToState(PageID::C);
        machine.clear();
    };
    go(PageID::B);
    EXPECT_TRUE(log.has("State Machine Clear - ignoring queued state: Page"));
    EXPECT_EQ(machine.currentGameState(), nullptr);
}

TEST_F(StateMachineTest, StatesOfAGroupShareData) {
    enum class Mode : std::uint8_t { Normal, Hard };
    a->setSharedData("mode", Mode::Hard);
    // Shared data belongs to the group "main" and outlives the clearing; "battle" does not see it.
    machine.clear();
    Mode mode{};
    EXPECT_TRUE(b->tryGetSharedDataAs("mode", mode));
    EXPECT_EQ(mode, Mode::Hard);
    EXPECT_FALSE(c->tryGetSharedDataAs("mode", mode));
    // A key that is not found resets the variable to its zero value, here from Hard to Normal.
    EXPECT_EQ(mode, Mode::Normal);
    bool flag;
    EXPECT_THROW(a->tryGetSharedDataAs("mode", flag), InvalidCastException);
}

TEST_F(StateMachineTest, TheFirstStateOfAnIdentifierStays) {
    auto second = makePtr<Page>(PageID::A);
    machine.registerState(second, "main");
    go(PageID::A);
    EXPECT_EQ(machine.currentGameState(), a);
    // The second page was not taken by the machine, so it has none to send its request to.
    EXPECT_THROW(second->goToState(PageID::B), NullReferenceException);
}

TEST_F(StateMachineTest, SharedDataIsReadAsWhatItIs) {
    struct Tagged {
        int tag = 4;
    };
    // Tagged is a second base with no relation to StateParam. Reading the 4 shows that the pointer
    // is really cast to that part of the object.
    struct TaggedParam : PageParam, Tagged {
        using PageParam::PageParam;
    };
    a->setSharedData("text", "bat");
    a->setSharedData("param", std::shared_ptr<StateParam>(std::make_shared<TaggedParam>(3)));
    a->setSharedData("none", nullptr);

    std::string text;
    Ptr<PageParam> param;
    Ptr<Tagged> tagged;
    Ptr<Page> unrelated;
    EXPECT_TRUE(b->tryGetSharedDataAs("text", text) && text == "bat");
    EXPECT_TRUE(b->tryGetSharedDataAs("param", param) && param->value == 3);
    EXPECT_TRUE(b->tryGetSharedDataAs("param", tagged) && tagged->tag == 4);
    // A stored null counts as found and replaces the pointer that param held from before.
    EXPECT_TRUE(b->tryGetSharedDataAs("none", param) && !param);
    EXPECT_THROW(b->tryGetSharedDataAs("param", unrelated), InvalidCastException);
}

TEST_F(StateMachineTest, AnExitMayClearTheMachine) {
    go(PageID::A);
    bool isCleared = false;
    a->leaving = [&] {
        // Clearing leaves the current state and so comes back here; the flag stops it from
        // clearing again without end.
        if (!std::exchange(isCleared, true)) machine.clear();
    };
    go(PageID::B);
    EXPECT_EQ(machine.currentGameState(), b);
}

TEST_F(StateMachineTest, AnEntryMayDestroyTheMachine) {
    auto other = std::make_unique<StateMachine<PageID>>();
    auto last = makePtr<Page>(PageID::A);
    // The machine is destroyed while its own changeState is still running. The page lives on
    // through the test's pointer.
    last->entering = [&] { other = nullptr; };
    other->registerState(last, "main");
    other->changeState(PageID::A);
    EXPECT_FALSE(other);
}
