#pragma once
// Makes monsters and bosses. The pool of the template must have been preloaded, and the scene must have its
// MonsterInstanceManager.
//
//   MonsterConfig rats{.monsterId = "monster_rat", .hpBase = 20, .atkBase = 3, .spdBase = 6, .expBase = 1};
//   MonsterSpawnParam param(true, false, false, false, wave.movement);
//   param.spawnPos = beyondTheView, param.centerPos = hero;
//   UnitEntity rat = MonsterFactory::create(rats, param);
#include "battle/monsters/monsterspawnparam.h"

namespace Tavik {

class MonsterFactory {
public:
    // Completes the config. The zero handle for an unknown id, without a world, and where no safe place is
    // found. Bosses, ghosts and those who stand need none: they appear just where they are wanted, but a boss
    // never outside of the walls.
    static UnitEntity create(MonsterConfig& config, const MonsterSpawnParam& param);

    // Six tries at a free place out of view; after them `spawnPos` is the centre. With overlap ignored there
    // is one try, and the place may be in view.
    static bool tryGetSafeSpawnPosition(Vec2& spawnPos, Vec2 centerPos, float colliderRadius,
                                        bool isIgnoreSpawnOverlap);
    // Onto the middle of the lane or room, and by the offset beside it; a zero one is 2.5 upwards. In the
    // open field the place stays as it is. Throws where there is no map.
    static void getBossSpawnPosition(Vec2& spawnPos, Vec2 offset);
};

}
