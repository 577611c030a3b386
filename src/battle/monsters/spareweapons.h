#pragma once
// The weapons of dead monsters wait here for the next ones that shoot: building one takes dozens of
// allocations. Nobody can tell one that has served before from a new one.
#include <string>

#include "core/names.h"

namespace Tavik {

class DungeonWeaponInstance;

class SpareWeapons {
public:
    using Weapon = Ptr<DungeonWeaponInstance>;

    // To its shots in the air it is gone. One that is still in use is not kept.
    static void keep(Weapon weapon);
    // One whose last shot has ended, or none.
    static Weapon take(const std::string& weaponId);
};

}
