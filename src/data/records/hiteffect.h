#pragma once
// What a hit does to its target, and where it comes from.
#include "basics/names.h"

namespace Tavik {

struct HitEffect {
    MEMBER_ENUM(EffectType, std::int32_t, Invalid, Damage, Heal, Burn, Freeze, Poison, Stun, Slow, KnockBack,
                InstantKill, );

    EffectType type{};
    float value = 0;     // of damage a multiplier, of healing an amount, of a push a distance in the world
    float duration = 0;  // seconds
};

struct HitChannel {
    MEMBER_ENUM(SourceType, std::int32_t, None, MainWeapon, Weapon, CharacterSkill1, CharacterSkill2,
                CharacterSkill3, DynamicSkill, UltimateSkill, PickUpItem, Monster, Boss, DebugWeapon,
                DebugMainWeapon, );

    HitChannel() = default;
    HitChannel(std::string_view id, SourceType sourceType);
    bool operator==(const HitChannel&) const = default;

    // Its letters are kept for the whole run, so that the channel travels with every hit for free.
    std::string_view id;
    SourceType sourceType{};
};

}
