#pragma once
// What a dynamic skill does, as tables write it.
#include "basics/fields.h"
#include "basics/names.h"

namespace Tavik {

struct DynamicSkillAction {
    MEMBER_ENUM(Type, std::int32_t, None,
                AddBuff,               // stat, how it is added, value, seconds
                AddDebuff,             // the same; the value is taken away
                AddModifier,           // stat, how it is added, value; for as long as the skill is there
                AddWeapon,             // this one and the next two do nothing
                AddSupply,             //
                AddSubEmitter,         //
                CastAttackSkill,       // skill and level, source of its hits
                DoCombatEffect,        // effect, value; then, if need be, seconds and chance
                ChangeMainWeapon,      // weapon
                NotifySkillCastEvent,  // channel of EveryCharacterSkillCastCount
    );

    struct Factory;  // makes the action of a cell, in a battle

    Type type{};
    List<std::string> param;
    void fields(FieldList& f) { f("type", type)("param", param); }
};

}
