/*
 * Holds plain values that describe a hit: an effect with its strength and length, and the channel
 * it came through. Each enum has a table of names beside it, returned by a friend function that is
 * found through the type of its argument. Generic code can therefore ask for the names of either
 * enum without naming the struct around it.
 */
#pragma once
// What a hit does to its target, and where it comes from.
#include "basics/names.h"

namespace Tavik {

struct HitEffect {
    // Numbered from 0 in the order written, up to 9 for InstantKill; an entry put in the middle
    // shifts those after it.
    enum class EffectType : std::int32_t {
        Invalid,
        Damage,
        Heal,
        Burn,
        Freeze,
        Poison,
        Stun,
        Slow,
        KnockBack,
        InstantKill,
    };
    friend constexpr auto namesOf(EffectType) {
        using enum EffectType;
        // The pairs are written by hand, so a new enumerator needs its pair here as well.
        return nameTable<EffectType>({{"Invalid", Invalid},
                                      {"Damage", Damage},
                                      {"Heal", Heal},
                                      {"Burn", Burn},
                                      {"Freeze", Freeze},
                                      {"Poison", Poison},
                                      {"Stun", Stun},
                                      {"Slow", Slow},
                                      {"KnockBack", KnockBack},
                                      {"InstantKill", InstantKill}});
    }

    // Starts as Invalid, the enumerator with the value 0.
    EffectType type{};
    float value = 0;     // of damage a multiplier, of healing an amount, of a push a distance in the world
    float duration = 0;  // seconds
};

struct HitChannel {
    enum class SourceType : std::int32_t {
        None,
        MainWeapon,
        Weapon,
        CharacterSkill1,
        CharacterSkill2,
        CharacterSkill3,
        DynamicSkill,
        UltimateSkill,
        PickUpItem,
        Monster,
        Boss,
        DebugWeapon,
        DebugMainWeapon,
    };
    friend constexpr auto namesOf(SourceType) {
        using enum SourceType;
        return nameTable<SourceType>({{"None", None},
                                      {"MainWeapon", MainWeapon},
                                      {"Weapon", Weapon},
                                      {"CharacterSkill1", CharacterSkill1},
                                      {"CharacterSkill2", CharacterSkill2},
                                      {"CharacterSkill3", CharacterSkill3},
                                      {"DynamicSkill", DynamicSkill},
                                      {"UltimateSkill", UltimateSkill},
                                      {"PickUpItem", PickUpItem},
                                      {"Monster", Monster},
                                      {"Boss", Boss},
                                      {"DebugWeapon", DebugWeapon},
                                      {"DebugMainWeapon", DebugMainWeapon}});
    }

    // DungeonRecorder sums damage under this id; a hit that leaves it empty is not counted there.
    std::string id;
    SourceType sourceType{};
};

}
