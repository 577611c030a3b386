#pragma once
// The schedulers that the whole game shares, one for each kind of time:
//
//   _countdown = FrameTimeScheduler::Shared().addRepeatingTask(1, 1, [this] { showSeconds(); });
//   ...
//   _countdown.dispatch();
//
// They outlive whoever adds a task: keep the handle and dispatch it when the task's object goes.
#include "core/time/enginescheduler.h"

namespace ZephEngineBridge {

// Seconds of game time: they stop with the game's time scale.
class FrameTimeScheduler final : public EngineTimeScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::FrameTimeScheduler;
    static FrameTimeScheduler& Shared();
    void onFrame() override { advance(); }

protected:
    double currentTime() const override;
};

// Seconds of real time.
class UnscaledFrameTimeScheduler final : public EngineTimeScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::UnscaledFrameTimeScheduler;
    static UnscaledFrameTimeScheduler& Shared();
    void onFrame() override { advance(); }

protected:
    double currentTime() const override;
};

// Game time, in steps of the physics.
class PhysicsTimeScheduler final : public EngineTimeScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::PhysicsTimeScheduler;
    static PhysicsTimeScheduler& Shared();
    void onPhysicsStep() override { advance(); }

protected:
    double currentTime() const override;
};

// Game time, after everything else has had its frame.
class LateFrameScheduler final : public EngineTimeScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::LateFrameScheduler;
    static LateFrameScheduler& Shared();
    void onLateFrame() override { advance(); }

protected:
    double currentTime() const override;
};
using LateUpdateScheduler = LateFrameScheduler;

// The device's local date and time. When its clock is set back, tasks wait until it has caught up.
class DateTimeScheduler final : public EngineScheduler<DateTime, float> {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::DateTimeScheduler;
    static DateTimeScheduler& Shared();
    void onFrame() override { advance(); }

    using EngineScheduler::addTask;
    TaskCancelAction addTask(DateTime target, Callback<> callback) {
        return scheduler.addTask(target, std::move(callback));
    }

protected:
    DateTime currentTime() const override;
    DateTime addDuration(DateTime time, float seconds) const override;
};

// Frames. NextFrame is its short form.
class FrameNumberScheduler final : public EngineScheduler<int> {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::FrameNumberScheduler;
    static FrameNumberScheduler& Shared();
    void onFrame() override { advance(); }

protected:
    int currentTime() const override;
    int addDuration(int time, int frames) const override { return time + frames; }
};

}
