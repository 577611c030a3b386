/*
 * Gives each source of rewards a method of its own, while the granting itself is left to the
 * dispatcher. Most methods hand table rewards straight on, so an empty set comes back as a failed
 * Result and saves nothing. Purchases and dungeon results need preparation first, and the latter
 * also arrive as a service event.
 */
#pragma once
// Where everybody redeems rewards, under the name of their source. Each call saves.
#include "mainbase/purchase/purchase.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class RewardService : public IMainBaseService, public IServiceEventOnDungeonResult {
    using Dispatcher = LocalRewardDispatcher;

public:
    using Result = LocalRewardDispatcher::Result;

    // The rewards of a product that was paid for. Fails for a banner: that grants its draws itself.
    Result redeemFromPurchase(const VoPurchase::Result& result);

    Result redeemShopProductReward(const Rewards& infos) { return Dispatcher::dispatchRewards(infos); }
    Result redeemSubscriptionPurchaseReward(const Rewards& infos) {
        return Dispatcher::dispatchRewards(infos);
    }
    Result redeemSubscriptionDailyClaimReward(const Rewards& infos) {
        return Dispatcher::dispatchRewards(infos);
    }
    Result redeemMissionReward(const Rewards& infos) { return Dispatcher::dispatchRewards(infos); }
    Result redeemBundleExpiredReward(const Rewards& infos) { return Dispatcher::dispatchRewards(infos); }
    Result redeemDiscountShopProgressReward(const Rewards& infos) {
        return Dispatcher::dispatchRewards(infos);
    }
    // The Result is dropped here, so a caller cannot learn that the rewards were empty.
    void redeemGachaResult(const Rewards& rewardInfos) { Dispatcher::dispatchRewards(rewardInfos); }

    // An empty list is no failure on this path, unlike with table rewards: it succeeds with
    // nothing dispatched.
    Result redeemFromRewardRecordList(const List<RewardRecord>& rewardList) {
        return Dispatcher::dispatchRewards(rewardList);
    }
    Result redeemCurrency(GameConfig::CurrencyKey::Type currencyType, int gemCount) {
        return Dispatcher::dispatchReward(RewardRecord::createCurrencyRewardRecord(currencyType, gemCount));
    }

    // Goes through redeemCurrency, so the gems are granted and saved like any other single record.
    Result redeemRatingReward() {
        return redeemCurrency(GameConfig::CurrencyKey::Type::HardCurrency, GameConfig::Gems::FOR_A_RATING);
    }

    Result redeemPatrolReward() { return Dispatcher::dispatchPatrolRewards(); }
    Result redeemPatrolRewardByHours(int hours) { return Dispatcher::dispatchPatrolRewardsByHours(hours); }

    Result redeemDungeonResult(const List<RewardRecord>& rewardList, int goldAmount, int essenceAmount);
    void onDungeonResult(const DungeonResult& result) override;
};

}
