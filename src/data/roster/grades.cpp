/*
 * Puts together the shown name of a grade: 41 takes the text for 40 and adds +1, while 40 stays
 * bare.
 */
#include "data/roster/grades.h"

#include "data/table/localizationinfo.h"

namespace Tavik {

std::string GradeRules::nameOfGrade(std::string_view keyPrefix, int grade) {
    auto [main, sub] = getGradePair(grade, false);
    auto name = LocalizationInfo::manager().getRawString(formatText("{0}{1}", keyPrefix, main));
    return sub < 1 ? name : formatText("{0}+{1}", name, sub);
}

}
