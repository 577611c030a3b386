#pragma once
// The server's time, for the periods of banners and for what a server checks, and the scheduler that runs on
// it. What the player is given by hours and days goes by the device's: DateTimeUtil::now().
#include "core/time/enginescheduler.h"

namespace ZephEngineBridge {

class SynchronizedTime {
public:
    // The server says that it is this late now.
    static void synchronize(DateTime serverUTCTime);
    static void synchronize(std::int64_t serverUnixTimestamp);  // in milliseconds

    static bool isSync() { return _isSync; }
    static void setInitialized(bool value) { _isSync = value; }  // false until the first answer

    // Until the first answer, the device's own time.
    static DateTime now();
    static DateTime convertToServerTime(DateTime deviceTime) { return deviceTime - _offset; }

private:
    static inline TimeSpan _offset;  // how far the device is ahead
    static inline bool _isSync = false;
};

// Its tasks wait for the first answer of a server. Times are UTC.
class SynchronizedScheduler final : public EngineScheduler<DateTime, double> {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::SynchronizedScheduler;
    static SynchronizedScheduler& Shared();
    void onFrame() override {
        if (SynchronizedTime::isSync()) advance();
    }

    using EngineScheduler::addTask;
    TaskCancelAction addTask(DateTime target, Callback<> callback) {
        return scheduler.addTask(target, std::move(callback));
    }

protected:
    DateTime currentTime() const override { return SynchronizedTime::now(); }
    DateTime addDuration(DateTime time, double seconds) const override {
        return time + TimeSpan::fromSeconds(seconds);
    }
};

}
