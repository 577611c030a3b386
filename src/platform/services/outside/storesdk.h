#pragma once
// Stands in for the store that sells things for money, and charges nothing. As with a real one, a purchase
// stays open until the game has confirmed it, also over the end of the run: open ones are delivered at the
// next start. Answers come in a later frame.
#include "core/decimal.h"
#include "core/names.h"
#include "core/text/localnumber.h"

namespace Tavik {

NAMED_ENUM(StoreProductType, int, Consumable, NonConsumable, Subscription);
NAMED_ENUM(StoreStartFailure, int, PurchasingUnavailable, NoProductsAvailable, AppNotKnown);
NAMED_ENUM(StoreFailureReason, int, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable,
           SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown);

// A real store has been told titles and prices beforehand. This one learns them from the game.
struct StoreListing {
    std::string id;
    StoreProductType type{};
    std::string titleKey;
    Decimal price;
};

struct StoreProduct {
    struct Metadata {
        std::string titleKey, isoCurrencyCode;
        Decimal localizedPrice;
        std::string localizedPriceString() const {
            return formatText(numberMarks().price, localNumber(localizedPrice));
        }
    };

    std::string id;
    bool availableToPurchase = false;
    std::optional<Metadata> metadata = {};
    std::string transactionId = {};  // once it is bought
};

struct StoreFailure {
    std::string productId;
    StoreFailureReason reason{};
    std::string message;
};

class IStoreListener {
public:
    enum class Processing { COMPLETE, PENDING };  // a pending purchase waits for confirmPendingPurchase

    virtual ~IStoreListener() = default;
    virtual void onInitialized() = 0;
    virtual void onInitializeFailed(StoreStartFailure reason, const std::string& message) = 0;
    virtual Processing processPurchase(const StoreProduct& product) = 0;
    virtual void onPurchaseFailed(const StoreProduct& product, StoreFailureReason reason) = 0;
    virtual void onPurchaseFailed(const StoreProduct& product, const StoreFailure& failure) = 0;
};

class StoreSdk {
public:
    static StoreSdk& instance();

    // The listener must live for as long as answers are due.
    void initialize(const List<StoreListing>& listings, IStoreListener& listener);
    StoreProduct* product(const std::string& id) { return _products.find(id); }
    void buy(const std::string& id);
    void confirmPendingPurchase(const StoreProduct& product);

    // Lets the player choose between buying and cancelling. Without it everything is bought.
    std::function<Future<bool>(const StoreProduct&)> askPlayer;

    // How the store behaves from now on.
    struct Behaviour {
        std::optional<StoreStartFailure> startFailure;
        std::optional<StoreFailureReason> failure;  // of every purchase; the player is not asked
        bool deliversAtNextStart = false;           // sells, but does not answer in this run
        float answerSeconds = 0.2f;
    } behaviour;

    static constexpr auto OPEN_PURCHASES_KEY = "LocalStore_openPurchases";  // in the preferences

private:
    void answerLater(Callback<> answer) const;
    void sell(StoreProduct product);
    void deliver(const StoreProduct& product);
    void deliverOpenPurchases();

    OrderedMap<std::string, StoreProduct> _products;
    IStoreListener* _listener = nullptr;
};

// Stands in for the store's prompt that asks for stars. It shows nothing.
class ReviewSdk {
public:
    struct ReviewInfo {};
    static Future<ReviewInfo> requestReviewFlow();
    static Future<bool> launchReviewFlow(const ReviewInfo& info);

    // The names of the errors with which the two fail from now on; empty ones succeed.
    static inline std::string requestError, launchError;
};

}
