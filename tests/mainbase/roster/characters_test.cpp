/*
 * Checks how characters gain levels and grades, and what this costs or gives back. The fixture
 * loads a price table for each and enters the main menu; tests then add characters behind the
 * three that are there from the start, call the upgrade service and read the dormitory, wallet,
 * counters and toasts. Records are handed over as copies, so the service has to find the stored
 * character by its key. Merges remove their materials, which shifts the indices of the characters
 * behind them.
 */
#include "data/table/loadtable.h"
#include "mainbase/economy.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using namespace Currency;
using testing::ElementsAre;

struct CharacterUpgrades : Economy {
    CharacterUpgrades() {
        // The first row costs 30 and each further one 10 more, so rows 1, 2 and 3 are 30, 40 and
        // 50.
        loadTable<CharacterLevelInfo>(
            R"([{"level": "1 .. 100", "expToNextLevel": "30 +10", "cumulativeExp": "total expToNextLevel"}])");
        // A row is the price of reaching its grade from the row before: G30 to G40 takes two G30
        // of any card, G41 to G50 one G40 of the same card.
        loadTable<CharacterGradeConfigInfo>(R"([{"id": 1, "upgradeTable": [
          {"grade": 10},
          {"grade": 20, "costGrade": 10, "costCount": 2, "needSameCard": true},
          {"grade": 30, "costGrade": 20, "costCount": 2, "needSameCard": true},
          {"grade": 40, "costGrade": 30, "costCount": 2},
          {"grade": 41, "costGrade": 30, "costCount": 1},
          {"grade": 50, "costGrade": 40, "costCount": 1, "needSameCard": true},
          {"grade": 51, "costGrade": 40, "costCount": 1, "needSameCard": true}]}])");
        enterMainMenu();
    }
    CharacterUpgradeService& upgrades = service<CharacterUpgradeService>();
    DormitoryService& dormitory = MainBaseServices::dormitory();

    static int row(int level) { return CharacterLevelInfo::manager().get(level)->expToNextLevel; }
    // Gold and essence are set alike because a level takes the same amount of both.
    static void setPurse(int amount) {
        for (int currency : {GOLD, ESSENCE}) setAmount(currency, amount);
    }
};

TEST_F(CharacterUpgrades, ALevelCostsEssenceAndAsMuchGold) {
    auto hero = addCharacter("character_1");
    const auto stale = hero;
    // 40 + 50 = 90 of each currency, which the two single steps below use up exactly.
    setPurse(row(2) + row(3));
    writes = 0;
    EXPECT_TRUE(upgrades.tryLevelUpAndSave(hero));
    EXPECT_EQ(writes, 1);
    // Back to the copy at level 1. The second step still leads to level 3, since the stored level
    // counts and not the one in the record passed in.
    hero = stale;
    EXPECT_TRUE(upgrades.tryLevelUpAndSave(hero));
    EXPECT_EQ(hero.level, 3);
    EXPECT_EQ(amountOf(GOLD) + amountOf(ESSENCE), 0);

    // Plenty of essence does not help while there is no gold, and the refused attempts take none
    // of it.
    setAmount(ESSENCE, 9999);
    EXPECT_FALSE(upgrades.tryLevelUpAndSave(hero));
    EXPECT_FALSE(upgrades.tryLevelUpToMaxAndSave(hero));
    EXPECT_EQ(amountOf(ESSENCE), 9999);
    EXPECT_THAT(screens->toasts, ElementsAre("!Essence or gold not enough", "!Not enough resources"));
}

// Going for the maximum buys as many levels as the purse allows: 30 + 40 + 50 lead from level 1 to
// 4 and the odd 1 is left. With a full purse the grade sets the end, which is level 10 for G10.
TEST_F(CharacterUpgrades, ManyLevelsGoAsFarAsTheWalletAndTheGrade) {
    auto hero = addCharacter("character_1");
    setPurse(row(1) + row(2) + row(3) + 1);
    EXPECT_TRUE(upgrades.tryLevelUpToMaxAndSave(hero));
    EXPECT_EQ(hero.level, 4);
    EXPECT_EQ(amountOf(GOLD), 1);
    setPurse(1'000'000);
    EXPECT_TRUE(upgrades.tryLevelUpToMaxAndSave(hero));
    EXPECT_FALSE(upgrades.tryLevelUpAndSave(hero));
    EXPECT_THAT(screens->toasts, ElementsAre("!G10 Max Level Reached"));
    restart();
    EXPECT_EQ(dormitory.getDormmate(hero.key).level, 10);
    // Levels are counted, not calls: 3 from the first and 6 from the second.
    EXPECT_EQ(counter("characterLevelUpCount"), 9u);
}

