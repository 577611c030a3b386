#include "runtime/random.h"

#include <chrono>

namespace runtime {

// A Weyl sequence through a mixer: one word of luck, every value of 64 bits once before it repeats.
static std::uint64_t luck = std::chrono::steady_clock::now().time_since_epoch().count();

void Random::seed(std::uint64_t seed) { luck = seed; }

std::uint32_t Random::bits() {
    std::uint64_t z = luck += 0x9E3779B97F4A7C15ull;
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ z >> 27) * 0x94D049BB133111EBull;
    return static_cast<std::uint32_t>((z ^ z >> 31) >> 32);
}

int Random::range(int low, int high) {
    if (high <= low) return low;
    auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low);
    return static_cast<int>(low + static_cast<std::int64_t>(bits() * span >> 32));
}

float Random::range(float low, float high) {
    constexpr float STEPS = (1 << 24) - 1;
    return low + (high - low) * (static_cast<float>(bits() >> 8) / STEPS);
}

}
