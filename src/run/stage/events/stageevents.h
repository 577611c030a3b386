#pragma once
// The timed events of a stage, but for those of its bosses. Words in quotes are the options that they heed.
#include "run/stage/events/eventdeployer.h"
#include "run/stage/spawning/monsterspawner.h"

namespace Tavik {

// Many monsters at once, around the lead. The first carries the pick-ups, each of them the materials.
class MonsterSwarmEvent final : public StageEventBase {
public:
    MonsterSwarmEvent(EventDeployer& deployer, const StageEventInfo& eventInfo);
    void execute() override;
    const std::unique_ptr<IWaveMonsterSpawner> spawner;
};

// "camera" n: within a second it shows that much more. Repeats do nothing.
class DungeonCameraEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
    bool cameraChanged = false;
};

// The display shows the warning that the first option names.
class DungeonWarningEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
};

// The battle is won.
class DungeonEndEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
};

// A mark on the ground: its template, size and seconds, then up to two numbers that move it to the lead's
// right.
class DungeonIndicatorEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
};

// These two put something at "offset" x y from the lead, or else ten units away from him: a thing to break,
// whose template is the first option, or the pick-ups themselves.
class DungeonMapObjectEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
};

class DungeonDropItemEvent final : public StageEventBase {
public:
    using StageEventBase::StageEventBase;
    void execute() override;
};

}
