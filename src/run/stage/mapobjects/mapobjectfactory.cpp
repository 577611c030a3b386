/*
 * Creates breakable things and tracks them from creation to recycling. create checks world, lead
 * and template, draws at most one pick-up, builds the entity and then enters the unit in the
 * target table and the list of standing units. Every removal shown here, by death or by clear,
 * ends in recycle, which undoes both entries. The list is static and shared, so removal works
 * without an instance.
 */
#include "run/stage/mapobjects/mapobjectfactory.h"

#include "battle/battlescoped.h"
#include "battle/combat/targetlookuptable.h"
#include "battle/entities/unitworld.h"
#include "battle/input/dungeonplayercontroller.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "battle/team/characterunit.h"
#include "battle/units/unitid.h"
#include "data/battle/pickupsinfo.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/random.h"

namespace Tavik {

using Pool::TemplatePoolManager;
using Pickups = DropItemComponentData::Items;

static List<Ref<MapObjectUnit>>& standing() {
    using Units = List<Ref<MapObjectUnit>>;
    // The callback goes through clear, so that the units are recycled and not merely forgotten.
    // The holder is never deleted, so no destructor of it runs at program exit, when other statics
    // may be gone.
    static auto& ofTheBattle = *new BattleScoped<Units>([](auto&) { MapObjectFactory::clear(); });
    return *ofTheBattle;
}

const List<Ref<MapObjectUnit>>& MapObjectFactory::MapObjectUnits() { return standing(); }

MapObjectFactory::MapObjectFactory(const List<MapObjectInfo>& infos) {
    constexpr int COPIES = 10;
    _instance = this;
    for (auto& info : infos)
        TemplatePoolManager::preloadAsset<MapObjectUnit>(info.assetPath, COPIES, true, false);
}

MapObjectFactory::~MapObjectFactory() {
    // A newer factory may have taken over as the instance; it must not be unset by the end of an
    // older one.
    if (_instance == this) _instance = nullptr;
}

// ---- making

static Pickups unlockedDrops(const MapObjectInfo& info, int level) {
    Pickups unlocked;
    for (auto& id : info.drops) {
        if (Info<PickupsInfo> pickup; !PickupsInfo::manager().tryGetValue(id, pickup))
            LogUtil::logWarning("Drop item info not found: " + id);
        else if (pickup->unlockLevel <= level)
            unlocked.push_back(pickup);
    }
    return unlocked;
}

// One of them by their weights; none when they weigh nothing.
static Pickups drawFrom(const Pickups& candidates, std::uint32_t seed) {
    // The rarity serves as the weight, so one of 0 is never drawn.
    int total = 0;
    for (auto& pickup : candidates) total += pickup->rarity;
    if (total <= 0) return {};
    Random::seed(seed);
    int drawn = Random::range(0, total);
    // Each weight is taken off until the number falls below zero. With weights 50, 30 and 20 and a
    // draw of 55, the first leaves 5 and the second -25, so the second is chosen.
    for (auto& pickup : candidates)
        if ((drawn -= pickup->rarity) < 0) return {pickup};
    return {};
}

static UnitEntity leadEntity() {
    auto player = DungeonPlayerController::instance();
    return player && player->currentCharacter() ? player->currentCharacter()->entity : UnitEntity();
}

Ref<MapObjectUnit> MapObjectFactory::create(const MapObjectInfo& info) {
    constexpr float HEALTH = 10;
    UnitWorld world;
    if (!UnitWorld::tryGetWorld(world)) throw Exception("UnitWorld not found");
    UnitEntity lead = leadEntity();
    // This comes before the level is read below, which needs a living entity.
    if (!lead.isValid()) {
        LogUtil::logWarning("characterEntityCache is no longer valid, aborting map object creation");
        return {};
    }
    Ref<MapObjectUnit> unit;
    if (!TemplatePoolManager::tryGetTemplateInstance(info.assetPath, unit) || !unit) {
        LogUtil::logWarning(formatText("The map object \"{0}\" is not loaded", info.assetPath));
        return {};
    }

    // The id is taken before the entity exists because it is also the seed of the draw.
    std::uint32_t unitId = UnitID::nextUid();
    Pickups drop = drawFrom(unlockedDrops(info, lead.getRef<LevelComponentData>().level()), unitId);
    UnitEntity entity =
        world.createEntity(UnitEntity::Tag::MapObject, UnitBodyComponentData::getInstance(unit),
                           DropItemComponentData::getInstance(DropItemTime::WhenKillByPlayer, std::move(drop),
                                                              DropPositionType::DiePosition),
                           makePtr<MapObjectStatComponentData>("MapObject", HEALTH),
                           MonsterConditionComponentData::getInstance());
    // The entity gets its id before the unit is tied to it and can be found as a target.
    entity.setUnitId(unitId);
    unit->initialize(entity);
    TargetLookUpTable::registerTarget(unit, unit->object());
    standing().push_back(unit);
    return unit;
}

// ---- taking away

void MapObjectFactory::onUnitDead(const DamageableUnit::DieEventData& eventData) {
    Ref<MapObjectUnit> victim = dynamic_cast<MapObjectUnit*>(eventData.victim.orNull());
    // For a victim of another kind the cast gives null, which is never in the list. A unit that
    // has already been recycled is not found either, so it isn't recycled twice.
    if (std::ranges::find(standing(), victim) != standing().end()) recycle(victim);
}

// The unit is taken by value: this reference still holds when the one in the list is erased.
void MapObjectFactory::recycle(Ref<MapObjectUnit> unit) {
    if (!unit) return;
    TargetLookUpTable::unregisterTarget(unit->object());
    std::erase(standing(), unit);
    unit->recycle();
}

void MapObjectFactory::clear() {
    _instance = nullptr;
    // The list is emptied before the loop, since recycle erases from it. Looping over the list
    // itself would invalidate the iterators.
    for (auto& unit : std::exchange(standing(), {})) recycle(unit);
}

}
