#pragma once
// Month cards: a reward at once, and one for every day that the card lasts. The product that sells a card has
// its id and the reward GiveSubscription.
#include "data/rewards/rewardinfo.h"

namespace Tavik {

struct VoSubscriptionInfo : ConfigInfo<std::string, VoSubscriptionInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoSubscriptionInfo";
    std::string subscriptionId;
    std::int32_t durationInDays = 0;           // added by each purchase
    Rewards purchaseReward, dailyClaimReward;  // the card's popup shows the first of each
    List<LocalizationKey> rewardDesc;

    const std::string& _key() const { return subscriptionId; }
    void fields(FieldList& f) {
        f("subscriptionId", subscriptionId)("durationInDays", durationInDays);
        f("purchaseReward", purchaseReward)("dailyClaimReward", dailyClaimReward)("rewardDesc", rewardDesc);
    }
};

}
