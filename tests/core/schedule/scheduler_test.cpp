/*
 * Checks the heap, the scheduler built on its order, the task numbers and the timer gate. Time
 * moves only when progressTime is called: it sets the clock and then runs what is due, earliest
 * first and ties in the heap's own order. Task objects are used again after they have run or been
 * cancelled, so a handle may only reach the use it was made for. Many traces below depend on the
 * exact order of pushes.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "core/names.h"

using namespace Tavik;

namespace {

using Trace = List<std::string>;

struct Item {
    int key;
    char name;
    // The name is left out of the comparison, so that the order of equal keys can be seen.
    bool operator<(const Item& o) const { return key < o.key; }
};

std::string popAll(Heap<Item>& heap) {
    std::string names;
    while (heap.size() > 0) names += heap.pop().name;
    return names;
}

// A scheduler whose tasks write down that they ran, and at what time.
struct Script {
    Scheduler<double> scheduler;
    Trace trace;

    Callback<> note(const std::string& name) {
        // The time is read when the task runs: a late task shows the time of the advance, not the
        // planned one.
        return [this, name] { trace.push_back(name + " " + toText(scheduler.currentTime())); };
    }
    TaskCancelAction at(double time, const std::string& name) { return scheduler.addTask(time, note(name)); }
    // The next time is counted from the actual run, so a delay is carried on and missed runs are
    // not made up.
    TaskCancelAction every(double interval, double first, Callback<> action) {
        return scheduler.addRepeatingTask(first, std::move(action),
                                          [=](double now) { return now + interval; });
    }
    // What runs when the time has come to this.
    Trace advance(double time) {
        // Cleared first, so that after an exception the trace still holds what ran in this
        // advance.
        trace.clear();
        scheduler.progressTime(time);
        return trace;
    }
};

}

TEST(Heap, EqualItemsLeaveInTheOrderOfItsRules) {
    // A pop moves the last item to the top, and equal items do not change places on the way down.
    // With A, B and C equal, A leaves, C takes the top and goes next, then B.
    struct Case {
        std::vector<int> keys;
        const char* order;
    } cases[] = {
        {{}, ""},
        {{1, 1, 1}, "ACB"},
        {{1, 1, 1, 1}, "ADCB"},
        {{1, 1, 1, 1, 1, 1, 1, 1}, "AHGFEDCB"},
        {{2, 1, 2, 1, 2}, "BDACE"},
    };
    for (auto& c : cases) {
        Heap<Item> heap;
        for (char name = 'A'; int key : c.keys) heap.push({key, name++});
        EXPECT_EQ(popAll(heap), c.order);
        EXPECT_THROW(heap.top(), Exception);
        EXPECT_THROW(heap.pop(), Exception);
    }
}

TEST(Heap, IsWalkedInAscendingOrderAndLeftAsItWas) {
    Heap<int> heap;
    // 37 and 100 have no common divisor, so each number from 0 to 99 comes once, in mixed order.
    for (int i = 0; i < 100; ++i) heap.push(i * 37 % 100);
    int expected = 0;
    for (int n : heap) EXPECT_EQ(n, expected++);
    EXPECT_EQ(expected, 100);
    // Just fifty pops may happen during the walk, as the loop below still expects 50 to 99.
    for (int n : heap)
        if (n < 50) heap.pop();  // the walk ends where the heap now ends
    for (int i = 50; i < 100; ++i) EXPECT_EQ(heap.pop(), i);
}

TEST(Scheduler, AScriptedClockGivesThisTrace) {
    Script s;
    TaskCancelAction series, late;
    s.at(1, "A");
    s.at(1, "B");
    s.at(1, "C");
    EXPECT_EQ(s.advance(0), Trace{});
    EXPECT_EQ(s.advance(1), (Trace{"A 1", "C 1", "B 1"}));

    auto dropped = s.at(2, "dropped");
    series = s.every(1, 1.5, s.note("tick"));
    s.scheduler.addTask(2.5, [&] {
        s.trace.push_back("throws");
        throw FormatException("odd");
    });
    s.at(2.625, "after the exception");
    s.scheduler.addTask(3.75, [&] {
        s.trace.push_back("adds");
        s.at(3.875, "now");
        s.at(3, "overdue");
        s.at(4.5, "later");
    });
    auto failing = s.every(1, 4.875, [&] {
        s.trace.push_back("fails");
        throw FormatException("odd");
    });
    late = s.at(100, "late");

    dropped.dispatch();
    EXPECT_EQ(s.advance(2), Trace{"tick 2"});  // half a second late, and so is the next one

    // The exception leaves progressTime at the task of 2.5. The one of 2.625 is due as well, but
    // has to wait for the next advance.
    EXPECT_THROW(s.advance(2.75), FormatException);
    EXPECT_EQ(s.trace, Trace{"throws"});
    s.scheduler.paused = true;
    // A paused scheduler does not even move its clock.
    EXPECT_EQ(s.advance(2.875), Trace{});
    EXPECT_EQ(s.scheduler.currentTime(), 2.75);
    s.scheduler.paused = false;
    EXPECT_EQ(s.advance(3), (Trace{"after the exception 3", "tick 3"}));

    // What a task adds while it runs still takes part in this advance if it is due. The overdue
    // one is planned for 3 and so comes before the one of 3.875.
    EXPECT_EQ(s.advance(4), (Trace{"adds", "overdue 4", "now 4", "tick 4"}));
    // The throwing series is not planned again. The tick due at 5 is not reached, and runs once at
    // 99.
    EXPECT_THROW(s.advance(5), FormatException);
    EXPECT_EQ(s.trace, (Trace{"later 5", "fails"}));
    failing.dispatch();  // it has ended by itself; this does no harm

    // The clock jumps: what was missed is not made up.
    EXPECT_EQ(s.advance(99), Trace{"tick 99"});
    // It is set back: everything waits until it has caught up.
    EXPECT_EQ(s.advance(50), Trace{});
    EXPECT_EQ(s.advance(100), (Trace{"late 100", "tick 100"}));
    series.dispatch();
    series.dispatch();
    EXPECT_EQ(s.advance(1000), Trace{});
}

TEST(Scheduler, AHandleReachesOnlyItsOwnUseOfATask) {
    Script s;
    auto first = s.at(1, "first");
    // Dispatching a handle empties it, but not its copies. This copy goes on pointing to the
    // object that others use later.
    auto copy = first;
    s.advance(1);
    auto second = s.at(2, "second");
    ASSERT_EQ(second.task, first.task);  // the same object, used again
    first.dispatch();
    EXPECT_EQ(first.task, nullptr);
    EXPECT_EQ(s.advance(2), Trace{"second 2"});

    auto cleared = s.at(3, "cleared");
    auto series = s.every(1, 3, s.note("cleared too"));
    s.scheduler.clear();
    auto third = s.at(3, "third"), fourth = s.at(3, "fourth");
    // All three point to objects that may serve third and fourth by now, and must not cancel
    // those.
    for (auto* stale : {&copy, &cleared, &series}) stale->dispatch();
    EXPECT_EQ(s.advance(3), (Trace{"third 3", "fourth 3"}));

    TaskCancelAction survivor;
    // The use count tells how many callbacks are still alive besides this pointer itself.
    auto held = std::make_shared<int>();
    {
        Scheduler<int> gone;
        survivor = gone.addTask(1, [held] {});
        gone.addTask(1, [held] {}).dispatch();
        EXPECT_EQ(held.use_count(), 2);  // a cancelled task drops its callback at once
        gone.addRepeatingTask(
            1, [held] {}, [](int now) { return now + 1; });
    }
    // The scheduler is gone with two tasks still planned. The handle does no harm, and both
    // callbacks have been released.
    survivor.dispatch();
    EXPECT_EQ(held.use_count(), 1);
}

TEST(Scheduler, ManyTasksOfOneTimeRunInTheOrderOfTheHeap) {
    Scheduler<int> scheduler;
    Heap<Item> heap;
    std::string ran;
    for (int i = 0; i < 1000; ++i) {
        char name = char('A' + i % 26);
        heap.push({1, name});
        scheduler.addTask(1, [&ran, name] { ran += name; });
    }
    // Both got the same items in the same order, so any difference would come from the scheduler.
    scheduler.progressTime(1);
    EXPECT_EQ(ran, popAll(heap));
}

// A shop plans an update for each of its rows at every look, and drops it again.
TEST(Scheduler, CancelledTasksOfADistantTimeDoNotPileUp) {
    Scheduler<int> scheduler;
    std::string ran;
    std::set<ISchedulerTask*> objects;
    for (int i = 0; i < 1000; ++i) {
        // Ten real tasks lie among the cancelled ones, and the later they are added, the earlier
        // they are due: the one of i = 900 runs at 100.
        if (i % 100 == 0) scheduler.addTask(1000 - i, [&ran, i] { ran += toText(i) + " "; });
        auto planned = scheduler.addTask(1'000'000, [] {});
        objects.insert(planned.task.get());
        planned.dispatch();
    }
    // A thousand tasks were planned and dropped, so their objects must have been used again long
    // before the distant time came.
    EXPECT_LT(objects.size(), 300u);
    scheduler.progressTime(1000);
    EXPECT_EQ(ran, "900 800 700 600 500 400 300 200 100 0 ");
}

TEST(Scheduler, ASeriesCanBeEndedFromWithin) {
    Script s;
    // Declared before the callback, which refers to both handles although they are assigned later.
    TaskCancelAction own, other;
    own = s.every(1, 1, [&] {
        s.trace.push_back("own");
        own.dispatch();
        other.dispatch();
    });
    other = s.every(1, 1.5, s.note("other"));
    // The other series is due at 1.5, within this same advance, and still must not run once it has
    // been cancelled.
    EXPECT_EQ(s.advance(2), Trace{"own"});
    EXPECT_EQ(s.advance(9), Trace{});

    // Clearing from within a task also drops the one of 11, which is already due.
    s.scheduler.addTask(10, [&] { s.scheduler.clear(); });
    s.at(11, "cleared");
    EXPECT_EQ(s.advance(12), Trace{});
}

TEST(Scheduler, AnIntervalOfNothingRunsOncePerAdvance) {
    // None of these gives a time later than now, so a scheduler that ran tasks until nothing was
    // due would never return.
    for (double interval : {0.0, -1.0, std::nan("")}) {
        Script s;
        auto series = s.every(interval, 1, s.note("tick"));
        EXPECT_EQ(s.advance(1), Trace{"tick 1"});
        EXPECT_EQ(s.advance(1), Trace{"tick 1"});
        EXPECT_EQ(s.advance(2), Trace{"tick 2"});
        series.dispatch();
        EXPECT_EQ(s.advance(3), Trace{});
    }
}

TEST(Scheduler, TaskNumbersGoAroundWithoutZero) {
    ZephEngine::TaskNumbers top(2147483647), end(-1);
    // The smallest int is written as a difference because 2147483648 itself does not fit into an
    // int.
    EXPECT_EQ(top.next(), -2147483647 - 1);
    EXPECT_EQ(end.next(), 1);
}

TEST(TimerGate, OpensOneCallAfterItsInterval) {
    auto calls = [](TimerGate gate, float first, float step, bool autoreset) {
        std::string open;
        for (int i = 0; i < 10; ++i) open += gate.tick(i ? step : first, autoreset) ? '1' : '0';
        return open;
    };
    // A tick looks at the time gathered so far and adds its own only if the gate stays closed.
    // Four steps of 0.25 make 1, so the fifth call opens.
    EXPECT_EQ(calls(TimerGate(1), 0.25f, 0.25f, true), "0000100001");
    EXPECT_EQ(calls(TimerGate(1), 0.25f, 0.25f, false), "0000111111");
    // Opening takes one interval off: 3.5 opens three times and leaves 0.5, and two closed calls
    // then fill it up to 1 again.
    EXPECT_EQ(calls(TimerGate(1), 3.5f, 0.25f, true), "0111001000");
    EXPECT_EQ(calls(TimerGate(0), 1, 1, true), "1111111111");

    TimerGate gate(2);
    gate.tick(1, true);
    // The time already gathered is kept, so 1 is enough for the new interval.
    gate.setInterval(1);
    EXPECT_TRUE(gate.tick(1, true));
}
