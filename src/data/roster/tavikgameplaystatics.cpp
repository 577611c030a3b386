/*
 * Vibrates the device, but drops an unforced call that comes within 1 of the last vibration in
 * physics time. Forced ones restart that wait too, and the switch stops both.
 */
#include "data/roster/tavikgameplaystatics.h"

#include "basics/log.h"
#include "runtime/device/device.h"
#include "runtime/time.h"

namespace Tavik {

bool TavikGamePlayStatics::setVibrationMode(bool enable) { return _enableVibration = enable; }

void TavikGamePlayStatics::performVibration(bool force) {
    double now = runtime::Time::physicsTime();
    if (!_enableVibration || (!force && now - _lastVibrateTime <= 1)) return;
    runtime::Log::info("Vibrate!");
    runtime::Device::vibrate();
    _lastVibrateTime = now;
}

}
