#include "core/older/idlescheduler.h"

#include <gtest/gtest.h>

#include "runtime/input/input.h"
#include "runtime/runtime.h"

using namespace ZephEngineBridge;
using runtime::Input, runtime::Runtime;

TEST(IdleScheduler, RunsItsTasksInEveryIdlePeriod) {
    auto& idle = IdleScheduler::Shared();
    std::string trace;
    auto note = [&](const std::string& name) { return [&trace, name] { trace += name + " "; }; };
    // The player does nothing for some seconds, and then presses a key.
    auto rest = [&](int seconds) {
        Runtime::steps(seconds * 4, 0.25);
        Input::set("<Keyboard>/w", {1, 0});
        Runtime::steps(10, 0.25);
        Input::set("<Keyboard>/w", {});
        return std::exchange(trace, "");
    };

    idle.addTask(2, note("two"), [&](float length) { trace += "after " + toText(length); });
    auto series = idle.addRepeatingTask(1, 1, note("tick"));
    idle.addTask(2, note("also"));
    EXPECT_EQ(rest(3), "tick two tick also tick after 3");
    EXPECT_EQ(rest(1), "tick after 1");
    series.dispatch();
    EXPECT_EQ(rest(2), "two also after 2");

    // One that comes too late for its time runs at once, or never in this period.
    Runtime::steps(16, 0.25);
    trace.clear();
    idle.addTask(1, note("late"));
    idle.paused = true;
    Runtime::step(0.25);
    EXPECT_EQ(trace, "");
    idle.paused = false;
    Runtime::step(0.25);
    EXPECT_EQ(trace, "late ");

    idle.clear();
    trace.clear();
    idle.addRepeatingTask(1, 1, note("tick"));
    EXPECT_EQ(rest(2), "tick ");  // and not once for each second that it has missed
    EXPECT_EQ(rest(2), "tick tick ");

    idle.clear();
    trace.clear();
    EXPECT_EQ(rest(5), "");
}
