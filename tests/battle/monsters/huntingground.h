/*
 * Gives a test a manager, a hero with far more health than a few bites take, and helpers to spawn,
 * strike and locate monsters. The constructor loads the tables that spawn reads and makes the hero
 * the manager's target, so a test can spawn from its first line and then let frames pass.
 */
#pragma once
// A training ground on which the game's own monsters hunt a hero who stands in its middle.
#include "battle/monsters/monsterfactory.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/stats/lifecomponents.h"
#include "battle/units/trainingground.h"
#include "data/battle/attackskillinfo.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/weaponinfo.h"
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

struct HuntingGround : TrainingGround {
    static constexpr float HEALTH = 100000;

    HuntingGround() {
        loadGameTable<MonsterInfo>();
        loadGameTable<AttackSkillInfo>();
        loadGameTable<WeaponInfo>();
        manager.setTarget(hero);
    }

    // With 100 health and 5 attack, at two units a second. None where the factory makes none.
    static Ref<MonsterUnit> spawn(const std::string& id, const MonsterSpawnParam& param) {
        // The id must be in the monster table, whose row names the asset to preload before the
        // factory is asked for a unit.
        Pool::TemplatePoolManager::preloadAsset<MonsterUnit>(MonsterInfo::manager().get(id)->assetPath, 1,
                                                             true, false);
        MonsterConfig config{.monsterId = id, .hpBase = 100, .atkBase = 5, .spdBase = 6, .expBase = 3};
        UnitEntity entity = MonsterFactory::create(config, param);
        return entity ? entity.getRef<UnitBodyComponentData>().body->object().get<MonsterUnit>() : nullptr;
    }
    static Ref<MonsterUnit> spawn(Vec2 at, const List<std::string>& movement = {},
                                  const std::string& id = "monster_rat") {
        MonsterSpawnParam param(true, false, false, true, movement);
        param.spawnPos = at;
        return spawn(id, param);
    }
    static Vec2 placeOf(const Ref<MonsterUnit>& monster) { return monster->position().xy(); }
    void strike(const Ref<MonsterUnit>& monster, float multiplier = 1) {
        // Each blow carries a number of its own, starting at 1, so no two from this ground share
        // one.
        monster->takeEffect(blow(hero, ++_blows, multiplier));
    }
    void kill(const Ref<MonsterUnit>& monster) { strike(monster, 1000); }

    // Both members are set before the constructor's body runs, the manager first, so setTarget
    // there finds a finished hero.
    MonsterInstanceManager& manager = runtime::createObject("monsters").add<MonsterInstanceManager>();
    Dummy& hero = addHero({}, HEALTH);

private:
    int _blows = 0;
};

}
