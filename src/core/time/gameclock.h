#pragma once
// Clocks that tell how long the present frame is for whoever lives by them.
#include "core/events/relay.h"

namespace ZephEngineBridge {

struct IGameClock {
    virtual ~IGameClock() = default;
    virtual float deltaTime() const = 0;  // seconds
};

// One that can be made faster and slower.
class GameClock : public IGameClock {
public:
    // Told the old and the new scale after each real change.
    ZephEngine::Relay<float, float> onTimescaleChangedRelay;

    virtual float timeScale() const = 0;
    void setTimeScale(float value);

    float defaultTimeScale = 1;
    void reset() { setTimeScale(defaultTimeScale); }

protected:
    virtual void storeTimeScale(float value) = 0;
};

// The time of the whole game.
class EngineClock final : public GameClock {
public:
    static EngineClock& instance();
    float timeScale() const override;
    float deltaTime() const override;

protected:
    void storeTimeScale(float value) override;
};

}
