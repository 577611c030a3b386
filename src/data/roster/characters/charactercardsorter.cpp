/*
 * Turns a character record into one number for the chosen order, so that a single sort, lowest
 * first, serves them all. For grade, level and time the descending orders subtract the value from
 * a constant: grade 61 gives 9 and comes before grade 10, which gives 60.
 */
#include "data/roster/characters/charactercardsorter.h"

#include "data/records/characterrecord.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

int CharacterCardSorter::getSortOrder(const CharacterRecord& record, SortType sortType) {
    constexpr int LAST = std::numeric_limits<std::int32_t>::max() / 3;
    Info<CharacterCardInfo> card;
    if (!record.isValid() || !CharacterCardInfo::manager().tryGetValue(record.cardId, card)) return LAST;

    // In steps of three seconds, which brings all times into the range.
    auto time = [&] { return static_cast<int>(std::clamp<std::int64_t>(record.getTime / 3, 0, LAST)); };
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
            // The newest come first. Times of 3000 and 3002 both count as 1000 and tie; a time of
            // 0 gives LAST, the same as a record without a card.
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
