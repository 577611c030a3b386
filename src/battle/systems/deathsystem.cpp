/*
 * Takes a unit from its death to its removal. resolveDead records the killer, place and time in a
 * component and sets it on the entity; onComponentSet counts the kill, sends the Die event and
 * marks the death; update then runs the time down and destroys the entity.
 */
#include "battle/systems/deathsystem.h"

#include "battle/clock/dungeontime.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

using Tag = UnitEntity::Tag;

static void countKillOf(Tag victim) {
    if (victim != Tag::Monster && victim != Tag::Boss) return;
    auto& recorder = DungeonRecorder::instance();
    recorder.tryAddKillGold();
    if (victim == Tag::Boss)
        recorder.addBossKillCount(1);
    else
        recorder.addKillCount(1);
}

bool DeathSystem::resolveDead(UnitEntity entity, UnitEntity causerEntityRef, Vec3 deathPos, Vec3 killerPos,
                              float duration) {
    constexpr float LINGERS = 1;
    if (!entity.isValid()) return false;
    if (entity.has<DeathComponentData>()) return true;  // nobody dies, and drops, twice
    auto death = DeathComponentData::createInstance();
    // A duration of 0.5 keeps the entity for 1.5 seconds.
    death->setDeath(float(DungeonTime::time()), duration + LINGERS);
    death->setKiller(causerEntityRef, killerPos.xy());
    // The direction points from the dead to the killer and keeps its length: from (1, 1) to (4, 5)
    // it is (3, 4).
    death->setDeathPosition(deathPos.xy(), (killerPos - deathPos).xy());
    // Set only once it is filled in, because onComponentSet reads the killer from it.
    entity.set(std::move(death));
    return true;
}

void DeathSystem::initialize(UnitWorld& world) {
    if (world.isValid()) _query = world.createQuery().has<DeathComponentData>();
}

void DeathSystem::onComponentSet(const UnitComponentDataEvent& data) {
    DeathComponentData& death = componentOf(data);
    if (death.isDead || death.deadCount != 0) return;
    ScopeGuard markDead([&] { death.died(); });  // whatever a listener throws, or it would never be removed
    // Other killers bring no gold and no count, but Die is still sent.
    if (death.killerUnitEntity.tag == Tag::Character) countKillOf(data.entity.tag);
    DungeonEventSystem::instance()->dispatchUnitEntityEvent(data.entity, UnitEntityEvent::Key::Die,
                                                            death.killerUnitEntity);
}

void DeathSystem::update(float deltaTime) {
    for (auto [entity, death] : _query.getComponentDataAndEntity<DeathComponentData>()) {
        // The time doesn't run until died() has marked the component.
        if (!death.isDead) continue;
        death.processDeath(deltaTime);
        if (death.deathDuration <= 0) destroyEntity(entity);
    }
}

void DeathSystem::destroyEntity(UnitEntity entity) const {
    if (enable && entity.isValid()) entity.destroy();
}

}
