/*
 * Answers lookups in the tables of the game's rules: prices, icons, energy keys, team slots and
 * treasure weights. Names are parsed into enumerators, which then lead to the key; what is not
 * found yields a neutral value such as 0, -1 or an empty string instead of an exception. The two
 * login functions judge whether a clock can be right.
 */
#include "data/config/gameconfig.h"

#include <span>

#include "core/datetimeutil.h"
#include "runtime/time/clock.h"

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

// `times` counts what has been done so far, so 0 gives the first price.
int costOf(std::span<const int> costs, int times, int otherwise) {
    return times >= 0 && times < std::ssize(costs) ? costs[times] : otherwise;
}

}

std::int32_t CurrencyKey::convertCurrencyNameToCurrencyKey(std::string_view currencyName) {
    auto type = convertNameToType(currencyName);
    // A number that is no key gets through the parser, so it is filtered here: "5" gives 0.
    return enumDefined(type) ? static_cast<std::int32_t>(type) : 0;
}

CurrencyKey::Type CurrencyKey::convertNameToType(std::string_view currencyName) {
    return enumParse<Type>(currencyName, true).value_or(Type::None);
}

std::int32_t Energy::convertEnergyNameToEnergyKey(std::string_view energyName) {
    return getEnergyKey(enumParse<EnergyType>(energyName, true).value_or(EnergyType::None));
}

std::string Energy::getEnergyIconNameByKey(std::int32_t energyKey) {
    for (auto& energy : ALLOWANCES)
        if (energy.key == energyKey) return energy.icon;
    return "";
}

int Energy::getEnergyGemRechargeCost(int rechargeRemain) {
    // Turns refills left into refills done: 3 left gives index 0 and 100 gems, 1 left gives 300,
    // and 0 left runs past the end and gives 0.
    return costOf(GEMS_FOR_A_REFILL, int(std::size(GEMS_FOR_A_REFILL)) - rechargeRemain, 0);
}

bool Login::isInGamesTime(std::int64_t unixTimeMS) {
    static const auto firstYear = DateTime(2026, 1, 1).unixMilliseconds();
    return unixTimeMS >= firstYear;
}

bool Login::isTimeLost() {
    auto device = runtime::DeviceClock::utcNow().unixMilliseconds();
    // daysBehind is asked only about a time that passes the first check.
    return !isInGamesTime(device) || DateTimeUtil::daysBehind(device) != 0;
}

std::string CommonIcon::getCurrencyIconNameByKey(std::int32_t currencyKey) {
    return getCurrencyIconNameByType(static_cast<CurrencyKey::Type>(currencyKey));
}

std::string CommonIcon::getCurrencyIconNameByType(CurrencyKey::Type type) {
    for (auto& [currency, icon] : CURRENCY_ICONS)
        if (currency == type) return icon;
    return "";
}

int Dungeon::getRespawnTokenCost(int times) { return costOf(TOKENS_FOR_A_RESPAWN, times, -1); }
int Dungeon::getRespawnGemCost(int times) { return costOf(GEMS_FOR_A_RESPAWN, times, -1); }

int Player::TeamSlotUnlock::getUnlockCountFromChapterProgress(std::uint64_t chapterFirstClearCount) {
    struct Step {
        std::uint64_t chapters;
        int slots;
    };
    // Must stay in falling order, as the first step reached wins: 13 chapters miss 20, 17 and 14
    // but reach 12, which gives 9 slots.
    constexpr Step STEPS[] = {{20, 13}, {17, 12}, {14, 11}, {12, 9}, {9, 8}, {6, 7}, {3, 6}, {1, 5}};
    for (auto& step : STEPS)
        if (chapterFirstClearCount >= step.chapters) return step.slots;
    return 4;
}

float getTreasureTierWeight(int tier) {
    // Relative weights that add up to 27, so tier 1 has 12 parts of 27. Tiers start at 1, hence
    // the shift.
    constexpr float WEIGHTS[] = {12, 6, 4, 3, 2};
    return tier >= 1 && tier <= 5 ? WEIGHTS[tier - 1] : 0;
}

}
