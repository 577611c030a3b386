/*
 * Answers the monsters' questions about hero, view and ground from the manager and the current
 * map. Without a map each question about a place gets the answer of an open field.
 */
#include "battle/monsters/surroundings.h"

#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/space/fieldofview.h"
#include "battle/units/damageableunit.h"
#include "battle/units/gloamrunlayerid.h"

namespace Tavik {

Ref<DamageableUnit> Surroundings::hero() {
    auto manager = MonsterInstanceManager::instance();
    return manager ? manager->targetPlayer : nullptr;
}

Rect Surroundings::view() { return seenField(); }

bool Surroundings::isShown(Vec2 position) {
    auto* map = DungeonWorldInstance::current();
    return !map || map->showingChunkEntities().find(ChunkPosition::of(position, map->defaultChunkSize()));
}

// Where the map has no chunk the answer is no, and the point stays as it was.
bool Surroundings::trySetSpawnPoint(Vec2& point, Vec2 center, float radius, bool isIgnoreSpawnOverlap) {
    auto* map = DungeonWorldInstance::current();
    if (!map) return true;
    auto chunk = map->chunkAt(point);
    LayerMask inTheWay = GloamrunLayerID::LayerID().MonsterAndWallMask;
    return chunk && chunk->trySetSpawnPoint(point, center, radius, view(), inTheWay, isIgnoreSpawnOverlap);
}

Vec2 Surroundings::insideStage(Vec2 position, float radius) {
    auto* map = DungeonWorldInstance::current();
    if (!map) return position;
    // Beyond the walls no chunk is shown. The hero's has the same walls, and is.
    DungeonWorldInstance::Chunk chunk = map->chunkAt(position);
    // If the chunk of the hero has no allowed place either, the position comes back unchanged.
    if (!chunk || !chunk->isShowed()) map->tryGetChunk(map->playerChunkPosition(), chunk);
    Vec2 safe;
    return chunk && chunk->tryGetSafePosition(position, radius, safe) ? safe : position;
}

}
