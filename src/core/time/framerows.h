#pragma once
// The order in which a phase of the frame reaches components. A class that cares has a row here and names it:
//
//   static constexpr FrameRow FRAME_ROW = FrameRow::MainThreadExecutor;
//
// Everything else follows at row 0, the component created first in front; a row below Others comes last.

namespace ZephEngineBridge {

enum class FrameRow {
    MainThreadExecutor = -100,
    FrameNumberScheduler,
    FrameTimeScheduler,
    UnscaledFrameTimeScheduler,
    PhysicsTimeScheduler,
    LateFrameScheduler,
    DateTimeScheduler,
    SynchronizedScheduler,
    GameClockScheduler,
    IdleScheduler,

    Others = 0,
};

}
