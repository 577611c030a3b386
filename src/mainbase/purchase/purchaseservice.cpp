/*
 * Takes a purchase from request to reward. Shop products and banner draws become a Request, the
 * gateway settles it, and completeTransaction records, reports and counts it and redeems its
 * rewards. doInAppPurchase does the store's part alone: it returns a Result and completes nothing.
 * A purchase that the store delivers by itself comes in through restorePurchase, skips the gateway
 * and goes straight to completeTransaction.
 */
#include "mainbase/purchase/purchaseservice.h"

#include "basics/scopeguard.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/purchase/productcatalogue.h"
#include "mainbase/rewards/rewardservice.h"
#include "platform/services/analytics.h"
#include "runtime/device/device.h"

namespace Tavik {

using VoPurchase::MessageType, VoPurchase::Request, VoPurchase::Result;

// --- the store

static Result resultOf(const InAppPurchaser::PurchaseResult& answer, const Request& request,
                       MessageType message, const Result::TransactionCost& cost) {
    // The purchased product is read only once the answer counts as successful; a failed one may
    // have none.
    bool isPaid = answer.isSuccessful();
    return Result::completed(isPaid, request, {isPaid, request, message}, cost,
                             isPaid ? answer.purchasedProduct->transactionId : "", answer);
}

static void restorePurchase(const InAppPurchaser::PurchaseResult& delivered) {
    LogUtil::log("<color=yellow>IAP Purchaser</color> Restoring: " + delivered.toText());
    auto& bought = *delivered.purchasedProduct;
    // The game may have ended after it stored the goods, and before the store heard of that.
    if (PurchaseService::getPurchaseData().hasStoreTransaction(bought.transactionId)) return;
    // When no product has this store id, the store id itself serves as product id, so that the
    // transaction can still be recorded and is recognised if it is delivered again.
    auto product = VoProductCatalogue::findByStoreId(bought.id);
    Request request{Request::MarketType::Shop, product ? std::string(product->productId) : bought.id, 1};
    // The cost stays empty, as the delivery does not pass through the gateway. The message marks
    // the purchase as restored, which keeps it out of the analytics.
    PurchaseService::completeTransaction(resultOf(delivered, request, MessageType::IsRestorePurchase, {}));
}

void PurchaseService::init(PlayerDataGateway&) {
    if (_iapPurchaser.isReady()) return;
    _iapPurchaser.init(/*serverValidation=*/false, restorePurchase).onSuccess([](auto& start) {
        LogUtil::log(start.toText());
    });
}

// Sets errorMsg either way, to None when ready. The network is tested first, so being offline is
// reported as such even if the store is not ready either.
bool PurchaseService::isIAPReady(MessageType& errorMsg) const {
    if (runtime::Device::reachability() == runtime::Reachability::None)
        errorMsg = MessageType::NetWorkNotReachable;
    else
        errorMsg = _iapPurchaser.isReady() ? MessageType::None : MessageType::IAP_NotReady;
    return errorMsg == MessageType::None;
}

Future<Result> PurchaseService::doInAppPurchase(const Request& request, const Result::TransactionCost& cost) {
    if (MessageType why{}; !isIAPReady(why)) return Result::refused(request, why).toFuture();
    // An unknown product gives an empty store id too, and so ends in the same refusal as one that
    // the store does not sell.
    auto storeId = VoProductCatalogue::getIAPProductStoreId(request.productID);
    if (trimText(storeId).empty())
        return Result::refused(request, MessageType::IAP_StoreIDNotFound).toFuture();
    // Request and cost are captured by copy, because the answer can come long after this call has
    // returned.
    return _iapPurchaser.initiatePurchase(storeId).map([=](const InAppPurchaser::PurchaseResult& answer) {
        answer.isSuccessful() ? LogUtil::log(answer.toText()) : LogUtil::logError(answer.toText());
        return resultOf(answer, request, answer.toMessageType(), cost);
    });
}

// --- paying

Future<Result> PurchaseService::purchaseShopProduct(const std::string& productID, int amount,
                                                    const std::string&) {
    return pay({Request::MarketType::Shop, productID, amount});
}

Future<Result> PurchaseService::purchaseGacha(const GachaService::GachaPurchaseRequest& request,
                                              const std::string&) {
    // The amount is 1 whatever the size of the draw; that lies in the chosen cost, named by its id
    // and, as text, its index.
    return pay(
        {Request::MarketType::Gacha, request.gachaInfoId, 1, request.costInfo.id, toText(request.costIndex)});
}

Future<Result> PurchaseService::pay(const Request& request) {
    // This one ends when pay returns, which for the store and adverts is before the payment
    // settles. That is why completeTransaction holds another of its own.
    OneWrite write;
    return _paymentGateWay->doPayment(request).flatmap(completeTransaction);
}

// --- what follows a payment

static void logStep(const char* step, const Result& result) {
    LogUtil::log(formatText("<color=red>{0}</color>: {1}", step, result.originalRequest.productID));
}

static void addPurchaseRecord(const Result& result) {
    auto& purchases = PurchaseService::getPurchaseData();
    purchases.addPurchaseRecord(result.originalRequest.productID);
    // This is the id that restorePurchase looks up, so a purchase noted here is not granted a
    // second time.
    if (result.iapResult) purchases.addStoreTransaction(result.transactionId);
    logStep("Purchase Record Saved", result);
}

static void sendIapAnalytics(const Result& result) {
    if (!result.iapResult) return;
    if (!result.iapResult->isSuccessful()) return LogUtil::logError("InValid IAP Analytics Event Param");
    if (result.validation.messageType == MessageType::IsRestorePurchase)
        return logStep("Analytics IAP Event Skipped from Restore Purchase", result);
    auto& product = *result.iapResult->purchasedProduct;
    // The store's details may be absent; the event is then sent with default ones rather than
    // dropped.
    auto metadata = product.metadata.value_or(StoreProduct::Metadata());
    auto& account = MainBaseServices::playerProgress();
    TavikAnalytics::sendIapEvent({account.getTotalDaysSinceAccountCreated(), account.playerLevel(),
                                  product.id, product.transactionId, metadata.isoCurrencyCode,
                                  metadata.localizedPrice.toText()});
    logStep("Analytics IAP Event Sent", result);
}

static void pushAchievement(const Result& result) {
    auto& achievement = MainBaseServices::achievement();
    // Counts purchases, not pieces: five of a product bought at once add 1. A successful store
    // purchase, restored ones included, raises both counters.
    achievement.increment("purchaseTimeCount", 1);
    if (result.iapResult && result.iapResult->isSuccessful()) achievement.increment("iapPurchaseCount", 1);
}

// Taken by value, since the outcome of the rewards is written into the result before it is passed
// on.
Future<Result> PurchaseService::completeTransaction(Result result) {
    if (!result.transactionSuccess) return result.toFuture();
    // Declared before the write, so it is destroyed after it, and its line is logged once the
    // write has ended.
    ScopeGuard end([&] { logStep("completeTransaction", result); });
    OneWrite write;
    addPurchaseRecord(result);
    sendIapAnalytics(result);
    pushAchievement(result);
    result.rewardResult = MainBaseServices::reward().redeemFromPurchase(result);
    logStep("Reward Redeemed", result);
    return result.toFuture();
}

PurchaseRecord PurchaseService::getPurchaseRecord(const std::string& productId) {
    PurchaseRecord record;
    int index = 0;
    getPurchaseData().tryGetPurchaseRecord(productId, record, index);
    return record;
}

}
