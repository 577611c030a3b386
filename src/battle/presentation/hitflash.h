#pragma once
// The white that a hit lays over a monster, and that fades within a quarter of a second.
#include <algorithm>
#include <optional>
#include <utility>

namespace Tavik {

class HitFlash {
public:
    static constexpr float DURATION = 0.25f;

    void start() { _timer = DURATION; }
    void reset() { _timer.reset(); }

    // The opacity to show from now on; none while there is nothing to change. Out of sight it only counts,
    // and its last word, 0, waits until somebody looks.
    std::optional<float> step(float deltaTime, bool isVisible) {
        if (!_timer) return std::nullopt;
        float left = std::exchange(*_timer, *_timer - deltaTime);
        if (!isVisible) return std::nullopt;
        if (left <= 0) reset();
        return std::max(left / DURATION, 0.0f);
    }

private:
    std::optional<float> _timer;
};

}
