#pragma once
// When a dynamic skill acts, as tables write it.
#include "basics/fields.h"
#include "basics/names.h"

namespace Tavik {

struct DynamicSkillCondition {
    MEMBER_ENUM(Type, std::int32_t, None,
                DefaultOnce,  // at once, and never again
                // At every so-manyth event of a kind. The parameter is how many; before it stands a channel
                // for EveryCharacterSkillCastCount.
                EveryHitCount, EveryKillCount, EveryPickUpCount, EveryMainWeaponHitCount,
                EveryMainWeaponKillCount, EveryMainWeaponCastCount, EveryUltimateSkillCastCount,
                EveryCharacterSkillCastCount, EveryCriticalHitCount, OnReceiveDamage, OnReceiveHeal, );

    // In a battle: what conditions listen to, and who makes them.
    struct Event;
    struct Factory;

    Type type{};
    List<std::string> param;
    void fields(FieldList& f) { f("type", type)("param", param); }
};

}
