/*
 * Runs the events that open a boss fight and the one that walls it in. Each event builds its
 * spawner from its row when it is constructed, long before execute needs it. From there on the
 * stage's bossFightController is in charge: it gets the mini-bosses as a list, the wall as a
 * boundary, and a BossEvent as the event itself, whose spawnBoss is open to be called.
 */
#include "run/stage/events/bossevents.h"

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/surroundings.h"
#include "run/stage/events/eventdrops.h"
#include "run/stage/spawning/spawnpatterns.h"
#include "run/stage/stage.h"

namespace Tavik {

static const std::string WRONG_TYPE = "eventInfo.eventType != eventType";

// Bosses move and walls don't, whatever the pattern. Both stay however long they are out of view.
static std::unique_ptr<IWaveMonsterSpawner> spawnerOf(const StageEventInfo& row, bool isBoss) {
    SpawnerSetting setting = SpawnerSetting::of(row);
    setting.isBoss = setting.isMovable = isBoss;
    setting.isImmortal = true;
    return MonsterSpawnerFactory::instance().create(row.pattern, std::move(setting));
}

// The spawner is made before the type is checked, so a row of another type has already gone
// through the factory when this throws.
BossSpawningEvent::BossSpawningEvent(EventDeployer& deployer, const StageEventInfo& eventInfo,
                                     StageEventType type)
    : StageEventBase(deployer, eventInfo), spawner(spawnerOf(eventInfo, true)) {
    if (eventInfo.eventType != type) throw ArgumentException(WRONG_TYPE + " (Parameter 'eventInfo')");
}

void BossSpawningEvent::spawnBoss(List<UnitEntity>& list, Vec3 position) {
    spawner->spawn(list, position.xy(), eventInfo.totalSpawn);
    // With nobody spawned there is no list[0] to carry the drops.
    if (list.empty()) return;
    addDrops(eventInfo, list[0]);
    addMaterialDrops(eventInfo, list[0]);
}

void BossEvent::execute() {
    MonsterInstanceManager::instance()->killAllMonster();
    // The offset exists only on a BossMonsterSpawner. For a pattern that gives another spawner the
    // cast is null, and a default Vec2 is passed on.
    auto* atASpot = dynamic_cast<BossMonsterSpawner*>(spawner.get());
    deployer.stage.bossFightController.tryBeginBossFight(*this, atASpot ? atASpot->spawnOffset : Vec2(),
                                                         RowOptions(eventInfo.options).has("final"));
}

void MiniBossEvent::execute() {
    BossFightController& fight = deployer.stage.bossFightController;
    // Those of a fight that runs would vanish without an end, and the fight would have none either.
    if (fight.bossMonsters.empty()) MonsterInstanceManager::instance()->recycleAll();
    List<UnitEntity> bosses;
    spawnBoss(bosses, leadPosition());
    fight.tryBeginBossFight(bosses);
}

BossWallEvent::BossWallEvent(EventDeployer& deployer, const StageEventInfo& eventInfo)
    : StageEventBase(deployer, eventInfo), spawner(spawnerOf(eventInfo, false)) {
    // Unlike the boss events, a wrong type is only logged here, and the event is built all the
    // same.
    if (eventInfo.eventType != StageEventType::BossWall)
        LogUtil::log(WRONG_TYPE + toText(eventInfo.eventType));
}

// The corners of the boundary lie outside of a ring. A boss who leapt there could not be reached.
static void roundOffBossWall(Vec2 center, float radius) {
    // The lambda holds copies of centre and radius, so the ring stays put when the lead walks on.
    // With centre (0, 0), radius 10 and buffer 1, the position (12, 0) becomes (9, 0), while (5,
    // 0) is returned unchanged.
    Surroundings::bossWall = [center, radius](Vec2 position, float buffer) {
        Vec2 outwards = position - center;
        return outwards.length() <= radius - buffer ? position
                                                    : center + outwards.normalized() * (radius - buffer);
    };
}

void BossWallEvent::execute() {
    List<UnitEntity> wall;
    spawner->spawn(wall, leadPosition(), eventInfo.totalSpawn);
    deployer.stage.bossFightController.setBossBoundary(leadPosition(), eventInfo.spawnRadius);
    if (eventInfo.pattern == SpawnPattern::RingWall) roundOffBossWall(leadPosition(), eventInfo.spawnRadius);
}

}
