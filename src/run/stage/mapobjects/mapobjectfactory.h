#pragma once
// Makes the things to break, chooses what each holds, and keeps track of them until they break or the battle
// stops.
#include "data/battle/stages/stagetimeline.h"
#include "run/stage/mapobjects/mapobjectunit.h"

namespace Tavik {

class MapObjectFactory {
public:
    // Begins to load their templates, and is the instance from now on.
    explicit MapObjectFactory(const List<MapObjectInfo>& infos);
    MapObjectFactory(const MapObjectFactory&) = delete;
    ~MapObjectFactory();
    static MapObjectFactory* instance() { return _instance; }  // none outside of a battle

    // None, and a warning, without a lead or while the template is not loaded. Throws without a world.
    // What it holds follows from its unit id, with which the game's random numbers are seeded.
    Ref<MapObjectUnit> create(const MapObjectInfo& info);

    static const List<Ref<MapObjectUnit>>& MapObjectUnits();
    static void onUnitDead(const DamageableUnit::DieEventData& eventData);
    static void recycle(Ref<MapObjectUnit> unit);
    static void clear();

private:
    static inline MapObjectFactory* _instance = nullptr;
};

}
