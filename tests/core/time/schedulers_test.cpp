/*
 * Runs tasks on several clocks (game, real, frame number, device date and server time) and
 * compares the frames in which they ran. The fixture replaces the device's clock and moves it
 * together with the runtime, one frame at a time, in runTo(). Callbacks write their name into a
 * trace that starts a line for each frame with an entry. The shared schedulers and clocks outlive
 * a test, so a test resets what it changed and clears what could still call back into it.
 */
#include "core/time/schedulers.h"

#include <gtest/gtest.h>

#include "core/older/gameclockscheduler.h"
#include "core/time/live.h"
#include "core/time/nextframe.h"
#include "core/time/schedulerfactory.h"
#include "core/time/synchronizedtime.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/clock.h"
#include "runtime/time/time.h"

using namespace ZephEngineBridge;
using runtime::DeviceClock, runtime::LogCapture, runtime::Runtime, runtime::Time;

namespace {

class SchedulersTest : public testing::Test {
protected:
    // A power of two, so adding up frames has no rounding error.
    static constexpr double FRAME = 1.0 / 64;
    // The runtime's count goes on through all tests; frame() counts from here.
    const std::int64_t begin = Time::frameCount();
    DateTime device = DateTime(2026, 12, 24, 18);
    std::string trace;

    void SetUp() override {
        // The function captures the fixture, so TearDown has to put the old clock back before the
        // fixture is gone.
        DeviceClock::replace([this] { return device; }, [](DateTime) { return TimeSpan{TimeSpan::HOUR}; });
        SynchronizedTime::setInitialized(false);
    }
    void TearDown() override {
        DeviceClock::replace({});
        Time::setTimeScale(1);
    }

    int frame() const { return static_cast<int>(Time::frameCount() - begin); }
    // A delay that ends in the middle between two frames, where rounding cannot move it to another one.
    static double frames(int count) { return (count - 0.5) * FRAME; }

    void runTo(int last) {
        while (frame() < last) {
            device = device + TimeSpan::fromSeconds(FRAME);
            Runtime::step(FRAME);
        }
    }

    // Writes the name behind the number of the frame.
    void write(const std::string& name) {
        // The exchange returns the frame of the last entry, so a line is begun just when the frame
        // has changed.
        if (std::exchange(_written, frame()) != frame()) trace += "\n" + std::to_string(frame()) + ":";
        trace += " " + name;
    }
    Callback<> note(const std::string& name) {
        return [this, name] { write(name); };
    }
    Callback<> fail(const std::string& name) {
        return [this, name] {
            // Written before the throw, so the trace shows that the task ran and how often.
            write(name);
            throw Exception(name + " failed");
        };
    }

private:
    int _written = 0;
};

}

TEST_F(SchedulersTest, KeepTheirTimesThroughSixHundredFrames) {
    LogCapture log;
    auto& game = FrameTimeScheduler::Shared();
    auto& real = UnscaledFrameTimeScheduler::Shared();
    auto& date = DateTimeScheduler::Shared();
    auto& server = SynchronizedScheduler::Shared();
    // A series counts its next interval from the frame in which it ran. Due after 99.5 frames, it
    // runs at 100 and then at 200; counted from the due time it would slip to 199 and 299.
    game.addRepeatingTask(frames(100), frames(100), note("game"));
    real.addRepeatingTask(frames(100), frames(100), note("real"));
    LateFrameScheduler::Shared().addTask(frames(100), note("late"));
    server.addTask(device, note("server"));

    runTo(19);
    // Tasks due in the same frame need not run in the order they were added: the trace expects A,
    // C, B.
    for (auto* name : {"A", "B", "C"}) NextFrame::execute(note(name), 1);
    runTo(29);
    NextFrame::execute(
        [&] {
            write("first");
            // A delay of 0 still runs in the frame that is being worked on, so both names stand at
            // frame 30.
            NextFrame::execute(note("soon"), 0);
        },
        1);

    // A handle is worth nothing after its task, even where the next task is the same object.
    runTo(39);
    auto once = real.addTask(frames(1), note("once"));
    runTo(49);
    real.addTask(frames(1), note("never")).dispatch();
    real.addTask(frames(1), note("again"));
    once.dispatch();
    runTo(59);
    TaskCancelAction ticks = FrameNumberScheduler::Shared().addRepeatingTask(1, 1, [&] {
        write("tick");
        // The handle is captured by reference because it is assigned after the lambda is made. The
        // task cancels itself in its third turn, and none follows.
        if (frame() == 62) ticks.dispatch();
    });

    runTo(100);
    // At double speed 99.5 frames of game time pass in 50, so "game" runs at 150 and 200. The stop
    // until 250 moves its next turn to 350, while "real" keeps to 200.
    Time::setTimeScale(2);
    runTo(200);
    Time::setTimeScale(0);
    runTo(250);
    Time::setTimeScale(1);
    runTo(299);
    // Paused half a frame before its turn at 300; after 100 frames of pause it runs at 400.
    real.setPaused(true);
    runTo(399);
    real.setPaused(false);

    // The others that are due wait for the next frame; a series ends.
    runTo(429);
    // All three are due in frame 430, but this one throws and the others move to 431. There they
    // run by due time, 0.4 before 0.5, not as added.
    real.addTask(0.3 * FRAME, fail("one"));
    real.addTask(0.5 * FRAME, note("three"));
    real.addTask(0.4 * FRAME, note("two"));
    runTo(439);
    game.addRepeatingTask(frames(1), frames(1), fail("series"));

    // The device's clock jumps ahead, and then back by 20 frames.
    runTo(499);
    // A jump of one hour is enough to run it at 510: the hour that SetUp gives the device's clock
    // is taken off the 1.5 hours, which leaves half an hour.
    date.addTask(device + TimeSpan::fromHours(1.5), note("half an hour"));
    runTo(509);
    device = device + TimeSpan::fromHours(1);
    runTo(520);
    // Due at 529.5, but setting the clock back by 20 frames moves it to 549.5, so it runs at 550.
    date.addTask(static_cast<float>(frames(10)), note("stalled"));
    runTo(525);
    device = device - TimeSpan::fromSeconds(20 * FRAME);

    // The server's time is known only now; then it turns out to be an hour later.
    runTo(539);
    // "server" was due from the start but had to wait until the server's time was known, so it
    // runs at 540.
    SynchronizedTime::synchronize(device.unixMilliseconds());
    server.addTask(1200, note("twenty minutes"));
    server.addTask(600, note("ten"));
    runTo(559);
    // The extra hour makes both waiting tasks due at once; the one for 600 seconds goes before the
    // one for 1200.
    SynchronizedTime::synchronize(device + TimeSpan::fromHours(1));
    runTo(600);

    EXPECT_EQ(trace, R"(
20: A C B
30: first soon
40: once
50: again
60: tick
61: tick
62: tick
100: game real late
150: game
200: game real
350: game
400: real
430: one
431: two three
440: series
450: game
500: real
510: half an hour
540: server
550: game stalled
560: ten twenty minutes
600: real)");
    EXPECT_EQ(log.count("failed"), 2);
    // The shared schedulers live on, and their series hold callbacks that point to this fixture.
    game.clear();
    real.clear();
}

