#pragma once
// What the cards of a run show for a choice, a prize, or something that the team holds.
#include "run/screens/cards/itemcard.h"
#include "run/upgrades/levelupselectionslotdesc.h"

namespace Tavik {

struct DungeonItemCardImpl {
    using DisplayDesc = DungeonItemCardUIBase::DisplayDesc;

    // Empty, and an error in the log, for a choice that is not valid.
    static DisplayDesc getDisplayFromRewardSlot(const LevelUpSelectionSlotDesc& desc);
    static DisplayDesc asDungeonEquipmentInfo(const IEquipmentLevelInfo* levelInfo);  // empty for none
    static DisplayDesc asCharacter(const CharacterEquipmentStatePair& character);
    static DisplayDesc asPickup(const PickupsInfo& pickup);

    // For an inventory, where nothing is about to change.
    static DisplayDesc asHeld(const IEquipmentLevelInfo& levelInfo);
};

// The row of a weapon or a supply. Throws NotSupportedException for whatever else.
Info<IEquipmentInfo> equipmentOf(const IEquipmentLevelInfo& levelInfo);
// The main weapon of a hero on the field, as far as it has grown. None where he holds none.
const IEquipmentLevelInfo* mainWeaponOf(const UnitTeam::CharacterInstance& hero);

}
