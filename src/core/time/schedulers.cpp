/*
 * Gives each shared scheduler its source of time. Shared() makes the component on first use; from
 * then on its frame hook advances the tasks to currentTime(). A delay is added to that same time
 * when a task is added, so both sides of the comparison come from one clock.
 */
#include "core/time/schedulers.h"

#include "core/time/nextframe.h"
#include "core/time/schedulerfactory.h"
#include "runtime/names.h"
#include "runtime/time/clock.h"
#include "runtime/time/time.h"

namespace ZephEngineBridge {

FrameTimeScheduler& FrameTimeScheduler::Shared() { return SchedulerFactory::shared<FrameTimeScheduler>(); }
double FrameTimeScheduler::currentTime() const { return Time::time(); }

UnscaledFrameTimeScheduler& UnscaledFrameTimeScheduler::Shared() {
    return SchedulerFactory::shared<UnscaledFrameTimeScheduler>();
}
double UnscaledFrameTimeScheduler::currentTime() const { return Time::unscaledTime(); }

PhysicsTimeScheduler& PhysicsTimeScheduler::Shared() {
    return SchedulerFactory::shared<PhysicsTimeScheduler>();
}
double PhysicsTimeScheduler::currentTime() const { return Time::physicsTime(); }

LateFrameScheduler& LateFrameScheduler::Shared() { return SchedulerFactory::shared<LateFrameScheduler>(); }
// The same clock as FrameTimeScheduler; the difference lies in the hook that advances it.
double LateFrameScheduler::currentTime() const { return Time::time(); }

DateTimeScheduler& DateTimeScheduler::Shared() { return SchedulerFactory::shared<DateTimeScheduler>(); }
DateTime DateTimeScheduler::currentTime() const { return DeviceClock::localNow(); }
// A delay of 90 seconds at 23:59:00 gives 00:00:30 of the next day.
DateTime DateTimeScheduler::addDuration(DateTime time, float seconds) const {
    return time + TimeSpan::fromSeconds(seconds);
}

FrameNumberScheduler& FrameNumberScheduler::Shared() {
    return SchedulerFactory::shared<FrameNumberScheduler>();
}
int FrameNumberScheduler::currentTime() const { return static_cast<int>(Time::frameCount()); }

TaskCancelAction NextFrame::execute(Callback<> action, int frameDelay) {
    // In frame 100 a delay of 1 makes the action due in frame 101. The returned handle cancels it.
    return FrameNumberScheduler::Shared().addTask(frameDelay, std::move(action));
}

}
