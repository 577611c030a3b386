#pragma once
#include "data/roster/rostersorter.h"

namespace Tavik {

struct CharacterRecord;

// Sorts a list of characters by a number for each, the lowest first.
class CharacterCardSorter : public RosterSorter {
public:
    void reset() { change(SortType::Grade); }

    // The highest number of all for a character that is not valid or has no card.
    int getSortOrder(const CharacterRecord& record) const { return getSortOrder(record, sortType); }
    static int getSortOrder(const CharacterRecord& record, SortType sortType);
};

}
