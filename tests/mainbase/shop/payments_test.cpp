/*
 * Checks what a purchase does to the player's wallet, items, counters and log, and which code a
 * refused one returns. The fixture loads a small product table, and each test sets how the
 * simulated store, adverts or network behave before it buys. Tests that start a purchase
 * themselves call letServicesAnswer() before they read its result, which leaves a moment to look
 * at a purchase that is still open. Later tests go below the shop and drive the purchaser and the
 * store manager directly.
 */
#include "data/table/loadtable.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/purchase/storemanager.h"
#include "mainbase/shop/market.h"
#include "platform/services/analytics.h"
#include "platform/services/outside/advertsdk.h"
#include "platform/services/outside/sdks.h"
#include "platform/services/outside/servicelog.h"
#include "runtime/device/device.h"

namespace Tavik {

using namespace Currency;
using enum VoPurchase::MessageType;

namespace {

struct Payments : Market {
    Payments() {
        // The cost text decides how a product is paid for: with gold, items, an advert or through
        // the store. Two products exist to be refused: "priceless" has a cost of no usable kind,
        // and "unlisted" has a store price but no androidStoreId.
        loadTable<VoProductInfo>(R"json([
          {"productId": "bread", "cost": ["SoftCurrency(100)"], "rewards": ["GiveCurrency(Essence, quantity=1)"]},
          {"productId": "swap", "cost": ["Item(ticket_gear, 2)"], "rewards": ["GiveCurrency(Essence, quantity=1)"]},
          {"productId": "advert", "cost": ["Ads"], "rewards": ["GiveCurrency(Essence, quantity=1)"]},
          {"productId": "priceless", "cost": ["Unknown"]},
          {"productId": "unlisted", "cost": ["IAP(unlisted, 1)"]},
          {"productId": "jar", "cost": ["IAP(jar, 0.99)"], "androidStoreId": "store.jar", "iapProductType": "Consumable",
           "rewards": ["GiveCurrency(Essence, quantity=50)"]},
          {"productId": "cask", "cost": ["IAP(cask, 9.99)"], "androidStoreId": "store.cask", "iapProductType": "Consumable",
           "rewards": ["GiveCurrency(Essence, quantity=700)"]}])json");
        dropLoginRewards();
        // Analytics runs in all of these tests because two of them look for its purchase event in
        // the log, one for its presence and one for its absence.
        TavikAnalytics::initialize({});
        TavikAnalytics::start({});
    }
};

}

TEST_F(Payments, GoldIsTakenForEveryUnitAndPaidGoldCounts) {
    startGame();
    setAmount(GOLD, 250);
    setAmount(PAID_GOLD, 60);
    // Three units cost 3 * 100 = 300, more than the 250 of plain gold, so this passes only if paid
    // gold counts as well: 250 + 60 - 300 = 10.
    auto result = buy("bread", 3);
    EXPECT_EQ(result.validation.messageType, Sufficient_SoftCurrency);
    EXPECT_EQ(result.transactionId.size(), 36u);
    EXPECT_EQ(MainBaseServices::wallet().getTotalGoldCurrency(), 10);
    // The counter rises once for the purchase, not once for each of the three units, and a gold
    // purchase stays out of the store's counter.
    EXPECT_EQ(counter("purchaseTimeCount"), 1u);
    EXPECT_EQ(counter("iapPurchaseCount"), 0u);
}

TEST_F(Payments, ItemsAreTaken) {
    startGame();
    MainBaseServices::inventory().addItem("ticket_gear", 3);
    EXPECT_TRUE(buy("swap").transactionSuccess);
    // The restart shows that the loss was saved: 3 - 2 = 1 ticket is left, one too few for a
    // second swap.
    restart();
    EXPECT_EQ(countOf("ticket_gear"), 1);
    EXPECT_EQ(refusalOf("swap"), InSufficient_Item);
}

TEST_F(Payments, ARefusalTellsWhyAndChangesNothing) {
    startGame();
    EXPECT_EQ(refusalOf("bread", 10), InSufficient_SoftCurrency);
    EXPECT_EQ(refusalOf("bread", 42'949'673), InSufficient_SoftCurrency);  // 4 gold in 32 bits
    // An amount below one is refused as having no cost, for gold and store products alike.
    EXPECT_EQ(refusalOf("bread", 0), CostUnknown);
    EXPECT_EQ(refusalOf("jar", -1), CostUnknown);
    EXPECT_EQ(refusalOf("priceless"), CostUnknown);
    EXPECT_EQ(refusalOf("nothing"), ProductNotFound);
    EXPECT_EQ(refusalOf("unlisted"), IAP_StoreIDNotFound);
    store.behaviour.failure = StoreFailureReason::PaymentDeclined;
    EXPECT_EQ(refusalOf("jar"), IAP_PaymentDeclined);
    // Cleared so that the next refusal comes from the player's answer and not from the declined
    // payment.
    store.behaviour.failure = {};
    store.askPlayer = [](auto&) { return futures::sFalse(); };
    EXPECT_EQ(refusalOf("jar"), IAP_UserCancelled);
    AdvertSdk::instance().behaviour.showing = AdvertSdk::Showing::CLOSED_EARLY;
    EXPECT_EQ(refusalOf("advert"), ServiceError_Ads);
    runtime::Device::facts().reachability = runtime::Reachability::None;
    EXPECT_EQ(refusalOf("jar"), NetWorkNotReachable);
    EXPECT_EQ(refusalOf("advert"), ServiceError_Ads);
    // Only the declined and the cancelled purchase reached the store. The amount of -1, the
    // product without a store id and the purchase without a network were all turned away earlier.
    EXPECT_EQ(ServiceLog::count("store: buy"), 2);
}

