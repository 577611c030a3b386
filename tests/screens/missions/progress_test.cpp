// Missions, calendars, patrols and talents, as a player meets them from day to day.
#include <gmock/gmock.h>

#include <numeric>

#include "data/rewards/missiongroupinfo.h"
#include "data/roster/talentinfo.h"
#include "flow/gamestatemachine.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "players/wares.h"
#include "runtime/canvas/label.h"
#include "runtime/input/input.h"

namespace Tavik {

using testing::HasSubstr;

namespace {

// Tests talk to the services only to set up counters, currencies and time. Claiming goes through
// the popups, with tapTwiceAtOnce where a second tap could pay twice and takeRewards to clear the
// popup that follows.
struct Progress : testing::Test {
    static constexpr auto HOME = "HomePage", REWARDS = "RewardsConfirmPopup", MISSIONS = "MissionUI",
                          FIRST_WEEK = "NewbieMissionFSPopup", MONTH = "DailyLoginPopupUI",
                          WELCOME = "DailyLoginPopupUI-14Days", PATROL = "PatrolPopupUI",
                          QUICK = "QuickRewardPopupUI", TALENTS = "TalentTreeFSPopup",
                          MESSAGES = "CompactMessagePopup";
    Game game;

    static std::int64_t gold() { return MainBaseServices::wallet().getTotalGoldCurrency(); }
    static int stamina() { return MainBaseServices::energy().getEnergy(EnergyService::STAMINA); }
    static void count(const std::string& counter, std::uint32_t amount) {
        MainBaseServices::achievement().increment(counter, amount);
    }

