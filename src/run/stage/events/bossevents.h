#pragma once
// The timed events that bring a boss fight. The first boss of a row carries all that it drops.
#include "run/stage/events/eventdeployer.h"
#include "run/stage/spawning/monsterspawner.h"

namespace Tavik {

// Their common part. Throws ArgumentException for a row that is not of the type.
class BossSpawningEvent : public StageEventBase {
public:
    BossSpawningEvent(EventDeployer& deployer, const StageEventInfo& eventInfo, StageEventType type);
    void spawnBoss(List<UnitEntity>& list, Vec3 position);
    const std::unique_ptr<IWaveMonsterSpawner> spawner;
};

// All monsters die, and the boss is announced. With the option "final" his end wins the battle.
class BossEvent final : public BossSpawningEvent {
public:
    BossEvent(EventDeployer& deployer, const StageEventInfo& eventInfo)
        : BossSpawningEvent(deployer, eventInfo, StageEventType::Boss) {}
    void execute() override;
};

// All monsters vanish, and the mini-bosses are there at once.
class MiniBossEvent final : public BossSpawningEvent {
public:
    MiniBossEvent(EventDeployer& deployer, const StageEventInfo& eventInfo)
        : BossSpawningEvent(deployer, eventInfo, StageEventType::MiniBoss) {}
    void execute() override;
};

// A wall of monsters that stand still rises around the lead, and becomes the arena. Its row stands after the
// boss's and has the same time: that one clears the field, and stops the clock for all later ones.
class BossWallEvent final : public StageEventBase {
public:
    BossWallEvent(EventDeployer& deployer, const StageEventInfo& eventInfo);
    void execute() override;
    const std::unique_ptr<IWaveMonsterSpawner> spawner;
};

}
