/*
 * Gives weapons and supplies their descriptions and finds either by type and id, so that callers
 * need only the common base.
 */
#include "data/battle/equipmentinfo.h"

#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

std::string IEquipmentLevelInfo::desc() const {
    // The type of the record decides how its key becomes text.
    return equipmentType == EquipmentType::Supply ? levelDesc.toText() : levelDesc.localized();
}

std::string IEquipmentInfo::displayDesc() const {
    return LocalizationKey{formatText("{0}_desc", NullableString(id()))}.localized();
}

Info<IEquipmentInfo> IEquipmentInfo::getInfo(EquipmentType type, const std::string& id) {
    switch (type) {
        case EquipmentType::Weapon:
            return WeaponInfo::manager().get(id);
        case EquipmentType::Supply:
            return SupplyInfo::manager().get(id);
        // Answered without asking a table.
        default:
            return {};
    }
}

}
