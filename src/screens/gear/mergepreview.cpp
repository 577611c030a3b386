/*
 * Writes the effects of a gear merge into elements that the caller passes in. One part compares
 * the piece before and after the step, the others dress single icons for the result and for the
 * material slots. The numbers come from the record and the grade step, and nothing here changes
 * either.
 */
#include "screens/gear/mergepreview.h"

#include "data/config/gamestyle.h"
#include "data/roster/gearrules.h"

namespace Tavik {

using GameConfig::Gear;

void GearMergeGains::show(const GearRecord& record, const GearInfo& gearInfo, const GearGradeInfo& step) {
    // The level stays the same on both sides, so the difference in the stat comes from the grade
    // alone.
    int statAfter = GearStatInfo::manager().getGearStatValue(int(gearInfo.type), step.grade, record.level);
    _host.setProperty("level", toText(Gear::getGradeLevelMaxCap(record.grade)));
    _host.setProperty("toLevel", toText(Gear::getGradeLevelMaxCap(step.grade)));
    _host.setProperty("statTag", GearInfo::getGearStatTextSprite(gearInfo.type));
    _host.setProperty("statValue", toText(record.getGearStatValue()));
    _host.setProperty("toStatValue", toText(statAfter));

    int mainGrade = Gear::getMainGrade_SingleDigit(step.grade);
    auto skillLevels = gearInfo.getGearDynamicSkillDesc();
    auto skill = std::ranges::find(skillLevels, mainGrade, [](auto& entry) { return entry.first; });
    // A step within the same main grade unlocks nothing, even if the skill has an entry for that
    // grade.
    bool unlocks = skill != skillLevels.end() && mainGrade != Gear::getMainGrade_SingleDigit(record.grade);
    _skillInfo.setEnabled(unlocks);
    if (!unlocks) return;
    _skillDescText.setLabel(skill->second);
    _gradeImage.setColor(GameStyle::GradeColor::getGearColor(mainGrade));
}

void showUpgraded(SquareUIIconElement& icon, const GearRecord& record, int grade) {
    icon.setGearInfo(record.gearId, grade);
    icon.setGearLevelText(record.level);
    icon.setEnabled(true);
}

void showMaterial(SquareUIIconElement& icon, const GearMaterial& material, int fullGrade) {
    // The icon may have shown another kind of material before, so it is reset ahead of the
    // branches, which set different things.
    icon.resetView();
    icon.setEnabled(!std::holds_alternative<std::monostate>(material));
    if (auto* gear = std::get_if<GearRecord>(&material)) {
        icon.setGearRecord(*gear);
    } else if (auto* item = std::get_if<Info<ItemInfo>>(&material)) {
        icon.setItem(*item, 1);
        icon.setGrades(Gear::getMainGrade_SingleDigit(fullGrade), -1);
    }
}

}
