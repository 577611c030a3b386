/*
 * Turns table rewards, reward records or patrol earnings into calls on a Granter, which collects
 * what was granted in a list for the Result. Most paths end in grantAndSave, the gathered patrol
 * rewards by way of dispatchRewards. The overload with raw parameters stays outside it, because
 * its caller owns the list and does the saving.
 */
#include "mainbase/rewards/localrewarddispatcher.h"

#include "core/datetimeutil.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/rewards/granter.h"

namespace Tavik {

// Opens the list, runs the given grants and saves. `granted` may be moved out only after `grant`
// has returned, since the Granter was built on it.
static LocalRewardDispatcher::Result grantAndSave(const std::function<void(Granter&)>& grant) {
    OneWrite write;
    List<RewardRecord> granted;
    Granter granter(granted);
    grant(granter);
    savePlayerData();
    return LocalRewardDispatcher::Result::success(std::move(granted), /*saved=*/true);
}

LocalRewardDispatcher::Result LocalRewardDispatcher::dispatchRewards(const Rewards& rewards) {
    if (rewards.empty()) return Result::failure("rewards is null or empty");
    return grantAndSave([&](Granter& granter) { granter.grantAll(rewards); });
}

LocalRewardDispatcher::Result LocalRewardDispatcher::dispatchRewards(const List<RewardRecord>& rewardList) {
    return grantAndSave([&](Granter& granter) {
        for (auto& record : rewardList)
            granter.grant({record.rewardType, record.paramBlockInt, record.paramBlockString});
    });
}

LocalRewardDispatcher::Result LocalRewardDispatcher::dispatchReward(const RewardRecord& rewardRec) {
    return dispatchRewards(List<RewardRecord>{rewardRec});
}

bool LocalRewardDispatcher::dispatchReward(ProductRewardCommandType rewardType,
                                           const RewardParamArray<std::int32_t>& ints,
                                           const RewardParamArray<std::string>& strs,
                                           List<RewardRecord>& dispatchedRewards) {
    OneWrite write(/*isWanted=*/false);
    return Granter(dispatchedRewards).grant({rewardType, ints, strs});
}

LocalRewardDispatcher::Result LocalRewardDispatcher::dispatchPatrolRewards() {
    OneWrite write;
    auto& adventure = MainBaseServices::adventure();
    auto now = DateTimeUtil::now();
    // The refresh and the reading share one `now`, so both see the same moment. The reading comes
    // before the two calls that reset the patrol, or it would work from what they leave behind.
    adventure.refreshPatrolRewardStack(now);
    auto gathered =
        adventure.getPatrolRewardTimeAndRewardStackRewardRecord(now, /*scaleByExtraEarning=*/true);
    adventure.consumePatrolRewardStack();
    adventure.updatePatrolRedeemTime();
    return dispatchRewards(gathered);
}

LocalRewardDispatcher::Result LocalRewardDispatcher::dispatchPatrolRewardsByHours(int hours) {
    // Without a latest patrol stage nothing is granted, yet the result is a success with an empty
    // list.
    return grantAndSave([&](Granter& granter) {
        if (auto* stage = MainBaseServices::adventure().getLatestPatrolStage())
            granter.grantPatrol(PatrolYield::of(*stage, hours, /*scaleByExtraEarning=*/true));
    });
}

void LocalRewardDispatcher::addRecord(List<RewardRecord>& rewards, const std::string& itemId,
                                      ProductRewardCommandType rewardType, int count, int grade) {
    RewardRecord::addRecordToList(rewards, {itemId, rewardType, count, grade, /*level=*/1});
}

List<RewardRecord> LocalRewardDispatcher::dispatchedReward_List_Merge(List<RewardRecord> a,
                                                                      const List<RewardRecord>& b) {
    // `a` was taken by value, so a list that the caller passes without moving stays as it was.
    for (auto& record : b) RewardRecord::addRecordToList(a, record);
    return a;
}

}
