/*
 * Answers questions about hero, view and floor from whichever manager, camera and map are current
 * at the time of the call. Without a map every place counts as shown and allowed. With one, a
 * point on no chunk is refused as a spawn point, while insideStage hands it back unchanged.
 */
#include "battle/monsters/battlefield.h"

#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/units/damageableunit.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/draw/camera.h"

namespace Tavik {

Ref<DamageableUnit> Battlefield::hero() {
    auto manager = MonsterInstanceManager::instance();
    return manager ? manager->targetPlayer : nullptr;
}

Rect Battlefield::view() {
    auto camera = Camera::main();
    return camera ? camera->view() : Rect();
}

bool Battlefield::isShown(Vec2 position) {
    auto* map = DungeonWorldInstance::current();
    // Searches only the chunks now shown, so a place on a hidden chunk answers false.
    return !map || map->showingChunkEntities().find(ChunkPosition::of(position, map->defaultChunkSize()));
}

bool Battlefield::trySetSpawnPoint(Vec2& point, Vec2 center, float radius, bool isIgnoreSpawnOverlap) {
    auto* map = DungeonWorldInstance::current();
    if (!map) return true;
    auto chunk = map->chunkAt(point);
    LayerMask inTheWay = GloamrunLayerID::LayerID().MonsterAndWallMask;
    return chunk && chunk->trySetSpawnPoint(point, center, radius, view(), inTheWay, isIgnoreSpawnOverlap);
}

Vec2 Battlefield::insideStage(Vec2 position, float radius) {
    auto* map = DungeonWorldInstance::current();
    auto chunk = map ? map->chunkAt(position) : nullptr;
    Vec2 safe;
    return chunk && chunk->tryGetSafePosition(position, radius, safe) ? safe : position;
}

}
