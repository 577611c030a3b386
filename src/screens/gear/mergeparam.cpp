/*
 * Keeps the slots of a gear merge. The constructor makes as many as the grade step costs, and gear
 * and special items pass their own checks before both go through the same private add. How many
 * items are used is counted from the slots, so nothing else must be updated when a slot changes.
 */
#include "screens/gear/mergeparam.h"

#include <algorithm>

#include "mainbase/roster/gearupgradeservice.h"

namespace Tavik {

static bool isEmpty(const GearMaterial& slot) { return std::holds_alternative<std::monostate>(slot); }

GearMergeParam::GearMergeParam(GearRecord selected, Info<GearGradeInfo> targetGrade, ItemRecord specialItem)
    : targetGradeInfo(std::move(targetGrade)),
      specialMergeItemRecord(std::move(specialItem)),
      selectedGearRecord(std::move(selected)) {
    // The new slots hold std::monostate, the variant's first alternative, which is what isEmpty
    // looks for.
    materialRecords.resize(targetGradeInfo->costCount);
}

bool GearMergeParam::add(GearMaterial material) {
    auto slot = std::ranges::find_if(materialRecords, isEmpty);
    if (slot == materialRecords.end()) return false;
    *slot = std::move(material);
    return true;
}

bool GearMergeParam::addGear(const GearRecord& gear) { return accepts(gear) && !holds(gear) && add(gear); }

bool GearMergeParam::addSpecialItem() {
    // With 2 items owned and 2 in slots, 0 are left and add is not reached.
    return specialItemsLeft() > 0 && add(ItemInfo::manager().get(specialMergeItemRecord.itemId));
}

bool GearMergeParam::accepts(const GearRecord& gear) const {
    return gear.status == 0 &&
           GearUpgradeService::gradeUpMaterialCheck(gear, selectedGearRecord, *targetGradeInfo);
}

bool GearMergeParam::holds(const GearRecord& gear) const {
    return std::ranges::count(getMaterials().gears, gear) > 0;
}

int GearMergeParam::specialItemUseCount() const {
    return int(std::ranges::count_if(
        materialRecords, [](auto& slot) { return std::holds_alternative<Info<ItemInfo>>(slot); }));
}

bool GearMergeParam::isReadyToMerge() const {
    // A step that costs no material is ready at once, since none_of holds for an empty list.
    return selectedGearRecord.isValid() && std::ranges::none_of(materialRecords, isEmpty);
}

GearMergeParam::Materials GearMergeParam::getMaterials() const {
    Materials materials{{}, specialMergeItemRecord.itemId, specialItemUseCount()};
    for (auto& slot : materialRecords)
        if (auto* gear = std::get_if<GearRecord>(&slot)) materials.gears.push_back(*gear);
    return materials;
}

}
