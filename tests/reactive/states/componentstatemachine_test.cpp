/*
 * Tests a state machine that collects the states among the components of its object and changes
 * between them by identifier. States and events write to one shared trace: "-P(Q)" is the exit
 * from P towards Q, "P>Q" the event before the change, "+Q(P)" the entry and "P=Q" the event after
 * it, with "-" for no state. go() changes at once and frame() runs one step of 0.02 seconds; both
 * return the trace and empty it, so each expectation covers only what is new.
 */
#include "reactive/states/componentstatemachine.h"

#include <gtest/gtest.h>

#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace Tavik;
using runtime::LogCapture, runtime::Ref, runtime::Runtime, runtime::SceneObject;

namespace {

struct PhaseID : StateID {
    using StateID::StateID;
    static const PhaseID P, Q, R, Late, Missing, Beyond;
};
// The values serve as places in the machine's list: with 20 as the highest it has 21 places. 15 is
// an empty place within it, and 21 lies outside.
const PhaseID PhaseID::P{0}, PhaseID::Q{1}, PhaseID::R{2}, PhaseID::Late{20}, PhaseID::Missing{15},
    PhaseID::Beyond{21};

std::string trace;
std::string take() { return std::exchange(trace, ""); }
std::string nameOf(const PhaseID* id) {
    // 0, 1 and 2 become P, Q and R by counting on from 'P'; 20 would give 'd' and is written as L.
    return id ? std::string(1, id->value == 20 ? 'L' : char('P' + id->value)) : "-";
}

// Writes down what happens to it, and runs what a test gave it.
struct PhaseState : State<PhaseID> {
    std::function<void()> entering, leaving;
    bool ready = true;
    // No real step is negative, so -1 shows that no update has come.
    float lastStep = -1;
    bool _isReady(const std::any&) const override { return ready; }
    void _onEnter(const PhaseID* prev, const std::any& param) override {
        // Null unless the parameter holds an int, so "+Q(P7)" has a number and "+Q(P)" stands for
        // an entry without one.
        auto* number = std::any_cast<int>(&param);
        trace += "+" + nameOf(&state()) + "(" + nameOf(prev) + (number ? toText(*number) : "") + ") ";
        // Comes after the trace is written, so an entry that throws is still on record.
        if (entering) entering();
    }
    void _onExit(const PhaseID* next) override {
        trace += "-" + nameOf(&state()) + "(" + nameOf(next) + ") ";
        if (leaving) leaving();
    }
    void internalUpdate(float step) override { lastStep = step; }
    using State::_timeScale, State::banSerialState, State::unbanSerialState;
};
// Takes the identifier by reference, so state() returns the very constant and tests can compare
// addresses.
template <const PhaseID& ID> struct Phase final : PhaseState {
    const PhaseID& state() const override { return ID; }
};
struct PhaseMachine final : ComponentStateMachine<PhaseID, PhaseState> {};

class ComponentStateMachineTest : public testing::Test {
protected:
    SceneObject& object = runtime::createObject("Battle");
    PhaseState& q = object.add<Phase<PhaseID::Q>>();  // before the machine, and not the first one
    PhaseMachine* machine = nullptr;
    PhaseState *p = nullptr, *r = nullptr;
    RegistrationGroup handles;

    void SetUp() override {
        // Inactive while it is put together, so the machine also finds the states added after it.
        object.setActive(false);
        machine = &object.add<PhaseMachine>();
        r = &object.add<Phase<PhaseID::R>>();
        p = &object.add<Phase<PhaseID::P>>();
        object.add<Phase<PhaseID::Late>>();
        object.setActive(true);
        handles += machine->onBeforeStateChangeFromTo().register_(
            [](const PhaseID* from, const PhaseID* to) { trace += nameOf(from) + ">" + nameOf(to) + " "; });
        handles += machine->onAfterStateChangeFromTo().register_(
            [](const PhaseID* from, const PhaseID* to) { trace += nameOf(from) + "=" + nameOf(to) + " "; });
        // The trace outlives a test, so whatever an earlier one left is thrown away.
        take();
    }
    std::string go(const PhaseID& id, std::any param = {}) {
        machine->forceGoToState(id, std::move(param));
        return take();
    }
    std::string frame() {
        Runtime::step(0.02);
        return take();
    }
};

}

