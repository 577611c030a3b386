/*
 * Moves up and down the ladder of grades by asking the table which ones exist, since not every
 * number has a row.
 */
#include "data/roster/gearrules.h"

namespace Tavik::GameConfig {

bool Gear::tryGetNextGrade(int curGrade, Info<GearGradeInfo>& gradeInfo) {
    auto& grades = GearGradeInfo::manager();
    // From 41 it tries 42 first and then 50.
    if (grades.tryGetValue(curGrade + 1, gradeInfo) ||
        grades.tryGetValue(getMainGrade_DoubleDigit(curGrade) + 10, gradeInfo))
        return true;
    gradeInfo = grades.get(curGrade);
    return false;
}

int Gear::tryGetPrevGrade(int curGrade) {
    for (int grade = curGrade - 1; grade > 10; --grade)
        if (GearGradeInfo::manager().containsKey(grade)) return grade;
    return 10;
}

std::string Gear::getSpecialMergeGearItemIdByGearType(GearType gearType, int grade) {
    if (!enumDefined(gearType)) return "";
    // Kinds count from 1 in the id, so Gloves at grade 41 give merge_gear_2_40.
    return formatText("merge_gear_{0}_{1}", static_cast<int>(gearType) + 1, getMainGrade_DoubleDigit(grade));
}

}
