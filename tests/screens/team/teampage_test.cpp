/*
 * Plays the team page, where gear is put on and taken off and from which popups for recycling,
 * merging and raising a member are opened. The changes are made in those popups while the page
 * lies beneath, and afterwards its places, its gear list and its totals are compared with the
 * services, since the page has to follow without being opened again. For the way into a battle
 * RunCatcher takes the place of the current screens, so the gear that would be taken along can be
 * examined without a fight.
 */
#include "core/text/numberextension.h"
#include "data/roster/characters/charactercardutil.h"
#include "gameui/notices/mainbasenotices.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/inventory/inventoryservice.h"
#include "screens/team/teamplayer.h"
#include "screens/team/teamstate.h"

namespace Tavik {

// Keeps what a run would be begun with.
struct RunCatcher : MainBaseNotices {
    // Keeps the parameters and goes nowhere, so the game stays in the menu and the test can read
    // them.
    void routeToDungeon(Ptr<DungeonPrepareParam> param) override { run = param; }
    // The greetings show nothing and do not call back, so no popup comes between the test and the
    // battle button.
    void showDailyLogin(const LoginCalendar&, Callback<>) override {}
    void showNewbieLogin(const LoginCalendar&, Callback<>) override {}
    void showNewbieMissionPopup(Callback<>) override {}
    Ptr<DungeonPrepareParam> run;
};

struct TeamPage : TeamPlayer {
    MainBaseTeamPageUI& page = MainMenuTeamUIState::instance().panel();

