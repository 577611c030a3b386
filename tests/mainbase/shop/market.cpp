/*
 * Stands in for the world outside the shop and drives a game through it. The constructor sets up
 * tables, the network and the world's clock before the platform services start. Purchases and
 * clock answers arrive over later frames, so starting and buying run frames before they go on.
 */
#include "mainbase/shop/market.h"

#include <nlohmann/json.hpp>

#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/table/loadtable.h"
#include "data/worldtimefetcher.h"
#include "mainbase/login/dailyloginservice.h"
#include "platform/services/ads.h"
#include "platform/services/gamingservices.h"
#include "runtime/device/device.h"
#include "runtime/runtime.h"

namespace Tavik {

Market::Market() {
    loadTable<VoSubscriptionInfo>(R"json([
      {"subscriptionId": "month_card_n", "durationInDays": 30, "purchaseReward": ["GiveCurrency(HardCurrency, quantity=300)"],
       "dailyClaimReward": ["GiveCurrency(HardCurrency, quantity=30)"]},
      {"subscriptionId": "month_card_s", "durationInDays": 30, "purchaseReward": ["GiveCurrency(HardCurrency, quantity=600)"],
       "dailyClaimReward": ["GiveCurrency(HardCurrency, quantity=60)"]}])json");
    runtime::Device::facts().reachability = runtime::Reachability::Local;
    WorldTimeFetcher::host = "https://clock.example";
    // Both fields are read at each request, so a test can stop the clock or shift it between two
    // runs.
    WorldTimeFetcher::getJson = [this](const std::string&) {
        using Answer = Ptr<const runtime::Json>;
        if (!isWorldClockReachable) return futures::failure<Answer>("The clock does not answer.");
        auto time =
            runtime::parseJson(formatText(R"({{"unixtime": {0}}})", now.unixSeconds() + deviceLag), "clock");
        return futures::success<Answer>(makePtr<runtime::Json>(time));
    };
    _handles +=
        PopUpBundlePromoter::offerShown().register_([this](auto& offer) { offersShown.push_back(offer); });
    MainThreadExecutor::create();
    TavikService::initServices();
    TavikAds::initialize();
}

// 30 frames of 0.1 seconds make 3 seconds of game time.
void Market::letServicesAnswer() { runtime::Runtime::steps(30, 0.1); }

void Market::startGame() {
    auto* purchases = &PersistentServices::purchaseService();
    // The purchase service outlives restart(), so it is rebuilt by hand to forget what it had in
    // memory. Building it in the same place keeps its address valid.
    std::destroy_at(purchases);
    std::construct_at(purchases);
    restart();
    comeBackFromBattle();
    letServicesAnswer();
}

void Market::comeBackFromBattle() {
    ServiceEvent::onMainBaseUIEnter();
    service<DailyLoginService>().doPlayerLogin();
    screens->closePopups();
}

VoPurchase::Result Market::buy(const std::string& productId, int amount) {
    auto purchase = shop().purchaseProduct(productId, amount);
    // A purchase that completes at once skips the frames, so no time passes for it.
    if (!purchase.isCompleted()) letServicesAnswer();
    return purchase.value();
}

VoPurchase::MessageType Market::refusalOf(const std::string& productId, int amount) {
    // The whole entry is compared, so a refusal that still took money or raised a count is
    // noticed.
    auto before = currentEntry();
    auto result = buy(productId, amount);
    EXPECT_FALSE(result.transactionSuccess) << productId;
    EXPECT_EQ(currentEntry(), before) << productId;
    return result.validation.messageType;
}

void Market::dropLoginRewards() { loadTable<RewardBoxInfo>("[]"); }

}
