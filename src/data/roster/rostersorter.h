#pragma once
// How a list of characters or gear is sorted. Its button goes through the modes one by one.
#include "basics/names.h"
#include "reactive/event.h"

namespace Tavik {

class RosterSorter {
public:
    // Each one and its reverse. Screens show these names.
    MEMBER_ENUM(SortType, std::int32_t, Grade = 1, GradeAsc, Level, LevelAsc, GetTime, GetTimeAsc, Type,
                TypeAsc,
                Max  // never chosen
    );

    SortType sortType = SortType::Grade;  // setting it tells nobody
    VoEvent<SortType> sortTypeChangedEvent;

    void next() { change(sortType == SortType::TypeAsc ? SortType::Grade : SortType(int(sortType) + 1)); }

protected:
    void change(SortType type) {
        sortType = type;
        sortTypeChangedEvent.fire(type);
    }
};

}
