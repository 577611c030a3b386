#include "data/roster/characters/charactercardsorter.h"

#include <cmath>

#include "data/records/characterrecord.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

int CharacterCardSorter::getSortOrder(const CharacterRecord& record, SortType sortType) {
    constexpr int LAST = std::numeric_limits<std::int32_t>::max() / 3;
    Info<CharacterCardInfo> card;
    if (!record.isValid() || !CharacterCardInfo::manager().tryGetValue(record.cardId, card)) return LAST;

    // The root brings all times into the range of an int.
    auto time = [&] { return static_cast<int>(std::sqrt(std::max<double>(record.getTime, 0) / 3)); };
    using enum SortType;
    switch (sortType) {
        case Grade:
            return 70 - record.grade;
        case GradeAsc:
            return record.grade;
        case Level:
            return 100 - record.level;
        case LevelAsc:
            return record.level;
        case GetTime:
            return LAST - time();
        case GetTimeAsc:
            return time();
        case Type:
            return static_cast<int>(card->type);
        case TypeAsc:
            return 70 - static_cast<int>(card->type);
        case Max:
            break;
    }
    return LAST;
}

}
