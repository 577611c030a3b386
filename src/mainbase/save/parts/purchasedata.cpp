/*
 * Keeps a count of purchases for each product and, apart from it, a list of store transactions,
 * and moves both between memory and the save. Rows are found by product id alone, so a lookup
 * needs no count, and storing a changed copy replaces the row with the same id. Counting a
 * purchase leaves the transaction list as it is.
 */
#include "mainbase/save/parts/purchasedata.h"

#include "mainbase/save/savedentries.h"

namespace Tavik {

PurchaseData::PurchaseData(const SerializationInfo& info)
    : purchases(SavedEntries::readRows<PurchaseRecord>(info, "purchases")) {
    try {
        info.read("storeTransactions", _storeTransactions);
    } catch (const SerializationException&) {
        // They are written only once there are some.
    }
}

void PurchaseData::GetObjectData(SerializationWriter& w) const {
    w("purchases", purchases);
    if (!_storeTransactions.empty()) w("storeTransactions", _storeTransactions);
}

bool PurchaseData::hasStoreTransaction(const std::string& transactionId) const {
    return std::ranges::find(_storeTransactions, transactionId) != _storeTransactions.end();
}

bool PurchaseData::tryGetPurchaseRecord(const std::string& productID, PurchaseRecord& record,
                                        int& recordIndex) const {
    recordIndex = purchases.indexOf({productID});
    record = recordIndex < 0 ? PurchaseRecord() : purchases[recordIndex];
    return recordIndex >= 0;
}

void PurchaseData::addPurchaseRecord(const std::string& productID) {
    if (productID.empty())
        return LogUtil::logException(
            ArgumentException("Trying to add PurchaseData: productID is null or empty"));
    PurchaseRecord before;
    bool isKnown = tryGetRow(purchases, &PurchaseRecord::productID, productID, before);
    // The count before is 0 for a product without a row, so its first purchase is stored as 1; a
    // row with 2 becomes 3.
    PurchaseRecord record{productID, before.purchaseCount + 1};
    storeRow(purchases, record);
    LogUtil::logWarning(formatText(isKnown ? "PurchaseData Updated: {0} {1}" : "PurchaseData Added: {0} {1}",
                                   record.productID, record.purchaseCount));
}

}
