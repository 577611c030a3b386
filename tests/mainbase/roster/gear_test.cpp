#include "data/table/loadtable.h"
#include "mainbase/economy.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using Currency::GOLD;

struct GearUpgrades : Economy {
    GearUpgrades() {
        // A row is the price of reaching its level, so level 2 costs 100 gold, level 3 costs 200
        // and so on, each with 2 blueprints. Level 1 needs no row.
        loadTable<GearLevelInfo>(R"([{"level": "2 .. 100", "costGold": "100 +100", "costBlueprints": 2}])");
        loadTable<GearGradeInfo>(R"([
          {"grade": 10},
          {"grade": 20, "costTier": 10, "costCount": 2, "needSameKey": true},
          {"grade": 30, "costTier": 20, "costCount": 2, "needSameKey": true},
          {"grade": 31, "costTier": 30, "costCount": 1},
          {"grade": 40, "costTier": 30, "costCount": 2},
          {"grade": 41, "costTier": 40, "costCount": 1},
          {"grade": 70}])");
        enterMainMenu();
    }
    GearUpgradeService& upgrades = service<GearUpgradeService>();
    ArmouryService& armoury = MainBaseServices::armoury();
    InventoryService& inventory = MainBaseServices::inventory();
};

// Levels 2, 3 and 4 cost 100 + 200 + 300 = 600 gold and 6 blueprints. Level 5 would cost 400 and
// only 300 are left, so both ways of levelling stop there.
TEST_F(GearUpgrades, LevelsCostGoldAndBlueprintsWhichComeBackOnce) {
    auto shoes = addGear("Shoes1");
    EXPECT_FALSE(upgrades.gearLevelUp(shoes, true));
    inventory.addItem("blueprint_shoes", 9);
    EXPECT_TRUE(upgrades.gearLevelUp(shoes, true));
    EXPECT_TRUE(upgrades.gearQuickLevelUp(shoes));
    EXPECT_FALSE(upgrades.gearLevelUp(shoes, true) || upgrades.gearQuickLevelUp(shoes));
    restart();
    EXPECT_EQ(armoury.getGear(shoes.key).level, 4);
    EXPECT_EQ(amountOf(GOLD), 300);
    EXPECT_EQ(countOf("blueprint_shoes"), 3);
    EXPECT_EQ(counter("gearLevelUpCount"), 3u);

    // Copied while it still says level 4. The second call must give nothing back, since the stored
    // gear is at level 1 by then; otherwise the refund could be had twice.
    auto stale = shoes;
    EXPECT_EQ(upgrades.levelDownGear(shoes).size(), 2u);
    EXPECT_EQ(upgrades.levelDownGear(stale).size(), 0u);
    EXPECT_EQ(amountOf(GOLD), 900);
    EXPECT_EQ(countOf("blueprint_shoes"), 9);
}

// Starts one level below the end of the table. The step to 100 costs 9900 gold and 2 blueprints
// and must raise the counter even when done by the quick way.
TEST_F(GearUpgrades, TheLastLevelIsCounted) {
    auto core = addGear("Core1", 70, 99);
    setAmount(GOLD, 1'000'000);
    inventory.addItem("blueprint_core", 99);
    EXPECT_TRUE(upgrades.gearQuickLevelUp(core));
    EXPECT_EQ(counter("level100GearCount"), 1u);
    EXPECT_FALSE(upgrades.gearLevelUp(core, true));
    EXPECT_TRUE(log.has(", Core1, 70)) : Gear level max"));
    EXPECT_EQ(upgrades.isGearGradeUpAvailable(core), GearUpgradeService::GearMergeState::maxGrade);
}

TEST_F(GearUpgrades, AMergeRefundsLevelsAndCanBeUndone) {
    auto core = addGear("Chip1");
    // The chip at level 3 gives back 100 + 200 gold and 4 blueprints, which makes 1200 with the
    // gold of the start. Both materials leave, so the gloves and the core remain.
    auto merged = upgrades.gearGradeUp(core, {addGear("Chip1", 10, 3), addGear("Chip1")}, "", 0);
    EXPECT_TRUE(merged.success);
    EXPECT_EQ(amountOf(GOLD), 1200);
    EXPECT_EQ(countOf("blueprint_chip"), 4);
    EXPECT_EQ(armoury.getAllGears().size(), 2);

    auto undone = upgrades.gearGradeDown(core);
    // The price asked for the same key, so the two materials return as gear. They do not count as
    // received.
    ASSERT_EQ(undone.rewards.size(), 2u);
    EXPECT_EQ(core.grade, 10);
    restart();
    EXPECT_EQ(armoury.getAllGears().size(), 4);
    EXPECT_EQ(counter("gearReceiveCount"), 0u);
}

TEST_F(GearUpgrades, UndoingGivesBackStandInsOfTheGradeThatWasSpent) {
    auto armor = addGear("Armor1", 31);
    inventory.addItem("merge_gear_3_30", 1);
    EXPECT_TRUE(upgrades.gearGradeUp(armor, {addGear("Armor2", 30)}, "merge_gear_3_30", 1).success);
    EXPECT_EQ(countOf("merge_gear_3_30"), 0);
    EXPECT_TRUE(upgrades.gearGradeDown(armor).success);
    EXPECT_EQ(armor.grade, 31);
    EXPECT_EQ(countOf("merge_gear_3_30"), 2);
    EXPECT_EQ(countOf("merge_gear_3_40"), 0);
}