// The materials are placed before the core on purpose, so that removing them moves it from index 5
// to 3. The passed record has to learn its new index too.
TEST_F(CharacterUpgrades, AMergeTakesItsMaterialsAndRefundsTheirLevels) {
    auto fresh = addCharacter("character_1"), trained = addCharacter("character_1", 10, 3);
    auto core = addCharacter("character_1");
    EXPECT_TRUE(upgrades.tryMergeAndSave(core, {fresh, trained}));
    EXPECT_EQ(core.indexOfDormitory, 3);
    restart();
    EXPECT_EQ(dormitory.getAllDormmates().size(), 4);
    EXPECT_EQ(dormitory.getDormmate(core.key).grade, 20);
    // The material at level 3 gives back 30 + 40 = 70 of each currency; the gold is added to the
    // 900 of the start.
    EXPECT_EQ(amountOf(ESSENCE), row(1) + row(2));
    EXPECT_EQ(amountOf(GOLD), 900 + row(1) + row(2));
    EXPECT_EQ(counter("characterGrade"), 20u);
}

// The valid price would be two unlocked G10 of the same card, and each case breaks one part of it.
TEST_F(CharacterUpgrades, AWrongMergeChangesNothing) {
    auto core = addCharacter("character_24"), good = addCharacter("character_24");
    const std::pair<List<CharacterRecord>, const char*> cases[] = {
        {{good}, "!Material not enough"},
        {{good, addCharacter("character_1")}, "!Material not match"},
        {{good, addCharacter("character_24", 20)}, "!Material not match"},
        {{good, good}, "!Material not match"},
        {{good, core}, "!Material not match"},
        {{good, dormitory.getDormmate(1)}, "!Material not match"},  // is in the team
        {{good, {"gone", "character_24", 0, 1, 10}}, "!Character not exist"},
    };
    auto best = addCharacter("character_24", 70);
    // Taken after the last character is added, because the whole save is compared at the end.
    auto before = currentEntry();
    for (auto& [materials, toast] : cases) {
        EXPECT_FALSE(upgrades.tryMergeAndSave(core, materials));
        EXPECT_EQ(screens->toasts.back(), toast);
    }
    // The top grade is noticed before the materials are looked at, or the empty list would bring
    // up another toast.
    EXPECT_FALSE(upgrades.tryMergeAndSave(best, {}));
    EXPECT_EQ(screens->toasts.back(), "Grade Max Reached");
    EXPECT_EQ(currentEntry(), before);
}

// Only the ten character_1 can serve here. Of character_5 one is fresh, one has a level and one is
// locked, which is too few for a core and two materials.
TEST_F(CharacterUpgrades, AQuickMergeUsesEachFreshCharacterOnce) {
    for (int i = 0; i < 10; ++i) addCharacter("character_1");
    addCharacter("character_5");
    addCharacter("character_5", 10, 2);
    auto locked = addCharacter("character_5");
    locked.setFlag(CharacterRecord::StatusFlag::Locked, true);
    dormitory.updateCharacterRec(locked, /*notify=*/true);
    EXPECT_TRUE(upgrades.anyCharacterAbleToUpgrade().value());
    EXPECT_TRUE(dormitory.getDormmate(3).isUpgradable);
    EXPECT_FALSE(dormitory.getDormmate(locked.key).isUpgradable);
    // Without the flag, sets may share characters, so each of the ten is the core of one. With it
    // every character is used once, and ten make three sets of three.
    EXPECT_EQ(upgrades.findQuickMergeSet(nullptr, false).size(), 10u);

    auto sets = upgrades.findQuickMergeSet(nullptr, true);
    ASSERT_EQ(sets.size(), 3u);
    // The second set now wants a character that the first one uses up. It fails alone, while the
    // first and third go through in the same write.
    sets[1].secondMaterials = sets[0].firstMaterials;
    List<RewardRecord> risen;
    writes = 0;
    upgrades.tryQuickMergeAndSave(sets, risen);
    EXPECT_EQ(writes, 1);
    ASSERT_EQ(risen.size(), 2u);
    EXPECT_EQ(risen[1].grade(), 20);
    EXPECT_THAT(screens->toasts,
                ElementsAre(testing::_, "character_1 CharacterMergeInteractor.QuickMergeFail"));

    // Two G20 and four G10 are left. The first round makes a third G20, the second merges the
    // three into a G30.
    for (int round = 0; round < 2; ++round)
        upgrades.tryQuickMergeAndSave(upgrades.findQuickMergeSet(nullptr, true), risen);
    EXPECT_EQ(risen.back().grade(), 30);
    EXPECT_FALSE(upgrades.anyCharacterAbleToUpgrade().value());
}

