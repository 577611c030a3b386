#pragma once
// An interval timer for code that is stepped: it is told the time that passed, and answers whether it is
// open.
namespace ZephEngine {

class TimerGate {
public:
    explicit TimerGate(float interval) : _interval(interval) {}

    // Whether the interval had been reached before this call; so the gate opens one call after the step that
    // reaches it. With autoreset that takes one interval off, else the gate stays open.
    bool tick(float deltaTime, bool autoreset) {
        if (_timer >= _interval) {
            if (autoreset) _timer -= _interval;
            return true;
        }
        _timer += deltaTime;
        return false;
    }

    void setInterval(float interval) { _interval = interval; }

private:
    float _interval, _timer = 0;
};

}
