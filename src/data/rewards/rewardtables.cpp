/*
 * Lists the record types of rewards and the shop that are kept as configuration tables, one entry
 * for each type.
 */
#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/table/configdataloader.h"

namespace Tavik {

List<ConfigDataManager> rewardTables() {
    // Every call builds a new list. A further record type needs its own entry here and its header
    // above.
    return {
        table<MissionGroupInfo>(),
        table<RewardBoxInfo>(),
        table<RewardGroupInfo>(),
        table<VoDailyDiscountSlotInfo>(),
        table<VoDailyShopSlotInfo>(),
        table<VoGachaInfo>(),
        table<VoLimitedDiscountAchievementInfo>(),
        table<VoMonthlyDiscountSlotInfo>(),
        table<VoPopUpBundleDisplayInfo>(),
        table<VoProductInfo>(),
        table<VoSubscriptionInfo>(),
        table<VoWeeklyDiscountSlotInfo>(),
    };
}

}
