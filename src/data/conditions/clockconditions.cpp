/*
 * Answers conditions from the synchronized clock. The day of the week is worked out at each
 * question, while the span between two moments is stored and renewed by a scheduled task that
 * plans its own successor.
 */
#include "data/conditions/clockconditions.h"

#include <algorithm>

#include "core/time/synchronizedtime.h"

namespace ZephGameEngine {

using ZephEngineBridge::SynchronizedScheduler, ZephEngineBridge::SynchronizedTime;

// Does not use the value stored in Condition. An empty list of days is never met.
bool DayOfWeekCondition::isCompleted() const {
    int today = static_cast<int>(SynchronizedTime::now().dayOfWeek());
    return std::find(_targetDays.begin(), _targetDays.end(), today) != _targetDays.end();
}

DateTimeCondition::DateTimeCondition(DateTime startTime, DateTime expiryTime)
    : _startTime(startTime), _expiryTime(expiryTime) {
    setCompleted(updateStatus());
}

TimeSpan DateTimeCondition::timeUntilStart() const { return _startTime - SynchronizedTime::now(); }
TimeSpan DateTimeCondition::timeUntilExpiry() const { return _expiryTime - SynchronizedTime::now(); }

bool DateTimeCondition::updateStatus() {
    bool started = hasStarted(), expired = hasExpired();
    if (!started || !expired) {
        // One tick after the start: at the start itself nothing has changed, and the update would be due
        // again.
        DateTime next = started ? _expiryTime : _startTime + TimeSpan{1};
        // The task captures this, so Dispose has to cancel it before the object goes. Once started
        // and expired, no further task is planned.
        _cancelAction =
            SynchronizedScheduler::Shared().addTask(next, [this] { changeCompleted(updateStatus()); });
    }
    return started && !expired;
}

}
