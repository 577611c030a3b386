/*
 * Works on the wallet in the player's save and keeps no amounts of its own, so each total is read
 * afresh. Additions go to the wallet first, then to the achievement counters, then to the
 * listeners; spending checks the joint total, takes from up to two currencies and then saves if
 * asked. Usage is counted in useGold and useDiamond, after the spending has succeeded.
 */
#include "mainbase/wallet/walletservice.h"

#include "mainbase/missions/achievementservice.h"

namespace Tavik {

using namespace Currency;

static CurrencyRecord recordOf(int currencyKey) {
    CurrencyRecord record;
    playerSave().wallet->getCurrency(currencyKey, record);
    return record;
}

static void count(const char* counter, std::int64_t amount) {
    // Larger amounts are cut to the 32-bit maximum: 5000000000 is counted as 4294967295.
    WalletService::getAchievementService().increment(counter, std::min<std::int64_t>(amount, UINT32_MAX));
}

void WalletService::notifyCurrencyChange(int currencyKey) {
    _currencyChangedEvent.fire(recordOf(currencyKey));
}

void WalletService::notifyGoldChange() {
    notifyCurrencyChange(GOLD);
    notifyCurrencyChange(PAID_GOLD);
}

// --- totals

std::int64_t WalletService::getTotalCurrencyOf(int currencyKey, int secondaryCurrency) const {
    // Key 0 means no currency, so it counts as nothing and the wallet is not asked.
    auto amountOf = [](int key) { return key == 0 ? 0 : recordOf(key).amount(); };
    return amountOf(currencyKey) + amountOf(secondaryCurrency);
}

std::int64_t WalletService::getTotalGoldCurrency() const { return getTotalCurrencyOf(GOLD, PAID_GOLD); }
std::int64_t WalletService::getTotalDiamondCurrency() const { return getTotalCurrencyOf(GEMS, PAID_GEMS); }
std::int64_t WalletService::getTotalEssence() const { return getTotalCurrencyOf(ESSENCE, 0); }
std::int64_t WalletService::getTotalReviveToken() const { return getTotalCurrencyOf(REVIVE_TOKENS, 0); }

bool WalletService::isCurrencySufficient(std::int64_t cost, int currencyKey, int secondaryCurrency) const {
    return getTotalCurrencyOf(currencyKey, secondaryCurrency) >= cost;
}

// --- adding

bool WalletService::addCurrency(int currencyKey, int amount, CurrencyRecord& result) {
    if (currencyKey == 0 || !playerSave().wallet->addCurrencyAmount(currencyKey, amount, result)) {
        result = {};
        return false;
    }
    // Free and paid gold share one counter; a negative amount, which takes away, is not counted.
    if (amount > 0 && (currencyKey == GOLD || currencyKey == PAID_GOLD)) count("goldReceiveCount", amount);
    if (amount > 0 && (currencyKey == GEMS || currencyKey == PAID_GEMS)) count("gemReceiveCount", amount);
    _currencyChangedEvent.fire(result);
    return true;
}

bool WalletService::addCurrency(int currencyKey, int amount, bool saveAfterAdd) {
    CurrencyRecord result;
    bool isAdded = addCurrency(currencyKey, amount, result);
    savePlayerDataIf(saveAfterAdd);
    return isAdded;
}

void WalletService::resetCurrency(int currencyKey, int amount, bool autoSaveData) {
    // A record with key 0 is no wallet entry, and writing it back would store an amount under no
    // currency.
    if (auto record = recordOf(currencyKey); record.key != 0) {
        record.setAmount(amount);
        playerSave().wallet->setCurrencyRecord(record);
    }
    savePlayerDataIf(autoSaveData);
}

// --- spending

bool WalletService::tryConsumeCurrency(std::int64_t cost, CurrencyRecord& curRecord, bool raiseChangedEvent) {
    if (cost <= 0 || !playerSave().wallet->addCurrencyAmount(curRecord, -cost)) return false;
    if (raiseChangedEvent) _currencyChangedEvent.fire(curRecord);
    return true;
}

bool WalletService::useCurrency(std::int64_t cost, int currencyKey, int secondaryCurrencyKey,
                                bool autoSaveAfterUse) {
    // Checked against both kinds before anything is taken, so a shortage cannot leave the first
    // kind already spent.
    if (cost <= 0 || !isCurrencySufficient(cost, currencyKey, secondaryCurrencyKey)) return false;
    auto free = recordOf(currencyKey), paid = recordOf(secondaryCurrencyKey);
    // With 30 free, 90 paid and a cost of 100, the free kind gives 30 and the paid one 70. With
    // 200 free the paid share is 0, which tryConsumeCurrency refuses without an event, and that
    // answer can be ignored.
    auto freeShare = std::min(free.amount(), cost);
    // The save flag doubles as the event flag, so a spender who defers saving also has to call
    // notifyCurrencyChange or notifyGoldChange.
    tryConsumeCurrency(freeShare, free, autoSaveAfterUse);
    tryConsumeCurrency(cost - freeShare, paid, autoSaveAfterUse);
    savePlayerDataIf(autoSaveAfterUse);
    return true;
}

bool WalletService::useGold(std::int64_t cost, bool autoSaveAfterUse, bool notifyAchievement) {
    if (!useCurrency(cost, GOLD, PAID_GOLD, autoSaveAfterUse)) return false;
    if (notifyAchievement) count("goldUsedAmountCount", cost);
    return true;
}

bool WalletService::useDiamond(std::int64_t cost, bool autoSaveAfterUse, bool notifyAchievement) {
    if (!useCurrency(cost, GEMS, PAID_GEMS, autoSaveAfterUse)) return false;
    if (notifyAchievement) count("gemUsedAmountCount", cost);
    return true;
}

bool WalletService::useEssence(std::int64_t cost, bool autoSaveAfterUse) {
    return useCurrency(cost, ESSENCE, 0, autoSaveAfterUse);
}

}
