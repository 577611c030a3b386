/*
 * Starts, pauses and ends battle time by steering the engine clock, the scheduler and the physics
 * together. `_timeScale` remembers the speed of the battle while the engine clock stands or runs
 * for the rest of the game, and `enable` puts it back.
 */
#include "battle/clock/dungeontime.h"

#include "core/names.h"
#include "core/time/schedulerfactory.h"
#include "runtime/physics/physics.h"

namespace Tavik {

void DungeonTime::DungeonScheduler::onFrame() {
    if (paused()) return;
    // Time moves before the tasks are looked at, so that those due in this frame run in it.
    _time += deltaTime();
    advance();
}

void DungeonTime::setTimeScale(float timeScale) {
    _timeScale = timeScale;
    // During a pause the value is only remembered; passing it on would set the engine clock going
    // again.
    if (_enabled) EngineClock::instance().setTimeScale(timeScale);
}

void DungeonTime::beginBattle() {
    ++_battleNumber;
    _firstFrame = Time::frameCount();
}

void DungeonTime::enable() {
    _enabled = true;
    EngineClock::instance().setTimeScale(_timeScale);
    dungeonScheduler().setPaused(false);
    Physics::setHalted(false);
}

void DungeonTime::pause(bool pausePhysic) {
    dungeonScheduler().setPaused(true);
    EngineClock::instance().setTimeScale(0);
    if (pausePhysic) Physics::setHalted(true);
    _enabled = false;
}

void DungeonTime::disable() {
    EngineClock::instance().reset();
    _enabled = false;
    onDungeonDisable().Dispatch();
    // Comes after the listeners, so that tasks they add while the battle ends are dropped as well.
    dungeonScheduler().clear();
}

Relay<>& DungeonTime::onDungeonDisable() {
    static auto& relay = *new Relay<>;
    return relay;
}

DungeonTime::DungeonScheduler& DungeonTime::dungeonScheduler() {
    return ZephEngineBridge::SchedulerFactory::shared<DungeonScheduler>();
}

const DungeonTime::DungeonClock& DungeonTime::getClock() {
    static const auto& clock = *new DungeonClock;
    return clock;
}

}
