/*
 * Counts the seconds without input in `_timer` and runs the tasks that fall due on that count.
 * Each idle frame advances the timer, drops canceled tasks and then runs the due ones, earliest
 * first. Input ends the period: the timer goes back to zero, all tasks get their first time again,
 * and the listeners hear how long it lasted.
 */
#include "core/older/idlescheduler.h"

#include <limits>

#include "core/time/schedulerfactory.h"
#include "runtime/input/input.h"
#include "runtime/names.h"
#include "runtime/time/time.h"

namespace ZephEngineBridge {

struct IdleScheduler::Task final : ZephEngine::ISchedulerTask {
    float delay, interval;  // no interval: once in each period
    Callback<> callback;
    Registration onIdleEnd;
    float next;   // when it runs in this period
    float ranAt;  // or was added; it runs once a frame at most
    bool canceled = false;

    Task(float delay, float interval, Callback<> callback, float now)
        : delay(delay), interval(interval), callback(std::move(callback)), next(delay), ranAt(now) {}

    void cancel(int) override {
        // Only marks the task; it leaves the list in the next idle frame, so a callback may cancel
        // tasks while the due ones are being run.
        canceled = true;
        callback = nullptr;
        onIdleEnd = {};
    }
};

IdleScheduler& IdleScheduler::Shared() { return SchedulerFactory::shared<IdleScheduler>(); }

ZephEngine::TaskCancelAction IdleScheduler::addRepeatingTask(float delay, float interval, Callback<> callback,
                                                             Callback<float> onIdleAction) {
    auto task = makePtr<Task>(delay, interval, std::move(callback), _timer);
    if (onIdleAction) task->onIdleEnd = _rescheduleEvent.register_(std::move(onIdleAction));
    _tasks.push_back(task);
    return {0, task};
}

void IdleScheduler::clear() {
    _tasks.clear();
    _rescheduleEvent.clear();
}

void IdleScheduler::onFrame() {
    // Comes before the look at the input, so a paused period neither grows nor ends.
    if (paused) return;
    if (runtime::Input::anythingDown()) return endPeriod();
    _timer += Time::unscaledDeltaTime();
    std::erase_if(_tasks, [](auto& task) { return task->canceled; });
    while (auto task = nextDue()) {
        // Set before the call: nextDue passes over a task that ran at this `_timer`, which is what
        // ends the loop.
        task->ranAt = _timer;
        if (task->callback) task->callback();
        float next = task->next + task->interval;
        // With delay 30 and interval 5, a run at 30.1 sets the next to 35. A run at 41 would set
        // 35 too, which has passed, so the task rests until endPeriod.
        bool isAhead = task->interval > 0 && next > _timer;  // what was missed is not made up for
        task->next = isAhead ? next : std::numeric_limits<float>::infinity();
    }
}

void IdleScheduler::endPeriod() {
    if (_timer <= 0) return;
    float length = std::exchange(_timer, 0.0f);
    for (auto& task : _tasks) {
        task->next = task->delay;
        task->ranAt = 0;
    }
    _rescheduleEvent.fire(length);
}

// The earliest one; asked anew after each task, since that may have changed them all.
Ptr<IdleScheduler::Task> IdleScheduler::nextDue() const {
    Ptr<Task> first;
    for (auto& task : _tasks)
        if (!task->canceled && task->next <= _timer && task->ranAt < _timer &&
            (!first || task->next < first->next))
            first = task;
    return first;
}

}
