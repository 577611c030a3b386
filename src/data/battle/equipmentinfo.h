#pragma once
// What weapons and supplies have in common, so that slots, level-up choices and item cards need not tell them
// apart.
#include "data/battle/levels.h"
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(EquipmentType, std::int32_t, None, Weapon, Supply);

// The level of a weapon that has taken on a final form.
constexpr std::int32_t EVO_LEVEL = INT32_MAX;

// A weapon or supply at one level, or a final form of a weapon.
struct IEquipmentLevelInfo {
    EquipmentType equipmentType{};
    std::string equipmentId;  // whose level it is; known when its table has loaded
    std::int32_t level = 0;
    LocalizationKey levelDesc;
    List<SkillLevelPair> skills;  // attack skills of a weapon, dynamic skills of a supply

    std::string desc() const;
};

class IEquipmentInfo {
public:
    virtual ~IEquipmentInfo() = default;
    std::string iconPath;

    virtual const std::string& id() const = 0;
    virtual std::string displayName() const = 0;
    std::string displayDesc() const;  // the text of the key "<id>_desc"
    void appendDisplayName(std::string& builder) const { builder += displayName(); }
    virtual const std::string& getIconPathByLevel(int) const { return iconPath; }

    virtual int maxLevel() const = 0;
    // The nearest level there is.
    virtual const IEquipmentLevelInfo& getLevelInfo(int level) const = 0;

    // The row of that id; empty, and an error in the log, when there is none. No type has no rows.
    static Info<IEquipmentInfo> getInfo(EquipmentType type, const std::string& id);
};

}
