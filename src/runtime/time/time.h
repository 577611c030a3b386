#pragma once
// The time of the game. Nothing here moves within a frame; seconds since the start are doubles, steps are
// floats.
#include <cstdint>

namespace runtime {

struct TimeValues {
    double time = 0, unscaledTime = 0, physicsTime = 0;
    float deltaTime = 0, unscaledDeltaTime = 0, timeScale = 1;
    int targetFrameRate = 60;
    std::int64_t frame = 0;
};

class Time {
public:
    static double time() { return now.time; }  // scaled
    static double unscaledTime() { return now.unscaledTime; }
    static float deltaTime() { return now.deltaTime; }
    static float unscaledDeltaTime() { return now.unscaledDeltaTime; }
    static std::int64_t frameCount() { return now.frame; }

    // Physics runs in steps of this many seconds of scaled time.
    static float physicsDelta() { return 0.02f; }
    static double physicsTime() { return now.physicsTime; }

    // 1 is real speed, 0 stands still while frames go on. A new scale acts from the next frame.
    static float timeScale() { return now.timeScale; }
    static void setTimeScale(float scale);  // throws ArgumentOutOfRangeException below 0

    // Frames a second; the game counts some delays in frames of it.
    static int targetFrameRate() { return now.targetFrameRate; }
    static void setTargetFrameRate(int rate);  // throws ArgumentOutOfRangeException below 1

private:
    friend class Runtime;
    static inline constinit TimeValues now;
    static void beginFrame(double seconds);
    static bool takePhysicsStep();  // whether one is due
};

}
