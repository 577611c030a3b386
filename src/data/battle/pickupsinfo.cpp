/*
 * Describes pickups by a pattern filled with their value, and keeps a sorted list of those that
 * give experience.
 */
#include "data/battle/pickupsinfo.h"

#include <algorithm>

namespace Tavik {

std::string PickupsInfo::desc() const {
    static constexpr std::pair<PickupItemType, const char*> PATTERNS[] = {
        {PickupItemType::Gold, "ui_gold_result"},
        {PickupItemType::Food, "ui_health_result"},
        {PickupItemType::UltCharger, "pickups_desc_ultCharger"},
    };
    for (auto& [described, key] : PATTERNS)
        if (described == type) return formatText(LocalizationKey{key}.toText(), value);
    return {};
}

void PickupsInfo::Manager::onLoadComplete() {
    // Loading again must not add the same rows twice.
    cacheExpInfos.clear();
    for (auto& info : values())
        if (info->type == PickupItemType::Exp) cacheExpInfos.push_back(info);
    // Descending; rows of equal value stay in the order of the table.
    std::stable_sort(cacheExpInfos.begin(), cacheExpInfos.end(),
                     [](auto& a, auto& b) { return a->value > b->value; });
}

}