TEST_F(GearUpgrades, TheLowestGradeCannotBeUndoneWhateverItsRowSays) {
    // Replaces the table with one where G10 has a price. Undoing by that row alone would hand out
    // two gears for nothing.
    loadTable<GearGradeInfo>(R"([{"grade": 10, "costTier": 10, "costCount": 2, "needSameKey": true}])");
    auto gloves = armoury.getAllGears()[0];
    EXPECT_FALSE(upgrades.gearGradeDown(gloves).success);
    EXPECT_EQ(armoury.getAllGears().size(), 1);
}

TEST_F(GearUpgrades, AWrongMergeSpendsNothing) {
    // The last copy is made before the lock is set, so it still looks unlocked. The lock kept in
    // the armoury has to decide.
    auto core = addGear("Chip1"), good = addGear("Chip1"), locked = addGear("Chip1"), lockedSince = locked;
    armoury.toggleGearLock(locked, false);
    // Not in the armoury. Its level 50 would bring a large refund if the record were believed.
    GearRecord gone{.key = "gone", .gearId = "Chip1", .level = 50, .grade = 10};
    inventory.addItem("standIn", 1);
    // The lock and the item are part of this state, so any later difference comes from the merges.
    auto before = currentEntry();
    for (auto& wrong : {lockedSince, core, good, gone})
        EXPECT_FALSE(upgrades.gearGradeUp(core, {good, wrong}, "standIn", 1).success) << wrong.key;
    EXPECT_FALSE(upgrades.gearGradeUp(gone, {good}, "standIn", 1).success);
    EXPECT_FALSE(upgrades.gearGradeUp(core, {good}, "standIn", 2).success);
    EXPECT_FALSE(upgrades.gearGradeUp(core, {good}, "", 1).success);
    EXPECT_EQ(currentEntry(), before);
}

// The 75 chips would be enough for 25 merges, but one call stops at 20 and uses up 40 materials.
// The three cores would form a set too, were they not at level 2.
TEST_F(GearUpgrades, AQuickMergeDoesTwentyAndSparesWhatHasLevels) {
    auto trained = addGear("Core1", 10, 2);
    addGear("Core1", 10, 2);
    addGear("Core1", 10, 2);
    for (int i = 0; i < 75; ++i) addGear("Chip1");
    writes = 0;
    auto merged = upgrades.quickMergeAllGear();
    EXPECT_EQ(writes, 1);
    ASSERT_EQ(merged.rewards.size(), 1u);
    EXPECT_EQ(merged.rewards[0].count(), 20);
    // The 4 are the gloves and the three cores.
    EXPECT_EQ(armoury.getAllGears().size(), 4 + 75 - 40);
    EXPECT_EQ(armoury.getGear(trained.key).grade, 10);
    EXPECT_EQ(counter("gearMergeCount"), 20u);
}

// G30 to G31 takes one other G30 of the same kind. The locked armor must not be used, the shoes
// are of another kind and the two G40 chips are left alone, so nothing happens at first.
TEST_F(GearUpgrades, AQuickMergeTakesAnyGearOfTheKindButNoneThatIsWornLockedOrHigh) {
    auto worn = addGear("Armor1", 30), locked = addGear("Armor1", 30);
    MainBaseServices::playerTeam().equipGear(worn);
    armoury.toggleGearLock(locked, false);
    addGear("Shoes1", 30);
    for (int i = 0; i < 2; ++i) addGear("Chip1", 40);
    EXPECT_FALSE(upgrades.quickMergeAllGear().success);

    // The key differs but the kind fits, which is enough for this step. Worn gear can be raised,
    // and the team then has to show the new grade.
    auto spare = addGear("Armor2", 30);
    EXPECT_EQ(upgrades.quickMergeAllGear().rewards.size(), 1u);
    EXPECT_FALSE(armoury.checkGearExists(spare));
    EXPECT_EQ(MainBaseServices::playerTeam().teamGears()[int(GearType::Armor)].grade, 31);
    EXPECT_EQ(armoury.getGear(locked.key).grade, 30);
}

// Unregistering the services stands for the battle. Changes to gear already owned are refused from
// then on, while a new piece is still taken in and outlives the restart.
TEST_F(GearUpgrades, TheArmouryKnowsEachPieceOnceAndOnlyTakesInNewOnesDuringABattle) {
    auto gloves = armoury.getAllGears()[0];
    EXPECT_FALSE(armoury.addGear(gloves, true, true));
    EXPECT_TRUE(log.has(", Gloves1, 10)) : Gear already exists"));
    MainBaseServices::unregisterServices();
    // Pays for a level in advance, so that the refusal below is not owed to missing blueprints.
    inventory.addItem("blueprint_gloves", 2);
    EXPECT_FALSE(upgrades.gearLevelUp(gloves, true));
    armoury.removeGear(gloves, true);
    EXPECT_EQ(armoury.getAllGears().size(), 1);
    EXPECT_TRUE(armoury.addGear("Chip1", 1, 10, /*autoSave=*/true, true));
    restart();
    EXPECT_EQ(armoury.getAllGears().size(), 2);
}

}
