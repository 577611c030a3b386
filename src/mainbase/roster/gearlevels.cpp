/*
 * Raises gear by levels, paid for in gold and blueprints, and takes it back to level 1 for a
 * refund. Each change first swaps the caller's record for the stored one. The single and the quick
 * rise differ in how they reckon the price; raiseLevel takes the payment and stores the result for
 * both. The refund adds up the current rows of the same table, so a change to the table also
 * alters what levels bought earlier give back.
 */
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using RewardList = GearUpgradeService::RewardList;

namespace {

// A level without a row gives an empty Info, which tests false. The rises find the top of the
// table this way, not by a fixed maximum.
Info<GearLevelInfo> levelRow(int level) {
    Info<GearLevelInfo> row;
    GearLevelInfo::manager().tryGetValue(level, row);
    return row;
}

std::string blueprintOf(const GearRecord& gear) {
    auto& info = GearInfo::manager().get(gear.gearId);
    return info ? GearUpgradeService::getBlueprintItemIdByGearType(info->type) : "";
}

bool refuseLevels(const GearRecord& gear, std::string_view why) {
    LogUtil::logWarning(formatText("GearService.updateGear({0}) : {1}", gear, why));
    return false;
}

// Brings the caller's record up to date.
bool takeStored(GearRecord& gear) {
    if (!MainBaseServices::areRegistered()) return false;
    if (!MainBaseServices::armoury().checkGearExists(gear)) return refuseLevels(gear, "Gear does not exist");
    gear = MainBaseServices::armoury().getGear(gear.key);
    return true;
}

bool hasNextLevel(const GearRecord& gear) {
    // refuseLevels returns false in every case, so the right side both logs the reason and gives
    // the answer.
    return levelRow(gear.level + 1) || refuseLevels(gear, "Gear level max");
}

}

// --- costs

std::string GearUpgradeService::getBlueprintItemIdByGearType(GearType gearType) {
    return enumDefined(gearType) ? "blueprint_" + lowerText(enumName(gearType)) : "";
}

RewardList GearUpgradeService::getGearLevelUpCostOnLevel(int level, const std::string& blueprintItemId) {
    auto row = levelRow(level);
    if (!row) return {};
    return {RewardRecord::createCurrencyRewardRecord(Currency::Type::SoftCurrency, row->costGold),
            {blueprintItemId, ProductRewardCommandType::GiveItem, row->costBlueprints, /*grade=*/10,
             /*level=*/1}};
}

void GearUpgradeService::getTotalGearLevelUpCostOnLevel(int level, const std::string& blueprintItemId,
                                                        RewardList& costs) {
    // Counts down and sums the rows: level 4 adds those of 4, 3 and 2. Level 1 costs nothing and
    // ends the walk. So does a level without a row, which means that a level above the table adds
    // nothing at all.
    for (; level >= 2 && levelRow(level); --level)
        for (auto& cost : getGearLevelUpCostOnLevel(level, blueprintItemId))
            RewardRecord::addRecordToList(costs, cost);
}

void GearUpgradeService::getTotalGearLevelUpCostOnLevel(const GearRecord& gear, RewardList& costs) {
    getTotalGearLevelUpCostOnLevel(gear.level, blueprintOf(gear), costs);
}

void GearUpgradeService::toMaxAvailableLevelUp(int& level, std::int64_t& gold, int& blueprintCount) {
    // Buys one level at a time and changes the caller's three values as it goes. With 250 gold,
    // enough blueprints and next rows of 100, 120 and 200 gold, it rises two levels and leaves 30
    // gold. Both prices must be met, so the scarcer of the two sets the end.
    while (auto next = levelRow(level + 1)) {
        if (gold < next->costGold || blueprintCount < next->costBlueprints) break;
        gold -= next->costGold;
        blueprintCount -= next->costBlueprints;
        ++level;
    }
}

// --- up

bool GearUpgradeService::gearLevelUp(GearRecord& gear, bool autoSave) {
    // The order matters: takeStored refreshes the level that hasNextLevel then looks at.
    if (!takeStored(gear) || !hasNextLevel(gear)) return false;
    OneWrite write(autoSave);
    auto next = levelRow(gear.level + 1);
    return raiseLevel(gear, 1, next->costGold, next->costBlueprints);
}

bool GearUpgradeService::gearQuickLevelUp(GearRecord& gear) {
    if (!takeStored(gear) || !hasNextLevel(gear)) return false;
    const auto gold = MainBaseServices::wallet().getTotalGoldCurrency();
    const int blueprints = MainBaseServices::inventory().getItemRecord(blueprintOf(gear)).count;
    auto goldLeft = gold;
    int level = gear.level, blueprintsLeft = blueprints;
    toMaxAvailableLevelUp(level, goldLeft, blueprintsLeft);
    // What was there less what is left is the price. Where not even one level could be paid for,
    // levels and gold are both 0, and raiseLevel refuses.
    return raiseLevel(gear, level - gear.level, gold - goldLeft, blueprints - blueprintsLeft);
}

bool GearUpgradeService::raiseLevel(GearRecord& gear, int levels, std::int64_t gold, int blueprints) {
    auto& wallet = MainBaseServices::wallet();
    // The wallet is asked first: it would refuse after the blueprints are gone.
    if (gold <= 0 || !wallet.isGoldSufficient(gold)) return false;
    // The last step that can refuse. No gold has gone yet, so a lack of blueprints leaves the
    // wallet as it was.
    if (blueprints > 0 && !MainBaseServices::inventory().consumeItem(blueprintOf(gear), blueprints))
        return false;

    OneWrite write;
    // So it tells nobody yet: who hears of the gold looks at the gear too.
    wallet.useGold(gold, /*autoSaveAfterUse=*/false);
    gear.level += levels;
    // Must come before the level 100 achievement below, which counts the pieces in the armoury and
    // would see this one at its old level.
    MainBaseServices::armoury().updateGear_Force(gear);
    MainBaseServices::armoury().forceFireUpdateEvent();
    MainBaseServices::achievement().increment("gearLevelUpCount", levels);
    if (gear.level >= 100) recordGearReachLevel100Achievement();
    wallet.notifyGoldChange();
    savePlayerData();
    return true;
}

void GearUpgradeService::recordGearReachLevel100Achievement() {
    // Counts the stored pieces afresh instead of adding one, so a piece that goes from 100 to 101
    // does not count twice.
    auto count = std::ranges::count_if(MainBaseServices::armoury().getAllGears(),
                                       [](auto& gear) { return gear.level >= 100; });
    MainBaseServices::achievement().raiseTo("level100GearCount", count);
}

// --- down

RewardList GearUpgradeService::levelDownGear(GearRecord& gear) {
    if (!takeStored(gear)) return {};
    OneWrite write;
    RewardList refund;
    // Must run while the record has its old level, since level 1 adds no cost. An empty list
    // therefore comes back for a refused piece and also for one that was at level 1 already.
    getTotalGearLevelUpCostOnLevel(gear, refund);
    refundGearLevelingItemFromCostPack(refund);
    gear.level = 1;
    MainBaseServices::armoury().updateGear(gear);
    MainBaseServices::armoury().forceFireUpdateEvent();
    return refund;
}

void GearUpgradeService::refundGearLevelingItemFromCostPack(const RewardList& costs) {
    MainBaseServices::reward().redeemFromRewardRecordList(costs);
}

}