// Prices that accept other cards, and the step up from G50, are open to the player but neither
// raise the general mark nor enter a quick merge.
TEST_F(CharacterUpgrades, AQuickMergeLeavesMixedCardsAndHighGradesToThePlayer) {
    for (int grade : {30, 30, 30, 40, 50}) addCharacter("character_1", grade);
    addCharacter("character_5", 30);
    upgrades.triggerCharacterUpgradeCheck();
    EXPECT_THAT(upgrades.findAllAbleToUpgrade(), ElementsAre(3, 4, 5, 6, 7, 8));
    EXPECT_FALSE(upgrades.anyCharacterAbleToUpgrade().value());

    // G41 to G50 takes a single G40 of the same card, the one at index 6. That leaves 3 + 6 + 1 -
    // 1 = 9 characters.
    auto core = addCharacter("character_1", 41);
    List<RewardRecord> risen;
    upgrades.tryQuickMergeAndSave(upgrades.findQuickMergeSet(nullptr, true), risen);
    EXPECT_EQ(risen.size(), 1u) << "a step that takes one material leaves the second place empty";
    EXPECT_EQ(dormitory.getDormmate(core.key).grade, 50);
    EXPECT_EQ(dormitory.getAllDormmates().size(), 9);
}

// A team member may be the core of a merge although it may not be a material. The team has to take
// over both the new grade and the new index, which drops from 5 to 3.
TEST_F(CharacterUpgrades, TheTeamFollowsAMemberThatIsMergedUpAndMovesInTheDormitory) {
    auto& team = MainBaseServices::playerTeam();
    auto first = addCharacter("character_1"), second = addCharacter("character_1");
    auto core = addCharacter("character_1");
    ASSERT_TRUE(team.changeCharacter(3, core));
    ASSERT_TRUE(upgrades.tryMergeAndSave(core, {first, second}));
    EXPECT_EQ(team.getCharacter(3).grade, 20);
    EXPECT_EQ(team.getCharacter(3).indexOfDormitory, 3);
    EXPECT_TRUE(core.inTeam());
}

TEST_F(CharacterUpgrades, MarksForLevelsFollowTheWallet) {
    // Already at the last level of G10, so index 3 is missing from the lists below however full
    // the purse is.
    addCharacter("character_1", 10, 10);
    EXPECT_FALSE(dormitory.getDormmate(1).isAbleToLevelUp);
    // Gold is there from the start, so 30 essence are enough for the characters at 1 and 2. Adding
    // currency through the wallet refreshes their marks as well.
    MainBaseServices::wallet().addCurrency(ESSENCE, row(1), false);
    EXPECT_THAT(upgrades.findAllAbleToLevelUp(), ElementsAre(1, 2));
    EXPECT_TRUE(dormitory.getDormmate(1).isAbleToLevelUp);
    setPurse(1'000'000);
    EXPECT_THAT(upgrades.findAllAbleToLevelUp(), ElementsAre(0, 1, 2));
    setPurse(0);
    upgrades.triggerCharacterUpgradeCheck();
    EXPECT_FALSE(dormitory.getDormmate(1).isAbleToLevelUp);
}

}
