/*
 * Turns a row of the timeline into an event and counts how often it happens. The state goes from
 * None through Executing to Finished and never back. execute makes the first deployment, and
 * process makes the later ones as the gate allows; both go through deploy, which alone counts down
 * the repeats.
 */
#include "run/stage/events/eventdeployer.h"

#include "battle/team/characterunit.h"
#include "run/dungeoncontext.h"
#include "run/stage/events/bossevents.h"
#include "run/stage/events/stageevents.h"
#include "run/stage/stage.h"

namespace Tavik {

Vec2 StageEventBase::leadPosition() const {
    return deployer.stage.context().characterUnit()->position().xy();
}

// A negative interval counts as 0. The event is the last member to be built, so the others are set
// by the time its constructor receives *this.
EventDeployer::EventDeployer(Stage& stage, const StageEventInfo& eventInfo)
    : stage(stage),
      _startTime(eventInfo.startTime),
      _repeatsLeft(eventInfo.repeat),
      _repeatGate(std::max(eventInfo.interval, 0.0f)),
      _event(createConcreteEvent(eventInfo.eventType, *this, eventInfo)) {}

std::unique_ptr<StageEventBase> EventDeployer::createConcreteEvent(StageEventType type, EventDeployer& owner,
                                                                   const StageEventInfo& eventInfo) {
    using enum StageEventType;
    // clang-format off
    switch (type) {
        case None: return nullptr;
        case MonsterSwarm: return std::make_unique<MonsterSwarmEvent>(owner, eventInfo);
        case MiniBoss: return std::make_unique<MiniBossEvent>(owner, eventInfo);
        case Boss: return std::make_unique<BossEvent>(owner, eventInfo);
        case BossWall: return std::make_unique<BossWallEvent>(owner, eventInfo);
        case DungeonCamera: return std::make_unique<DungeonCameraEvent>(owner, eventInfo);
        case DungeonWarning: return std::make_unique<DungeonWarningEvent>(owner, eventInfo);
        case DungeonEnd: return std::make_unique<DungeonEndEvent>(owner, eventInfo);
        case DungeonIndicator: return std::make_unique<DungeonIndicatorEvent>(owner, eventInfo);
        case DungeonMapObject: return std::make_unique<DungeonMapObjectEvent>(owner, eventInfo);
        case DungeonDropItem: return std::make_unique<DungeonDropItemEvent>(owner, eventInfo);
    }
    // clang-format on
    throw ArgumentOutOfRangeException("type");
}

EventState EventDeployer::execute() {
    if (state != EventState::None) return state;
    state = EventState::Executing;
    deploy();
    return state;
}

EventState EventDeployer::process(float deltaTime) {
    // The state is tested first, so the gate gathers no time before the first deployment or after
    // the last.
    if (state == EventState::Executing && _repeatGate.tick(deltaTime, true)) deploy();
    return state;
}

void EventDeployer::deploy() {
    if (state != EventState::Executing) return;
    // The repeats include the first deployment: with 3 the count goes 3, 2, 1 and the third call
    // finishes. With 0 or 1 the event happens once. The state is set before the event runs, so an
    // event that looks at its deployer during its last run already finds Finished.
    if (_repeatsLeft-- <= 1) state = EventState::Finished;
    if (_event)
        _event->execute();
    else
        LogUtil::logError("EventDeployer: currentStageEvent is null");
}

}
