/*
 * Adds what the player's reward statuses grant at present to the fixed allowances; both sums are
 * computed anew on each call, so a kept result can become outdated.
 */
#include "data/config/gameconfig.h"
#include "data/rewards/extrarewardstatus.h"

namespace Tavik::GameConfig {

int Energy::getUpdatedMaxStaminaAmount() {
    return allowanceOf(EnergyType::Stamina).most +
           GrExtraPlayerRewardStatusBridge::getExtraMaxStaminaStatus().currentValue();
}
int Patrol::getUpdateMaxQuickPatrolCount() {
    return Energy::allowanceOf(Energy::EnergyType::Quick_Patrol_Times).most +
           GrExtraPlayerRewardStatusBridge::getExtraQuickPatrolCountStatus().currentValue();
}

}
