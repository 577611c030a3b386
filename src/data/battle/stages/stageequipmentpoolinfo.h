#pragma once
// What a stage offers at level-ups and in treasure chests.
#include "data/table/infomanager.h"

namespace Tavik {

struct StageEquipmentPoolItem {
    std::string equipmentId;
    std::int32_t weight = 0;  // drawn as often as its share of all weight
    void fields(FieldList& f) { f("equipmentId", equipmentId)("weight", weight); }
};

struct StageEquipmentPoolInfo : ConfigInfo<std::string, StageEquipmentPoolInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/StageEquipmentPoolInfo";
    static constexpr std::string_view MAIN_WEAPON_TAG = "main_weapon";  // the lead character's own weapon

    std::string id;
    List<StageEquipmentPoolItem> weaponIds;  // only shown, while a chest opens
    List<StageEquipmentPoolItem> supplyIds;

    // How likely a free choice is a new member of the team; else it is a supply.
    float getMemberWeight() const { return 0.5f; }

    // Append the icons of all weapons or supplies that their tables know.
    void appendAllWeaponIconNames(List<std::string>& iconNames, const std::string& mainWeapon) const;
    void appendAllSupplyIconNames(List<std::string>& iconNames) const;

    const std::string& _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("weaponIds", weaponIds)("supplyIds", supplyIds); }
};

}
