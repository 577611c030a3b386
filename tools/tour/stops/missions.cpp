// Missions, calendars, patrols and talents.
#include "data/roster/talentinfo.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/missions/achievementservice.h"
#include "players/riches.h"
#include "screens/calendar/loginbonuspopup.h"
#include "screens/patrol/patrolpopups.h"
#include "screens/router/popups.h"
#include "tour/stops.h"

namespace Tavik {

constexpr auto HOME = "HomePage";

static void doSomeMissions() {
    // Raises the counters directly, without a run or a level-up, so the missions that count them
    // have progress before any panel is opened.
    auto& counters = MainBaseServices::achievement();
    counters.increment("mainStageEntryCount", 3);
    counters.increment("dungeonKillCount", 320);
    counters.increment("bossKillCount", 3);
    counters.increment("characterLevelUpCount", 3);
}

static void claimAll(Tour& tour, const char* panel) {
    tour.tap(panel, "claimAllButton");
    // Hides the popup with the rewards directly instead of tapping its button, so that the next
    // look shows the panel itself with its missions claimed.
    menuPopup<RewardsConfirmPopup>().hidePanel();
}

static void missions(Tour& tour) {
    tour.start();
    // Comes before the panel is opened, so that "daily" already shows progress and claimAll finds
    // something to claim.
    doSomeMissions();
    tour.tap(HOME, "dailyMission");
    tour.look("daily");
    claimAll(tour, "MissionUI");
    tour.look("claimed");
    tour.tap("MissionUI", "tab/1");
    tour.look("weekly");
    tour.tap("MissionUI", "tab/2");
    tour.look("achievements");
    // Unlike increment, raiseTo names the value to reach, here 20, whatever the counter held
    // before.
    MainBaseServices::achievement().raiseTo("characterGrade", 20);
    MainBaseServices::achievement().raiseTo("gearGrade", 20);
    // Goes to the weekly tab and back, so that the achievements are chosen anew after their
    // counters have changed.
    tour.tap("MissionUI", "tab/1");
    tour.tap("MissionUI", "tab/2");
    tour.look("grades");
    // The button for the next missions is on the home page, which has to be free of popups again.
    tour.closePopups();

    tour.tap(HOME, "newbieMission");
    tour.look("first week");
    claimAll(tour, "NewbieMissionFSPopup");
    tour.look("first week claimed");
}

template <class Popup> static void lookAt(std::uint32_t day, bool isClaimingReward) {
    // Works for every popup that has a CALENDAR with a reward box and a number of days; the box
    // must be in the table. It only opens the popup, and the look itself is left to the caller.
    constexpr auto CALENDAR = Popup::CALENDAR;
    showMenuPopup<Popup>().show(*RewardBoxInfo::manager().get(CALENDAR.rewardBoxId), day, isClaimingReward,
                                CALENDAR.days);
}

static void calendars(Tour& tour) {
    // Here the popups of the login are kept, because "first" is to show what the game opens by
    // itself. The two calendars below are opened by hand, each on a day of its choice.
    tour.start(Game::LoginPopups::Keep);
    tour.look("first");
    tour.closePopups();
    lookAt<LoginBonusPopup>(23, /*isClaimingReward=*/true);
    tour.look("month");
    tour.closePopups();
    lookAt<NewbieLoginBonusPopup>(5, /*isClaimingReward=*/false);
    tour.look("welcome");
}

static void patrolAndTalents(Tour& tour) {
    tour.start();
    Riches::everything();
    // 0.4 days are 9.6 hours, in which the patrol gathers something to claim. Without them, the
    // first look would be hardly different from "empty".
    tour.passDays(0.4);
    showMenuPopup<PatrolPopup>();
    tour.look("patrol");
    tour.tap("PatrolPopupUI", "UI_button_claim");
    menuPopup<RewardsConfirmPopup>().hidePanel();
    tour.look("empty");
    tour.tap("PatrolPopupUI", "UI_button_quick_earnings");
    tour.look("quick");
    tour.closePopups();

    // Has to be set before the tree is opened from the home page. The number belongs together with
    // the 41 below.
    playerSave().progress->setTalentProgress(40);
    tour.tap(HOME, "UIE_Button_talentTree");
    // The list runs from the last talent to the first. With 40 done, the next has index 40 from
    // the start, which is place count - 1 - 40: of 100 talents, 59. Whoever changes the progress
    // must change the 41 too, and the table needs at least 41 rows.
    auto next = formatText("talents/{0}/node", TalentInfo::manager().totalRowCount() - 41);
    tour.tap("TalentTreeFSPopup", next);
    tour.look("talents");
}

Stops missionsStops() {
    return {
        {"missions", missions, {"MissionUI", "NewbieMissionFSPopup"}},
        {"calendars", calendars, {"DailyLoginPopupUI", "DailyLoginPopupUI-14Days"}},
        {"patrolAndTalents", patrolAndTalents, {"PatrolPopupUI", "QuickRewardPopupUI", "TalentTreeFSPopup"}}};
}

}
