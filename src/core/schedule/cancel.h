#pragma once
// The handle with which a timed task can be cancelled.
#include <memory>
#include <utility>

namespace ZephEngine {

// Marks the scene components that run timed tasks.
struct IScheduler {
    virtual ~IScheduler() = default;
};

struct ISchedulerTask {
    virtual ~ISchedulerTask() = default;
    // Ends the task if it still carries this number; task objects are used again, each time with a new one.
    virtual void cancel(int taskNumber) = 0;
};

// A plain value that may outlive its task and even the scheduler. Dropping it cancels nothing. Keep it in a
// field and dispatch that field, not a copy: dispatching spends the handle.
struct TaskCancelAction {
    int taskNumber = 0;
    std::shared_ptr<ISchedulerTask> task;

    void dispatch() {
        TaskCancelAction spent = std::exchange(*this, {});  // first: what the task drops may own this handle
        if (spent.task) spent.task->cancel(spent.taskNumber);
    }
    void clear() { *this = {}; }
};

}
