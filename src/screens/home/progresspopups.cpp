// The home page's ways to talents, missions, the patrol and the calendars.
#include "core/datetimeutil.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/missions/achievementservice.h"
#include "screens/calendar/loginbonuspopup.h"
#include "screens/home/homepage.h"
#include "screens/missions/missionpopup.h"
#include "screens/missions/newbiemissionpopup.h"
#include "screens/patrol/patrolpopups.h"
#include "screens/router/popups.h"
#include "screens/talents/talenttreepopup.h"

namespace Tavik {

// The canvas goes off while the talent tree covers the page and comes back when it hides. The
// listener for that goes into regsUntilHide with the page's other short-lived ones.
void MainMenuHomePageUI::onTalentTreePopupClicked() {
    disableCanvasOnPopupShowAndEnableOnHide(showMenuPopup<TalentTreePopup>(), &regsUntilHide);
}

void MainMenuHomePageUI::onMissionClicked() { showMenuPopup<MissionPopup>(); }

void MainMenuHomePageUI::onNewbieMissionClick() {
    // menuPopup() hands over the popup without opening it, so the canvas is already adjusted to it
    // when the next line shows it.
    adjustCanvasForFullScreenPanel(&menuPopup<NewbieMissionFSPopup>());
    showMenuPopup<NewbieMissionFSPopup>();
}

void MainMenuHomePageUI::onPatrolClick() {
    if (!MainBaseServices::adventure().isPatrolUnlocked())
        return showMenuMessage(VoPurchase::MessageType::Patrol_Unlock);
    // Rewards may be taken inside the popup, so the dot is worked out again once it has hidden. A
    // locked patrol has returned above and registers nothing.
    regsUntilHide += showMenuPopup<PatrolPopup>().panelHidEvent().registerOnce(
        {this, &MainMenuHomePageUI::refreshPatrolDot});
}

void MainMenuHomePageUI::refreshPatrolDot() {
    auto& adventure = MainBaseServices::adventure();
    // A locked patrol is never asked for its time. An unlocked one lights the dot from a full hour
    // on: 59 minutes leave it dark, 60 light it.
    _patrol.setRedDotEnable(adventure.isPatrolUnlocked() &&
                            adventure.getPatrolRewardTimeAndRewardStack(DateTimeUtil::now()).time >=
                                TimeSpan::fromHours(1));
}

template <class Popup> static Popup& lookAt(std::uint32_t day) {
    auto& popup = showMenuPopup<Popup>();
    popup.show(*RewardBoxInfo::manager().get(Popup::CALENDAR.rewardBoxId), day, /*isClaimingReward=*/false,
               Popup::CALENDAR.days);
    // The popup is returned so that a caller can wait for it to hide.
    return popup;
}

static void openLoginBonusPopup() {
    lookAt<LoginBonusPopup>(MainBaseServices::playerProgress().playerDailyLoginProgress());
}

// A newcomer sees his own calendar first.
void MainMenuHomePageUI::onLoginBonusClick() {
    auto loginDays = int(MainBaseServices::achievement().getRecordProgress("loginDays"));
    // The last day of the newcomer's calendar still counts as his. Were it 7 days long, day 7
    // would open it first and the regular one after it hides, while day 8 would open the regular
    // one alone.
    if (loginDays > NewbieLoginBonusPopup::CALENDAR.days) return openLoginBonusPopup();
    regsUntilHide +=
        lookAt<NewbieLoginBonusPopup>(loginDays).panelHidEvent().registerOnce(openLoginBonusPopup);
}

}
