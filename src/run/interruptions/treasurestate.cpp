/*
 * Opens a chest of one of two kinds: one gives level-up rewards with gold, the other gives heaps
 * of coins. Both paths grant their prizes first and then meet in show, so closing the popup early
 * loses nothing. The dummy icon names are gathered apart from the prizes and go only to the popup.
 */
#include "run/interruptions/treasurestate.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/systems/unitsystemmanager.h"
#include "data/config/gameconfig.h"
#include "run/screens/panelgroup.h"
#include "run/screens/treasure/treasureresultui.h"
#include "run/stage/stage.h"
#include "run/upgrades/leveluprewardgenerator.h"
#include "run/upgrades/leveluprewardhandler.h"
#include "runtime/random.h"

namespace Tavik {
namespace {

constexpr int ITEM_CHEST = 1, GOLD_CHEST = 2;
constexpr float CHANCE_OF_FEW_COINS = 0.7f;
constexpr int FEW_COINS = 3, MANY_COINS = 5;

struct CoinHeap {
    const char* pickupId = "";
    int goldMultiplier = 0;  // of what the stage drops
    float weight = 0;
};
// The weights add up to 1. On average a heap is worth 0.7 x 1 + 0.2 x 2 + 0.1 x 5 = 1.6 times the
// stage's drop.
constexpr std::array<CoinHeap, 3> HEAPS = {
    {{"coin", 1, 0.7f}, {"bigCoinBag", 2, 0.2f}, {"richCoinBag", 5, 0.1f}}};

// An id without a row in the table adds no icon.
void appendIconOf(const std::string& pickupId, List<std::string>& icons) {
    if (Info<PickupsInfo> row; PickupsInfo::manager().tryGetValue(pickupId, row))
        icons.push_back(row->iconPath);
}

const StageEquipmentPoolInfo& poolOf(const Stage& stage) {
    return *StageEquipmentPoolInfo::manager().get(stage.stageEquipmentPoolId());
}

}

void OpenTreasureState::_onEnter(const DungeonStateID*, const std::any& param) {
    // The pointer form of any_cast yields null for an empty or differently typed parameter. That
    // case, like an unknown kind, falls through to combat.
    const int* kind = std::any_cast<int>(&param);
    if (kind && *kind == ITEM_CHEST) return onTreasureGet();
    if (kind && *kind == GOLD_CHEST) return onGetGoldTreasureGet();
    backToCombat();
}

void OpenTreasureState::onTreasureGet() {
    UnitTeam& team = *context->characterTeam();
    // The count is drawn first, because both the number of prizes asked for and the range of the
    // gold depend on it.
    int count = computeTreasureTotalCount();
    Slots prizes = LevelUpRewardGenerator::generate(team, poolOf(stage()), count);
    int gold = getTreasureGoldByDropCount(count);
    addGold(gold);
    for (auto& prize : prizes) LevelUpRewardHandler::reward(prize, team);
    // One update after the loop covers all the prizes together.
    UnitSystemManager::instance().update(0);
    show(gold, std::move(prizes), getDummyIconNames(true, false));
}

void OpenTreasureState::onGetGoldTreasureGet() {
    Slots prizes;
    // A value above 0.7 gives five heaps, and 0.7 itself or less gives three, so three come about
    // 70% of the time.
    addCoinPickups(prizes, Random::value() > CHANCE_OF_FEW_COINS ? MANY_COINS : FEW_COINS);
    List<std::string> icons;
    for (const CoinHeap& heap : HEAPS) appendIconOf(heap.pickupId, icons);
    // The gold is 0 because the coins are in the heaps, which addCoinPickups has already paid out.
    show(0, std::move(prizes), std::move(icons));
}

void OpenTreasureState::show(int gold, Slots prizes, List<std::string> dummyIconNames) {
    auto treasure = makePtr<TreasureResultUIParam>();
    treasure->gold = gold;
    treasure->rewardSlotDesc = std::move(prizes);
    treasure->dummyIconNames = std::move(dummyIconNames);
    showUntilClosed(battlePanel<TreasureResultUI>(), treasure);
}

int OpenTreasureState::computeTreasureTotalCount() {
    return ListExtensions::weightedRandom(GameConfig::TREASURE_TIER, GameConfig::getTreasureTierWeight);
}

int OpenTreasureState::getTreasureGoldByDropCount(int dropCount) {
    // The upper end is passed as most + 1 so that most itself can be drawn. Dividing and
    // multiplying as integers rounds down to tens: 1234 becomes 1230, and a draw below 10 becomes
    // 0.
    auto between = [](int least, int most) { return Random::range(least, most + 1) / 10 * 10; };
    if (dropCount == 5) return between(1500, 2500);
    // Counts other than 3, 4 and 5 share the lowest range.
    return dropCount == 3 || dropCount == 4 ? between(500, 1000) : between(1, 500);
}

void OpenTreasureState::addGold(int amount) { DungeonRecorder::instance().addGold(amount); }

void OpenTreasureState::addCoinPickups(Slots& selections, int count) {
    for (int i = 0; i < count; ++i) {
        CoinHeap heap =
            ListExtensions::weightedRandom(HEAPS, [](const CoinHeap& heap) { return heap.weight; });
        Info<PickupsInfo> row;
        // A heap without a row is skipped and not drawn again, so fewer than count may be given.
        if (!PickupsInfo::manager().tryGetValue(heap.pickupId, row)) continue;
        // The row is copied because its value is changed below, and the table's own row must stay
        // as it is.
        auto coins = makePtr<PickupsInfo>(*row);
        // With a stage drop of 20, a bigCoinBag is worth 20 x 2 = 40.
        coins->value = stage().stageGoldDrop() * heap.goldMultiplier;
        selections.push_back(
            {coins->pickupId, LevelUpSelectionSlotDesc::Type::PickupInfo, Info<PickupsInfo>(coins)});
        // Each heap is paid out here as it is added, so a caller must not reward the list again.
        LevelUpRewardHandler::rewardPickUp(selections.back(), *context->characterTeam());
    }
}

// The two flags work independently, and with both off the list is empty. Weapons come before
// supplies, and the fixed pickup comes last.
List<std::string> OpenTreasureState::getDummyIconNames(bool hasEquipment, bool hasPickups) const {
    List<std::string> icons;
    if (hasEquipment) {
        const UnitTeam& team = *context->characterTeam();
        team.appendAllCharacterWeaponIconNameTo(&icons);
        poolOf(stage()).appendAllWeaponIconNames(icons, team.leadCharacter.getMainWeaponId());
        poolOf(stage()).appendAllSupplyIconNames(icons);
    }
    if (hasPickups) appendIconOf(FIXED_PICKUP_ID, icons);
    return icons;
}

}
