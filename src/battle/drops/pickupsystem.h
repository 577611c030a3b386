#pragma once
// What picking something up does, whether it has lain on the ground or was the choice of a level-up.
#include "data/battle/pickupsinfo.h"
#include "runtime/names.h"

namespace Tavik {

class Unit;

struct PickupSystem {
    // Nothing without a unit. Experience, gold, chests and anvils are only told on the bus: others count them
    // or open their screens.
    static void applyPickupItem(PickupItemType type, int quantity, const Ref<Unit>& unit);
    // Every orb on the field sets out for the player's hero, however far he is.
    static void pickUpAllExp();
};

}
