/*
 * Builds the result of a payment that was tried, with its cost and the store's answer attached
 * whether or not it succeeded.
 */
#include "mainbase/purchase/purchase.h"

#include "mainbase/save/newkeys.h"

namespace Tavik::VoPurchase {

Result Result::completed(bool success, const Request& originalRequest, const Validation& validation,
                         const TransactionCost& issueCost, const std::string& customTransactionId,
                         const std::optional<InAppPurchaser::PurchaseResult>& iapResult) {
    Result result(originalRequest, validation);
    result.transactionSuccess = success;
    // A failed payment keeps an empty id, even if one was passed in.
    if (success) result.transactionId = customTransactionId.empty() ? NewKeys::guid() : customTransactionId;
    result.transactionCost = issueCost;
    result.iapResult = iapResult;
    return result;
}

}
