#pragma once
// What the first three parameters of a buff, a debuff or a modifier of a dynamic skill say: which stat
// changes, how, and by how much. Gear reads them in the menus, the skill's action in battle.
#include "data/records/dynamicskillaction.h"
#include "data/records/unitstat.h"

namespace Tavik {

struct StatChange {
    UnitStat::PropertyType propertyType{};
    UnitStat::Modifier::ApplyType applyType{};
    float applyValue = 0;

    // What is missing or cannot be read is logged and stays 0.
    static StatChange parse(const DynamicSkillAction& action, std::string_view skillId);
    // A new one that lasts; none, and an error in the log, without a way to apply the value.
    Ptr<UnitStat::Modifier> getModifier() const;
};

}
