#pragma once
// How often the player has bought each product.
#include "mainbase/save/parts/rows.h"

namespace Tavik {

struct PurchaseRecord {
    std::string productID;
    std::uint32_t purchaseCount = 0;

    bool isValid() const { return !productID.empty(); }

    bool operator==(const PurchaseRecord& o) const { return productID == o.productID; }
    bool operator==(std::string_view otherId) const { return productID == otherId; }
    std::size_t hash() const { return isValid() ? std::hash<std::string>()(productID) : 0; }
    void fields(FieldList& f) { f("productID", productID)("purchaseCount", purchaseCount); }
};

struct PurchaseData {
    ReactiveCollection<PurchaseRecord> purchases;

    PurchaseData() = default;
    explicit PurchaseData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    // An empty record and -1 for what was never bought.
    bool tryGetPurchaseRecord(const std::string& productID, PurchaseRecord& record, int& recordIndex) const;
    void addPurchaseRecord(const std::string& productID);  // counts one purchase

    // The store's transactions whose goods the player has got, so that none is granted twice.
    bool hasStoreTransaction(const std::string& transactionId) const;
    void addStoreTransaction(const std::string& transactionId) {
        _storeTransactions.push_back(transactionId);
    }

private:
    List<std::string> _storeTransactions;
};

}
