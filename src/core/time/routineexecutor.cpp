/*
 * Runs routines on one shared component and adds completion callbacks, plain waits and retries to
 * them. Each of these forms wraps its input in another routine and hands that on, down to the
 * execute() that starts it. The wrapper passes on the Wait of the inner routine, or puts another
 * in its place.
 */
#include "core/time/routineexecutor.h"

#include "core/time/schedulerfactory.h"
#include "runtime/names.h"
#include "runtime/runtime.h"

namespace ZephEngineBridge {

static Ref<RoutineExecutor>& theExecutor() {
    static Ref<RoutineExecutor> instance;
    return instance;
}

Ref<RoutineExecutor> RoutineExecutor::instance() {
    if (!theExecutor() && !runtime::Runtime::isQuitting())
        theExecutor() = makeServiceObject("RoutineExecutor").add<RoutineExecutor>();
    return theExecutor();
}
bool RoutineExecutor::hasInstance() { return bool(theExecutor()); }

RoutineHandle RoutineExecutor::execute(Routine task, Callback<> onComplete) {
    return execute([task = std::move(task), onComplete = std::move(onComplete)] {
        Wait wait = task();
        if (wait.kind == Wait::DONE) onComplete();
        return wait;
    });
}

RoutineHandle RoutineExecutor::execute(Wait task, Callback<> onComplete) {
    // The first call gives the wait and leaves done() behind, so the second call ends the routine
    // and onComplete follows.
    auto waitOnce = [wait = std::move(task)]() mutable { return std::exchange(wait, Wait::done()); };
    return execute(Routine(std::move(waitOnce)), std::move(onComplete));
}

RoutineHandle RoutineExecutor::executeWithRetry(std::function<Routine(const Ptr<RetrySupport>&)> task) {
    auto support = makePtr<RetrySupport>();
    return execute([task = std::move(task), support, attempt = Routine()]() mutable {
        if (!attempt) attempt = task(support);
        Wait wait = attempt();
        // The routine and this wrapper share `support`, so a needRetry set during the attempt is
        // seen here once it is done.
        if (wait.kind != Wait::DONE || !support->needRetry) return wait;
        // An empty attempt makes the next call ask `task` for a fresh routine.
        attempt = nullptr;
        // Read before the reset below wipes the interval. A first attempt that asks for 2 seconds
        // gives a wait of 2, and the second one then finds retryCount 1.
        wait = Wait::seconds(support->retryWaitInterval);
        *support = {false, 0, support->retryCount + 1};
        return wait;
    });
}

}
