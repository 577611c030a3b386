#pragma once
// The rules' numbers that no table holds: what things cost, how often they may be done in a day and what they
// bring; the keys of currencies and energies; how chapters open team slots; what a new player owns.
#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "basics/names.h"

namespace Tavik::GameStyle {
enum class ColorState : std::int32_t;
}

namespace Tavik::GameConfig {

namespace CurrencyKey {

// The values are the keys under which saves and wallets keep amounts.
NAMED_ENUM(Type, std::int32_t, None = 0,
           SoftCurrency = -8090,           // gold
           PaidSoftCurrency = 2147483558,  // bought gold, spent together with gold
           HardCurrency = -6040,           // gems
           PaidHardCurrency = 2147483583,  // bought gems, spent together with gems
           Essence = -6050,                // levels up characters
           ReviveToken = -6060, DailyPoint = -6070, WeeklyPoint = -6080, NewbieMissionPoint = -6090);

// A name in any letter case, or the key itself as a number. 0 for everything else.
std::int32_t convertCurrencyNameToCurrencyKey(std::string_view currencyName);
// The same, but a number that is no key comes back as it is.
Type convertNameToType(std::string_view currencyName);

}

namespace Energy {

// What fills up again by itself: stamina, and how often something may be done in a day.
NAMED_ENUM(EnergyType, std::int32_t, None, Stamina, EnergyAdRecharge, EnergyGemRecharge, Dungeon_Revive_Ad,
           Dungeon_Revive_Time, Gacha_Character_Ad, Gacha_Gear_Ad, Quick_Patrol_Times);

// More stamina at once: for an advert, or for gems at a price that rises with each refill of a day.
inline constexpr int STAMINA_FOR_AN_ADVERT = 5, STAMINA_FOR_GEMS = 15;
inline constexpr int GEMS_FOR_A_REFILL[] = {100, 200, 300};

inline constexpr int STAMINA_OF_A_RUN = 5;      // what it costs
inline constexpr int STAMINA_FOR_A_LEVEL = 5;   // what a new level of the account brings
inline constexpr int MINUTES_FOR_STAMINA = 20;  // until one point has come back

struct Allowance {
    EnergyType type{};
    std::int32_t key = 0;  // under which saves count it: it must never change
    int most = 0;          // without what month cards add
    int refill = 0;        // how much comes back at midnight; of stamina, at a time
    const char* icon = "";
};
inline constexpr int ALL = 99;
inline constexpr Allowance ALLOWANCES[] = {
    {EnergyType::Stamina, 9999, 30, 1, "Common-icon-energy"},
    {EnergyType::EnergyAdRecharge, 1212, 3, ALL, "Common-icon-energy"},
    {EnergyType::EnergyGemRecharge, 12123, std::size(GEMS_FOR_A_REFILL), ALL, "Common-icon-energy"},
    {EnergyType::Dungeon_Revive_Ad, 168, 3, 1, "Common-icon-energy"},
    {EnergyType::Dungeon_Revive_Time, 888, 9, 3, "Common-icon-energy"},
    {EnergyType::Gacha_Character_Ad, 124243, 3, 3, "Common-icon-ads"},
    {EnergyType::Gacha_Gear_Ad, 123455, 3, 3, "Common-icon-ads"},
    {EnergyType::Quick_Patrol_Times, 1000, 3, ALL, ""},
};

// An empty one where there is none.
constexpr Allowance allowanceOf(EnergyType type) {
    auto* found = std::ranges::find(ALLOWANCES, type, &Allowance::type);
    return found == std::end(ALLOWANCES) ? Allowance() : *found;
}
constexpr std::int32_t getEnergyKey(EnergyType type) { return allowanceOf(type).key; }
// By name in any letter case, or by the number of the enumerator, not of the key. 0 for everything else.
std::int32_t convertEnergyNameToEnergyKey(std::string_view energyName);
std::string getEnergyIconNameByKey(std::int32_t energyKey);  // empty for an unknown key

// Gems for a refill of stamina, while so many refills are left today. 0 when there is none to buy.
int getEnergyGemRechargeCost(int rechargeRemain);

int getUpdatedMaxStaminaAmount();  // with what the player's rewards add for some days

}

namespace Patrol {

inline constexpr int LONGEST_HOURS = 24;                   // it gathers no longer
inline constexpr int QUICK_HOURS = 5, QUICK_STAMINA = 15;  // what a quick one brings at once, and costs

int getUpdateMaxQuickPatrolCount();  // in a day, with what the player's rewards add

}

namespace Login {

// A calendar brings the rewards of its box, one a day.
struct Calendar {
    const char* rewardBoxId;
    int days;
};
inline constexpr Calendar DAILY{"MonthlyLoginBonus_1", 30};  // it starts again after its last
inline constexpr Calendar NEWBIE{"NewbieLoginBonus_1", 14};  // once, beside the other one

inline constexpr int DAYS_OF_NEWBIE_MISSIONS = 12;  // from the moment in which the account was made

// False for a time before the game's first year: the clock that has shown it was wrong.
bool isInGamesTime(std::int64_t unixTimeMS);
// Whether the device's clock has lost the time: it shows such a time, or has gone on from one.
bool isTimeLost();

}

namespace CommonIcon {

// The sprite of a currency; empty for None and for what is no currency.
std::string getCurrencyIconNameByKey(std::int32_t currencyKey);
std::string getCurrencyIconNameByType(CurrencyKey::Type type);

// The sprite of a reward box, or of the first one of a group, and the frame behind it. Empty and None when
// there is none.
using RewardIcon = std::pair<std::string, GameStyle::ColorState>;
RewardIcon getRewardBoxIconAndColorState(const std::string& rewardBoxId);
RewardIcon getRewardGroupIconAndColorState(const std::string& rewardGroupId);

}

namespace Dungeon {

// Second lives: how many a run allows at most, and what the first one costs, the second ..
inline constexpr int MOST_RESPAWNS = 3;
inline constexpr int TOKENS_FOR_A_RESPAWN[] = {1, 2, 3}, GEMS_FOR_A_RESPAWN[] = {50, 100, 150};

// What the next second life costs after so many of its kind in this battle. -1 when there is no further one.
int getRespawnTokenCost(int times);
int getRespawnGemCost(int times);

}

namespace Player::TeamSlotUnlock {

// How many places of the team are open after so many chapters were cleared for the first time.
int getUnlockCountFromChapterProgress(std::uint64_t chapterFirstClearCount);

}

namespace Gems {

inline constexpr int FOR_A_RATING = 500;
// The lifetime privilege: what everybody may claim, and what piles up for its owner.
inline constexpr int FREE_A_DAY = 10, PILED_UP_A_DAY = 110;

}

// What a new player starts with.
inline constexpr std::array<std::string_view, 3> defaultCharacterIds = {"character_22", "character_24",
                                                                        "character_26"};
inline constexpr std::array<std::string_view, 1> defaultGearIds = {"Gloves1"};
inline constexpr std::array<std::string_view, 0> defaultItemIds = {};
inline constexpr std::array<std::pair<CurrencyKey::Type, int>, 5> defaultCurrency = {
    {{CurrencyKey::Type::SoftCurrency, 900},
     {CurrencyKey::Type::PaidSoftCurrency, 0},
     {CurrencyKey::Type::HardCurrency, 0},
     {CurrencyKey::Type::PaidHardCurrency, 0},
     {CurrencyKey::Type::Essence, 0}}};

// How many treasures a chest in battle may hold, and how likely each number is.
inline constexpr std::array TREASURE_TIER = {1, 2, 3, 4, 5};
float getTreasureTierWeight(int tier);

}
