#pragma once
// All that monsters know of their surroundings. Whoever builds a battle hands over its map, and a boss fight its
// wall. Without them the field is open: all of it is shown, and anybody may stand anywhere.
#include <functional>

#include "runtime/names.h"

namespace Tavik {

class DamageableUnit;

struct Battlefield {
    // Where a circle is put that must stay inside the wall of the boss fight.
    static inline std::function<Vec2(Vec2 position, float radius)> bossWall;

    static Ref<DamageableUnit> hero();  // whom the monsters chase; may be none
    static Rect view();                 // what the camera sees
    static bool isShown(Vec2 position);

    // The nearest places that are allowed.
    static Vec2 insideBossWall(Vec2 position, float radius) { return bossWall ? bossWall(position, radius) : position; }
    static Vec2 insideStage(Vec2 position);
};

}
