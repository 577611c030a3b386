/*
 * Checks where a reward comes from and brings it into the form that the dispatcher takes.
 * Purchases are looked up by product and hand over table rewards, while dungeon results become one
 * list of records.
 */
#include "mainbase/rewards/rewardservice.h"

#include "data/rewards/shop/productinfo.h"
#include "data/rewards/shop/productqueries.h"
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

RewardService::Result RewardService::redeemFromPurchase(const VoPurchase::Result& result) {
    auto& request = result.originalRequest;
    if (!result.transactionSuccess) {
        LogUtil::logError("Restored IAP Purchase failed: " + request.productID);
        return Result::failure("Restored IAP Purchase failed");
    }
    if (trimText(request.productID).empty()) {
        LogUtil::logError("ProductID is null or empty");
        return Result::failure("ProductID is null or empty");
    }
    // An undefined market throws, whereas a failed transaction or a blank product ID has already
    // been answered with a failed Result.
    if (!enumDefined(request.market)) throw ArgumentOutOfRangeException("market");
    if (request.market == VoPurchase::Request::MarketType::Shop) {
        auto product = ProductQueries::current().productInfo(request.productID);
        if (!product) return Result::failure("Unable to find any Info of " + request.productID);
        // A product without rewards falls through to the last failure, as does a request for
        // another market.
        if (!product->rewards.empty()) return Dispatcher::dispatchRewards(product->rewards);
    }
    return Result::failure("Reward is Empty");
}

RewardService::Result RewardService::redeemDungeonResult(const List<RewardRecord>& rewardList, int goldAmount,
                                                         int essenceAmount) {
    auto currency = [](int key, int count) {
        return RewardRecord(toText(key), ProductRewardCommandType::GiveCurrency, count, /*grade=*/10,
                            /*level=*/1);
    };
    // With 0 gold and 50 essence the list starts with the essence line alone, and the collected
    // rewards follow it.
    List<RewardRecord> all{currency(Currency::GOLD, goldAmount), currency(Currency::ESSENCE, essenceAmount)};
    // The wallet would complain about an amount of 0.
    std::erase_if(all, [](const RewardRecord& line) { return line.count() == 0; });
    all.insert(all.end(), rewardList.begin(), rewardList.end());
    return Dispatcher::dispatchRewards(all);
}

void RewardService::onDungeonResult(const DungeonResult& result) {
    List<RewardRecord> collected;
    // A result without rewards still pays out its gold and essence.
    if (result.rewards) collected = result.rewards->values();
    redeemDungeonResult(collected, result.goldAmount, result.essenceAmount);
}

}
