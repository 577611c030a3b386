/*
 * Keeps the distance between the device's UTC clock and the server's, and derives the server's
 * time from it.
 */
#include "core/time/synchronizedtime.h"

#include "core/time/schedulerfactory.h"
#include "runtime/names.h"
#include "runtime/time/clock.h"

namespace ZephEngineBridge {

void SynchronizedTime::synchronize(DateTime serverUTCTime) {
    // With the device at 12:00:05 and the server at 12:00:00 this is 5 seconds, which now() takes
    // off again.
    _offset = DeviceClock::utcNow() - serverUTCTime;
    // Comes after the offset, as SynchronizedScheduler advances once this is set.
    setInitialized(true);
}
void SynchronizedTime::synchronize(std::int64_t serverUnixTimestamp) {
    synchronize(DateTime::fromUnixMilliseconds(serverUnixTimestamp));
}
DateTime SynchronizedTime::now() { return convertToServerTime(DeviceClock::utcNow()); }

SynchronizedScheduler& SynchronizedScheduler::Shared() {
    return SchedulerFactory::shared<SynchronizedScheduler>();
}

}
