/*
 * Turns a row of the waves or of the events into the spawner for its pattern. `SpawnerSetting::of`
 * gathers what the row says, `MonsterSpawnerFactory::create` chooses the class, and the base class
 * prepares one `_param` and one `_config` from the setting. The pattern classes then work out the
 * spots and call `place`, which hands both to `MonsterFactory`.
 */
#include "run/stage/spawning/monsterspawner.h"

#include "battle/monsters/monsterfactory.h"
#include "run/stage/spawning/spawnpatterns.h"
#include "run/stage/spawning/waveentity.h"
#include "runtime/random.h"

namespace Tavik {

// A flag that is combined with a pattern: it keeps the monsters from moving and has no say in
// where they stand.
constexpr int WALL = int(SpawnPattern::Wall);

static bool isWall(SpawnPattern pattern) { return int(pattern) & WALL; }

Vec2 randomDirection() { return Vec2::fromAngle(Random::range(0.0f, 360.0f)); }

// `isNormalWave` stays false here, so the normal pattern of an event uses the whole circle around
// the view.
SpawnerSetting SpawnerSetting::of(const StageEventInfo& event) {
    return {.enemy = event.enemy,
            .spawnRadius = event.spawnRadius,
            .isMovable = !isWall(event.pattern),
            .movement = {event.movement.begin(), event.movement.end()},
            .configTemplate = monsterConfigOf(event),
            .options = {event.options.begin(), event.options.end()}};
}

// Without options a horde is a plain pack, and lines stand on the right or at the bottom with no
// extra spacing.
SpawnerSetting SpawnerSetting::of(const WaveEntity& wave) {
    return {.enemy = wave.enemy(),
            .spawnRadius = WaveEntity::spawnRadius,
            .isMovable = !isWall(wave.spawnPattern()),
            .isNormalWave = true,
            .movement = wave.movement(),
            .configTemplate = wave.monsterConfigTemplate,
            .options = {}};
}

// `given` has been moved from after the first step, so the others read `setting`, which must stay
// declared before them.
MonsterSpawnerBase::MonsterSpawnerBase(SpawnerSetting given)
    : setting(std::move(given)),
      isIgnoreSpawnOverlap(options().has("ignoreSpawnOverlap")),
      _param(isMovable(), false, isImmortal(), false, movement()),
      _config(configTemplate()) {}

// `_param` is used again for each monster: only the two positions change, and what the pattern's
// constructor has set remains.
UnitEntity MonsterSpawnerBase::place(Vec2 spot, Vec2 center) {
    _param.spawnPos = spot;
    _param.centerPos = center;
    return MonsterFactory::create(_config, _param);
}

MonsterSpawnerFactory& MonsterSpawnerFactory::instance() {
    static MonsterSpawnerFactory factory;
    return factory;
}

MonsterSpawnerFactory::Spawner MonsterSpawnerFactory::create(const WaveEntity& wave) const {
    return create(wave.spawnPattern(), SpawnerSetting::of(wave));
}

MonsterSpawnerFactory::Spawner MonsterSpawnerFactory::create(const StageEventInfo& swarm) const {
    return create(swarm.pattern, SpawnerSetting::of(swarm));
}

MonsterSpawnerFactory::Spawner MonsterSpawnerFactory::create(SpawnPattern pattern,
                                                             SpawnerSetting setting) const {
    // The flag is taken off, so a ring and a wall in the form of a ring share a class;
    // `setting.isMovable` already tells them apart.
    switch (SpawnPattern(int(pattern) & ~WALL)) {
        case SpawnPattern::Ring:
            return std::make_unique<RingMonsterSpawner>(std::move(setting));
        case SpawnPattern::Square:
            return std::make_unique<SquareMonsterSpawner>(std::move(setting));
        case SpawnPattern::Horde:
            return std::make_unique<HordeMonsterSpawner>(std::move(setting));
        case SpawnPattern::Vertical:
            return std::make_unique<VerticalMonsterSpawner>(std::move(setting));
        case SpawnPattern::Horizontal:
            return std::make_unique<HorizontalMonsterSpawner>(std::move(setting));
        case SpawnPattern::Boss:
            return std::make_unique<BossMonsterSpawner>(std::move(setting));
        default:
            if (pattern != SpawnPattern::Normal)
                LogUtil::logWarning(formatText(
                    "<color=red>{0}</color> is not implemented yet, fallback to normal spawner", pattern));
            return std::make_unique<NormalMonsterSpawner>(std::move(setting));
    }
}

}
