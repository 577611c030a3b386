/*
 * Describes supplies as table rows with a list of level records, behind the same interface as
 * other equipment. Reading a row fills the lists through fields(); once the table is loaded, the
 * manager copies each supply's id into its level records, so that a record alone tells what it
 * belongs to.
 */
#pragma once
// Supplies: what the player picks up beside weapons. They grant dynamic skills, better ones at every level.
#include "data/battle/equipmentinfo.h"

namespace Tavik {

struct SupplyInfoLevelInfo : IEquipmentLevelInfo {
    // Set here because fields() does not read it from the table.
    SupplyInfoLevelInfo() { equipmentType = EquipmentType::Supply; }
    void fields(FieldList& f) { f("levelDesc", levelDesc)("level", level)("skills", skills); }
};

struct SupplyInfo : ConfigInfo<std::string, SupplyInfo>, IEquipmentInfo {
    static constexpr std::string_view DATA_PREFIX = "SupplyInfo";
    class Manager;
    NullableString supplyId;                                    // also the key of its name
    std::string extraIconPath, templatePath, weaponConfigPath;  // not read
    List<SupplyInfoLevelInfo> levelInfos;

    const std::string& id() const override { return supplyId; }
    std::string displayName() const override { return LocalizationKey{id()}.localized(); }
    // Follows from the number of records, not from their level fields: five records make 5, and
    // none makes 0.
    int maxLevel() const override { return static_cast<int>(levelInfos.size()); }
    const SupplyInfoLevelInfo& getLevelInfo(int level) const override { return levelAt(levelInfos, level); }

    const std::string& _key() const { return supplyId; }
    void fields(FieldList& f) {
        f("supplyId", supplyId)("iconPath", iconPath)("extraIconPath", extraIconPath);
        f("templatePath", templatePath)("weaponConfigPath", weaponConfigPath)("levelInfos", levelInfos);
    }
};

class SupplyInfo::Manager : public ConfigInfoManager<std::string, SupplyInfo> {
protected:
    void onLoadComplete() override {
        // The records have no column for the id, so equipmentId is not filled before this has run.
        finishInfos([](SupplyInfo& supply) {
            for (auto& record : supply.levelInfos) record.equipmentId = supply.id();
        });
    }
};

}