TEST_F(ComponentStateMachineTest, CollectsItsStates) {
    EXPECT_EQ(machine->allStates().size(), 21u);
    // P is the default although Q was added first.
    EXPECT_EQ(machine->defaultState(), &PhaseID::P);
    Ref<PhaseState> state;
    EXPECT_TRUE(machine->tryGetState(PhaseID::Q, state));
    EXPECT_EQ(state.orNull(), &q);
    // States that are not the current one are kept disabled.
    EXPECT_FALSE(q.enabled());
    EXPECT_FALSE(machine->tryGetState(PhaseID::Missing, state));
    EXPECT_FALSE(machine->tryGetState(PhaseID::Beyond, state));
    Ref<Phase<PhaseID::Q>> exact;
    EXPECT_TRUE(machine->tryGetStateAs(PhaseID::Q, exact));
    // There is a state for R, but it is not of the type asked for.
    EXPECT_FALSE(machine->tryGetStateAs(PhaseID::R, exact));

    LogCapture log;
    auto& twice = runtime::createObject("Twice");
    twice.add<Phase<PhaseID::Q>>();
    twice.add<Phase<PhaseID::Q>>();
    twice.add<PhaseMachine>();
    EXPECT_TRUE(log.has("Duplicated State Found"));
}

TEST_F(ComponentStateMachineTest, ChangesAtOnceOrAFrameLater) {
    EXPECT_FALSE(machine->tryGoToState(PhaseID::Q));  // not started
    machine->start();
    EXPECT_EQ(take(), "->P +P(-) -=P ");
    EXPECT_TRUE(p->enabled());

    // Only books the change and its parameter; the trace stays empty until the next frame carries
    // it out.
    EXPECT_TRUE(machine->tryGoToState(PhaseID::Q, 7));
    EXPECT_EQ(take(), "");
    EXPECT_EQ(frame(), "-P(Q) P>Q +Q(P7) P=Q ");
    EXPECT_FALSE(p->enabled());
    // A forced change to the current state leaves it and enters it again.
    EXPECT_EQ(go(PhaseID::Q), "-Q(Q) Q>Q +Q(Q) Q=Q ");

    // What is refused changes nothing.
    q.banSerialState(PhaseID::R);
    EXPECT_FALSE(machine->tryGoToState(PhaseID::R));
    q.unbanSerialState(PhaseID::R);
    r->ready = false;
    EXPECT_FALSE(machine->tryGoToState(PhaseID::R));
    EXPECT_FALSE(machine->tryGoToState(PhaseID::Missing));
    object.setActive(false);
    EXPECT_FALSE(machine->tryGoToState(PhaseID::P));
    object.setActive(true);
    // None of the refused requests was stored for a later frame.
    EXPECT_EQ(frame(), "");
}

TEST_F(ComponentStateMachineTest, AChangeAskedForDuringAnEntryFollowsIt) {
    machine->start();
    take();
    // Both requests wait until the entry and its closing event are over, and the later one
    // replaces the earlier: R is entered with 3 and P is not visited.
    q.entering = [&] {
        machine->forceGoToState(PhaseID::P);
        machine->forceGoToState(PhaseID::R, 3);
    };
    EXPECT_EQ(go(PhaseID::Q), "-P(Q) P>Q +Q(P) P=Q -Q(R) Q>R +R(Q3) Q=R ");

    // While a state is left, and in the events, nobody may ask; an event logs what its listeners throw.
    LogCapture log;
    handles += machine->onBeforeStateChangeFromTo().register_(
        [&](const PhaseID*, const PhaseID*) { machine->forceGoToState(PhaseID::P); });
    r->leaving = [&] { EXPECT_THROW(machine->forceGoToState(PhaseID::Q), NotSupportedException); };
    EXPECT_EQ(go(PhaseID::Late), "-R(L) R>L +L(R) R=L ");
    // Counts one, because the exception from the exit is caught by its own EXPECT_THROW and only
    // the one from the event is logged. The change to Late goes through regardless.
    EXPECT_EQ(log.count("Changing State Here is not allowed!"), 1);
}

TEST_F(ComponentStateMachineTest, GoesOnAfterWhatAStateThrows) {
    LogCapture log;
    machine->start();
    take();
    q.entering = q.leaving = [] { throw Exception("broken"); };
    // A failing entry is logged and the change is completed, as the closing "P=Q" shows.
    EXPECT_EQ(go(PhaseID::Q), "-P(Q) P>Q +Q(P) P=Q ");
    EXPECT_TRUE(log.has("broken"));

    // A failing exit goes to the caller instead and leaves Q current.
    EXPECT_THROW(go(PhaseID::R), Exception);
    EXPECT_EQ(machine->currentState().orNull(), &q);
    EXPECT_THROW(machine->forceGoToState(PhaseID::Beyond), IndexOutOfRangeException);
    q.leaving = nullptr;
    // go() threw before it could take the trace, so the "-Q(R)" of the failed exit is still in it.
    take();
    EXPECT_EQ(go(PhaseID::R), "-Q(R) Q>R +R(Q) Q=R ");
}

