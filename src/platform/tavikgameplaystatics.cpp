/*
 * Lets callers vibrate the device through one static switch and one static time of the last
 * vibration, which they all share.
 */
#include "platform/tavikgameplaystatics.h"

#include "basics/log.h"
#include "runtime/device/device.h"
#include "runtime/names.h"
#include "runtime/time/time.h"

namespace Tavik {

bool TavikGamePlayStatics::setVibrationMode(bool enable) { return _enableVibration = enable; }

void TavikGamePlayStatics::performVibration(bool force) {
    double now = Time::physicsTime();
    if (!_enableVibration || (!force && now - _lastVibrateTime <= 1)) return;
    LogUtil::log("Vibrate!");
    Device::vibrate();
    // A forced call restarts the second for unforced ones too.
    _lastVibrateTime = now;
}

}
