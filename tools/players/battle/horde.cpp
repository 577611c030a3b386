/*
 * Puts monsters on a field by hand, through the game's own factory and pools. Each spawn first
 * makes sure that the kind is loaded, then keeps the entity in a list, from which count and health
 * are worked out anew at each call. The destructor recycles what is left before it destroys the
 * manager's object.
 */
#include "players/battle/horde.h"

#include "battle/effects/areaindicator.h"
#include "battle/monsters/monsterfactory.h"
#include "battle/stats/lifecomponents.h"
#include "data/battle/monsterinfo.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

namespace Tavik {

// An entity without stats counts as dead, so the sums below need no check of their own.
static float healthOf(UnitEntity monster) {
    auto* stats = UnitStat::getStatOf(monster);
    return stats ? stats->health() : 0;
}

Horde::Horde(const Battlefield& field)
    : _field(field), _manager(runtime::createObject("monsters").add<MonsterInstanceManager>()) {
    _manager->setTarget(field.lead());
}

Horde::~Horde() {
    _manager->recycleAll();
    AreaIndicator::recycleAll();
    destroy(_manager->object());
}

void Horde::load(const std::string& id) {
    // Later calls for the same id end here, so spawn can call this each time.
    if (!_loaded.insert(id).second) return;
    const std::string& path = MonsterInfo::manager().get(id)->assetPath;
    // The steps of zero seconds let the loading go on without moving the game's time forward.
    auto pool = Pool::TemplatePoolManager::preloadAsset<MonsterUnit>(path, 1, true, false);
    while (!pool.isCompleted()) runtime::Runtime::step(0);
}

Ref<MonsterUnit> Horde::spawn(const Kind& kind, Vec2 place) {
    load(kind.id);
    MonsterConfig config{.monsterId = kind.id,
                         .hpBase = kind.health,
                         .atkBase = kind.attack,
                         .spdBase = kind.speed,
                         .expBase = kind.exp};
    MonsterSpawnParam param(/*isMovable=*/true, kind.isBoss, /*isImmortal=*/true,
                            /*isIgnoreSpawnOverlap=*/true, kind.movement);
    param.spawnPos = place;
    UnitEntity monster = MonsterFactory::create(config, param);
    // Clears out invalid entities only when the list would have to grow, so that not every spawn
    // pays for a walk through it.
    if (_monsters.size() == _monsters.capacity())
        std::erase_if(_monsters, [](UnitEntity earlier) { return !earlier.isValid(); });
    _monsters.push_back(monster);
    return UnitBodyComponentData::of(monster)->object().get<MonsterUnit>();
}

void Horde::surround(const Kind& kind, int count, float innerRadius, float outerRadius) {
    constexpr float GOLDEN_ANGLE = 137.508f;  // as seeds lie in a sunflower
    for (int i = 0; i < count; ++i) {
        // The root spreads them evenly by area: from 4 to 8 with 60 monsters, number 15 lies at 4
        // + 4 * 0.5 = 6. A count of 1 lands on the inner radius. _spawned runs on between calls,
        // so single ones don't all come from the same side.
        float radius = std::lerp(innerRadius, outerRadius, std::sqrt(float(i) / float(count)));
        spawn(kind,
              _field.lead().position().xy() + Vec2::fromAngle(GOLDEN_ANGLE * float(_spawned++)) * radius);
    }
}

void Horde::kill(MonsterUnit& monster) {
    CharacterUnit& lead = _field.lead();
    // Counts down from -1, so that each blow of this horde has a number of its own.
    TargetingStats blow(lead.entity, lead, --_blows, {"", HitChannel::SourceType::Weapon}, 0, false);
    // Measured in attacks of the lead, with one on top: 50 health against an attack of 10 gives 6.
    blow.addDamage(healthOf(monster.entity) / _field.leadStats().Attack + 1);
    monster.takeEffect(blow);
}

int Horde::count() const {
    return int(std::ranges::count_if(_monsters, [](UnitEntity monster) { return healthOf(monster) > 0; }));
}

float Horde::health() const {
    float sum = 0;
    for (UnitEntity monster : _monsters) sum += healthOf(monster);
    return sum;
}

}
