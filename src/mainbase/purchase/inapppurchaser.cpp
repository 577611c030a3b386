/*
 * Connects to the store and turns its callbacks into futures. init waits for the gaming services,
 * connect hands the listings to the store, and onInitialized sets _store, without which no
 * purchase begins. initiatePurchase keeps one promise and the requested id; processPurchase or
 * onPurchaseFailed resolves it. A delivery that matches no running request goes to the restore
 * callback instead. With server validation, a purchase stays pending until completePendingPurchase
 * confirms it.
 */
#include "mainbase/purchase/inapppurchaser.h"

#include "mainbase/purchase/productcatalogue.h"
#include "mainbase/save/parts/rows.h"
#include "mainbase/save/playerdatagateway.h"
#include "platform/services/gamingservices.h"

namespace Tavik {

using PurchaseResult = InAppPurchaser::PurchaseResult;
using VoPurchase::MessageType;

static constexpr auto NOT_READY = "InAppPurchaser is not ready.";

// --- results

std::string InAppPurchaser::InitResult::toText() const {
    return isSuccess ? "success" : formatText("fail: {0} {1}", failReason, message);
}

// Adds the reason's number to the first message of the row: reason 0 gives
// IAP_PurchasingUnavailable, reason 4 gives IAP_UserCancelled. Whoever adds or moves a reason or a
// message has to keep both rows in step. A result with neither success nor a known reason becomes
// IAP_NotSupportedMessage.
MessageType PurchaseResult::toMessageType() const {
    if (isSuccessful()) return MessageType::IAP_Success;
    if (!failureDescription || !enumDefined(failureDescription->reason))
        return MessageType::IAP_NotSupportedMessage;
    // The messages stand in the order of the reasons.
    return MessageType(int(MessageType::IAP_PurchasingUnavailable) + int(failureDescription->reason));
}

// The product's id takes precedence over the one in the failure. In the detail it is the other way
// round: a failure replaces the transaction id.
std::string PurchaseResult::toText() const {
    std::string id = "Unknown Product", detail;
    if (failureDescription) id = failureDescription->productId;
    if (purchasedProduct) {
        id = purchasedProduct->id;
        detail = purchasedProduct->transactionId;
    }
    if (failureDescription)
        detail = formatText("{0} {1}", failureDescription->reason, failureDescription->message);
    return formatText("PurchaseResult: {0} [ID: {1}] {2}", toMessageType(), id, detail);
}

// --- connecting

Future<InAppPurchaser::InitResult> InAppPurchaser::init(bool withServerValidation,
                                                        Callback<PurchaseResult> restoreCb) {
    // The promise also marks that the attempt has been made. Later calls get the same future, and
    // their arguments are ignored.
    if (!_initPromise) {
        // Has to exist before the callback is registered, since connect uses it without a test.
        // The restore callback is stored beforehand too, because the store may deliver purchases
        // once it is connected.
        _initPromise.emplace();
        serverValidation = withServerValidation;
        _restoreCallback = std::move(restoreCb);
        TavikService::addServicesInitCallback_MainThread([this](bool haveStarted) { connect(haveStarted); });
    }
    return _initPromise->future();
}

static List<StoreListing> storeListings() {
    List<StoreListing> listings;
    auto products = VoProductCatalogue::getIAPProducts();
    for (auto [storeId, type] : products) {
        auto product = VoProductCatalogue::findByStoreId(storeId);
        // The store's listing carries the price of the cost row for in-app purchases; a product
        // without such a row is listed with a default price.
        auto* cost = findRow(product->cost, &ProductCost::costType, VoProduct::CostType::IAP);
        listings.push_back({storeId, type, product->productId, cost ? cost->price : Decimal()});
    }
    return listings;
}

void InAppPurchaser::connect(bool haveServicesStarted) {
    // Here the future fails, whereas a store that doesn't start resolves it with a failed
    // InitResult. Callers of init have to handle both.
    if (!haveServicesStarted) {
        const std::string why = "InAppPurchaser fails to start: the gaming services have not started.";
        LogUtil::logError(why);
        return _initPromise->reject(why);
    }
    auto listings = storeListings();
    LogUtil::log(formatText("InAppPurchaser: {0} products added", listings.size()));
    StoreSdk::instance().initialize(listings, *this);
}

void InAppPurchaser::onInitialized() {
    // Set before the promise is resolved, so that whoever waits for init finds isReady true and
    // can buy at once.
    _store = &StoreSdk::instance();
    if (_initPromise) _initPromise->resolve(InitResult::success());
}

void InAppPurchaser::onInitializeFailed(StoreStartFailure reason, const std::string& message) {
    // _store stays null here, so later purchases and price queries are refused as not ready.
    if (_initPromise) _initPromise->resolve(InitResult::failure(reason, message));
}

// --- buying

Future<PurchaseResult> InAppPurchaser::initiatePurchase(const std::string& productId) {
    auto refuse = [](const std::string& why) { return futures::failure<PurchaseResult>(why); };
    if (!isReady()) {
        LogUtil::logError(NOT_READY);
        return refuse(NOT_READY);
    }
    // There is room for one promise and one id, so a second request would replace the first, whose
    // caller would then wait in vain.
    if (isPurchasing()) {
        LogUtil::logWarning("Prev Purchase Request is not resolved yet. Rejecting this IAP");
        return refuse("Still Purchasing.");
    }
    if (trimText(productId).empty()) return refuse("IAP ProductId is null");
    auto* product = _store->product(productId);
    if (!product || !product->availableToPurchase) {
        LogUtil::logError("Product " + productId + " not found.");
        return refuse(formatText("ProductId Found {0}.\nAvailability {1}.", product != nullptr,
                                 product ? toText(product->availableToPurchase) : ""));
    }
    // The promise and the id are in place before the store is asked, as its answer may come during
    // buy. The future is taken beforehand too, since by then a handler may have put another
    // promise in the member.
    auto purchase = _purchasingPromise.emplace().future();
    _requestedId = productId;
    _store->buy(productId);
    return purchase;
}

IStoreListener::Processing InAppPurchaser::processPurchase(const StoreProduct& product) {
    // All that follows from the purchase is stored before the store hears that it is complete.
    OneWrite write;
    // Both tests are needed: the store can deliver an earlier purchase while another product is
    // being bought, and that must not settle the running request.
    if (isPurchasing() && product.id == _requestedId)
        Promise(*_purchasingPromise).resolve({product});  // a copy, since a handler may begin the next one
    else
        restore(product);
    return serverValidation ? Processing::PENDING : Processing::COMPLETE;
}

// Takes deliveries that nobody is waiting for, such as an unfinished purchase that comes in before
// any request.
void InAppPurchaser::restore(const StoreProduct& product) {
    if (_purchasingPromise)
        LogUtil::logWarning("Purchase could be completed: " + product.id + ", trying to restore");
    if (!_restoreCallback)
        return LogUtil::logWarning("Restore Callback Not Set - Process Aborted: " + product.id);
    _restoreCallback({product});
}

void InAppPurchaser::onPurchaseFailed(const StoreProduct& product, StoreFailureReason reason) {
    onPurchaseFailed(product, StoreFailure{product.id, reason, toText(reason)});
}

void InAppPurchaser::onPurchaseFailed(const StoreProduct& product, const StoreFailure& failure) {
    // Works on a copy of the promise, because a handler may start the next purchase and so replace
    // the member. Product and failure are both passed on, and the failure alone makes the result
    // unsuccessful.
    if (auto running = _purchasingPromise) running->resolve({product, failure});
}

// Does nothing unless the store is connected, a product is given and the server has approved it.
// Otherwise a pending purchase stays pending.
void InAppPurchaser::completePendingPurchase(const StoreProduct* handledIapProduct,
                                             bool isValidatedByServer) {
    if (_store && handledIapProduct && isValidatedByServer)
        _store->confirmPendingPurchase(*handledIapProduct);
}

// --- prices

std::string InAppPurchaser::getLocalizedPrice(const std::string& storeId, Decimal& price) const {
    // Cleared first, so that no refusal below leaves the caller's old price standing.
    price = 0;
    auto refuse = [](const std::string& why) {
        LogUtil::logError(why);
        return std::string();
    };
    if (!isReady()) return refuse(NOT_READY);
    if (storeId.empty()) return refuse("Product Id is null or empty.");
    auto* product = _store->product(storeId);
    if (!product) return refuse("Product " + storeId + " is missing in iap controller.");
    if (!product->availableToPurchase) return refuse("Product " + storeId + " is not available to purchase.");
    if (!product->metadata) return refuse("Product " + storeId + " Metadata is missing.");
    price = product->metadata->localizedPrice;
    return product->metadata->localizedPriceString();
}

}
