#pragma once
// A scheduler on a scene object, for tasks that are given by their delay. A concrete one says what time it is
// and advances its tasks from a hook of the frame:  void onFrame() override { advance(); }
//
// A task that is added for now by a running one still runs in the same advance, unless the time has moved on.
#include "core/schedule/scheduler.h"
#include "core/time/framerows.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

using ZephEngine::TaskCancelAction;

template <class TimeType, class DurationType = TimeType>
class EngineScheduler : public SceneComponent, public ZephEngine::IScheduler {
public:
    // While paused no task runs; what fell due meanwhile runs in the first advance afterwards.
    bool paused() const { return scheduler.paused; }
    void setPaused(bool value) { scheduler.paused = value; }

    TaskCancelAction addTask(DurationType delay, Callback<> callback) {
        return scheduler.addTask(addDuration(currentTime(), delay), std::move(callback));
    }
    // Runs after `delay`, and from then on each time `interval` after the advance that ran it.
    TaskCancelAction addRepeatingTask(DurationType delay, DurationType interval, Callback<> callback) {
        return scheduler.addRepeatingTask(
            addDuration(currentTime(), delay), std::move(callback),
            [this, interval](TimeType now) { return addDuration(now, interval); });
    }

    // Drops all tasks without running them.
    virtual void clear() { scheduler.clear(); }

protected:
    virtual TimeType currentTime() const = 0;
    virtual TimeType addDuration(TimeType time, DurationType duration) const = 0;
    void advance() { scheduler.progressTime(currentTime()); }

    ZephEngine::Scheduler<TimeType> scheduler;
};

// One that counts in seconds.
class EngineTimeScheduler : public EngineScheduler<double> {
protected:
    double addDuration(double time, double seconds) const override { return time + seconds; }
};

}
