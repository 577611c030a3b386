#pragma once
// The one random source of the game. The same seed gives the same run.
#include <cstdint>

namespace runtime {

class Random {
public:
    static void seed(std::uint64_t seed);
    static std::uint32_t bits();
    // From `low` up to, but not including, `high`; `low` when nothing lies between them.
    static int range(int low, int high);
    // Both ends included.
    static float range(float low, float high);
    static float value() { return range(0.0f, 1.0f); }
};

}
