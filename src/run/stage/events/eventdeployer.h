#pragma once
// Lets one timed event of a stage happen: at its start, and then after each interval until its repeats are
// used up.
#include "core/names.h"
#include "core/schedule/timergate.h"
#include "data/battle/stages/stagetimeline.h"

namespace Tavik {

class EventDeployer;
class Stage;

NAMED_ENUM(EventState, std::uint8_t, None, Executing, Finished);

// What happens. stageevents.h and bossevents.h have the kinds.
class StageEventBase {
public:
    StageEventBase(EventDeployer& deployer, const StageEventInfo& eventInfo)
        : deployer(deployer), eventInfo(eventInfo) {}
    virtual ~StageEventBase() = default;
    virtual void execute() = 0;

    EventDeployer& deployer;
    const StageEventInfo& eventInfo;
    Vec2 leadPosition() const;
};

class EventDeployer {
public:
    // Both must outlast it.
    EventDeployer(Stage& stage, const StageEventInfo& eventInfo);
    EventDeployer(const EventDeployer&) = delete;

    // None for the type None. Throws ArgumentOutOfRangeException for a type that there isn't.
    static std::unique_ptr<StageEventBase> createConcreteEvent(StageEventType type, EventDeployer& owner,
                                                               const StageEventInfo& eventInfo);

    // The first time. Does nothing when that has been.
    EventState execute();
    // In each frame after it. Without an interval each of them is a repeat.
    EventState process(float deltaTime);
    void deploy();

    Stage& stage;
    float startTime() const { return _startTime; }
    EventState state = EventState::None;
    StageEventBase* currentStageEvent() const { return _event.get(); }

private:
    float _startTime;
    int _repeatsLeft;
    TimerGate _repeatGate;
    std::unique_ptr<StageEventBase> _event;
};

}
