/*
 * Adds the current value of an extra reward status to a fixed base, 30 for stamina and 3 for quick
 * patrols, anew at each call.
 */
#include "data/rewards/extrarewardstatus.h"
#include "data/roster/gameconfig.h"

namespace Tavik::GameConfig {

int Energy::getUpdatedMaxStaminaAmount() {
    return 30 + GrExtraPlayerRewardStatusBridge::getExtraMaxStaminaStatus().currentValue();
}
int Patrol::getUpdateMaxQuickPatrolCount() {
    return 3 + GrExtraPlayerRewardStatusBridge::getExtraQuickPatrolCountStatus().currentValue();
}

}
