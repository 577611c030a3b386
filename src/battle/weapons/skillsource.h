#pragma once
// What a weapon or a skill comes from: a hero's own gift, a piece of equipment, gear.
#include "data/battle/equipmentinfo.h"

namespace Tavik {

NAMED_ENUM(SkillSourceType, std::int32_t, Character, Weapon, Supply, Gear);

struct ISkillSource {
    virtual ~ISkillSource() = default;
    std::string id;
    int level = 1;
    virtual SkillSourceType skillSourceType() const = 0;
};

// A weapon or supply that a hero holds.
struct IEquipmentSource : ISkillSource {
    // The row of its level, or its final form; none where the table has none.
    virtual const IEquipmentLevelInfo* getLevelInfo() const = 0;
};

}
