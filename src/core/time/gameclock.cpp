/*
 * Sets a clock's time scale and tells the listeners, and backs the one shared clock with the
 * engine's global time.
 */
#include "core/time/gameclock.h"

#include <cmath>

#include "runtime/names.h"
#include "runtime/time/time.h"

namespace ZephEngineBridge {

void GameClock::setTimeScale(float value) {
    // Read before the store, since timeScale() may give the new value afterwards.
    float old = timeScale();
    storeTimeScale(value);
    // Setting 1 over 1 tells nobody; going from 1 to 0.5 dispatches (1, 0.5).
    if (std::abs(old - value) > 1e-10) onTimescaleChangedRelay.Dispatch(old, value);
}

EngineClock& EngineClock::instance() {
    static auto& clock = *new EngineClock;
    return clock;
}
float EngineClock::timeScale() const { return Time::timeScale(); }
float EngineClock::deltaTime() const { return Time::deltaTime(); }
void EngineClock::storeTimeScale(float value) { Time::setTimeScale(value); }

}
