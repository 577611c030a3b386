/*
 * Keeps used weapons in one list and hands them out again by id. Reference counts tell what is
 * still busy: keep turns away a weapon that is held elsewhere or casting, while one with shots in
 * the air may wait here, and take passes over it until they have ended.
 */
#include "battle/monsters/spareweapons.h"

#include <algorithm>

#include "battle/skills/behaviour.h"
#include "battle/weapons/weaponinstance.h"

namespace Tavik {

using Weapon = SpareWeapons::Weapon;

static std::vector<Weapon>& spares() {
    // Never destroyed, so it can still be used while other statics are torn down at exit.
    static auto& all = *new std::vector<Weapon>;
    return all;
}

// A cast under way holds its deployer, and a shot in the air its behaviour.
static bool isCasting(const DungeonWeaponInstance& weapon) {
    return std::ranges::any_of(weapon.skillDeployerList(),
                               [](auto& deployer) { return deployer.use_count() > 1; });
}
static bool hasShotsOut(const DungeonWeaponInstance& weapon) {
    return std::ranges::any_of(weapon.skillDeployerList(),
                               [](auto& deployer) { return deployer->behaviour.use_count() > 1; });
}

void SpareWeapons::keep(Weapon weapon) {
    if (weapon.use_count() > 1 || isCasting(*weapon)) return;
    for (auto& deployer : weapon->skillDeployerList()) deployer->behaviour->reset();
    spares().push_back(std::move(weapon));
}

Weapon SpareWeapons::take(const std::string& weaponId) {
    auto found = std::ranges::find_if(
        spares(), [&](auto& spare) { return spare->id == weaponId && !hasShotsOut(*spare); });
    if (found == spares().end()) return {};
    Weapon weapon = *found;
    spares().erase(found);
    // Ties each behaviour to its deployer again after the reset in keep.
    for (auto& deployer : weapon->skillDeployerList()) deployer->behaviour->setDeployer(deployer);
    return weapon;
}

}