    GearRecord listed(int position) { return *gearRecordOf(*page.gearList[position]); }
    // The gear must be in the list, as nothing else ends the search. The position is looked up
    // anew at each call because putting gear on changes the order.
    void tapGear(const GearRecord& gear) {
        int position = 0;
        while (listed(position) != gear) ++position;
        game.tap(PAGE, "gearList/content/" + toText(position));
    }
};

TEST_F(TeamPage, GearIsPutOnByItsPlaceOrItsDetailsAndGoesIntoTheRun) {
    auto& secondLevel = *GearLevelInfo::manager().get(2);
    // Enough for two pieces to reach level 2, which the second loop does. The blueprints have 50
    // to spare, so some remain to be shown in the material list.
    Riches::gold(2 * secondLevel.costGold);
    Riches::items(secondLevel.costBlueprints + 50);
    List<GearRecord> set;
    // The order is that of the filter buttons and of the places, so set[kind] is the piece for
    // button number kind. The comparison with the run at the end relies on it too.
    for (auto id : {"Chip1", "Gloves2", "Armor1", "Core1", "Shoes1"}) set.push_back(addGear(id, 20));
    game.openPage("Team");
    auto bareAttack = game.text(PAGE, "totals/teamAttack");

    // Starts at 1 and leaves out the chip, which is put on later by way of its details.
    for (int kind = 1; kind < 5; ++kind) {
        game.tap(PAGE, "teamGearFilterButtons/" + toText(kind));
        EXPECT_EQ(listed(0), set[kind]);
        tapGear(set[kind]);
        // After a kind has been chosen, one tap puts the piece on and no details open.
        EXPECT_FALSE(game.isShown(GEAR_INFO));
        // The count covers all gear, including what the filter hides.
        EXPECT_EQ(page.gearList.Count(), gears().size());
    }
    EXPECT_NE(game.text(PAGE, "totals/teamAttack"), bareAttack);

    game.tap(PAGE, "teamGears/Shoes");
    game.tap(GEAR_INFO, "=Take off");
    game.waitUntilGone(GEAR_INFO);
    EXPECT_FALSE(team().checkGearIsEquipped(set[4]));
    EXPECT_FALSE(game.isShown(PAGE, "teamGears/Shoes"));

    for (auto& gear : {set[4], set[0]}) {
        // No kind has been chosen just before, so the same tap now opens the details.
        tapGear(gear);
        game.tap(GEAR_INFO, "levelUpButton");
        game.tap(GEAR_INFO, "=Put on");
        game.waitUntilGone(GEAR_INFO);
        // The key finds the piece after its level has changed, whereas the record in the set was
        // taken at level 1.
        EXPECT_EQ(MainBaseServices::armoury().getGear(gear.key).level, 2);
    }
    EXPECT_THAT(game.texts(PAGE, "teamGears/Chip"), testing::Contains("2"));
    EXPECT_THAT(game.texts(PAGE, "gearList"), testing::Contains("Worn").Times(5));
    EXPECT_THAT(
        game.texts(PAGE, "materialList"),
        testing::Contains("x" + toText(MainBaseServices::inventory().getItemRecord("blueprint_chip").count)));

    game.openPage("Home");
    auto catcher = makePtr<RunCatcher>();
    // Set only once the home page is open, so that just the tap on the battle button meets the
    // catcher.
    MainBaseScreens::setCurrent(catcher);
    game.tap("HomePage", "UIE_Button_Battle");
    EXPECT_EQ(catcher->run->gears, set);
    // The level is asked of the run itself, since the records in the set date from before the
    // upgrade.
    EXPECT_EQ(catcher->run->gears[0].level, 2);
}

TEST_F(TeamPage, ItFollowsWornGearThatIsTakenApartAndMergedAgain) {
    constexpr auto RECYCLE = "GearRecyclePopup", GEAR_MERGE = "GearMergeFSPopup";
    auto worn = addGear("Chip1", 20, 5);
    team().equipGear(worn);
    game.openPage("Team");
    ASSERT_EQ(game.count(PAGE, "materialList"), 0);
    // Reads the record from the page each time, so it tells what is displayed at that moment and
    // not what was there at the start.
    auto gradeInItsPlace = [&] { return gearRecordOf(page.equipmentContainer.teamGears[0])->grade; };

    game.tap(PAGE, "teamGears/Chip");
    game.tap(GEAR_INFO, "recycleButton");
    // The levels are taken off first and give back blueprints; then the other tab lowers the grade
    // from 20 to 10. The piece is worn all the while.
    game.tap(RECYCLE, "gearLevelDownButton");
    game.takeRewards();
    game.tap(RECYCLE, "tabs/1");
    game.tap(RECYCLE, "gearGradeDownButton");
    game.takeRewards();
    game.tap(RECYCLE, "backButton");
    game.tap(GEAR_INFO, "closeButton");
    game.pass(0.5);
    EXPECT_EQ(game.count(PAGE, "materialList"), 1);  // the blueprints of its levels
    EXPECT_EQ(gradeInItsPlace(), 10);
    // Taking a grade apart changes what gear there is, and the list has to show the same number as
    // the armoury.
    EXPECT_EQ(page.gearList.Count(), gears().size());
    auto attack = game.text(PAGE, "totals/teamAttack");

    game.tap(PAGE, "gearMergeButton");
    // Joins what was just taken apart, so the worn piece returns from grade 10 to 20.
    game.tap(GEAR_MERGE, "quickMergeButton");
    game.takeRewards();
    game.tap(GEAR_MERGE, "backButton");
    EXPECT_EQ(gradeInItsPlace(), 20);
    // The page and the team service are asked separately, as either of them could keep the old
    // record.
    EXPECT_EQ(team().teamGears()[0].grade, 20);
    EXPECT_EQ(page.gearList.Count(), gears().size());
    EXPECT_NE(game.text(PAGE, "totals/teamAttack"), attack);
}

TEST_F(TeamPage, ItFollowsAMemberWhoIsRaisedFromHisCard) {
    // Two more of the same card and grade, to be used up as the material of the merge.
    Cheats::addCharacters(team().getCharacter(1).cardId, 1, team().getCharacter(1).grade, 2);
    playerSave().dormitory.notifyChanged();
    Riches::gold(100'000'000);
    Riches::essence(100'000'000);
    game.openPage("Team");
    // Kept as a number before the merge, because the member himself will have a higher grade
    // afterwards.
    const int grade = team().getCharacter(1).grade;

    game.tap(PAGE, "first");
    // Raised to the highest level before the merge. The level must survive it, so the page has to
    // show the cap of the old grade together with the new grade.
    game.tap(HERO_INFO, "levelUpToMaxButton");
    game.tap(HERO_INFO, "limitBreakButton");
    for (auto* place : {"characterList/0", "characterList/1", "mergeButton"}) game.tap(MERGE, place);
    game.tap("CharacterMergeConfirmPopup", "confirmButton");
    game.takeRewards();
    for (auto* panel : {MERGE, MERGE, HERO_INFO}) game.tap(panel, "backButton");

    auto shown = page.teamCharacters.getTeamSeq()[1].characterDisplay.record();
    EXPECT_GT(shown.grade, grade);
    EXPECT_EQ(shown.level, CharacterCardUtil::getGradeLevelMaxCap(grade));
    auto total = NumberExtension::toDisplayString(std::nearbyint(team().getTeamHpAndAtk().attack));
    // The total is rounded as on the page, and only the end is compared because a label may stand
    // before the number.
    EXPECT_THAT(game.text(PAGE, "totals/teamAttack"), testing::EndsWith(total));
    EXPECT_TRUE(game.canTap(PAGE, "editTeamMemberButton"));
}

TEST_F(TeamPage, WhatIsWornComesFirstHoweverTheListIsSorted) {
    Riches::gear(60);
    // A piece from the middle, which would hardly lead the list in each order if being worn did
    // not count.
    auto worn = gears()[17];
    team().equipGear(worn);
    game.openPage("Team");
    List<std::string> labels;
    // There are eight orders, so the ninth label must be the first one again. The worn piece is
    // looked for before each tap and thus in every order.
    for (int taps = 0; taps < 9; ++taps) {
        labels.push_back(game.text(PAGE, "gearSortingButton"));
        EXPECT_EQ(listed(0), worn);
        game.tap(PAGE, "gearSortingButton");
    }
    EXPECT_THAT(labels,
                testing::ElementsAre("Best grade", "Lowest grade", "Kind", "Kind, reversed", "Highest level",
                                     "Lowest level", "Newest", "Oldest", "Best grade"));
    game.step(2);
    EXPECT_EQ(page.gearList.Count(), gears().size());
}

TEST_F(TeamPage, AKindWithoutGearSaysSoAndOnlyMembersHaveDetails) {
    game.openPage("Team");
    EXPECT_TRUE(page.editTeamMemberButtonRect);
    game.tap(PAGE, "teamGearFilterButtons/Core");
    EXPECT_TRUE(game.isShown(PAGE, "gearList/emptyNote"));
    // A second tap on the same kind lifts the filter, and the note goes with it.
    game.tap(PAGE, "teamGearFilterButtons/Core");
    EXPECT_FALSE(game.isShown(PAGE, "gearList/emptyNote"));

    // The third place is empty, so there is nobody whose details could be shown.
    game.tap(PAGE, "third");
    EXPECT_FALSE(game.isShown(HERO_INFO));
    game.tap(PAGE, "first");
    EXPECT_THAT(game.text(HERO_INFO), testing::HasSubstr("Ember"));
}

}