TEST_F(ComponentStateMachineTest, ScalesThePauseableTimeOfItsState) {
    machine->start();
    machine->setTimeScale(0.5f);
    p->_timeScale = 2;
    frame();
    // Both factors apply to the state: 0.02 * 0.5 * 2 = 0.02. The machine's own time knows only
    // the first: 0.02 * 0.5 = 0.01.
    EXPECT_FLOAT_EQ(p->lastStep, 0.02f);
    EXPECT_FLOAT_EQ(p->stateTimerFrame(), 0.02f);
    EXPECT_FLOAT_EQ(machine->getTime(), 0.01f);

    machine->pause();
    p->lastStep = -1;
    frame();
    EXPECT_EQ(machine->timeScale(), 0);
    EXPECT_FALSE(p->enabled());
    EXPECT_EQ(p->lastStep, -1);
    EXPECT_FLOAT_EQ(machine->getTime(), 0.01f);
    machine->unpause();
    frame();
    // The factor 0.5 set before the pause is in force again, or the step would be 0.04.
    EXPECT_FLOAT_EQ(p->lastStep, 0.02f);
    EXPECT_FLOAT_EQ(p->timeSinceLastEnter(), 0.02f);
}

TEST_F(ComponentStateMachineTest, CanBeClearedStartedAgainAndDestroyed) {
    machine->start();
    // This ban does not outlast clear() and the second start(), after which P may change to Q
    // again.
    p->banSerialState(PhaseID::Q);
    take();
    machine->clear();
    // Clearing calls no exit and no event, it just disables the state.
    EXPECT_EQ(take(), "");
    EXPECT_FALSE(p->enabled());
    EXPECT_FALSE(machine->canGoToState(PhaseID::Q));
    machine->start();
    EXPECT_EQ(take(), "+P(-) ");  // nobody listens any more

    // A hit in the last frame of a battle asks for the end when the battle is gone already.
    EXPECT_TRUE(machine->tryGoToState(PhaseID::Q));
    // The booked change must vanish with the object: no exit or entry may run in the frames that
    // follow.
    runtime::destroy(object);
    Runtime::steps(2);
    EXPECT_EQ(take(), "");
}

TEST_F(ComponentStateMachineTest, AStateWhoseExitFailsGoesOnRunning) {
    machine->start();
    p->leaving = [] { throw Exception("not now"); };
    EXPECT_THROW(go(PhaseID::Q), Exception);
    frame();
    EXPECT_TRUE(p->enabled());
    EXPECT_GT(p->lastStep, 0);
}

TEST_F(ComponentStateMachineTest, AnExitMayClearTheMachine) {
    machine->start();
    // The change already under way is still carried through, so Q becomes current in the cleared
    // machine.
    p->leaving = [&] { machine->clear(); };
    go(PhaseID::Q);
    EXPECT_EQ(machine->currentState().orNull(), &q);
}

TEST_F(ComponentStateMachineTest, KeepsNoIdentifierOfItsCaller) {
    machine->start();
    // This identifier dies at the end of the statement, before the change takes place. The machine
    // must find R by the value 2 and keep no pointer to what it was given; the same holds for the
    // 1 below.
    q.entering = [&] { machine->forceGoToState(*std::make_unique<PhaseID>(2)); };
    EXPECT_TRUE(machine->tryGoToState(*std::make_unique<PhaseID>(1)));
    frame();
    frame();
    EXPECT_EQ(machine->currentState().orNull(), r);
}

TEST(ComponentStateMachineClock, IsTheOneThatItWasToldBeforeItsCreation) {
    static const struct : ZephEngineBridge::IGameClock {
        float deltaTime() const override { return 7; }
    } slow{};
    auto& object = runtime::createObject("Battle");
    object.setActive(false);
    auto& state = object.add<Phase<PhaseID::P>>();
    auto& machine = object.add<PhaseMachine>();
    machine.setGetTimeFunction([]() -> const ZephEngineBridge::IGameClock& { return slow; });
    object.setActive(true);
    // Comes too late: the clock was taken over when the object became active, so the step is 7
    // rather than 0.02.
    machine.setGetTimeFunction({});
    machine.forceGoToState(PhaseID::P, {});
    Runtime::step(0.02);
    EXPECT_EQ(state.lastStep, 7);
}
