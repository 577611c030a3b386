/*
 * Gives each kind of breakable thing its regular chance to appear near the lead. update counts the
 * time for each kind, takeChance rolls and picks a place, and the factory makes the thing.
 * setCharacter must come before update, as the place is measured from that unit.
 */
#include "run/stage/mapobjects/mapobjectspawner.h"

#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/surroundings.h"
#include "battle/units/gloamrunlayerid.h"
#include "run/stage/spawning/monsterspawner.h"
#include "runtime/random.h"

namespace Tavik {

MapObjectSpawner::MapObjectSpawner(const List<MapObjectInfo>& infos) : _factory(infos) {
    for (auto& info : infos) _kinds.push_back({info});
}

void MapObjectSpawner::update(float deltaTime) {
    for (auto& [info, waited] : _kinds) {
        waited += deltaTime;
        // What is left over counts towards the next chance: 5.2 seconds at an interval of 5 leave
        // 0.2.
        if (waited < info.interval) continue;
        waited -= info.interval;
        takeChance(info);
    }
}

void MapObjectSpawner::takeChance(const MapObjectInfo& info) {
    constexpr float NEAREST = 10, FURTHEST = 15, RADIUS = 0.8f;
    float roll = Random::value();
    if (roll >= info.probability / 100) return;
    Vec2 lead = _characterUnit->position().xy();
    // The roll that passed also sets the distance. With a probability of 30 it is below 0.3, so a
    // roll of 0.2 gives 11 units and none reaches 11.5.
    Vec2 place = lead + randomDirection() * std::lerp(NEAREST, FURTHEST, roll);
    if (!tryGetSafeSpawnPosition(place, lead, RADIUS)) return;
    if (auto thing = _factory.create(info)) thing->setPosition(place);
}

bool MapObjectSpawner::tryGetSafeSpawnPosition(Vec2& position, Vec2 center, float radius) {
    constexpr int TRIES = 4;
    auto* map = DungeonWorldInstance::current();
    Rect view = Surroundings::view();
    LayerMask walls = GloamrunLayerID::LayerID().WallMask;
    // Without a map there is no try at all, and the result is false.
    for (int i = 0; map && i < TRIES; ++i) {
        auto chunk = map->chunkAt(position);
        if (chunk && chunk->trySetSpawnPoint(position, center, radius, view, walls, false) &&
            !view.contains(position))
            return true;
    }
    position = center;
    return false;
}

}
