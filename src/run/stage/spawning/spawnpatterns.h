#pragma once
// The patterns in which monsters appear around a position. Words in quotes are the options that they heed.
#include "run/stage/spawning/monsterspawner.h"

namespace Tavik {

// Anywhere on the circle around the view, as large as that is now: after a zoom the old one lies in sight,
// where nobody may appear.
class NormalMonsterSpawner final : public MonsterSpawnerBase {
public:
    explicit NormalMonsterSpawner(SpawnerSetting setting);
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;
};

// At even distances, the first one on the right.
class RingMonsterSpawner final : public MonsterSpawnerBase {
public:
    explicit RingMonsterSpawner(SpawnerSetting setting);
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;
};

// A quarter of them on each side; the corners count twice. Above and on the right it ends one step short of
// the radius.
class SquareMonsterSpawner final : public MonsterSpawnerBase {
public:
    explicit SquareMonsterSpawner(SpawnerSetting setting);
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;
};

// A pack, at "offset" x y or somewhere beyond the view, and always at the same place. "Rect" puts it in rank
// and file, "Spiral" winds it around the position itself, and "None" alone brings nobody.
class HordeMonsterSpawner final : public MonsterSpawnerBase {
public:
    explicit HordeMonsterSpawner(SpawnerSetting setting);
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;

private:
    void spawnPack(List<UnitEntity>& list, Vec2 center, int count);
    void spawnRect(List<UnitEntity>& list, Vec2 center, int count);
    void spawnSpiral(List<UnitEntity>& list, Vec2 center, int count);
    Vec2 spawnOffset() const;

    Vec2 _direction;  // in which it appears when no offset is given
};

// The base of the lines. They grow from their middle, "spacing" n further apart than touching, moved by
// "offset".
class LineMonsterSpawner : public MonsterSpawnerBase {
public:
    explicit LineMonsterSpawner(SpawnerSetting setting);

protected:
    // The line lies towards `side` from the position and runs `along`.
    void spawnLine(List<UnitEntity>& list, Vec2 position, int count, Vec2 side, Vec2 along);
};

// On the "left", the "right" or both; without either on the right.
class VerticalMonsterSpawner final : public LineMonsterSpawner {
public:
    using LineMonsterSpawner::LineMonsterSpawner;
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;
};

// At the "top", the "bottom" or both; without either at the bottom.
class HorizontalMonsterSpawner final : public LineMonsterSpawner {
public:
    using LineMonsterSpawner::LineMonsterSpawner;
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;
};

// All on one spot, "offset" x y from the position.
class BossMonsterSpawner final : public MonsterSpawnerBase {
public:
    explicit BossMonsterSpawner(SpawnerSetting setting);
    void spawn(List<UnitEntity>& list, Vec2 position, int count) override;

    const Vec2 spawnOffset;
};

}
