#pragma once
// The numbers that a unit fights with, and how a modifier changes one.
#include "basics/names.h"

namespace Tavik {

struct UnitStat {
    MEMBER_ENUM(PropertyType, std::uint8_t, None, MaxHealth, HealthRegenAmount, HealthRegenRate, MoveSpeed,
                Attack, CriticalChance, DamageResistantAmount, UltChargeAmount, MainWeaponExtraEmitCount,
                MainWeaponHitBoxScaler, MainWeaponCastFrequency, ProjectileSpeed, ProjectileHitBoxScaler,
                ProjectileLifetimeScaler, CastFrequency, KnockBackScaler, KnockBackResistantScaler,
                PickUpRangeScaler, ExperienceGainScaler, GoldGainScaler, );

    struct Modifier {
        MEMBER_ENUM(ApplyType, std::uint8_t, Unknown, FlatAdd, PercentAdd, PercentMult);
    };
};

}
