/*
 * Moves the game's clock on by one frame, in real and in scaled seconds, and lets physics follow
 * the scaled time in fixed steps.
 */
#include "runtime/time/time.h"

#include "basics/error.h"

namespace runtime {

void Time::setTimeScale(float scale) {
    constexpr float FASTEST = 100;  // a frame takes every physics step that it covers
    // Put as a negation so that NaN is refused too.
    if (!(scale >= 0 && scale <= FASTEST)) throw ArgumentOutOfRangeException("timeScale");
    now.timeScale = scale;
}

void Time::setTargetFrameRate(int rate) {
    if (rate < 1) throw ArgumentOutOfRangeException("targetFrameRate");
    now.targetFrameRate = rate;
}

void Time::beginFrame(double seconds) {
    ++now.frame;
    now.unscaledDeltaTime = static_cast<float>(seconds);
    now.deltaTime = static_cast<float>(seconds * now.timeScale);
    now.unscaledTime += seconds;
    now.time += seconds * now.timeScale;
}

bool Time::takePhysicsStep() {
    // After a frame of 0.05 seconds at scale 1 two steps are due; the remaining 0.01 counts
    // towards the next frame.
    if (now.physicsTime + physicsDelta() > now.time) return false;
    now.physicsTime += physicsDelta();
    return true;
}

}
