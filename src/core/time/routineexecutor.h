#pragma once
// Runs routines for objects that are no scene components. They go on across scene changes.
#include "runtime/component.h"
#include "runtime/names.h"
#include "runtime/time/routine.h"

namespace ZephEngineBridge {

// What a routine that may fail says at its end, and learns at its begin.
struct RetrySupport {
    bool needRetry = false;       // set it to be run again ...
    float retryWaitInterval = 0;  // ... after so many seconds of game time
    int retryCount = 0;           // how many attempts came before
};

class RoutineExecutor : public SceneComponent {
public:
    // Made when it is first asked for; none any more while the game quits.
    static Ref<RoutineExecutor> instance();
    static bool hasInstance();

    RoutineHandle execute(Routine task) { return runtime::Routines::start(*this, std::move(task)); }
    // Calls back when the routine, or the wait, has ended; never when the routine throws or is stopped.
    RoutineHandle execute(Routine task, Callback<> onComplete);
    RoutineHandle execute(Wait task, Callback<> onComplete);

    // Runs the routine that `task` makes, and a new one for each retry that it asks for.
    RoutineHandle executeWithRetry(std::function<Routine(const Ptr<RetrySupport>&)> task);
};

}
