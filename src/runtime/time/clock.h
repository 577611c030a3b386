#pragma once
// The device's clock and time zone. A test replaces both by its own.
#include <functional>

#include "basics/datetime.h"

namespace runtime {

class DeviceClock {
public:
    static DateTime utcNow();
    // How far the device's local time is ahead of UTC at that moment.
    static TimeSpan zoneOffset(DateTime utc);
    static DateTime localNow() { return utcNow() + zoneOffset(utcNow()); }

    // Empty functions bring the real ones back.
    static void replace(std::function<DateTime()> now, std::function<TimeSpan(DateTime)> offset = {});
};

}
