#pragma once
// The monkey's own chance, which leaves the game's luck alone.
#include <cstdint>
#include <iterator>
#include <random>

namespace Tavik {

class Dice {
public:
    explicit Dice(std::uint32_t seed) : _source(seed) {}

    std::uint32_t bits() { return std::uint32_t(_source()); }
    int below(int limit) { return int(bits() % std::uint32_t(limit)); }
    bool oneIn(int chances) { return below(chances) == 0; }
    float between(float low, float high) { return low + (high - low) * float(below(10'000)) / 10'000; }

    const auto& oneOf(const auto& choices) { return choices[below(int(std::size(choices)))]; }
    // The same, where each is as likely as it is heavy.
    const auto& oneOf(const auto& choices, auto weightOf) {
        float total = 0;
        for (auto& choice : choices) total += weightOf(choice);
        float left = between(0, total);
        for (auto& choice : choices)
            if ((left -= weightOf(choice)) < 0) return choice;
        return *std::begin(choices);
    }

private:
    std::mt19937 _source;
};

}
