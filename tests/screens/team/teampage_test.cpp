#include "gameui/notices/mainbasenotices.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/inventory/inventoryservice.h"
#include "screens/team/teamplayer.h"
#include "screens/team/teamstate.h"

namespace Tavik {

// Keeps what a run would be begun with.
struct RunCatcher : MainBaseNotices {
    void routeToDungeon(Ptr<DungeonPrepareParam> param) override { run = param; }
    void showDailyLogin(const LoginCalendar&, Callback<>) override {}
    void showNewbieLogin(const LoginCalendar&, Callback<>) override {}
    void showNewbieMissionPopup(Callback<>) override {}
    Ptr<DungeonPrepareParam> run;
};

struct TeamPage : TeamPlayer {
    MainBaseTeamPageUI& page = MainMenuTeamUIState::instance().panel();

    GearRecord listed(int position) { return *gearRecordOf(*page.gearList[position]); }
    void tapGear(const GearRecord& gear) {
        int position = 0;
        while (listed(position) != gear) ++position;
        game.tap(PAGE, "gearList/content/" + toText(position));
    }
};

TEST_F(TeamPage, GearIsPutOnByItsPlaceOrItsDetailsAndGoesIntoTheRun) {
    auto& secondLevel = *GearLevelInfo::manager().get(2);
    Riches::gold(2 * secondLevel.costGold);
    Riches::items(secondLevel.costBlueprints + 50);
    List<GearRecord> set;
    for (auto id : {"Chip1", "Gloves2", "Armor1", "Core1", "Shoes1"}) set.push_back(addGear(id, 20));
    game.openPage("Team");
    auto bareAttack = game.text(PAGE, "totals/teamAttack");

    for (int kind = 1; kind < 5; ++kind) {
        game.tap(PAGE, "teamGearFilterButtons/" + toText(kind));
        EXPECT_EQ(listed(0), set[kind]);
        tapGear(set[kind]);
        EXPECT_FALSE(game.isShown(GEAR_INFO));
        EXPECT_EQ(page.gearList.Count(), gears().size());
    }
    EXPECT_NE(game.text(PAGE, "totals/teamAttack"), bareAttack);

    game.tap(PAGE, "teamGears/Shoes");
    game.tap(GEAR_INFO, "=Take off");
    game.waitUntilGone(GEAR_INFO);
    EXPECT_FALSE(team().checkGearIsEquipped(set[4]));
    EXPECT_FALSE(game.isShown(PAGE, "teamGears/Shoes"));

    for (auto& gear : {set[4], set[0]}) {
        tapGear(gear);
        game.tap(GEAR_INFO, "levelUpButton");
        game.tap(GEAR_INFO, "=Put on");
        game.waitUntilGone(GEAR_INFO);
        EXPECT_EQ(MainBaseServices::armoury().getGear(gear.key).level, 2);
    }
    EXPECT_THAT(game.texts(PAGE, "teamGears/Chip"), testing::Contains("2"));
    EXPECT_THAT(game.texts(PAGE, "gearList"), testing::Contains("Worn").Times(5));
    EXPECT_THAT(
        game.texts(PAGE, "materialList"),
        testing::Contains("x" + toText(MainBaseServices::inventory().getItemRecord("blueprint_chip").count)));

    game.openPage("Home");
    auto catcher = makePtr<RunCatcher>();
    MainBaseScreens::setCurrent(catcher);
    game.tap("HomePage", "UIE_Button_Battle");
    EXPECT_EQ(catcher->run->gears, set);
    EXPECT_EQ(catcher->run->gears[0].level, 2);
}

TEST_F(TeamPage, WhatIsWornComesFirstHoweverTheListIsSorted) {
    Riches::gear(60);
    auto worn = gears()[17];
    team().equipGear(worn);
    game.openPage("Team");
    List<std::string> labels;
    for (int taps = 0; taps < 9; ++taps) {
        labels.push_back(game.text(PAGE, "gearSortingButton"));
        EXPECT_EQ(listed(0), worn);
        game.tap(PAGE, "gearSortingButton");
    }
    EXPECT_THAT(labels,
                testing::ElementsAre("Best grade", "Lowest grade", "Name", "Name, reversed", "Highest level",
                                     "Lowest level", "Newest", "Oldest", "Best grade"));
    game.step(2);
    EXPECT_EQ(page.gearList.Count(), gears().size());
}

TEST_F(TeamPage, AKindWithoutGearSaysSoAndOnlyMembersHaveDetails) {
    game.openPage("Team");
    EXPECT_TRUE(page.editTeamMemberButtonRect);
    game.tap(PAGE, "teamGearFilterButtons/Core");
    EXPECT_TRUE(game.isShown(PAGE, "gearList/emptyNote"));
    game.tap(PAGE, "teamGearFilterButtons/Core");
    EXPECT_FALSE(game.isShown(PAGE, "gearList/emptyNote"));

    game.tap(PAGE, "third");
    EXPECT_FALSE(game.isShown(HERO_INFO));
    game.tap(PAGE, "first");
    EXPECT_THAT(game.text(HERO_INFO), testing::HasSubstr("Ember"));
}

}
