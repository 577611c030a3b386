/*
 * Tells what gear shows and what its main stat is worth, out of the loaded tables. Two indexes by
 * kind are filled when their tables have finished loading, and the stat lookup goes through one of
 * them, so before that it finds nothing and gives 0.
 */
#include "data/roster/gearinfo.h"

#include "data/battle/dynamicskillinfo.h"

namespace Tavik {

std::string GearInfo::getGearStatTextSprite(GearType gearType) {
    switch (gearType) {
        case GearType::Chip:
        case GearType::Gloves:
            return "<sprite name=\"icon_atk\">";
        case GearType::Armor:
        case GearType::Core:
        case GearType::Shoes:
            return "<sprite name=\"icon_hp\">";
    }
    return "";
}

List<std::pair<int, std::string>> GearInfo::getGearDynamicSkillDesc() const {
    List<std::pair<int, std::string>> all;
    if (auto& skill = DynamicSkillInfo::manager().get(skillListId))
        for (auto& record : skill->levelInfo) all.emplace_back(record.level, record.getDescLocalization());
    return all;
}

void GearInfo::Manager::onLoadComplete() {
    for (auto& gear : values()) gearIdByType.obtain(gear->type).push_back(gear->gearId);
}

void GearStatInfo::Manager::onLoadComplete() {
    for (auto& stat : values()) gearStatDict.obtain(stat->gearType).push_back(stat);
}

// The product is taken in 64 bits, then the sum is narrowed to int. A base of 100 with a growth of
// 5 gives 115 at level 3.
int GearStatInfo::Manager::getGearStatValue(int gearType, int gearGrade, int gearLevel) const {
    if (auto* stats = gearStatDict.find(gearType))
        for (auto& stat : *stats)
            if (stat->grade == gearGrade)
                return static_cast<int>(stat->baseStat + std::int64_t(gearLevel) * stat->growthStat);
    return 0;
}

}
