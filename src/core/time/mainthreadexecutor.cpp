/*
 * Passes tasks from any thread through a locked queue to the thread that runs them. A run first
 * moves what was submitted into its own queue, then works through that one without the lock. The
 * component starts a run in its frame hook.
 */
#include "core/time/mainthreadexecutor.h"

#include "basics/scopeguard.h"
#include "core/time/schedulerfactory.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

void Executor::submit(Task task) {
    std::lock_guard hold(_lock);
    auto& queue = _runner == std::this_thread::get_id() ? _tasks : _submitted;
    queue.push(std::move(task));
}

void Executor::run() {
    {
        std::lock_guard hold(_lock);
        while (!_submitted.empty()) _tasks.push(_submitted.pop());
        _runner = std::this_thread::get_id();
    }
    // Clears the runner even when a task throws; otherwise later submits from this thread would
    // still go straight to _tasks.
    ScopeGuard ended([this] {
        std::lock_guard hold(_lock);
        _runner = {};
    });
    // The lock must not be held here: a task that calls submit() would lock a mutex that its own
    // thread already holds.
    while (!_tasks.empty()) {
        // Taken out before it runs, so a task that throws is not run a second time.
        auto task = _tasks.pop();
        task();
    }
}

static Ref<MainThreadExecutor>& theMainThread() {
    static Ref<MainThreadExecutor> instance;
    return instance;
}

void MainThreadExecutor::create() {
    if (!theMainThread()) theMainThread() = makeServiceObject("MainThreadExecutor").add<MainThreadExecutor>();
}
Ref<MainThreadExecutor> MainThreadExecutor::instance() { return theMainThread(); }

// Outlives the component, since threads may still submit while the game ends.
Executor& MainThreadExecutor::executor() {
    static auto& executor = *new Executor;
    return executor;
}

}
