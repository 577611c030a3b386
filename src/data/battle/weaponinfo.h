#pragma once
// Weapons: they cast attack skills by themselves, better ones at every level, and may take on a final form
// after the last one.
#include "data/battle/equipmentinfo.h"

namespace Tavik {

struct WeaponInfoLevelInfo : IEquipmentLevelInfo {
    WeaponInfoLevelInfo() { equipmentType = EquipmentType::Weapon; }
    void fields(FieldList& f) { f("levelDesc", levelDesc)("level", level)("attackSkills", skills); }
};

NAMED_ENUM(WeaponFinalCondition, std::int32_t, Weapon, Supply, Character, CharacterLevel);

struct FinalForm : IEquipmentLevelInfo {
    std::int32_t index = 0;  // among the final forms of its weapon
    LocalizationKey displayName;
    std::string iconPath;
    WeaponFinalCondition condition{};  // not read, like its value: the last level is all it takes
    std::string value;

    FinalForm() {
        equipmentType = EquipmentType::Weapon;
        level = EVO_LEVEL;
    }
    std::string localizedName() const { return displayName.localized(); }
    void fields(FieldList& f) {
        f("index", index)("displayName", displayName)("displayDescription", levelDesc)("iconPath", iconPath);
        f("condition", condition)("value", value)("attackSkills", skills);
    }
};

struct WeaponInfo : ConfigInfo<std::string, WeaponInfo>, IEquipmentInfo {
    static constexpr std::string_view DATA_PREFIX = "WeaponInfo";
    class Manager;
    NullableString weaponId;
    LocalizationKey nameKey;
    List<WeaponInfoLevelInfo> levelInfos;
    List<FinalForm> finalForm;

    const std::string& id() const override { return weaponId; }
    std::string displayName() const override { return nameKey.localized(); }
    const std::string& getIconPathByLevel(int level) const override {
        return level == EVO_LEVEL && !finalForm.empty() ? finalForm[0].iconPath : iconPath;
    }
    int maxLevel() const override { return static_cast<int>(levelInfos.size()); }
    const WeaponInfoLevelInfo& getLevelInfo(int level) const override { return levelAt(levelInfos, level); }

    const std::string& _key() const { return weaponId; }
    void fields(FieldList& f) {
        f("weaponId", weaponId)("displayName", nameKey)("iconPath", iconPath);
        f("levelInfos", levelInfos)("finalForm", finalForm);
    }
};

class WeaponInfo::Manager : public ConfigInfoManager<std::string, WeaponInfo> {
protected:
    void onLoadComplete() override;
};

}
