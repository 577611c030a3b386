#pragma once
// Now and then puts a thing to break near the lead, where he cannot see it appear.
#include "run/stage/mapobjects/mapobjectfactory.h"

namespace Tavik {

class MapObjectSpawner {
public:
    explicit MapObjectSpawner(const List<MapObjectInfo>& infos);

    void setCharacter(Ref<Unit> character) { _characterUnit = character; }
    void clear() { _characterUnit = nullptr; }

    // Each kind has its chance once in its interval, and at most once in a frame.
    void update(float deltaTime);

    // Four tries at a place that is out of view and clear of walls; after them `position` is the centre.
    static bool tryGetSafeSpawnPosition(Vec2& position, Vec2 center, float radius);

private:
    void takeChance(const MapObjectInfo& info);

    struct Kind {
        MapObjectInfo info;
        float waited = 0;
    };
    List<Kind> _kinds;
    MapObjectFactory _factory;
    Ref<Unit> _characterUnit;
};

}
