#pragma once
// A scheduler that lives by a game clock: its tasks slow down, speed up and stand still with it.
#include "core/time/enginescheduler.h"
#include "core/time/gameclock.h"

namespace ZephEngineBridge {

class GameClockScheduler final : public EngineTimeScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::GameClockScheduler;

    // Its tasks wait until there is a clock. The clock must outlive the scheduler.
    void setClock(const IGameClock& clock) { _clock = &clock; }

    void onFrame() override {
        if (!_clock) return;
        _currentTime += _clock->deltaTime();
        advance();
    }

protected:
    double currentTime() const override { return _currentTime; }

private:
    const IGameClock* _clock = nullptr;
    double _currentTime = 0;
};

}
