#include "data/roster/gearsorter.h"

#include <algorithm>

#include "data/roster/gearinfo.h"
#include "mainbase/save/gearrecord.h"

namespace Tavik {

static std::int64_t typeOfGear(const GearRecord& record) {
    Info<GearInfo> gear;
    return GearInfo::manager().tryGetValue(record.gearId, gear) ? static_cast<int>(gear->type) : -1;
}

List<GearRecord> GearSorter::sortGear(const List<GearRecord>& record) const {
    auto sorted = record;
    auto sortBy = [&](auto value, bool ascending) {
        std::stable_sort(sorted.begin(), sorted.end(), [&](auto& a, auto& b) {
            return ascending ? value(a) < value(b) : value(b) < value(a);
        });
    };
    auto grade = [](auto& gear) { return gear.grade; };
    auto level = [](auto& gear) { return gear.level; };
    auto getTime = [](auto& gear) { return gear.getTime; };
    using enum SortType;
    switch (sortType) {
        case Grade:
            sortBy(grade, false);
            break;
        case GradeAsc:
            sortBy(grade, true);
            break;
        case Level:
            sortBy(level, false);
            break;
        case LevelAsc:
            sortBy(level, true);
            break;
        case GetTime:
            sortBy(getTime, false);
            break;
        case GetTimeAsc:
            sortBy(getTime, true);
            break;
        case Type:
            sortBy(typeOfGear, false);
            break;
        case TypeAsc:
            sortBy(typeOfGear, true);
            break;
        case Max:
            break;
    }
    return sorted;
}

}
