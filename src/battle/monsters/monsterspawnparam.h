#pragma once
// What a spawner hands to MonsterFactory: the kind of monster, and how this one is to appear.
#include "battle/monsters/monstermovement.h"

namespace Tavik {

struct MonsterConfig {
    // The factory fills in these, the path and the resistance.
    bool useCollider = false, usePool = false, movable = false;
    MonsterMoveBehaviorComponent::MovementType movementType = {};
    MovementOptions movementTypeOptions = {};

    std::string waveId = {}, monsterId = {}, assetPath = {};
    std::int32_t hpBase = 0, atkBase = 0;
    float spdBase = 0;  // table units a second
    std::int32_t expBase = 0;
    float baseKnockBackResistanceScaler = 0;
};

struct MonsterSpawnParam {
    MonsterSpawnParam() = default;
    // The options are those of a wave: the type of movement, its numbers and, for one who shoots, his weapon
    // and his range in world units: {"SurroundShoot", "12", "weapon_spit", "7"}. Without a type it follows.
    // They are not copied, and must last as long as monsters are made from this.
    MonsterSpawnParam(bool isMovable, bool isBoss, bool isImmortal, bool isIgnoreSpawnOverlap,
                      MovementOptions options);

    Vec2 centerPos;  // around which another place is sought when the wanted one will not do
    Vec2 spawnPos;
    bool isMovable = false, isBoss = false;
    bool isImmortal = false;            // it stays, however long it is out of view
    bool isIgnoreSpawnOverlap = false;  // the wanted place or none, and that may be in view
    MonsterMoveBehaviorComponent::MovementType movementType = {};
    MovementOptions movementOptions;
    bool shootProjectile = false;
    std::string skillId;
    float attackRange = 0;
};

}
