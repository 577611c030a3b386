// The home page's ways to talents, missions, the patrol and the calendars.
#include "screens/home/homepage.h"
#include "screens/router/popups.h"

namespace Tavik {

void MainMenuHomePageUI::onTalentTreePopupClicked() {
    // TO COME: the talent tree.
}

void MainMenuHomePageUI::onMissionClicked() {
    // TO COME: the missions.
}

void MainMenuHomePageUI::onNewbieMissionClick() {
    // TO COME: the missions of the first days.
}

void MainMenuHomePageUI::onPatrolClick() {
    if (!MainBaseServices::adventure().isPatrolUnlocked())
        return showMenuMessage(VoPurchase::MessageType::Patrol_Unlock);
    // TO COME: the patrol.
}

void MainMenuHomePageUI::onLoginBonusClick() {
    // TO COME: the calendars.
}

}
