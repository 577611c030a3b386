#pragma once
// One choice of a level-up, or one prize of a treasure chest.
#include <variant>

#include "battle/equipment/equipmentstate.h"
#include "battle/team/unitteam.h"
#include "data/battle/pickupsinfo.h"

namespace Tavik {

// A hero, and his weapon as it will be.
struct CharacterEquipmentStatePair {
    UnitTeam::CharacterInstance character;
    Ptr<CharacterEquipmentState> eqState;
};

struct LevelUpSelectionSlotDesc {
    MEMBER_ENUM(Type, std::int32_t, None,
                Supply_EqState,                // a supply at the level that is offered
                DungeonWeapon_EqState,         // the same for a weapon; no level-up offers one
                MemberCharacter_Upgrade_Pair,  // a hero on the field, and his weapon one level up
                MemberCharacter_New_Pair,      // a hero who waits, and his weapon
                MemberCharacter_Evo_Pair,      // a hero on the field, and the final form of his weapon
                PickupInfo, );

    std::string objectId = {};  // of the hero's card, the supply or the pick-up
    Type type = Type::None;
    std::variant<std::monostate, Ptr<CharacterEquipmentState>, CharacterEquipmentStatePair, Info<PickupsInfo>>
        uglyData = {};

    bool isValid() const { return type != Type::None; }

    // Each is empty for a choice of another kind.
    Ptr<CharacterEquipmentState> asEquipmentState() const { return as<Ptr<CharacterEquipmentState>>(); }
    CharacterEquipmentStatePair asCharacterInstance() const { return as<CharacterEquipmentStatePair>(); }
    Info<PickupsInfo> asPickupInfo() const { return as<Info<PickupsInfo>>(); }

private:
    template <class T> T as() const {
        const T* payload = isValid() ? std::get_if<T>(&uglyData) : nullptr;
        return payload ? *payload : T{};
    }
};

}
