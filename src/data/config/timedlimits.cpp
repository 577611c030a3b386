#include "data/config/gameconfig.h"
#include "data/rewards/extrarewardstatus.h"

namespace Tavik::GameConfig {

int Energy::getUpdatedMaxStaminaAmount() {
    return 30 + GrExtraPlayerRewardStatusBridge::getExtraMaxStaminaStatus().currentValue();
}
int Patrol::getUpdateMaxQuickPatrolCount() {
    return 3 + GrExtraPlayerRewardStatusBridge::getExtraQuickPatrolCountStatus().currentValue();
}

}
