/*
 * Fills the question asked before a merge with the piece before and after, its materials and the
 * refund. The constructor makes two icons for each row once; the setters then fill or hide them.
 */
#include "screens/gear/gearmergeinfopopup.h"

#include "data/roster/gearrules.h"
#include "mainbase/roster/gearupgradeservice.h"

namespace Tavik {

GearMergeInfoPopup::GearMergeInfoPopup() {
    for (int index : {0, 1}) {
        _materials.addElement(index);
        _refund.addElement(index);
    }
}

void GearMergeInfoPopup::setInfo(const GearRecord& selectedGearRecord, const Info<GearInfo>& gearInfo) {
    _before.setGearRecord(selectedGearRecord, gearInfo);
    Info<GearGradeInfo> step;
    GameConfig::Gear::tryGetNextGrade(selectedGearRecord.grade, step);
    // Without a next grade the second icon is left as it was.
    if (step) showUpgraded(_after, selectedGearRecord, step->grade);
}

void GearMergeInfoPopup::setMaterialInfo(const List<GearMaterial>& selectedMaterials, int fullGrade) {
    for (auto& icon : _materials) {
        bool isFilled = icon.index < std::ssize(selectedMaterials);
        // With one material chosen, the icon at index 1 gets an empty one, which replaces what an
        // earlier question showed.
        showMaterial(icon, isFilled ? selectedMaterials[icon.index] : GearMaterial(), fullGrade);
    }
}

void GearMergeInfoPopup::setRefund(const List<GearMaterial>& selectedMaterials, GearType gearType) {
    List<RewardRecord> refund;
    auto blueprintId = GearUpgradeService::getBlueprintItemIdByGearType(gearType);
    // Items and empty slots have no level, so only gear asks for a refund.
    for (auto& material : selectedMaterials)
        if (auto* gear = std::get_if<GearRecord>(&material))
            GearUpgradeService::getTotalGearLevelUpCostOnLevel(gear->level, blueprintId, refund);

    _refund.setEnabled(!refund.empty());
    for (auto& icon : _refund) {
        icon.setEnabled(icon.index < std::ssize(refund));
        if (icon.enabled()) icon.setRewardRecord(refund[icon.index]);
    }
}

}
