/*
 * Collects the icon paths of a pool's weapons and supplies in the order of its lists. Ids without
 * a row are skipped, so the result can be shorter than the pool. Weights play no part.
 */
#include "data/battle/stages/stageequipmentpoolinfo.h"

#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

template <class TValue> static void appendIcon(List<std::string>& iconNames, const std::string& id) {
    Info<TValue> info;
    if (TValue::manager().tryGetValue(id, info)) iconNames.push_back(info->iconPath);
}

void StageEquipmentPoolInfo::appendAllWeaponIconNames(List<std::string>& iconNames,
                                                      const std::string& mainWeapon) const {
    // The tag is replaced before the lookup: a pool of "main_weapon" and "b", called with "a",
    // gives the icons of a and b. If "a" is listed as well, its icon appears twice.
    for (auto& item : weaponIds)
        appendIcon<WeaponInfo>(iconNames,
                               item.equipmentId == MAIN_WEAPON_TAG ? mainWeapon : item.equipmentId);
}

void StageEquipmentPoolInfo::appendAllSupplyIconNames(List<std::string>& iconNames) const {
    for (auto& item : supplyIds) appendIcon<SupplyInfo>(iconNames, item.equipmentId);
}

}
