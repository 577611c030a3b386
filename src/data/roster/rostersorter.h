#pragma once
// How a list of characters or gear is sorted. Its button goes through the modes one by one.
#include "basics/names.h"
#include "reactive/event.h"

namespace Tavik {

class RosterSorter {
public:
    // Each one and its reverse. Screens show these names.
    enum class SortType : std::int32_t {
        Grade = 1,
        GradeAsc,
        Level,
        LevelAsc,
        GetTime,
        GetTimeAsc,
        Type,
        TypeAsc,
        Max  // never chosen
    };
    friend constexpr auto namesOf(SortType) {
        using enum SortType;
        return nameTable<SortType>({{"Grade", Grade},
                                    {"GradeAsc", GradeAsc},
                                    {"Level", Level},
                                    {"LevelAsc", LevelAsc},
                                    {"GetTime", GetTime},
                                    {"GetTimeAsc", GetTimeAsc},
                                    {"Type", Type},
                                    {"TypeAsc", TypeAsc},
                                    {"Max", Max}});
    }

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
