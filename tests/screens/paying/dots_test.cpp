// A red dot is there while something can be taken, and no longer.
#include <gtest/gtest.h>

#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/roster/talentinfo.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "players/riches.h"

namespace Tavik {

// Starts a new game for each test, so no dot is left over from another. The tests mostly prepare
// rewards through the services and look at the dots on the home page.
struct RedDots : testing::Test {
    static constexpr auto HOME = "HomePage", MISSIONS = "MissionUI", FIRST_WEEK = "NewbieMissionFSPopup";
    Game game;
    RedDots() { game.start(); }

    // Closes popups and lets some time pass first, because the dot is looked for on the home page
    // and may follow a change with a delay.
    bool hasDot(const std::string& button) {
        game.closePopups();
        game.pass(1.2, 0.2);
        return game.isShown(HOME, button + "/dotIconRed");
    }
    void take(const char* panel, const char* button) {
        game.tap(panel, button);
        game.takeRewards();
    }
    // Claims again and again until the service reports an error, which is how it says that nothing
    // is left. A group without anything to claim ends at the first call.
    static void claimAllOf(std::initializer_list<const char*> groups) {
        for (auto* id : groups)
            while (!MainBaseServices::mission().claimAllMissionRewardByMissionGroupId(id).hasError) {
            }
    }
    static const MissionGroupInfo& group(const char* id) { return *MissionGroupInfo::manager().get(id); }
    // Adds the chest's full requirement to the points already there, so it also covers chests that
    // ask for less.
    static void earnPoints(const PointMission& chest) {
        int points = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(chest.pointKey);
        MainBaseServices::wallet().addCurrency(points, int(chest.requirement), true);
    }
};

TEST_F(RedDots, OffersTakeTheirsAlongWhenTheyRunOut) {
    LocalRewardDispatcher::Result rewards;
    SubscriptionService::subscribe("month_card_n", rewards);
    MainBaseServices::shop().addPopUpBundleToActive(
        VoPopUpBundleDisplayInfo::manager().values()[0]->productId);
    MainBaseServices::shop().onMainBaseUIEnter();
    for (auto* button : {"UIE_Button_MonthCard", "UIE_Button_Bundle"}) EXPECT_TRUE(hasDot(button)) << button;
    // Long enough for both offers to end, though neither gift was taken.
    game.passDays(60);
    for (auto* button : {"UIE_Button_MonthCard", "UIE_Button_Bundle"}) EXPECT_FALSE(hasDot(button)) << button;
}

// This player has not bought the privilege, so the free daily gems are all he can take, and the
// dot must go out with them.
TEST_F(RedDots, GemsThatOnlyAnOwnerCanTakeLightNone) {
    constexpr auto PRIVILEGE = "UIE_Button_LifetimePrivilege";
    EXPECT_TRUE(hasDot(PRIVILEGE));
    game.tap(HOME, PRIVILEGE);
    take("LifetimePrivilegePopup", "UIE_Button_DailyClaim");
    EXPECT_FALSE(hasDot(PRIVILEGE));
}

TEST_F(RedDots, ThatOfTheTalentsFollowsTheGold) {
    auto& wallet = MainBaseServices::wallet();
    // Empties the purse first, so that the gold given below is exactly the price of the first
    // talent: the dot must light at the price itself and not only above it.
    wallet.useGold(wallet.getTotalGoldCurrency(), true, false);
    EXPECT_FALSE(hasDot("UIE_Button_talentTree"));
    Riches::gold(TalentInfo::manager().values()[0]->cost);
    EXPECT_TRUE(hasDot("UIE_Button_talentTree"));
}

TEST_F(RedDots, ThatOfTheFirstWeekLeadsToADayThatHasJustBegunAndGoesWithTheLastChest) {
    claimAllOf({"Newbie1"});
    game.passDays(1);
    auto& mission = group("Newbie2").missions[0];
    MainBaseServices::achievement().increment(mission.objectiveKey, mission.requirement);
    // Clears the first day once more, so that the dot can only come from the mission just finished
    // on the second.
    claimAllOf({"Newbie1"});
    EXPECT_TRUE(hasDot("newbieMission"));
    game.tap(HOME, "newbieMission");
    // Counted from 0, so this is the second day.
    game.tap(FIRST_WEEK, "list/1");
    take(FIRST_WEEK, "missions/0/claimRewardButton");

    auto& chests = group("Newbie1").pointMissions;
    earnPoints(chests.back());
    // Claims every chest but the last: with 5 chests, i runs from 0 to 3.
    for (int i = 0; i + 1 < std::ssize(chests); ++i)
        MainBaseServices::mission().claimMissionGroupPointReward("Newbie1", i);
    // With the missions of both days claimed too, the last chest is the only thing left to light
    // the dot.
    claimAllOf({"Newbie1", "Newbie2"});
    EXPECT_TRUE(hasDot("newbieMission"));
    game.tap(HOME, "newbieMission");
    take(FIRST_WEEK, "SquareUIIcon_NewbieMission");
    EXPECT_FALSE(hasDot("newbieMission"));
}

// The driver would throw at an error in the log.
TEST_F(RedDots, ChestsAreOpenedOneAfterTheOtherWithoutAComplaint) {
    // Only these points are added, so they have to pay for the first chest as well as the second.
    earnPoints(group("daily").pointMissions[1]);
    game.tap(HOME, "dailyMission");
    for (auto* chest : {"chest/0", "chest/1"}) {
        take(MISSIONS, chest);
        EXPECT_FALSE(game.canTap(MISSIONS, chest));
    }
}

}
