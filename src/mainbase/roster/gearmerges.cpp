/*
 * Raises a piece of gear by a grade at the expense of others, and takes such a step back. Each way
 * up ends in the gearGradeUp that takes a target grade: it stores the raised piece, then removes
 * the materials and refunds their levels. The ways differ in who picks the materials, the player
 * or quickMergeGear, which quickMergeAllGear runs for many pieces. Records handed in are looked up
 * again before they are spent, since an earlier merge may have used them up.
 */
#include "data/roster/gearrules.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/gearupgradeservice.h"

namespace Tavik {

using enum ProductRewardCommandType;
using Gears = GearUpgradeService::Gears;
using Outcome = GearUpgradeService::Outcome;

namespace {

ArmouryService& armoury() { return MainBaseServices::armoury(); }

// An empty record for a piece that is gone, and for all during a battle.
GearRecord stored(const GearRecord& gear) {
    return MainBaseServices::areRegistered() ? armoury().getGear(gear.key) : GearRecord();
}

Info<GearGradeInfo> nextStep(const GearRecord& gear) {
    Info<GearGradeInfo> step;
    return GameConfig::Gear::tryGetNextGrade(gear.grade, step) ? step : Info<GearGradeInfo>();
}

Info<GearGradeInfo> requireNextStep(const GearRecord& gear) {
    auto step = nextStep(gear);
    if (!step) LogUtil::logError("Gear grade already maxed");
    return step;
}

bool canBeSpent(const Gears& materials, const GearRecord& on) {
    return std::ranges::all_of(materials, [&](auto& material) {
        auto piece = stored(material);
        return piece.isValid() && piece.status == 0 && piece != on &&
               std::ranges::count(materials, piece) == 1;
    });
}

bool consumeStandIns(const std::string& itemId, int count) {
    // Nothing to take counts as success, even without an item id. An empty id is an error only
    // when a count comes with it.
    if (count < 1) return true;
    if (!itemId.empty()) return MainBaseServices::inventory().consumeItem(itemId, count);
    LogUtil::logError("SpecialMaterialItemId not found, but using");
    return false;
}

// The same gear where the step took nothing else, and stand-ins where any of its kind would do.
RewardRecord materialsOf(const GearInfo& info, const GearGradeInfo& step) {
    if (step.needSameKey) return {info.gearId, GiveGear, step.costCount, step.costTier, /*level=*/1};
    auto itemId = GameConfig::Gear::getRefundSpecialMergeGearItemIdByGearType(info.type, step.costTier);
    // Stand-ins exist for whole tens only: a material of grade 41 comes back as two of grade 40.
    int count = step.costCount + step.costTier * step.costCount % 10;
    return {itemId, GiveItem, count, step.costTier, /*level=*/1};
}

void giveBack(const RewardRecord& materials) {
    if (materials.rewardType == GiveItem) {
        MainBaseServices::inventory().addItem(materials.itemId(), materials.count());
        return;
    }
    // Each piece of gear is a record of its own, so they are added one by one. They come back at
    // level 1 because their levels were refunded when they were merged.
    for (int i = 0; i < materials.count(); ++i)
        armoury().addGear(materials.itemId(), materials.level(), materials.grade(), /*autoSave=*/true,
                          /*updateAchievement=*/false);
}

}

// Looks at kind and grade and refuses worn pieces, but does not test for a status of 0; the
// searches in this class do that themselves. A step with needSameKey wants the same gearId, any
// other step only the same type.
bool GearUpgradeService::gradeUpMaterialCheck(const GearRecord& candidate, const GearRecord& target,
                                              const GearGradeInfo& step) {
    if (candidate.isEquipped() || candidate == target || candidate.grade != step.costTier) return false;
    if (step.needSameKey) return candidate.gearId == target.gearId;
    auto &its = GearInfo::manager().get(candidate.gearId), &targets = GearInfo::manager().get(target.gearId);
    return its && targets && its->type == targets->type;
}

GearUpgradeService::GearMergeState GearUpgradeService::isGearGradeUpAvailable(const GearRecord& gear) const {
    auto step = nextStep(gear);
    if (!step) return GearMergeState::maxGrade;
    // Counts pieces of any level, whereas quickMergeGear takes only those at level 1. If a step
    // needs two and the fitting pieces are at levels 1 and 5, the answer here is available, yet
    // the quick merge returns false.
    auto fitting = std::ranges::count_if(armoury().getAllGears(), [&](auto& candidate) {
        return candidate.status == 0 && gradeUpMaterialCheck(candidate, gear, *step);
    });
    return fitting >= step->costCount ? GearMergeState::available : GearMergeState::notEnoughMaterial;
}

// --- by hand

Outcome GearUpgradeService::gearGradeUp(const GearRecord& gear, const Gears& materials,
                                        const std::string& specialMaterialItemId,
                                        int specialMaterialUseCount) {
    auto core = stored(gear);
    if (!core.isValid()) return {};
    auto step = requireNextStep(core);
    if (!step || !canBeSpent(materials, core) ||
        !consumeStandIns(specialMaterialItemId, specialMaterialUseCount))
        return {};
    OneWrite write;
    // Counted here and not in the overload below, since quickMergeAllGear gets there as well and
    // adds its own merges as one sum.
    MainBaseServices::achievement().increment("gearMergeCount", 1);
    return gearGradeUp(core, materials, step->grade);
}

Outcome GearUpgradeService::gearGradeUp(const GearRecord& gear, const Gears& materials, int targetGrade,
                                        bool autoSave) {
    auto core = stored(gear);
    if (!core.isValid() || !canBeSpent(materials, core)) return {};
    OneWrite write(autoSave);
    // The target grade is taken as given; choosing it from the next step is up to the caller.
    core.grade = targetGrade;
    armoury().updateGear(core);
    return {true, refundGearLevelingItem(materials)};
}

GearUpgradeService::RewardList GearUpgradeService::refundGearLevelingItem(const Gears& materials) {
    OneWrite write;
    RewardList refund;
    for (auto& material : materials) {
        // The cost must be added before the removal, as a removed piece can no longer be looked
        // up. A material at level 3 adds rows 3 and 2, one at level 1 adds nothing.
        getTotalGearLevelUpCostOnLevel(stored(material), refund);
        armoury().removeGear(material);
    }
    refundGearLevelingItemFromCostPack(refund);
    return refund;
}

// --- all at once

bool GearUpgradeService::quickMergeGear(const GearRecord& gear, int& grade) {
    auto core = stored(gear);
    // Set before any check, so that after a refusal the caller still reads the grade that was
    // handed in.
    grade = gear.grade;
    auto step = core.isValid() ? requireNextStep(core) : nullptr;
    if (!step) return false;
    Gears materials;
    for (auto& candidate : armoury().getAllGears())
        if (candidate.status == 0 && candidate.level == 1 && gradeUpMaterialCheck(candidate, core, *step))
            materials.push_back(candidate);
    if (std::ssize(materials) < step->costCount) return false;
    // Only as many as the step costs are spent; other pieces that fit stay with the player.
    materials.resize(step->costCount);
    grade = step->grade;
    return gearGradeUp(core, materials, grade).success;
}

Outcome GearUpgradeService::quickMergeAllGear() {
    constexpr int MOST_MERGES = 20, FIRST_GRADE_BY_HAND = 40;
    Gears candidates;
    // The list is gathered first because each merge removes pieces from the collection that is
    // walked here. It is not renewed, so pieces that become ready through these merges wait for
    // the next call.
    for (auto& gear : armoury().getAllGears())
        if (gear.grade < FIRST_GRADE_BY_HAND && isGearGradeUpAvailable(gear) == GearMergeState::available)
            candidates.push_back(gear);

    OneWrite write;
    RewardList risen;
    int merges = 0;
    for (auto& gear : candidates) {
        int grade = 0;
        // A candidate may have served as material for one before it. It is then no longer stored,
        // the merge refuses, and the refusal does not count towards the limit.
        if (!quickMergeGear(gear, grade)) continue;
        RewardRecord::addRecordToList(risen, {gear.gearId, GiveGear, /*count=*/1, grade, gear.level});
        if (++merges == MOST_MERGES) break;
    }
    MainBaseServices::achievement().increment("gearMergeCount", merges);
    return {merges > 0, risen};
}

// --- back

GearUpgradeService::RewardList GearUpgradeService::getGradeDownResult(const GearRecord& gear) {
    int formerGrade = GameConfig::Gear::tryGetPrevGrade(gear.grade);
    if (formerGrade >= gear.grade) return {};
    // The row of a grade holds the price of the step that led to it, so the current grade is
    // looked up, not the former one.
    auto& step = GearGradeInfo::manager().get(gear.grade);
    auto& info = GearInfo::manager().get(gear.gearId);
    if (!step || !info) return {};
    return {{gear.gearId, GiveGear, /*count=*/1, formerGrade, gear.level}, materialsOf(*info, *step)};
}

Outcome GearUpgradeService::gearGradeDown(GearRecord& gear) {
    auto piece = stored(gear);
    auto result = getGradeDownResult(piece);
    if (result.empty()) return {};
    OneWrite write;
    // A result that is not empty holds exactly two records: the piece at the front, its materials
    // at the back.
    giveBack(result.back());
    piece.grade = result.front().grade();
    armoury().updateGear(piece);
    gear = piece;
    return {true, result};
}

}
