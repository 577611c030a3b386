/*
 * Reads and writes the currency rows, and adds to or takes from them. A change starts from the
 * held row, not from the amount in the caller's record, and stores the new total under the same
 * key.
 */
#include "mainbase/save/parts/walletdata.h"

#include "mainbase/save/savedentries.h"

namespace Tavik {

CurrencyRecord::CurrencyRecord(const SerializationInfo& info) {
    // The key is read before the amount is set, because the mask is computed from the key.
    if (info.has("key")) info.read("key", key);
    setAmount(0);  // a masked 0 for a lost amount: a plain 0 would unmask as a fortune or a debt
    if (info.has("enAmount")) info.read("enAmount", enAmount);
    if (info.has("expireTime")) info.read("expireTime", expireTime);
}

WalletData::WalletData(const SerializationInfo& info)
    : currencies(SavedEntries::readRows<CurrencyRecord>(info, "currencies")) {}

void WalletData::GetObjectData(SerializationWriter& w) const { w("currencies", currencies); }

void WalletData::getCurrency(int currencyKey, CurrencyRecord& record) const {
    tryGetRow(currencies, &CurrencyRecord::key, currencyKey, record);
}

bool WalletData::addCurrencyAmount(int currencyKey, int amount, CurrencyRecord& result) {
    result = CurrencyRecord(currencyKey, 0);
    return addCurrencyAmount(result, amount);
}

bool WalletData::addCurrencyAmount(CurrencyRecord& currency, std::int64_t amount) {
    CurrencyRecord held;
    getCurrency(currency.key, held);
    // With 5 held, an amount of -5 gives 0 and is stored; -6 would give -1 and is refused before
    // anything is written.
    if (amount == 0 || held.amount() + amount < 0) return false;
    currency.setAmount(held.amount() + amount);
    setCurrencyRecord(currency);
    return true;
}

}
