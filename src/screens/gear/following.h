#pragma once
// Keeps a screen in step with one piece of the player's gear.
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

// Tells the new record whenever the stored one is replaced.
[[nodiscard]] inline Registration followGear(GearRecord gear, Callback<GearRecord> onChanged) {
    return playerSave().armoury->gears.replaceEvent()->register_([gear, onChanged](const auto& change) {
        if (change.oldItem == gear) onChanged(change.newItem);
    });
}

}
