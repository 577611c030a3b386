#pragma once
// Runs tasks while the player does nothing. A task with a delay of 30 runs whenever no key, button or pointer
// has been touched for 30 seconds of real time, and then again in the next such period.
#include "core/events/smartevent.h"
#include "core/schedule/cancel.h"
#include "core/time/framerows.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

class IdleScheduler final : public SceneComponent, public ZephEngine::IScheduler {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::IdleScheduler;
    static IdleScheduler& Shared();

    bool paused = false;  // then no time passes here

    // `onIdleAction` is told how long each idle period was when it ends. A repeating task runs at `delay`,
    // `delay + interval` and so on. One that comes late runs in the next idle frame; where its next time has
    // passed as well, it waits for the next period.
    ZephEngine::TaskCancelAction addTask(float delay, Callback<> callback,
                                         Callback<float> onIdleAction = {}) {
        return addRepeatingTask(delay, 0, std::move(callback), std::move(onIdleAction));
    }
    ZephEngine::TaskCancelAction addRepeatingTask(float delay, float interval, Callback<> callback,
                                                  Callback<float> onIdleAction = {});
    void clear();

    void onFrame() override;

private:
    struct Task;
    void endPeriod();
    Ptr<Task> nextDue() const;

    List<Ptr<Task>> _tasks;
    ZephEngine::SmartEvent<float> _rescheduleEvent;
    float _timer = 0;  // seconds without input
};

}
