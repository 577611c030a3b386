#pragma once
// A purchase on its way: what is asked for, whether it can be paid, and how it ended.
#include "data/rewards/shop/productcost.h"
#include "mainbase/purchase/inapppurchaser.h"
#include "mainbase/rewards/localrewarddispatcher.h"

namespace Tavik::VoPurchase {

struct Request {
    MEMBER_ENUM(MarketType, std::int32_t, None, Shop, Gacha);

    MarketType market{};
    std::string productID;  // of the catalogue, or of a banner
    std::int32_t amount = 0;
    // For a banner: the id of the way to draw, and which of its costs is paid; "-1" for the last.
    std::string costInfo = {}, discountID = {};

    std::string toText() const {
        return formatText("Market: {0}, ProductID: {1}\nAmount: {2}, DiscountID: {3}", market, productID,
                          amount, discountID);
    }
};

struct Validation {
    bool success = false;
    Request originalRequest;
    MessageType messageType{};

    Future<Validation> toFuture() const { return futures::success(*this); }
};

// A refused purchase is a result too; its future fails only when something has thrown.
struct Result {
    struct TransactionCost {
        ProductCost costDefinition;
        std::int32_t amount = 0;
    };

    std::string transactionId;        // only of what was paid
    bool transactionSuccess = false;  // whether it was paid
    Request originalRequest;
    Validation validation;
    std::optional<InAppPurchaser::PurchaseResult> iapResult;  // the store's answer
    std::optional<LocalRewardDispatcher::Result> rewardResult;
    std::optional<std::uint32_t> stockChangesAfterPurchase;  // what is left of a limited product
    TransactionCost transactionCost;

    Result() = default;
    Result(Request request, Validation validation)
        : originalRequest(std::move(request)), validation(std::move(validation)) {}
    static Result failure(const Validation& validation) { return {validation.originalRequest, validation}; }
    static Result refused(const Request& request, MessageType why) { return failure({false, request, why}); }
    // Of a payment that was tried. One that succeeds without an id of its own gets a new one.
    static Result completed(bool success, const Request& originalRequest, const Validation& validation,
                            const TransactionCost& issueCost, const std::string& customTransactionId = {},
                            const std::optional<InAppPurchaser::PurchaseResult>& iapResult = {});

    Future<Result> toFuture() const { return futures::success(*this); }
};

}
