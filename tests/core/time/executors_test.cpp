/*
 * Checks two ways of running work on the main thread's frames. One takes functions, also from
 * other threads, and runs them in the next frame; the other runs routines that say after each turn
 * how long to wait. Callbacks write to one shared string, and frame() steps the runtime and
 * returns what was written meanwhile.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/futures/futures.h"
#include "core/time/mainthreadexecutor.h"
#include "core/time/routineexecutor.h"
#include "runtime/runtime.h"

using namespace ZephEngineBridge;
using runtime::LogCapture, runtime::Routine, runtime::Runtime, runtime::Wait;

namespace {

std::string trace;
std::string take() { return std::exchange(trace, ""); }
// A frame lasts half a second unless told otherwise, so a wait of one second takes two of them.
std::string frame(double seconds = 0.5) {
    Runtime::step(seconds);
    return take();
}
// Joins at once, so the work is done when this returns; a submit that waited for the main thread
// would hang here.
void onWorker(std::function<void()> work) { std::thread(std::move(work)).join(); }

}

TEST(MainThreadExecutor, BringsACompletionFromAWorker) {
    MainThreadExecutor::create();
    auto first = MainThreadExecutor::instance();
    MainThreadExecutor::create();
    EXPECT_EQ(MainThreadExecutor::instance(), first);

    ZephEngine::Promise<int> answer;
    auto mainThread = std::this_thread::get_id();
    answer.future().map([](int n) { return n * 2; }).onSuccess([&](int n) {
        trace += toText(n) + (std::this_thread::get_id() == mainThread ? " here" : " elsewhere");
    });
    // The copies of the promise share one result. The worker only hands the function over; 21 is
    // set in the next frame on the main thread and doubled there.
    onWorker([answer] { MainThreadExecutor::submit([answer] { answer.resolve(21); }); });
    EXPECT_FALSE(answer.isCompleted());
    EXPECT_EQ(frame(), "42 here");
}

TEST(MainThreadExecutor, RunsWhatIsThereInOrder) {
    MainThreadExecutor::create();
    auto submit = [](const char* name, std::function<void()> then = {}) {
        MainThreadExecutor::submit([=] {
            trace += name;
            if (then) then();
        });
    };
    // What comes from this thread meanwhile still runs; what a worker sends waits, and never blocks the
    // worker.
    submit("a", [=] {
        onWorker([=] { submit("w"); });
        submit("c");
    });
    submit("b");
    EXPECT_EQ(frame(), "abc");
    EXPECT_EQ(frame(), "w");

    LogCapture log;
    submit("a");
    // The exception ends this frame's run after "b". The rest is not lost: "c" goes first in the
    // next frame, before the later "d".
    submit("b", [] { throw Exception("broken"); });
    submit("c");
    EXPECT_EQ(frame(), "ab");
    submit("d");
    EXPECT_EQ(frame(), "cd");
    EXPECT_EQ(log.count("broken"), 1);
}

TEST(RoutineExecutor, TellsWhenARoutineOrAWaitHasEnded) {
    auto& executor = *RoutineExecutor::instance();
    executor.execute([] { return Wait::done(); }, [] { trace += "at once "; });
    EXPECT_EQ(take(), "at once ");
    // The first turn runs inside execute and writes 2. The next two frames write 1 and 0, and the
    // callback follows in the same frame as the last turn.
    executor.execute(
        [n = 2]() mutable {
            trace += toText(n) + " ";
            return n-- > 0 ? Wait::nextFrame() : Wait::done();
        },
        [] { trace += "ended "; });
    executor.execute(Wait::seconds(1), [] { trace += "a second "; });
    EXPECT_EQ(take(), "2 ");
    EXPECT_EQ(frame(), "1 ");
    EXPECT_EQ(frame(), "0 ended a second ");

    LogCapture log;
    // A routine that throws is logged and dropped, and its callback is not called.
    executor.execute([]() -> Wait { throw Exception("broken"); }, [] { trace += "never "; });
    EXPECT_EQ(frame(), "");
    EXPECT_TRUE(log.has("broken"));
}

TEST(RoutineExecutor, RunsARoutineAgainWhenItAsks) {
    RoutineExecutor::instance()->executeWithRetry([](const Ptr<RetrySupport>& retry) -> Routine {
        trace += "attempt " + toText(retry->retryCount) + toText(retry->needRetry) + " ";
        return [retry, steps = 1]() mutable {
            if (steps-- > 0) return Wait::nextFrame();
            // Asks for another attempt after the first one only. That attempt ends in the first
            // frame, and the wait of 1 second takes two more, so the second starts in the third.
            // It sees needRetry as False again, so the flag is reset in between.
            retry->needRetry = retry->retryCount == 0;
            retry->retryWaitInterval = 1;
            return Wait::done();
        };
    });
    EXPECT_EQ(take(), "attempt 0False ");
    EXPECT_EQ(frame() + frame(), "");
    EXPECT_EQ(frame(), "attempt 1False ");
    EXPECT_EQ(frame() + frame() + frame() + frame(), "");
}
