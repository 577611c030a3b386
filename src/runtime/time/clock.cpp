/*
 * Answers the time in UTC and the zone's offset, from the system unless `replace` has put
 * functions in their place. Each of the two is looked up by itself, so one may be replaced and the
 * other stay real.
 */
#include "runtime/time/clock.h"

#include <chrono>
#include <ctime>

namespace runtime {

namespace {

struct Replacement {
    std::function<DateTime()> now;
    std::function<TimeSpan(DateTime)> offset;
};
Replacement& replacement() {
    static auto& r = *new Replacement;
    return r;
}

}

DateTime DeviceClock::utcNow() {
    if (auto& now = replacement().now) return now();
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
    // Ticks of 100 nanoseconds, ten million a second, counted from 1970.
    auto since = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
    return DateTime(1970, 1, 1) + TimeSpan{since.count()};
}

TimeSpan DeviceClock::zoneOffset(DateTime utc) {
    if (auto& offset = replacement().offset) return offset(utc);
    std::time_t seconds = utc.unixSeconds();
    std::tm local{};
    if (!localtime_r(&seconds, &local)) return {};
    // The offset holds for the moment asked about, summer time included: one hour ahead is 3600
    // seconds.
    return {local.tm_gmtoff * TimeSpan::SECOND};
}

void DeviceClock::replace(std::function<DateTime()> now, std::function<TimeSpan(DateTime)> offset) {
    replacement() = {std::move(now), std::move(offset)};
}

}
