#pragma once
// All that monsters know of their surroundings. A boss fight hands over its wall. Without that, and
// without a map, the field is open: all of it is shown, and anybody may stand anywhere.
#include <functional>

#include "runtime/names.h"

namespace Tavik {

class DamageableUnit;

struct Surroundings {
    // Where a circle is put that must stay inside the wall of the boss fight.
    static inline std::function<Vec2(Vec2 position, float radius)> bossWall;

    static Ref<DamageableUnit> hero();  // whom the monsters chase; may be none
    static Rect view();                 // what the player sees
    static bool isShown(Vec2 position);

    // Whether a circle may appear there, clear of monsters and walls. The point may be moved: a little, to
    // make it fit, or on to where the next try should be.
    static bool trySetSpawnPoint(Vec2& point, Vec2 center, float radius, bool isIgnoreSpawnOverlap);

    // The nearest places that are allowed.
    static Vec2 insideBossWall(Vec2 position, float radius) {
        return bossWall ? bossWall(position, radius) : position;
    }
    static Vec2 insideStage(Vec2 position, float radius = 0);
};

}