TEST_F(Payments, AStoreThatDoesNotStartSellsNothing) {
    // Must be set before startGame(), since the store is connected during the start.
    store.behaviour.startFailure = StoreStartFailure::AppNotKnown;
    startGame();
    EXPECT_TRUE(log.has("fail: AppNotKnown"));
    EXPECT_EQ(refusalOf("jar"), IAP_NotReady);
}

TEST_F(Payments, TheStoreIsConnectedOnceHoweverOftenTheMenuIsEntered) {
    enterMainMenu();
    // The second entry comes while the first connection is still waiting for its answer, the third
    // after it was made. Neither may connect again.
    enterMainMenu();
    letServicesAnswer();
    enterMainMenu();
    EXPECT_EQ(ServiceLog::count("store: initialize"), 1);
    EXPECT_EQ(VoProductCatalogue::getPossibleProductInfo("jar")->cost[0].getCostDisplayText(), "$0.99");
}

TEST_F(Payments, TheStoreSellsOneThingAtATime) {
    startGame();
    // The initialisers run from left to right, so "jar" already occupies the store when "cask" is
    // asked for. The second future fails at once, before any service has answered, and the first
    // goes on undisturbed.
    auto first = shop().purchaseProduct("jar", 1), second = shop().purchaseProduct("cask", 1);
    EXPECT_THAT(toText(second.exception()), testing::HasSubstr("Still Purchasing."));
    letServicesAnswer();
    EXPECT_EQ(first.value().validation.messageType, IAP_Success);
    EXPECT_EQ(amountOf(ESSENCE), 50);
    EXPECT_EQ(counter("iapPurchaseCount"), 1u);
    EXPECT_EQ(log.count("Analytics IAP Event Sent"), 1);
    EXPECT_TRUE(buy("cask").transactionSuccess);
}

TEST_F(Payments, AnUnfinishedPurchaseIsDeliveredAtTheNextStartUnderItsProductsName) {
    startGame();
    store.behaviour.deliversAtNextStart = true;
    shop().purchaseProduct("jar", 1);
    letServicesAnswer();
    EXPECT_EQ(amountOf(ESSENCE), 0);
    startGame();
    // The second start shows that a delivery is granted once: the amount stays at 50 and the count
    // at 1.
    startGame();
    EXPECT_EQ(amountOf(ESSENCE), 50);
    // The store delivers under its own id, "store.jar", but the record has to be kept under the
    // product id.
    EXPECT_EQ(PurchaseService::getPurchaseRecord("jar").purchaseCount, 1u);
    EXPECT_FALSE(log.has("Analytics IAP Event Sent"));
}

TEST_F(Payments, ADeliveryOfSomethingElseDoesNotAnswerTheRunningPurchase) {
    startGame();
    InAppPurchaser purchaser;
    List<std::string> restored;
    purchaser.init(false, [&](auto& delivery) { restored.push_back(delivery.purchasedProduct->id); });
    letServicesAnswer();
    auto cask = purchaser.initiatePurchase("store.cask");
    // A delivery for another product arrives while "store.cask" is open. It must go to the
    // callback given to init() and leave the running future alone.
    purchaser.processPurchase({"store.jar"});
    EXPECT_FALSE(cask.isCompleted());
    letServicesAnswer();
    EXPECT_EQ(cask.value().purchasedProduct->id, "store.cask");
    EXPECT_THAT(restored, testing::ElementsAre("store.jar"));
    EXPECT_THAT(toText(purchaser.initiatePurchase("store.moon").exception()),
                testing::HasSubstr("ProductId Found False.\nAvailability ."));
}

TEST_F(Payments, ARatingIsAskedForWithThePromptOrOnTheStorePage) {
    std::vector<std::string> opened;
    runtime::Device::record(&opened);
    auto& manager = VoStoreManager::instance();
    // Without the app id from init() there is no page to open, so only the second call appears in
    // the record.
    manager.openStoreReviewURL();
    manager.init("our.game");
    manager.openStoreReviewURL();
    EXPECT_THAT(opened, testing::ElementsAre("open market://details?id=our.game"));
    // Ends the recording while the local vector it writes to still exists.
    runtime::Device::record(nullptr);

    // Only one review can be open: the second request fails while the first is waiting, and the
    // first still succeeds.
    auto first = manager.openInAppReview(), second = manager.openInAppReview();
    letServicesAnswer();
    EXPECT_TRUE(first.value());
    EXPECT_TRUE(second.isFailure());
    ReviewSdk::requestError = "StoreNotFound";
    auto refused = manager.openInAppReview();
    letServicesAnswer();
    EXPECT_THAT(toText(refused.exception()), testing::HasSubstr("StoreNotFound"));
}

}
