/*
 * Checks that extra rewards raise the limits for stamina and quick patrols: 30 + 20 = 50 and 3 + 2
 * = 5.
 */
#include <gtest/gtest.h>

#include "data/config/gameconfig.h"
#include "data/rewards/extrarewardstatus.h"

namespace Tavik {

TEST(TimedLimits, GrowWithRewards) {
    EXPECT_EQ(GameConfig::Energy::getUpdatedMaxStaminaAmount(), 30);
    EXPECT_EQ(GameConfig::Patrol::getUpdateMaxQuickPatrolCount(), 3);
    auto save = makePtr<SubscriptionData>();
    GrExtraPlayerRewardStatusBridge::setStorageProvider([save] { return save; });
    GrExtraPlayerRewardStatusBridge::setExtraMaxEnergyStatus("card", 20, 30);
    GrExtraPlayerRewardStatusBridge::setExtraQuickPatrolCountStatus("card", 2, 30);
    EXPECT_EQ(GameConfig::Energy::getUpdatedMaxStaminaAmount(), 50);
    EXPECT_EQ(GameConfig::Patrol::getUpdateMaxQuickPatrolCount(), 5);
    // The provider is shared and keeps save alive, so it is replaced before other tests ask for
    // these limits.
    GrExtraPlayerRewardStatusBridge::setStorageProvider([] { return nullptr; });
}

}
