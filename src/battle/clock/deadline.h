#pragma once
// When a wait by the engine's scaled time is over:
//
//   _nextShotAt = deadlineIn(0.25f);
//   ...
//   if (Time::time() >= _nextShotAt) shoot();
#include "runtime/time/time.h"

namespace Tavik {

// A hair early: fifteen frames of 1/60 s add up to a little more or a little less than 0.25 s, depending on
// how long the game has been running, and the same seed must give the same battle all the same.
inline double deadlineIn(float seconds) {
    constexpr double ROUNDING = 1e-9;
    return runtime::Time::time() + seconds - ROUNDING;
}

}
