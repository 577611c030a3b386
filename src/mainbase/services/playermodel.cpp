/*
 * Copies what the save says into the engine's older controllers, where conditions look it up. The
 * values come from the services of the main menu, from the purchase data and from the subscription
 * data, and go one way only: nothing is read back. Each call tells everything anew, so an amount
 * that has changed since the last call is replaced by its present one.
 */
#include "mainbase/services/playermodel.h"

#include "data/older/controllers/shopcontroller.h"
#include "data/older/controllers/subscriptioncontroller.h"
#include "data/older/controllers/userprofilecontroller.h"
#include "data/older/controllers/zephdailylogincontroller.h"
#include "data/older/controllers/zephinventorycontroller.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace model = ZephGameEngine;

static void tellCurrencies() {
    auto& wallet = MainBaseServices::wallet();
    for (auto& currency : runtime::enumNames<Currency::Type>()) {
        // Gold and gems have totals of their own; every other type goes through the general query.
        auto amount = currency.value == Currency::GOLD   ? wallet.getTotalGoldCurrency()
                      : currency.value == Currency::GEMS ? wallet.getTotalDiamondCurrency()
                                                         : wallet.getTotalCurrencyOf(currency.value, 0);
        // Limited before the cast, because the controller takes an int: 3000000000 is told as
        // 2147483647 and not as a negative number.
        model::ZephInventoryController::instance().setStackableItemAmount(
            model::CurrencyItem::TYPE, std::string(currency.name),
            int(std::min<std::int64_t>(amount, INT_MAX)));
    }
}

static void tellPurchases() {
    // The controller wants a product, while the save knows only its id. This stands in with the id
    // and an empty catalogue id.
    struct Goods final : model::IProductInfo {
        explicit Goods(std::string id) : id(std::move(id)) {}
        std::string productId() const override { return id; }
        std::string catalogId() const override { return {}; }
        std::string id;
    };
    for (auto& purchase : PurchaseService::getPurchaseData().purchases)
        model::ShopController::instance().products->upsert(makePtr<model::ShopController::Product>(
            makePtr<Goods>(purchase.productID), Info<model::TimedProductInfo>(),
            int(purchase.purchaseCount)));
}

static void tellMonthCards() {
    // Taken once, so that all cards are judged by the same moment.
    const auto now = DateTimeUtil::now();
    for (auto& card : VoSubscriptionInfo::manager().values()) {
        // A new record for each card, so that a card without an entry cannot inherit the expiry of
        // the one before it.
        SubscriptionRecord record;
        SubscriptionService::getSubscriptionData()->tryGetSubscriptionRecord(card->key(), record);
        // A card that is not in effect is still told, with an expiry at the start of 1970, which
        // replaces a later date told earlier.
        model::SubscriptionController::instance().subscriptions->upsert(makePtr<model::SubscriptionRecord>(
            card->key(),
            DateTime::fromUnixMilliseconds(record.isEffective(now) ? record.expiryUnixTimeMS : 0)));
    }
}

void tellPlayerModel() {
    // While the menu is down the controllers keep what they were told last.
    if (!MainBaseServices::areRegistered()) return;
    model::ZephDailyLoginController::instance().loginCount->setContent(
        int(MainBaseServices::achievement().getRecordProgress("loginDays")));
    model::UserProfileController::instance().profile->upsert(
        "levelRecord", toText(MainBaseServices::playerProgress().playerLevel()));
    tellCurrencies();
    tellPurchases();
    tellMonthCards();
}

}
