#pragma once
// The fixed numbers of the game that no table holds: currencies and energies with their keys, what a new
// player owns, what a second life in battle costs, how chapters open team slots.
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

// The key under which saves count an energy.
std::int32_t getEnergyKey(EnergyType type);
// By name in any letter case, or by the number of the enumerator, not of the key. 0 for everything else.
std::int32_t convertEnergyNameToEnergyKey(std::string_view energyName);
std::string getEnergyIconNameByKey(std::int32_t energyKey);  // empty for an unknown key

// Gems for a refill of stamina, while so many refills are left today. 0 when there is none to buy.
int getEnergyGemRechargeCost(int rechargeRemain);

int getUpdatedMaxStaminaAmount();  // with what the player's rewards add for some days

}

namespace Patrol {

int getUpdateMaxQuickPatrolCount();  // in a day; the same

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

// What the next second life costs after so many of its kind in this battle. -1 when there is no further one.
int getRespawnTokenCost(int times);
int getRespawnGemCost(int times);

}

namespace Player::TeamSlotUnlock {

// How many places of the team are open after so many chapters were cleared for the first time.
int getUnlockCountFromChapterProgress(std::uint64_t chapterFirstClearCount);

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
