#pragma once
// Grants rewards: each goes to the service that keeps such things, boxes are opened on the way, and what the
// player really got comes back as a list for the screen.
#include "data/rewards/rewardrecord.h"

namespace Tavik {

struct LocalRewardDispatcher {
    struct Result {
        bool hasError = false;
        std::string errorMessage;
        List<RewardRecord> dispatchedRewards;  // one line for each item, type and grade
        bool hasSaved = false;

        static Result success(List<RewardRecord> rewards, bool saved) {
            return {false, {}, std::move(rewards), saved};
        }
        static Result failure(std::string errorMessage) { return {true, std::move(errorMessage), {}, false}; }
    };

    // Each of these saves once, at its end. A reward that cannot be granted is logged and does not fail the
    // others; only an empty list of table rewards is a failure.
    static Result dispatchRewards(const Rewards& rewards);
    static Result dispatchRewards(const List<RewardRecord>& rewardList);
    static Result dispatchReward(const RewardRecord& rewardRec);
    static Result dispatchPatrolRewards();                  // what the patrol has gathered; it starts anew
    static Result dispatchPatrolRewardsByHours(int hours);  // what it would gather in that time

    // Grants one reward and adds it to the list. Whether all of it was granted. Leaves saving to the caller.
    static bool dispatchReward(ProductRewardCommandType rewardType,
                               const RewardParamArray<std::int32_t>& ints,
                               const RewardParamArray<std::string>& strs,
                               List<RewardRecord>& dispatchedRewards);

    static void addRecord(List<RewardRecord>& rewards, const std::string& itemId,
                          ProductRewardCommandType rewardType, int count, int grade);
    static List<RewardRecord> dispatchedReward_List_Merge(List<RewardRecord> a, const List<RewardRecord>& b);
};

}
