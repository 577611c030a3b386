#include "data/config/gameconfig.h"

namespace Tavik::GameConfig {

namespace {

constexpr std::pair<CurrencyKey::Type, const char*> CURRENCY_ICONS[] = {
    {CurrencyKey::Type::SoftCurrency, "Common-icon-coin"},
    {CurrencyKey::Type::PaidSoftCurrency, "Common-icon-coin"},
    {CurrencyKey::Type::HardCurrency, "Common-icon-gem"},
    {CurrencyKey::Type::PaidHardCurrency, "Common-icon-gem"},
    {CurrencyKey::Type::Essence, "Common-icon-exp"},
    {CurrencyKey::Type::ReviveToken, "MissionUI-icon-resurrection"},
    {CurrencyKey::Type::DailyPoint, "Common-icon-star"},
    {CurrencyKey::Type::WeeklyPoint, "Common-icon-star"},
    {CurrencyKey::Type::NewbieMissionPoint, "Common-icon-star"},
};

struct EnergyRow {
    Energy::EnergyType type;
    std::int32_t key;
    const char* icon;
};
constexpr EnergyRow ENERGIES[] = {
    {Energy::EnergyType::Stamina, 9999, "Common-icon-energy"},
    {Energy::EnergyType::EnergyAdRecharge, 1212, "Common-icon-energy"},
    {Energy::EnergyType::EnergyGemRecharge, 12123, "Common-icon-energy"},
    {Energy::EnergyType::Dungeon_Revive_Ad, 168, "Common-icon-energy"},
    {Energy::EnergyType::Dungeon_Revive_Time, 888, "Common-icon-energy"},
    {Energy::EnergyType::Gacha_Character_Ad, 124243, "Common-icon-ads"},
    {Energy::EnergyType::Gacha_Gear_Ad, 123455, "Common-icon-ads"},
    {Energy::EnergyType::Quick_Patrol_Times, 1000, ""},
};

template <std::size_t N> int costOf(const int (&costs)[N], int times) {
    return times >= 0 && times < static_cast<int>(N) ? costs[times] : -1;
}

}

std::int32_t CurrencyKey::convertCurrencyNameToCurrencyKey(std::string_view currencyName) {
    auto type = convertNameToType(currencyName);
    return enumDefined(type) ? static_cast<std::int32_t>(type) : 0;
}

CurrencyKey::Type CurrencyKey::convertNameToType(std::string_view currencyName) {
    return enumParse<Type>(currencyName, true).value_or(Type::None);
}

std::int32_t Energy::getEnergyKey(EnergyType type) {
    for (auto& energy : ENERGIES)
        if (energy.type == type) return energy.key;
    return 0;
}

std::int32_t Energy::convertEnergyNameToEnergyKey(std::string_view energyName) {
    return getEnergyKey(enumParse<EnergyType>(energyName, true).value_or(EnergyType::None));
}

std::string Energy::getEnergyIconNameByKey(std::int32_t energyKey) {
    for (auto& energy : ENERGIES)
        if (energy.key == energyKey) return energy.icon;
    return "";
}

int Energy::getEnergyGemRechargeCost(int rechargeRemain) {
    return rechargeRemain >= 1 && rechargeRemain <= 3 ? 400 - 100 * rechargeRemain : 0;
}

std::string CommonIcon::getCurrencyIconNameByKey(std::int32_t currencyKey) {
    return getCurrencyIconNameByType(static_cast<CurrencyKey::Type>(currencyKey));
}

std::string CommonIcon::getCurrencyIconNameByType(CurrencyKey::Type type) {
    for (auto& [currency, icon] : CURRENCY_ICONS)
        if (currency == type) return icon;
    return "";
}

int Dungeon::getRespawnTokenCost(int times) { return costOf({1, 2, 3}, times); }
int Dungeon::getRespawnGemCost(int times) { return costOf({50, 100, 150}, times); }

int Player::TeamSlotUnlock::getUnlockCountFromChapterProgress(std::uint64_t chapterFirstClearCount) {
    struct Step {
        std::uint64_t chapters;
        int slots;
    };
    constexpr Step STEPS[] = {{20, 13}, {17, 12}, {14, 11}, {12, 9}, {9, 8}, {6, 7}, {3, 6}, {1, 5}};
    for (auto& step : STEPS)
        if (chapterFirstClearCount >= step.chapters) return step.slots;
    return 4;
}

float getTreasureTierWeight(int tier) {
    constexpr float WEIGHTS[] = {12, 6, 4, 3, 2};
    return tier >= 1 && tier <= 5 ? WEIGHTS[tier - 1] : 0;
}

}
