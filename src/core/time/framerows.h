#pragma once
// The order of the executor and the schedulers, which come before everything else in a phase of the frame.
#include "runtime/component.h"

namespace ZephEngineBridge {

enum class FrameRow {
    MainThreadExecutor = runtime::BAND_SCHEDULERS,
    FrameNumberScheduler,
    FrameTimeScheduler,
    UnscaledFrameTimeScheduler,
    PhysicsTimeScheduler,
    LateFrameScheduler,
    DateTimeScheduler,
    SynchronizedScheduler,
    GameClockScheduler,
    IdleScheduler,
};

}
