#pragma once
// A spawner puts monsters of one kind on the field, in its pattern. spawnpatterns.h has the patterns.
//
//   auto spawner = MonsterSpawnerFactory::instance().create(eventRow);
//   spawner->spawn(monsters, leadPosition, 12);
#include "battle/entities/unitentity.h"
#include "battle/monsters/monsterspawnparam.h"
#include "data/battle/stages/stagetimeline.h"
#include "run/stage/spawning/rowoptions.h"

namespace Tavik {

class WaveEntity;

struct SpawnerSetting {
    std::string enemy;
    float spawnRadius = 0;
    bool isMovable = false, isBoss = false;
    bool isNormalWave = false;  // they appear just beyond the edge of the view
    bool isImmortal = false;
    List<std::string> movement;
    MonsterConfig configTemplate;
    List<std::string> options;

    // For ordinary monsters, who move unless the pattern is a wall.
    static SpawnerSetting of(const StageEventInfo& event);
    static SpawnerSetting of(const WaveEntity& wave);
};

// The kind of monster that a row of the waves or of the events names.
template <class Row> MonsterConfig monsterConfigOf(const Row& row) {
    return {.monsterId = row.enemy,
            .hpBase = row.hp,
            .atkBase = row.atk,
            .spdBase = row.spd,
            .expBase = row.exp,
            .baseKnockBackResistanceScaler = row.knockBackResist};
}

class IWaveMonsterSpawner {
public:
    virtual ~IWaveMonsterSpawner() = default;
    // Appends a handle for each monster; one that is not valid for each who found no place.
    virtual void spawn(List<UnitEntity>& list, Vec2 position, int count) = 0;
};

class MonsterSpawnerBase : public IWaveMonsterSpawner {
public:
    explicit MonsterSpawnerBase(SpawnerSetting setting);

    const SpawnerSetting setting;
    const bool isIgnoreSpawnOverlap;  // rings, squares and lines heed it

    const MonsterConfig& configTemplate() const { return setting.configTemplate; }
    bool isMovable() const { return setting.isMovable; }
    bool isBoss() const { return setting.isBoss; }
    bool isImmortal() const { return setting.isImmortal; }
    bool isNormalWave() const { return setting.isNormalWave; }
    float spawnRadius() const { return setting.spawnRadius; }
    const List<std::string>& movement() const { return setting.movement; }

protected:
    RowOptions options() const { return RowOptions(setting.options); }
    // Makes one. Where the spot is taken, another is sought around the centre.
    UnitEntity place(Vec2 spot, Vec2 center);

    MonsterSpawnParam _param;  // of a plain monster, until the pattern says otherwise

private:
    MonsterConfig _config;
};

class MonsterSpawnerFactory {
public:
    using Spawner = std::unique_ptr<IWaveMonsterSpawner>;
    static MonsterSpawnerFactory& instance();

    Spawner create(const WaveEntity& wave) const;
    Spawner create(const StageEventInfo& swarm) const;
    // A pattern that has no spawner gets the normal one, and a warning.
    Spawner create(SpawnPattern pattern, SpawnerSetting setting) const;
};

// Of length 1.
Vec2 randomDirection();

}
