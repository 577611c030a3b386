#pragma once
// What a gear's grade brings. The table of grades tells which there are.
#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"

namespace Tavik::GameConfig {

struct Gear : GradeRules {
    static int getGradeLevelMaxCap(int grade) { return grade * 10; }  // the highest level that it allows

    // The next step of the same main grade, else the next main grade. At the top it is false and gives the
    // row of the grade itself.
    static bool tryGetNextGrade(int curGrade, Info<GearGradeInfo>& gradeInfo);
    static int tryGetPrevGrade(int curGrade);  // 10 at the least

    // The item that stands for a piece of that kind and main grade when gear is merged; empty for an unknown
    // kind. It also comes back when a merge is undone.
    static std::string getSpecialMergeGearItemIdByGearType(GearType gearType, int grade);
    static std::string getRefundSpecialMergeGearItemIdByGearType(GearType gearType, int grade) {
        return getSpecialMergeGearItemIdByGearType(gearType, grade);
    }
};

}
