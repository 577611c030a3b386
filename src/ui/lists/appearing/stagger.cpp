/*
 * Hands out waiting items in the order they came, by two countdowns: the delay runs down first,
 * then the interval. Items are queued with addPending(), and a frame's call of takeDue() gives
 * those to start. rearm() begins a new round and empties the queue.
 */
#include "ui/lists/appearing/stagger.h"

#include <algorithm>

#include "runtime/time/time.h"

namespace Tavik::UI {

void Stagger::fields(FieldList& f) {
    f("activateOnSeqChange", activateOnSeqChange)("delay", delay)("interval", interval);
    f("useUnscaledTime", useUnscaledTime);
}

void Stagger::addPending(ZephScope& item) {
    if (std::ranges::count(_pending, Ref<ZephScope>(item)) == 0) _pending.push_back(item);
}

bool Stagger::dropPending(ZephScope& item) { return std::erase(_pending, Ref<ZephScope>(item)) > 0; }

std::vector<Ref<ZephScope>> Stagger::takeDue(Pace pace) {
    float seconds = useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    if (_delayTimer > 0) {
        _delayTimer -= seconds;
        return {};
    }
    // Without an interval all that wait go at once, as soon as the delay is over.
    if (_pending.empty() || !interval) return std::exchange(_pending, {});
    _intervalTimer -= seconds;
    if (_intervalTimer >= 0) return {};

    float count = 1, waiting = static_cast<float>(_pending.size());
    if (pace == Pace::CatchingUp)
        count = *interval > 0 ? std::clamp(seconds / *interval, 1.0f, waiting) : waiting;
    // CatchingUp keeps what the frame overran: with an interval of 0.05, five waiting and a first
    // frame of 0.12, two go and the timer stands at -0.07, so the next frame frees again.
    _intervalTimer = *interval + (pace == Pace::CatchingUp ? _intervalTimer : 0);

    std::vector<Ref<ZephScope>> due(_pending.begin(), _pending.begin() + static_cast<int>(count));
    _pending.erase(_pending.begin(), _pending.begin() + due.size());
    return due;
}

std::vector<Ref<ZephScope>> Stagger::rearm() {
    _delayTimer = delay.value_or(_delayTimer);
    _intervalTimer = 0;
    return std::exchange(_pending, {});
}

}
