/*
 * Checks that a weapon still loading when its unit is recycled stays out of the weapons the unit
 * is given afterwards.
 */
#include "battle/drops/livefield.h"
#include "battle/weapons/weaponinstance.h"

using namespace Tavik;
using WeaponControl = LiveField;

TEST_F(WeaponControl, AWeaponThatLoadsTooLateDoesNotReachTheHerosNextLife) {
    open();
    WeaponControlComponent& weapons = *field->lead().weaponControlComp;
    weapons.addWeaponFromState({EquipmentType::Weapon, "weapon_frost", 1, -1});
    // Had the frost loaded at once, nothing would be pending for the recycling to cut off.
    ASSERT_FALSE(weapons.getRuntimeWeapon("weapon_frost")) << "it was to be still loading";
    weapons.onUnitRecycling();
    weapons.addWeaponFromState({EquipmentType::Weapon, "weapon_storm", 1, -1});
    Battlefield::frames(8);
    ASSERT_EQ(weapons.weapons().size(), 1u);
    EXPECT_EQ(weapons.mainWeaponInstance->id, "weapon_storm");
}
