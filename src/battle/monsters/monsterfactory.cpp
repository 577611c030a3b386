/*
 * Turns a table row and spawn parameters into a monster on the field. The config is completed from
 * both, a place is sought, and only then is a body taken from the pool, registered and joined to a
 * new entity that carries its stats, drops and perhaps a weapon. An empty entity tells the caller
 * that nothing was spawned.
 */
#include "battle/monsters/monsterfactory.h"

#include "battle/entities/unitworld.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/monsterattack.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/monsters/surroundings.h"
#include "battle/stats/lifecomponents.h"
#include "battle/units/gloamrunlayerid.h"
#include "battle/units/unitid.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

using Pool::TemplatePoolManager;

// Writes into the caller's config, which the stats, the drops and the unit's own initialization
// read afterwards.
static void complete(MonsterConfig& config, const MonsterInfo& row, const MonsterSpawnParam& param) {
    config.assetPath = row.assetPath;
    config.useCollider = config.usePool = true;
    config.movable = param.isMovable;
    config.movementType = param.movementType;
    config.movementTypeOptions = param.movementOptions;
    config.baseKnockBackResistanceScaler = 1;
}

static Ptr<DropItemComponentData> dropsOf(const MonsterConfig& config, bool isGhost) {
    auto experience = DataFactory<PickupsInfo>::createInstance();
    experience->type = PickupItemType::Exp;
    experience->value = config.expBase;
    return DropItemComponentData::getInstance(
        DropItemTime::WhenKillByPlayer, {experience},
        isGhost ? DropPositionType::DiePosition_Ghost : DropPositionType::DiePosition);
}

// The stage multiplies health and attack alone: a base health of 40 at a factor of 1.5 gives 60,
// while speed and experience stay as configured.
template <class Stats> static Ptr<Stats> statsOf(const MonsterConfig& config) {
    auto stage = StageStatMultiplierInfo::defaultInfo().getSafeMultiplier();
    MonsterStatComponentData::Config numbers{
        .baseExp = float(config.expBase),
        .baseKnockBackResistanceScaler = config.baseKnockBackResistanceScaler,
        .baseMaxHealth = stage.hp * float(config.hpBase),
        .baseMoveSpeed = config.spdBase,
        .baseAttack = stage.atk * float(config.atkBase),
        .assetPath = config.assetPath,
        .waveId = config.waveId};
    return DataFactory<Stats>::createInstance("Monster", numbers);
}

static UnitEntity createEntity(UnitWorld world, MonsterUnit& unit, const MonsterConfig& config,
                               const MonsterSpawnParam& param, bool isGhost) {
    constexpr float LIFETIME = 180;
    auto tag = param.isBoss ? UnitEntity::Tag::Boss : UnitEntity::Tag::Monster;
    UnitEntity entity =
        world.createEntity(tag, UnitBodyComponentData::getInstance(unit), dropsOf(config, isGhost),
                           MonsterConditionComponentData::getInstance());
    if (param.isBoss)
        entity.set(statsOf<BossStatComponentData>(config));
    else
        entity.set(statsOf<MonsterStatComponentData>(config));
    // Bosses and immortal monsters get no lifetime, so they do not expire.
    if (!param.isBoss && !param.isImmortal) entity.set(ExpireComponentData::getInstance(LIFETIME));
    if (param.shootProjectile)
        entity.set(MonsterAttackComponentData::getInstance(param.skillId, param.attackRange, unit));
    // Bosses draw their ids from a sequence of their own.
    entity.setUnitId(param.isBoss ? UnitID::nextBossUid() : UnitID::nextUid());
    return entity;
}

UnitEntity MonsterFactory::create(MonsterConfig& config, const MonsterSpawnParam& param) {
    Info<MonsterInfo> row;
    UnitWorld world;
    if (!MonsterInfo::manager().tryGetValue(config.monsterId, row) || !UnitWorld::tryGetWorld(world))
        return {};
    complete(config, *row, param);

    // The template tells layer and radius before any instance exists, so a monster without a place
    // leaves nothing to give back to the pool.
    auto template_ = TemplatePoolManager::getTemplate<MonsterUnit>(config.assetPath);
    bool isGhost = template_->object().layer == GloamrunLayerID::LayerID().GhostLayer;
    bool walks = config.movable && config.movementType != MonsterMoveBehaviorComponent::MovementType::Idle;
    Vec2 place = param.spawnPos;
    // Outside of the walls he would never get in, and the stage waits for his end.
    if (param.isBoss) place = Surroundings::insideStage(place, template_->colliderRadius());
    // Only walking monsters that are neither ghosts nor bosses need a free place; the others skip
    // this search.
    if (walks && !isGhost && !param.isBoss &&
        !tryGetSafeSpawnPosition(place, param.centerPos, template_->colliderRadius(),
                                 param.isIgnoreSpawnOverlap))
        return {};

    auto unit = TemplatePoolManager::getTemplateInstance<MonsterUnit>(config.assetPath);
    if (!unit) return {};
    unit->spawnTo(place);
    MonsterInstanceManager::instance()->registerMonster(*unit);
    UnitEntity entity = createEntity(world, *unit, config, param, isGhost);
    // Comes last, as the unit needs the completed config and its finished entity.
    unit->initialize(config, entity);
    return entity;
}

// Changes the point in place. When overlap is ignored there is a single attempt, and the result
// may lie in view. Otherwise a place must be both free and outside the view, and a blocked try has
// already moved the point on for the next one.
bool MonsterFactory::tryGetSafeSpawnPosition(Vec2& spawnPos, Vec2 centerPos, float colliderRadius,
                                             bool isIgnoreSpawnOverlap) {
    if (isIgnoreSpawnOverlap)
        return Surroundings::trySetSpawnPoint(spawnPos, centerPos, colliderRadius, true);
    constexpr int TRIES = 6;
    Rect view = Surroundings::view();
    for (int i = 0; i < TRIES; ++i)
        if (Surroundings::trySetSpawnPoint(spawnPos, centerPos, colliderRadius, false) &&
            !view.contains(spawnPos))
            return true;
    // After six failed tries the point falls back to the centre, but the answer is still false,
    // and create then spawns nothing.
    spawnPos = centerPos;
    return false;
}

// Puts a boss on the middle line between the walls, then shifts him by the offset. On open floor
// the point stays as it is and the offset is not used. It throws when there is no map or no chunk
// at the point, and the chunk must be shown, since its centre otherwise reads (0, 0).
void MonsterFactory::getBossSpawnPosition(Vec2& spawnPos, Vec2 offset) {
    auto* map = DungeonWorldInstance::current();
    auto chunk = map ? map->chunkAt(spawnPos) : nullptr;
    if (!chunk) throw Exception("Can't find chunk");
    if (chunk->chunkType == ChunkType::Omnidirectional) return;
    if (hasWallsAboveAndBelow(chunk->chunkType)) spawnPos.y = chunk->chunkWorldPos().y;
    if (hasWallsLeftAndRight(chunk->chunkType)) spawnPos.x = chunk->chunkWorldPos().x;
    // A zero offset counts as none given. With walls above and below and the chunk's centre at
    // (10, 10), the point (14, 3) becomes (14, 10) and then (14, 12.5).
    spawnPos += offset == Vec2() ? Vec2{0, 2.5f} : offset;
}

}
