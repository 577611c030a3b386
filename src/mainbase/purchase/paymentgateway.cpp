/*
 * Takes the payment for a request in two steps. validateRequest finds the cost and checks that it
 * can be paid, without taking anything; settlePaymentByCostType then finds the cost again and
 * takes it. Currency, items and the daily click are settled on the spot, in-app purchases go to
 * the purchase service, and adverts resolve a promise once they close. The result tells what was
 * due and how it went; granting the goods is left to others.
 */
#include "mainbase/purchase/paymentgateway.h"

#include "data/rewards/shop/productrules.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/purchase/productcatalogue.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/ads.h"

namespace Tavik::VoPurchase {

using enum MessageType;
using VoProduct::CostType;

Future<Result> InternalPaymentGateway::doPayment(const Request& request) {
    // A failed validation goes through the second step as well, which turns it into a failed
    // result. The player's lack of money is thus an answer and not an exception.
    return validateRequest(request).flatmap(settlePaymentByCostType);
}

// --- asking

Future<Validation> InternalPaymentGateway::validateRequest(const Request& request) {
    ProductCost cost;
    MessageType message{};
    // The second check runs only if a cost was found, so the message comes from the first step
    // that fails.
    bool canPay = tryGetCostDefinition(request, cost, message) &&
                  checkCurrencySufficient(cost, request.amount, message);
    return Validation{canPay, request, message}.toFuture();
}

static std::optional<ProductCost> costOfDraw(const Request& request) {
    auto& banner = VoGachaInfo::manager().get(request.productID);
    auto* option = banner ? findRow(banner->gachaCostInfos, &GachaCostInfo::id, request.costInfo) : nullptr;
    // The discount id is the position of a cost in the option's list, written as text. With 3
    // costs, "-1" means the last one, position 2, while "3" and "-2" find nothing. An empty list
    // turns "-1" into position -1, which is refused too.
    auto index = parseNumber<int>(request.discountID);
    if (!option || !index) return std::nullopt;
    auto& costs = option->gachaProductCostInfos();
    if (*index == -1) index = int(costs.size()) - 1;
    if (*index < 0 || *index >= std::ssize(costs)) return std::nullopt;
    return costs[*index];
}

static std::optional<ProductCost> costOf(const Request& request) {
    if (request.market == Request::MarketType::Gacha) return costOfDraw(request);
    if (request.market != Request::MarketType::Shop)
        LogUtil::logError(formatText("Invalid MarketType or Unable to get ProductInfo\n {0}", request));
    else if (auto product = VoProductCatalogue::getPossibleProductInfo(request.productID))
        return VoProduct::getUpdatedCost(*product);
    return std::nullopt;
}

// Writes both outputs in either case: on a miss the cost is a default one, and on success the
// message is None, for the next check to replace.
bool InternalPaymentGateway::tryGetCostDefinition(const Request& request, ProductCost& cost,
                                                  MessageType& messageType) {
    auto found = costOf(request);
    cost = found.value_or(ProductCost());
    auto notFound = request.market == Request::MarketType::Gacha ? GachaNotFound : ProductNotFound;
    messageType = found ? None : notFound;
    return found.has_value();
}

static std::int64_t totalOf(const ProductCost& cost, int amount) {
    // Widened before multiplying: 100,000 pieces at 50,000 make 5,000,000,000, which a 32-bit int
    // can't hold.
    return std::int64_t(amount) * cost.priceAsInt();
}

bool InternalPaymentGateway::checkCurrencySufficient(const ProductCost& cost, int amount,
                                                     MessageType& messageType) {
    auto answer = [&](bool canPay, MessageType yes, MessageType no) {
        messageType = canPay ? yes : no;
        return canPay;
    };
    auto& wallet = MainBaseServices::wallet();
    auto total = totalOf(cost, amount);
    // An amount below 1 is sent to the default branch. Its total would be zero or negative, which
    // a comparison with the balance could let through.
    switch (amount < 1 ? CostType::Unknown : cost.costType) {
        case CostType::SoftCurrency:
            return answer(wallet.isGoldSufficient(total), Sufficient_SoftCurrency, InSufficient_SoftCurrency);
        case CostType::HardCurrency:
            return answer(wallet.isDiamondSufficient(total), Sufficient_HardCurrency,
                          InSufficient_HardCurrency);
        case CostType::Item:
            return InventoryService::checkItemSufficient(cost.costParam, total, messageType);
        // No balance can be checked for these. The store and the advert give their answer when the
        // payment is settled.
        case CostType::IAP:
        case CostType::Ads:
        case CostType::DailyClick:
            messageType = None;
            return true;
        default:
            // Looks at the cost's own type again, so a sold-out product is reported as such even
            // for an amount below 1.
            messageType = cost.costType == CostType::OutOfStock ? OutOfStock : CostUnknown;
            return false;
    }
}

// --- paying

static bool payAtOnce(const ProductCost& cost, int amount) {
    // Relies on validateRequest for an amount of at least 1, as it doesn't check that itself.
    auto& wallet = MainBaseServices::wallet();
    auto total = totalOf(cost, amount);
    switch (cost.costType) {
        case CostType::SoftCurrency:
            return wallet.useGold(total);
        case CostType::HardCurrency:
            return wallet.useDiamond(total);
        case CostType::Item:
            // Items are consumed by int, though the check counts in 64 bits. A total of
            // 3,000,000,000 is refused here instead of being cut to a wrong number.
            return std::in_range<int>(total) &&
                   InventoryService::consumeItemAsCost(cost.costParam, int(total));
        // The daily click costs nothing and so succeeds. Purchases and adverts have been routed
        // elsewhere before this is called.
        default:
            return cost.costType == CostType::DailyClick;
    }
}

Future<Result> InternalPaymentGateway::settlePaymentByCostType(const Validation& validation) {
    if (!validation.success) return Result::failure(validation).toFuture();
    auto& request = validation.originalRequest;
    ProductCost cost;
    // The validation carries no cost, so it is looked up once more, and the payment follows what
    // holds now.
    if (MessageType message{}; !tryGetCostDefinition(request, cost, message))
        return Result::refused(request, message).toFuture();
    Result::TransactionCost due{cost, request.amount};
    if (cost.costType == CostType::IAP) return routeToIAPRequest(request, due);
    if (cost.costType == CostType::Ads) return routeToAdsRequest(request, due);
    // The balance check doesn't reserve anything, so the payment itself may still fail, and the
    // result says so.
    return Result::completed(payAtOnce(cost, request.amount), request, validation, due).toFuture();
}

Future<Result> InternalPaymentGateway::routeToIAPRequest(const Request& request,
                                                         const Result::TransactionCost& cost) {
    return PersistentServices::purchaseService().doInAppPurchase(request, cost);
}

Future<Result> InternalPaymentGateway::routeToAdsRequest(const Request& request,
                                                         const Result::TransactionCost& cost) {
    Promise<Result> payment;
    // Captures by value, since this method has returned by the time the advert closes and
    // references to the request and the cost might then be dangling.
    TavikAds::showRewardedAds(AdsType::Mediation).onComplete([=](auto& advert) {
        OneWrite write;  // for the goods and the stock, which are seen to while the promise resolves
        // Closing the advert early is the player's choice and ends in a refusal below. Other
        // exceptions are passed on as such.
        if (advert.hasException() && !TavikAds::wasClosedEarly(advert.exception()))
            return payment.reject(advert.exception());
        // The value is read only when there is no exception. An advert that ended without having
        // been watched is refused like one closed early.
        bool wasWatched = !advert.hasException() && advert.value();
        payment.resolve(wasWatched ? Result::completed(true, request, {true, request, Paid_Ads}, cost)
                                   : Result::refused(request, ServiceError_Ads));
    });
    return payment.future();
}

}
