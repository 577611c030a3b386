#pragma once
// Finds out what a request costs and takes that from the player. It records nothing and grants nothing.
// Gold, gems, items and gifts are settled at once, the store and adverts in a later frame.
#include "mainbase/purchase/purchase.h"

namespace Tavik::VoPurchase {

class IPaymentGateWay {
public:
    virtual ~IPaymentGateWay() = default;
    virtual Future<Result> doPayment(const Request& request) = 0;
};

class InternalPaymentGateway final : public IPaymentGateWay {
public:
    Future<Result> doPayment(const Request& request) override;

    static Future<Validation> validateRequest(const Request& request);
    static bool tryGetCostDefinition(const Request& request, ProductCost& cost, MessageType& messageType);
    // Less than one of something has no cost, and is refused.
    static bool checkCurrencySufficient(const ProductCost& cost, int amount, MessageType& messageType);

    static Future<Result> settlePaymentByCostType(const Validation& validation);
    static Future<Result> routeToIAPRequest(const Request& request, const Result::TransactionCost& cost);
    static Future<Result> routeToAdsRequest(const Request& request, const Result::TransactionCost& cost);
};

}
