#pragma once
// The tasks of a scheduler, without their times.
#include <atomic>
#include <cstdint>

#include "basics/callback.h"
#include "basics/names.h"
#include "basics/ptr.h"
#include "core/schedule/cancel.h"

namespace ZephEngine {

// What a repeating task is to its owner: one handle for all its runs.
struct RepeatingTask : ISchedulerTask {
    void cancel(int) override;

    // The run that is pending or under way. It holds the series, not the other way round.
    std::weak_ptr<ISchedulerTask> run;
    int runNumber = 0;
    bool canceled = false;
};

// One run of a callback. The object goes back to its scheduler afterwards and is used again.
struct SchedulerTask final : ISchedulerTask {
    void cancel(int taskNumber) override;

    // Ready for the next use. What it held is gone when this returns.
    void clear();

    int number = 0;       // 0 while it waits for a use
    Callback<> callback;  // empty when cancelled
    Ptr<RepeatingTask> series;
};

// Numbers for the uses of tasks: 1, 2, .. around all 32 bits, but never 0.
class TaskNumbers {
public:
    explicit TaskNumbers(int last = 0) : _last(std::uint32_t(last)) {}
    int next();

private:
    std::atomic<std::uint32_t> _last;
};

}
