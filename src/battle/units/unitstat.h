/*
 * Names the properties of a unit and the ways in which a modifier may apply to one, as two enums
 * of a byte each. No values are stored and no sums are done here. Beside each enum stands a
 * namesOf that pairs its enumerators with their spelling. Both are friends defined inside a class,
 * so a call finds them through the type of its argument, as in
 * namesOf(UnitStat::PropertyType::Attack).
 */
#pragma once
// The numbers that a unit fights with, and how a modifier changes one.
#include "basics/names.h"

namespace Tavik {

struct UnitStat {
    // The numbers follow from the order, from None = 0 to GoldGainScaler = 20. A new entry in the
    // middle shifts those after it, which matters wherever the number itself is kept; one at the
    // end shifts none. It also needs its row in namesOf below.
    enum class PropertyType : std::uint8_t {
        None,
        MaxHealth,
        HealthRegenAmount,
        HealthRegenRate,
        MoveSpeed,
        Attack,
        CriticalChance,
        DamageResistantAmount,
        UltChargeAmount,
        MainWeaponExtraEmitCount,
        MainWeaponHitBoxScaler,
        MainWeaponCastFrequency,
        ProjectileSpeed,
        ProjectileHitBoxScaler,
        ProjectileLifetimeScaler,
        CastFrequency,
        KnockBackScaler,
        KnockBackResistantScaler,
        PickUpRangeScaler,
        ExperienceGainScaler,
        GoldGainScaler,
    };
    // The argument has no name because its value is not used: its type alone picks this table over
    // the one for ApplyType.
    friend constexpr auto namesOf(PropertyType) {
        using enum PropertyType;
        // The texts repeat the enumerators letter for letter, so renaming one means changing both
        // halves of its row.
        return nameTable<PropertyType>({{"None", None},
                                        {"MaxHealth", MaxHealth},
                                        {"HealthRegenAmount", HealthRegenAmount},
                                        {"HealthRegenRate", HealthRegenRate},
                                        {"MoveSpeed", MoveSpeed},
                                        {"Attack", Attack},
                                        {"CriticalChance", CriticalChance},
                                        {"DamageResistantAmount", DamageResistantAmount},
                                        {"UltChargeAmount", UltChargeAmount},
                                        {"MainWeaponExtraEmitCount", MainWeaponExtraEmitCount},
                                        {"MainWeaponHitBoxScaler", MainWeaponHitBoxScaler},
                                        {"MainWeaponCastFrequency", MainWeaponCastFrequency},
                                        {"ProjectileSpeed", ProjectileSpeed},
                                        {"ProjectileHitBoxScaler", ProjectileHitBoxScaler},
                                        {"ProjectileLifetimeScaler", ProjectileLifetimeScaler},
                                        {"CastFrequency", CastFrequency},
                                        {"KnockBackScaler", KnockBackScaler},
                                        {"KnockBackResistantScaler", KnockBackResistantScaler},
                                        {"PickUpRangeScaler", PickUpRangeScaler},
                                        {"ExperienceGainScaler", ExperienceGainScaler},
                                        {"GoldGainScaler", GoldGainScaler}});
    }

    // Has no data of its own and serves as the scope of ApplyType.
    struct Modifier {
        // Unknown stands first, so a zero-initialised ApplyType is none of the three real ways.
        enum class ApplyType : std::uint8_t { Unknown, FlatAdd, PercentAdd, PercentMult };
        friend constexpr auto namesOf(ApplyType) {
            using enum ApplyType;
            // Like the table above, this one has a row for each enumerator, Unknown included.
            return nameTable<ApplyType>({{"Unknown", Unknown},
                                         {"FlatAdd", FlatAdd},
                                         {"PercentAdd", PercentAdd},
                                         {"PercentMult", PercentMult}});
        }
    };
};

}
