/*
 * Leads a draw from its cost to its rewards. `draw` looks after adverts and hands over to
 * purchaseGacha, which checks the banner and has the purchase service take the payment;
 * onPaymentResult then rolls the rewards and redeems them. An advert is used up last, and only
 * after a success. Guarantees live in a GachaRecord for each banner, with a counter for each pool,
 * found by the pool's position in the list.
 */
#include "mainbase/gacha/gachaservice.h"

#include "data/rewards/rewardboxinfo.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"

namespace Tavik {

using GachaResult = GachaService::GachaResult;

// --- paying

const ProductCost& GachaService::GachaPurchaseRequest::getCostProduct() const {
    // The index is not checked here: the list must not be empty, and the index must be -1 or lie
    // within it.
    auto& costs = costInfo.gachaProductCostInfos();
    return costs[costIndex == -1 ? costs.size() - 1 : costIndex];
}

bool GachaService::checkAds(const std::string& energyName) {
    return MainBaseServices::energy().getEnergy(
               GameConfig::Energy::convertEnergyNameToEnergyKey(energyName)) > 0;
}

std::pair<int, ProductCost> GachaService::getCostInfo(const GachaCostInfo& costInfo, bool showAds) {
    auto& costs = costInfo.gachaProductCostInfos();
    for (int i = 0; i < std::ssize(costs); ++i) {
        bool isAdvert = costs[i].costType == VoProduct::CostType::Ads;
        if (isAdvert && !showAds) continue;
        bool canPay = isAdvert ? checkAds(costs[i].costParam) : costs[i].checkCurrencySufficient();
        // The last cost is returned even if it cannot be paid, so that there is a price to show.
        // With advert, ticket and gems, no adverts shown and no tickets, the result is index 2,
        // the gems. The -1 below means no cost at all, whereas in a request it means the last one.
        if (canPay || i == std::ssize(costs) - 1) return {i, costs[i]};
    }
    return {-1, {}};
}

static bool canDraw(const GachaService::GachaPurchaseRequest& request) {
    auto& banner = VoGachaInfo::manager().get(request.gachaInfoId);
    // getGachaReward dereferences the reward group, so a banner without one has to be refused
    // before anything is paid.
    if (!banner || !banner->isAvailable() || !RewardGroupInfo::manager().get(banner->rewardGroupId))
        return false;
    // The option is looked up in the banner's own data by its id, and the index is measured
    // against that, not against the copy in the request.
    auto* option = findRow(banner->gachaCostInfos, &GachaCostInfo::id, request.costInfo.id);
    return option && !option->costs.empty() && request.costIndex >= -1 &&
           request.costIndex < std::ssize(option->costs);
}

Future<GachaResult> GachaService::draw(const GachaPurchaseRequest& request) {
    auto& cost = request.getCostProduct();
    if (cost.costType == VoProduct::CostType::Ads && !checkAds(cost.costParam))
        return futures::failure<GachaResult>("not enough energy");
    OneWrite write;  // who is spared the adverts draws at once, and pays below
    auto drawn = purchaseGacha(request);
    drawn.onFailure([](const std::exception_ptr& error) { LogUtil::logException(error); });
    // Takes the cost by value, since the request may be gone when a slow payment completes. A
    // refused or failed draw leaves the advert unused.
    return drawn.map([cost](const GachaResult& result) {
        if (result.result == GachaResult::State::Success) costAdEnergyIfIsUsingAd(cost);
        return result;
    });
}

void GachaService::costAdEnergyIfIsUsingAd(const ProductCost& cost) {
    if (cost.costType == VoProduct::CostType::Ads)
        MainBaseServices::energy().useEnergy(
            GameConfig::Energy::convertEnergyNameToEnergyKey(cost.costParam.value()), 1);
}

Future<GachaResult> GachaService::purchaseGacha(const GachaPurchaseRequest& request) {
    if (!canDraw(request)) {
        // Shaped like a refusal by the purchase service, so that callers find the reason in the
        // same place whichever side said no.
        VoPurchase::Request refused{VoPurchase::Request::MarketType::Gacha, request.gachaInfoId, 1,
                                    request.costInfo.id, toText(request.costIndex)};
        return onPaymentResult(
            VoPurchase::Result::failure({false, refused, VoPurchase::MessageType::GachaNotFound}));
    }
    OneWrite write;  // gems and tickets are paid at once, and are stored together with what they have bought
    return PersistentServices::purchaseService().purchaseGacha(request).flatmap(
        [this](const VoPurchase::Result& payment) { return onPaymentResult(payment); });
}

// Works from the request within the payment alone. It does not ask again whether the banner is
// available, so draws that were paid in time are still given if it ends meanwhile.
Future<GachaResult> GachaService::onPaymentResult(const VoPurchase::Result& paymentResult) {
    if (!paymentResult.transactionSuccess)
        return GachaResult{GachaResult::State::Failed, {}, paymentResult}.toFuture();
    OneWrite write;
    auto& request = paymentResult.originalRequest;
    auto& banner = *VoGachaInfo::manager().get(request.productID);
    auto* option = findRow(banner.gachaCostInfos, &GachaCostInfo::id, request.costInfo);
    if (!option)
        throw KeyNotFoundException(formatText("{0} has no draw {1}.", request.productID, request.costInfo));
    auto rewards = getGachaReward(banner, option->dropCount);
    MainBaseServices::reward().redeemGachaResult(rewards);
    return GachaResult{GachaResult::State::Success, rewards, paymentResult}.toFuture();
}

// --- drawing

Rewards GachaService::getGachaReward(const VoGachaInfo& gachaInfo, int dropCount) {
    auto& group = *RewardGroupInfo::manager().get(gachaInfo.rewardGroupId);
    // A working copy: the loop counts in it, and it is stored once after the last draw.
    auto record = getGachaRecord(gachaInfo.gachaId);
    Rewards rewards;
    for (int i = 0; i < dropCount; ++i) {
        // Counted before the guarantees are asked, so that a draw counts towards its own
        // guarantee.
        record.addCount();
        auto reward = drawGuaranteed(gachaInfo.guaranteePools, record);
        if (!reward) {
            reward = group.getReward();
            // Only an ordinary reward can restart counters by being good enough. A guaranteed one
            // affects no pool but its own.
            if (reward) checkGuaranteeCondition(gachaInfo.guaranteePools, *reward, record);
        }
        // Also when nothing came out, so the list has one entry for each draw and its size is the
        // number to count.
        rewards.push_back(reward);
    }
    updateGachaRecord(record);
    MainBaseServices::achievement().increment("gachaCount", rewards.size());
    return rewards;
}

// The first pool that is due wins. Others that are due keep their counters and are asked again at
// the next draw, so the order of the pools is their priority.
Info<RewardInfo> GachaService::drawGuaranteed(const List<GachaGuaranteePool>& pools, GachaRecord& record) {
    for (int i = 0; i < std::ssize(pools); ++i) {
        if (!pools[i].checkGuaranteeTrigger(record, i)) continue;
        if (pools[i].resetOnConditionFulfill) record.resetRecord(i);
        return getGachaRewardByRewardBoxId(pools[i].rewardBoxId);
    }
    return {};
}

// Null for an unknown box; getGachaReward then draws from the ordinary group instead.
Info<RewardInfo> GachaService::getGachaRewardByRewardBoxId(const std::string& rewardBoxId) {
    auto& box = RewardBoxInfo::manager().get(rewardBoxId);
    return box ? box->getReward() : Info<RewardInfo>();
}

void GachaService::checkGuaranteeCondition(const List<GachaGuaranteePool>& guaranteePools,
                                           const RewardInfo& rewardInfo, GachaRecord& gachaRecord) {
    // Goes through all pools without stopping, as one reward can satisfy several.
    for (int i = 0; i < std::ssize(guaranteePools); ++i)
        if (guaranteePools[i].checkGachaRewardMatchCondition(i, rewardInfo)) gachaRecord.resetRecord(i);
}

// Returns a copy, so changes to it count only once they are passed to updateGachaRecord.
GachaRecord GachaService::getGachaRecord(const std::string& gachaId) {
    if (auto* record = findRow(playerSave().gacha->records, &GachaRecord::gachaId, gachaId)) return *record;
    GachaRecord first(gachaId);
    updateGachaRecord(first);
    return first;
}

void GachaService::updateGachaRecord(const GachaRecord& gachaRecord) {
    storeRow(playerSave().gacha->records, gachaRecord);
}

}
