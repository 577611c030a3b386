#pragma once
// How much the player has of each currency. No amount stands in memory or in the save as it is.
#include "mainbase/save/parts/rows.h"

namespace Tavik {

struct CurrencyRecord {
    std::int32_t key = 0;       // a GameConfig::CurrencyKey; 0 for no currency
    std::int64_t enAmount = 0;  // masked
    std::int64_t expireTime = 0;

    CurrencyRecord() = default;
    CurrencyRecord(std::int32_t key, std::int64_t amount) : key(key) { setAmount(amount); }
    explicit CurrencyRecord(const SerializationInfo& info);

    std::int64_t amount() const { return enAmount ^ mask(); }
    void setAmount(std::int64_t amount) { enAmount = amount ^ mask(); }

    bool operator==(const CurrencyRecord& o) const { return key == o.key; }
    std::size_t hash() const { return key; }
    void fields(FieldList& f) { f("key", key)("enAmount", enAmount)("expireTime", expireTime); }

private:
    // Every save on every device depends on this number.
    std::int64_t mask() const { return std::int64_t(std::uint64_t(key) * 0x9E3779B97F4A7C15); }
};

struct WalletData {
    ReactiveCollection<CurrencyRecord> currencies;

    WalletData() = default;
    explicit WalletData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    // An empty record for a currency that the player never had.
    void getCurrency(int currencyKey, CurrencyRecord& record) const;
    void setCurrencyRecord(const CurrencyRecord& currency) { storeRow(currencies, currency); }

    // Both give the new total. False, and nothing changes, for an amount of 0 and for a total below 0.
    bool addCurrencyAmount(int currencyKey, int amount, CurrencyRecord& result);
    bool addCurrencyAmount(CurrencyRecord& currency, std::int64_t amount);
};
using IWalletData = WalletData;

}
