#pragma once
// The clock of the battle. Whatever moves, counts down or waits there lives by it, so a pause is a step of 0.
//
//   _flown += speed * DungeonTime::deltaTime();
//   _fuse = DungeonTime::dungeonScheduler().addTask(3, [this] { explode(); });
#include "core/events/relay.h"
#include "core/time/enginescheduler.h"
#include "core/time/gameclock.h"
#include "runtime/time/time.h"

namespace Tavik {

class DungeonTime {
public:
    // Tasks that wait for seconds of battle. Its time is never set back, not even between battles.
    class DungeonScheduler final : public ZephEngineBridge::EngineTimeScheduler {
    public:
        static constexpr auto FRAME_ROW = ZephEngineBridge::FrameRow::GameClockScheduler;
        void onFrame() override;

    protected:
        double currentTime() const override { return _time; }
    };

    struct DungeonClock final : ZephEngineBridge::IGameClock {
        float deltaTime() const override { return DungeonTime::deltaTime(); }
    };

    static bool enabled() { return _enabled; }  // a battle runs, and is not paused
    static bool isPaused() { return !_enabled; }
    // A double, and so are the moments that are held against it: as floats, a wait would take a frame more or
    // less depending on how many battles went before.
    static double time() { return _time; }
    static float deltaTime() { return _enabled ? Time::deltaTime() : 0; }

    // The speed of the battle. One that is set during a pause holds when the battle goes on.
    static float timeScale() { return _enabled ? Time::timeScale() : _timeScale; }
    static void setTimeScale(float timeScale);

    // Before a battle is built. What is done only in every n-th frame goes by this `frameCount`, so that
    // it does not matter in which frame of the game the battle begins. Pauses count.
    static void beginBattle();
    static std::int64_t frameCount() { return Time::frameCount() - _firstFrame; }
    static int battleNumber() { return _battleNumber; }

    static void enable();
    // Stops the time of the whole game, and the physics when asked.
    static void pause(bool pausePhysic);
    static void resume() { enable(); }
    // The end of a battle: tells `onDungeonDisable`, drops all tasks, and lets the rest of the game run
    // again.
    static void disable();

    static ZephEngine::Relay<>& onDungeonDisable();
    static DungeonScheduler& dungeonScheduler();
    static const DungeonClock& getClock();

private:
    static inline bool _enabled = false;
    static inline float _timeScale = 1;
    static inline double _time = 0;
    static inline std::int64_t _firstFrame = 0;
    static inline int _battleNumber = 0;
};

}

// The older libraries know the clock, the hits and the projectiles of the battle under this name.
namespace ZephGameEngine::dungeon {
using namespace Tavik;
}
