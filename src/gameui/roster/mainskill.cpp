/*
 * Looks up the character's main weapon and copies its texts and icon into the view. The lookup
 * comes before any change, so a miss leaves the previous weapon showing.
 */
#include "gameui/roster/mainskill.h"

#include "data/battle/weaponinfo.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

void MainSkillUIElement::setWeapon(const CharacterCardInfo& info) {
    Info<WeaponInfo> weapon;
    if (!WeaponInfo::manager().tryGetValue(info.mainWeaponId, weapon)) return;
    setProperty("main_weapon_name", weapon->displayName());
    setProperty("state", lowerText(enumName(info.type)));
    setProperty("main_weapon_desc", weapon->displayDesc());
    mainWeaponIcon.setSpriteName(weapon->iconPath);
}

}
