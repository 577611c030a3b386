#pragma once
// The game's end of the line to the store. It connects once, runs one purchase at a time, and hands what the
// store delivers unasked to a callback.
#include "mainbase/purchase/messagetype.h"
#include "platform/services/outside/storesdk.h"

namespace Tavik {

class InAppPurchaser : public IStoreListener {
public:
    struct InitResult {
        bool isSuccess = false;
        StoreStartFailure failReason{};
        std::string message = {};

        static InitResult success() { return {true}; }
        static InitResult failure(StoreStartFailure reason, std::string message) {
            return {false, reason, std::move(message)};
        }
        std::string toText() const;
    };
    struct PurchaseResult {
        std::optional<StoreProduct> purchasedProduct;
        std::optional<StoreFailure> failureDescription = {};

        bool isSuccessful() const { return purchasedProduct && !failureDescription; }
        VoPurchase::MessageType toMessageType() const;
        std::string toText() const;
    };

    // With it, purchases stay pending in the store until completePendingPurchase.
    bool serverValidation = false;

    // Connects as soon as the gaming services have started, and fails if they do not. There is one attempt:
    // later calls get its future.
    Future<InitResult> init(bool serverValidation, Callback<PurchaseResult> restoreCb);
    bool isReady() const { return _store; }

    // What the store refuses is a result. The future fails when the store cannot even be asked.
    Future<PurchaseResult> initiatePurchase(const std::string& productId);
    void completePendingPurchase(const StoreProduct* handledIapProduct, bool serverValidation);

    // An empty text, a price of 0 and an error in the log when the store does not tell.
    std::string getLocalizedPrice(const std::string& storeId, Decimal& price) const;

    void onInitialized() override;
    void onInitializeFailed(StoreStartFailure reason, const std::string& message) override;
    Processing processPurchase(const StoreProduct& product) override;
    void onPurchaseFailed(const StoreProduct& product, StoreFailureReason reason) override;
    void onPurchaseFailed(const StoreProduct& product, const StoreFailure& failure) override;

private:
    void connect(bool haveServicesStarted);
    bool isPurchasing() const { return _purchasingPromise && !_purchasingPromise->isCompleted(); }
    void restore(const StoreProduct& product);

    StoreSdk* _store = nullptr;  // once it is connected
    std::optional<Promise<InitResult>> _initPromise;
    std::optional<Promise<PurchaseResult>> _purchasingPromise;  // of the latest request
    std::string _requestedId;
    Callback<PurchaseResult> _restoreCallback;
};

}