    // Fails if no rewards appear, so it also proves that something was paid. One tap may not be
    // enough to close the popup, so it goes on tapping until the popup is gone.
    void takeRewards() {
        game.waitUntilShown(REWARDS);
        while (game.isShown(REWARDS)) game.tapAt({360, 120});
    }
    // Leaves popups open on purpose, because the calendars that a new day brings are what some
    // tests look at.
    void enterMainMenu() {
        GameStateMachine::instance().goToState(GameStateID::MainMenu);
        game.waitForPage(GameStateID::UI_Main_Home);
    }
    // Two whole taps before the game has had a frame.
    void tapTwiceAtOnce(const char* panel, const std::string& path) {
        game.waitFor([&] { return game.canTap(panel, path); });
        game.pass(0.3);
        // The middle is worked out once, before the first press, so that the second tap lands on
        // the same spot whatever the first has done to the button.
        Vec2 at = game.rect(panel, path).center();
        for (int i = 0; i < 2; ++i) runtime::Input::press(at), runtime::Input::release(at);
        // The taps are only waiting in the input until now; these frames let the game handle them
        // both.
        game.step(3);
    }
};

}

TEST_F(Progress, EachLoginShowsItsGiftOnceAndANewcomerHisOwnForFourteenDays) {
    // Otherwise the start would close the calendars before they could be checked.
    game.start(Game::LoginPopups::Keep);
    // One day more than the newcomer's calendar has, so that day 15 shows the monthly one alone.
    for (int day = 1; day <= 15; ++day) {
        SCOPED_TRACE(day);
        for (auto* calendar : {WELCOME, MONTH}) {
            if (calendar == WELCOME && day > 14) continue;
            game.waitUntilShown(calendar, "dailyLoginCardList");
            EXPECT_EQ(game.text(calendar, "total"), formatText("Day {0}", day));
            // Cards are counted from 0, so day 1 is card 0. Its black cover marks the gift as
            // taken and must be off before the button is tapped and on afterwards.
            auto today = formatText("dailyLoginCardList/{0}/black", day - 1);
            EXPECT_FALSE(game.at(calendar, today).activeSelf());

            auto before = gold();
            game.tap(calendar, "confirmButton");
            EXPECT_TRUE(game.isShown(calendar) && game.at(calendar, today).activeSelf());
            takeRewards();
            game.waitUntilGone(calendar);
            EXPECT_EQ(gold(), before);  // it was granted at the login
        }
        game.closePopups();
        // Opened again by hand on the same day, both calendars may be closed, but neither may show
        // rewards a second time.
        if (day == 1) {
            game.tap(HOME, "loginBonus");
            game.tap(WELCOME, "confirmButton");
            game.tap(MONTH, "skipButton");
            EXPECT_FALSE(game.isShown(REWARDS));
        }
        // A gift belongs to a login, so the day must pass first and the main menu be entered after
        // it for the calendars to come again.
        game.passDays(1);
        enterMainMenu();
    }
}

TEST_F(Progress, MissionsPayOnceAndTheirPointsOpenChests) {
    game.start();
    // The first is done by the login; the second is done now, and the third all but.
    auto& daily = *MissionGroupInfo::manager().get("daily");
    auto &done = daily.missions[1], &nearly = daily.missions[2];
    // One mission gets all it asks for and the other one less. With a requirement of 20 the rows
    // would read 20 / 20 and 19 / 20.
    count(done.objectiveKey, done.requirement);
    count(nearly.objectiveKey, nearly.requirement - 1);
    game.tap(HOME, "dailyMission");
    const std::string list = "pointRewardMissionList/";
    EXPECT_THAT(game.text(MISSIONS, list + "1"), HasSubstr(formatText("{0} / {0}", done.requirement)));
    EXPECT_THAT(game.text(MISSIONS, list + "2"),
                HasSubstr(formatText("{0} / {1}", nearly.requirement - 1, nearly.requirement)));
    // A tap on the mission that lacks one step must pay nothing, and without points the first
    // chest stays shut.
    game.tap(MISSIONS, list + "2/claimRewardButton");
    EXPECT_FALSE(game.isShown(REWARDS));
    EXPECT_FALSE(game.canTap(MISSIONS, "chest/0"));

    tapTwiceAtOnce(MISSIONS, list + "1/claimRewardButton");
    takeRewards();
    // Two taps in one frame were made, yet the points are those of a single claim.
    EXPECT_EQ(game.text(MISSIONS, "points/count"), toText(done.rewards[0]->getQuantity()));
    game.passDays(1);  // the popup stays open over midnight
    EXPECT_THAT(game.texts(MISSIONS), testing::Contains("New in 00h 00m"));
    // Although the day has changed under the open popup, what was left to claim is still offered
    // and can be collected once.
    EXPECT_TRUE(game.isShown(MISSIONS, "tab/0/dotIconRed"));
    game.tap(MISSIONS, "claimAllButton");
    takeRewards();
    EXPECT_FALSE(game.canTap(MISSIONS, "claimAllButton"));
    EXPECT_FALSE(game.isShown(MISSIONS, "tab/0/dotIconRed"));

    auto before = gold();
    tapTwiceAtOnce(MISSIONS, "chest/0");
    takeRewards();
    // The difference must be the gold of one chest, so the second of the two taps has paid
    // nothing.
    EXPECT_EQ(gold() - before, Wares::amountIn(daily.pointMissions[0].rewards, "SoftCurrency"));
    EXPECT_FALSE(game.canTap(MISSIONS, "chest/0"));

    // Achievements come one after the other, and the dot goes with the last thing to claim.
    for (auto* tab : {"tab/1", "tab/2"}) {
        game.tap(MISSIONS, tab);
        // Claiming an achievement can bring up the next one, already fulfilled, so the button is
        // used until it has nothing more to give.
        while (game.canTap(MISSIONS, "claimAllButton")) {
            game.tap(MISSIONS, "claimAllButton");
            takeRewards();
        }
    }
    // Only part of each chain is listed at a time, so there are fewer rows than achievements in
    // the table.
    EXPECT_LT(game.count(MISSIONS, "normalMissionList"),
              std::ssize(MissionGroupInfo::manager().get("achievement")->missions));
    game.pressKey("escape");
    game.waitUntilGone(MISSIONS);
    EXPECT_FALSE(game.isShown(HOME, "dailyMission/dotIconRed"));
}

TEST_F(Progress, AMissionAsksForAGradeByTheNameThatHeroesOrGearHaveForIt) {
    game.start();
    // Raises the best grade reached to 40 in one go, which fulfils a whole row of grade missions.
    // They appear one after another, so the loop below has to claim its way to the later ones.
    MainBaseServices::achievement().raiseTo("characterGrade", 40);
    game.tap(HOME, "dailyMission");
    game.tap(MISSIONS, "tab/2");
    while (game.canTap(MISSIONS, "claimAllButton")) {
        game.tap(MISSIONS, "claimAllButton");
        takeRewards();
    }
    std::vector<std::string> titles;
    for (int i = 0; i < game.count(MISSIONS, "normalMissionList"); ++i)
        titles.push_back(
            game.get<runtime::Label>(MISSIONS, formatText("normalMissionList/{0}/title", i)).text());
    EXPECT_THAT(titles, testing::IsSupersetOf({"Raise a hero to Keeper+1", "Raise gear to Good"}));
}

TEST_F(Progress, TheFirstWeekOpensDayByDayAndEndsInAHero) {
    game.start();
    game.tap(HOME, "newbieMission");
    EXPECT_FALSE(game.canTap(FIRST_WEEK, "list/1"));
    game.passDays(1);
    // The popup has stayed open over midnight and must notice by itself that the first day has
    // something to claim and that the second has begun.
    EXPECT_TRUE(game.isShown(FIRST_WEEK, "list/0/dotIconRed"));
    game.tap(FIRST_WEEK, "claimAllButton");
    takeRewards();
    EXPECT_FALSE(game.isShown(FIRST_WEEK, "list/0/dotIconRed"));
    auto& firstDay = *MissionGroupInfo::manager().get("Newbie1");
    // One of the first day's missions has been claimed, so its entry counts 1 out of all the
    // missions of that day.
    EXPECT_THAT(game.text(FIRST_WEEK, "list/0"), HasSubstr(formatText("1/{0}", firstDay.missions.size())));
    EXPECT_TRUE(game.canTap(FIRST_WEEK, "list/1"));
    EXPECT_FALSE(game.canTap(FIRST_WEEK, "list/2"));

    auto heroes = [] { return playerSave().dormitory->characters().size(); };
    auto before = heroes();
    int points = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey("NewbieMissionPoint");
    // The points are given directly instead of being earned. The last chest has the highest
    // requirement, so this amount is enough for the hero at the end.
    MainBaseServices::wallet().addCurrency(points, int(firstDay.pointMissions.back().requirement), true);
    game.tap(FIRST_WEEK, "SquareUIIcon_NewbieMission");
    takeRewards();
    EXPECT_EQ(heroes(), before + 1);
}

TEST_F(Progress, TheFirstWeekShowsWhichDaysHaveBegunAndHowLongItPays) {
    const std::string lock = "list/1/below/locked";
    game.start();
    game.tap(HOME, "newbieMission");
    // The week's missions pay for 12 days in all, and the clock is already running, so a little
    // less is shown.
    EXPECT_EQ(game.text(FIRST_WEEK, "end"), "Ends in 11d 23h 59m");
    EXPECT_TRUE(game.isShown(FIRST_WEEK, lock));
    game.tap(FIRST_WEEK, "backButton");
    game.passDays(1);
    game.tap(HOME, "newbieMission");
    EXPECT_FALSE(game.isShown(FIRST_WEEK, lock));

    // With the day before, 11.7 of the 12 days are over. The 0.3 days left are 7.2 hours, hence
    // 07h, and claiming must still work then.
    game.passDays(10.7);
    EXPECT_THAT(game.text(FIRST_WEEK, "end"), testing::StartsWith("Ends in 07h"));
    game.tap(FIRST_WEEK, "claimAllButton");
    takeRewards();
    game.passDays(1);
    // Once the time is over, the clock stops at zero and doesn't count below it.
    EXPECT_EQ(game.text(FIRST_WEEK, "end"), "Ends in 00h 00m");
}

TEST_F(Progress, APatrolGathersForADayAndAQuickOneCostsStamina) {
    game.start();
    Riches::everything();
    // Twice as long as a patrol gathers, to show that the second day adds nothing.
    game.passDays(2);
    enterMainMenu();
    // A new day brings its login popups along, which would cover the patrol button.
    game.closePopups();
    EXPECT_TRUE(game.isShown(HOME, "UIE_Button_Patrol/dotIconRed"));
    game.tap(HOME, "UIE_Button_Patrol");
    EXPECT_EQ(game.text(PATROL, "time"), "Max time reached");
    // Essence, and account experience with the same picture.
    EXPECT_EQ(game.text(PATROL, "rewardList/1/caption"), "");
    EXPECT_EQ(game.text(PATROL, "rewardList/2/caption"), "XP");
    auto before = gold();
    tapTwiceAtOnce(PATROL, "UI_button_claim");
    takeRewards();
    // The stage's patrolGold is earned per hour and stops at 24 hours: at 10 an hour, two days
    // give 240 and not 480. The two taps pay it once.
    EXPECT_EQ(gold() - before, 24 * MainBaseServices::adventure().getLatestPatrolStage()->patrolGold);
    EXPECT_EQ(game.text(PATROL, "time"), "00h 00m");
    EXPECT_FALSE(game.canTap(PATROL, "UI_button_claim"));

    game.tap(PATROL, "UI_button_quick_earnings");
    int had = stamina();
    tapTwiceAtOnce(QUICK, "UI_button_claim");
    takeRewards();
    // Two taps at once use up a single quick patrol, so 2 are still left for the day.
    EXPECT_EQ(game.text(QUICK, "left"), "Left today: 2");
    EXPECT_LT(stamina(), had);

    // Spends all but 14 stamina, too little for another quick patrol. The tap must then show the
    // message and leave the day's count at 2.
    MainBaseServices::energy().useEnergy(EnergyService::STAMINA, stamina() - 14);
    game.tap(QUICK, "UI_button_claim");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_OutOfStamina"}.localized());
    EXPECT_EQ(game.text(QUICK, "left"), "Left today: 2");
    game.closePopups();
    EXPECT_FALSE(game.isShown(HOME, "UIE_Button_Patrol/dotIconRed"));
}

TEST_F(Progress, TalentsAreBoughtInOrder) {
    game.start();
    // The tree is listed from the top down and its first talent stands at the bottom. With 30
    // talents, number 1 is entry 29 and number 6 is entry 24.
    auto talent = [](int number) {
        return formatText("talents/{0}/", TalentInfo::manager().totalRowCount() - number);
    };
    List<int> costs;
    // A row of the table covers several talents at one price. A row of 3 at 100 adds 100 three
    // times, so that costs[n - 1] is the price of talent n.
    for (auto& row : TalentInfo::manager().values()) costs.insert(costs.end(), row->talentCount(), row->cost);
    playerSave().progress->setPlayerLevel(6);
    Riches::gold(std::accumulate(costs.begin(), costs.begin() + 5, 0));
    game.tap(HOME, "UIE_Button_talentTree");
    game.tap(TALENTS, talent(2) + "node");
    // The second talent can be looked at before the first is bought, but it offers no button to
    // buy it.
    EXPECT_TRUE(game.isShown(TALENTS, talent(2) + "info"));
    EXPECT_FALSE(game.isShown(TALENTS, talent(2) + "UI_common_popup_button"));

    std::int64_t left = gold();
    for (int number = 1; number <= 5; ++number) {
        game.tap(TALENTS, talent(number) + "node");
        tapTwiceAtOnce(TALENTS, talent(number) + "UI_common_popup_button");
        // Kept alongside the wallet: each double tap may take one price only, and the bar must
        // follow at once.
        left -= costs[number - 1];
        EXPECT_EQ(gold(), left);
        EXPECT_EQ(game.text(TALENTS, "coinBar"), toText(left));
    }

    // Empties the wallet, so that the sixth talent, next in order, fails for lack of gold and the
    // count stays at 5.
    MainBaseServices::wallet().useGold(gold(), true, false);
    game.tap(TALENTS, talent(6) + "node");
    game.tap(TALENTS, talent(6) + "UI_common_popup_button");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_InSufficient_SoftCurrency"}.localized());
    EXPECT_EQ(playerSave().progress->talentProgress.value(), 5u);
}

}
