/*
 * Runs the checks of the reward tables one after another on one report. The catalogue is filled
 * before the shops and banners, which both take it.
 */
#include "data/rewards/checks/rewardchecks.h"

#include "data/rewards/checks/boxchecks.h"
#include "data/rewards/checks/gachachecks.h"
#include "data/rewards/checks/missionchecks.h"
#include "data/rewards/checks/shopchecks.h"

namespace Tavik {

void checkRewardTables(TableReport& report) {
    using namespace RewardChecks;
    checkBoxes(report);
    Catalogue catalogue;
    fillCatalogue(report, catalogue);
    checkShops(report, catalogue);
    checkBanners(report, catalogue);
    checkMissions(report);
}

}