TEST_F(SchedulersTest, EachServesItsOwnTasks) {
    auto& own = SchedulerFactory::makeScheduler<FrameTimeScheduler>();
    EXPECT_NE(&own, &FrameTimeScheduler::Shared());
    EXPECT_EQ(&FrameTimeScheduler::Shared(), &FrameTimeScheduler::Shared());
    own.addTask(0, note("own"));
    own.addTask(0, note("dropped"));
    own.clear();
    // Added after clear(), so it shows that the scheduler still works and that just the earlier
    // tasks were dropped.
    own.addTask(0, note("kept"));
    PhysicsTimeScheduler::Shared().addTask(0.01, note("physics"));
    runTo(1);
    EXPECT_EQ(trace, "\n1: kept");
    runTo(5);
    EXPECT_NE(trace.find("physics"), std::string::npos);

    runtime::Scene::get().destroyAll();
    EXPECT_TRUE(own.isAlive());
}

TEST_F(SchedulersTest, TellTheServersTime) {
    EXPECT_FALSE(SynchronizedTime::isSync());
    SynchronizedTime::synchronize(device - TimeSpan::fromSeconds(90));
    device = device + TimeSpan::fromSeconds(5);
    EXPECT_TRUE(SynchronizedTime::isSync());
    // The distance of 90 seconds is kept, so the server's time has moved on by the same 5 seconds
    // as the device.
    EXPECT_EQ(SynchronizedTime::now(), device - TimeSpan::fromSeconds(90));
}

TEST_F(SchedulersTest, AClockTellsOfRealChangesOfItsScale) {
    auto& clock = EngineClock::instance();
    clock.onTimescaleChangedRelay.AddListener(
        [&](float from, float to) { trace += toText(from) + ">" + toText(to) + " "; });
    clock.setTimeScale(1);
    clock.setTimeScale(0);
    // So close to 0 that listeners are not told, yet the value is stored: the next message starts
    // from 1E-11.
    clock.setTimeScale(1e-11f);
    EXPECT_EQ(clock.timeScale(), 1e-11f);
    clock.reset();
    EXPECT_EQ(trace, "1>0 1E-11>1 ");
    clock.onTimescaleChangedRelay.RemoveAll();
}

TEST_F(SchedulersTest, GoWithAClock) {
    struct : IGameClock {
        float step = 0;
        float deltaTime() const override { return step; }
    } clock;
    auto& scheduler = SchedulerFactory::makeScheduler<GameClockScheduler>();
    scheduler.addTask(0, note("zero"));
    scheduler.addTask(1, note("one"));
    // Without a clock nothing runs, not even a delay of 0. With a clock that stands still "zero"
    // runs at 3, and two steps of 0.5 bring "one" at 6.
    runTo(2);
    scheduler.setClock(clock);
    runTo(4);
    clock.step = 0.5f;
    runTo(6);
    EXPECT_EQ(trace, "\n3: zero\n6: one");
    // The clock is a local variable, so the scheduler that uses it has to go first.
    runtime::destroy(scheduler);
}

TEST_F(SchedulersTest, LeaveAloneWhoIsGone) {
    // The base lets live() follow the owner from a plain pointer, without keeping the object
    // alive.
    struct Screen : std::enable_shared_from_this<Screen> {};
    auto shown = makePtr<Screen>(), closed = makePtr<Screen>();
    auto& object = runtime::createObject("Bat");
    NextFrame::execute(live(shown.get(), note("shown")), 1);
    NextFrame::execute(live(closed.get(), note("closed")), 1);
    NextFrame::execute(live(&object, note("object")), 1);
    NextFrame::execute(live(&object, note("gone")), 2);
    closed = nullptr;
    runTo(1);
    // Destroyed after frame 1, so "object" has run and "gone", due one frame later, must not.
    runtime::destroy(object);
    runTo(3);
    EXPECT_EQ(trace, "\n1: shown object");
}
