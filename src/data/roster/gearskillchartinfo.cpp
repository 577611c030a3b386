/*
 * Files each chart's skills by grade once the table is loaded. Empty places are skipped but still
 * counted, so the third entry always lands under 2, which is Normal.
 */
#include "data/roster/gearskillchartinfo.h"

namespace Tavik {

void GearSkillChartInfo::addSkillLevelPair(GearGrade grade, const SkillLevelPair& skillLevelPair) {
    if (_skillInfos.contains(grade)) return LogUtil::logError(formatText("Duplicate grade: {0}", grade));
    _skillInfos.add(grade, skillLevelPair);
}

void GearSkillChartInfo::Manager::onLoadComplete() {
    finishInfos([](GearSkillChartInfo& chart) {
        for (std::size_t i = 0; i < chart.skills.size(); ++i)
            if (chart.skills[i].rawData != "-;0")
                chart.addSkillLevelPair(static_cast<GearGrade>(i), chart.skills[i]);
    });
}

}
