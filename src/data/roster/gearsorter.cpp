/*
 * Sorts a copy of the gear records by the chosen mode. Each key is a 64-bit number, so one
 * comparison serves them all.
 */
#include "data/roster/gearsorter.h"

#include <algorithm>

#include "data/records/gearrecord.h"
#include "data/roster/gearinfo.h"

namespace Tavik {

static std::int64_t gradeOf(const GearRecord& gear) { return gear.grade; }
static std::int64_t levelOf(const GearRecord& gear) { return gear.level; }
static std::int64_t timeOf(const GearRecord& gear) { return gear.getTime; }
static std::int64_t typeOf(const GearRecord& gear) {
    Info<GearInfo> info;
    // Gear without a row gets -1 and so sorts below Chip.
    return GearInfo::manager().tryGetValue(gear.gearId, info) ? static_cast<int>(info->type) : -1;
}

List<GearRecord> GearSorter::sortGear(const List<GearRecord>& record) const {
    // Two modes for each: the highest first, then the lowest first.
    static constexpr std::int64_t (*VALUES[])(const GearRecord&) = {gradeOf, levelOf, timeOf, typeOf};
    auto sorted = record;
    // LevelAsc is 4 and becomes 3 here: 3 / 2 picks levelOf, and the odd remainder means
    // ascending.
    int mode = static_cast<int>(sortType) - static_cast<int>(SortType::Grade);
    if (mode < 0 || sortType >= SortType::Max) return sorted;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [value = VALUES[mode / 2], ascending = mode % 2 == 1](auto& a, auto& b) {
                         // Descending swaps the operands. Negating the result instead would put
                         // equal records before each other, which std::stable_sort does not allow.
                         return ascending ? value(a) < value(b) : value(b) < value(a);
                     });
    return sorted;
}

}
