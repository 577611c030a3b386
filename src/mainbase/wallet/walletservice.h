#pragma once
// Reads, adds and spends currencies. Gold and gems each come in a free and a paid kind, which count together;
// the free kind is spent first. What is refused answers false and changes nothing.
#include "data/config/gameconfig.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class WalletService : public IMainBaseService {
public:
    void unregister() override { _currencyChangedEvent.clear(); }

    // Tells the new record. Its listeners end when a battle starts.
    IVoEvent<CurrencyRecord>& currencyChangedEvent() { return _currencyChangedEvent; }
    void notifyCurrencyChange(int currencyKey);
    void notifyGoldChange();

    // `secondaryCurrency` is the key of the paid kind, or 0.
    std::int64_t getTotalCurrencyOf(int currencyKey, int secondaryCurrency) const;
    std::int64_t getTotalGoldCurrency() const;
    std::int64_t getTotalDiamondCurrency() const;
    std::int64_t getTotalEssence() const;
    std::int64_t getTotalReviveToken() const;
    bool isCurrencySufficient(std::int64_t cost, int currencyKey, int secondaryCurrency) const;
    bool isGoldSufficient(std::int64_t cost) const { return getTotalGoldCurrency() >= cost; }
    bool isDiamondSufficient(std::int64_t cost) const { return getTotalDiamondCurrency() >= cost; }

    // The amount may be negative, but not 0. Gold and gems that come in are counted, and counting saves.
    bool addCurrency(int currencyKey, int amount, CurrencyRecord& result);
    bool addCurrency(int currencyKey, int amount, bool saveAfterAdd = true);
    // Tells nobody, and does nothing to a currency that the player never had.
    void resetCurrency(int currencyKey, int amount, bool autoSaveData = true);

    // A cost must be above 0. Who spends without saving tells the listeners himself.
    bool useCurrency(std::int64_t cost, int currencyKey, int secondaryCurrencyKey,
                     bool autoSaveAfterUse = true);
    bool useGold(std::int64_t cost, bool autoSaveAfterUse = true, bool notifyAchievement = true);
    bool useDiamond(std::int64_t cost, bool autoSaveAfterUse = true, bool notifyAchievement = true);
    bool useEssence(std::int64_t cost, bool autoSaveAfterUse = true);
    bool tryConsumeCurrency(std::int64_t cost, CurrencyRecord& curRecord, bool raiseChangedEvent);

    static AchievementService& getAchievementService() { return MainBaseServices::achievement(); }

private:
    VoEvent<CurrencyRecord> _currencyChangedEvent;
};

// The keys as wallets take them.
namespace Currency {

using Type = GameConfig::CurrencyKey::Type;
inline constexpr int GOLD = int(Type::SoftCurrency), PAID_GOLD = int(Type::PaidSoftCurrency);
inline constexpr int GEMS = int(Type::HardCurrency), PAID_GEMS = int(Type::PaidHardCurrency);
inline constexpr int ESSENCE = int(Type::Essence), REVIVE_TOKENS = int(Type::ReviveToken);
inline constexpr int DAILY_POINTS = int(Type::DailyPoint), WEEKLY_POINTS = int(Type::WeeklyPoint);

}

}
