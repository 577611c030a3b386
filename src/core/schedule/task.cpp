/*
 * Cancels tasks by the number of their use and empties them for the next.
 */
#include "core/schedule/task.h"

namespace ZephEngine {

void RepeatingTask::cancel(int) {
    // A run under way checks this before it repeats.
    canceled = true;
    if (auto current = run.lock()) current->cancel(runNumber);
}

void SchedulerTask::cancel(int taskNumber) {
    if (taskNumber != number) return;
    // The field is empty before the old callback dies, whose destructor may reach this task again.
    auto dropped = std::exchange(callback, nullptr);
}

void SchedulerTask::clear() {
    number = 0;
    auto droppedCallback = std::exchange(callback, nullptr);
    auto droppedSeries = std::exchange(series, nullptr);
}

int TaskNumbers::next() {
    std::uint32_t number = ++_last;
    return int(number != 0 ? number : ++_last);
}

}
