#pragma once
// Keeps a screen in step with one piece of the player's gear.
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

// Tells the new record whenever the stored one is replaced, and when there is none any more: a merge above
// the screen may use it up.
[[nodiscard]] inline Registration followGear(GearRecord gear, Callback<GearRecord> onChanged,
                                             Callback<> onGone) {
    auto& gears = playerSave().armoury->gears;
    RegistrationGroup both;
    both += gears.replaceEvent()->register_([gear, onChanged](const auto& change) {
        if (change.oldItem == gear) onChanged(change.newItem);
    });
    both += gears.removeEvent()->register_([gear, onGone](const auto& change) {
        if (change.item == gear) onGone();
    });
    return RegistrationGroup::asOne(std::move(both));
}

}
