#pragma once
// Gives the team what the player has chosen. Weapons and supplies are only asked for: they arrive with the
// next update of the systems, so run one before the next set is drawn.
//
//   LevelUpRewardHandler::reward(choices[picked], team);
//   UnitSystemManager::instance().update(0);
#include "run/upgrades/levelupselectionslotdesc.h"

namespace Tavik {

struct LevelUpRewardHandler {
    using Slot = LevelUpSelectionSlotDesc;

    // For the team, and for each hero on the field.
    struct TeamSupplyReward {
        static void reward(const Slot& slotDesc, const UnitTeam& team);
        static void resolveTeamEquipmentStateReward(const Ptr<CharacterEquipmentState>& eqState,
                                                    const UnitTeam& team);
    };

    struct CharacterReward {
        static void onCharacterMemberUpgradeReward(const Slot& slotDesc, const UnitTeam& team);
        static void onCharacterMemberEvoReward(const Slot& slotDesc, const UnitTeam& team);
        // He joins at once.
        static void onCharacterMemberGetReward(const Slot& slotDesc, UnitTeam& team);
        static void resolveCharacterEquipmentStateReward(const CharacterEquipmentStatePair& pair);
    };

    TeamSupplyReward teamSupply;
    CharacterReward character;

    // A slot that is not valid is logged as an error.
    static void reward(const Slot& slotDesc, UnitTeam& team);
    // As if the lead had picked it up.
    static void rewardPickUp(const Slot& slotDesc, const UnitTeam& team);
};

}
