/*
 * Turns a chosen slot into its effect: the slot's type picks a handler, which takes the matching
 * payload out of the slot. Supplies and weapon levels end as requests to CharacterEquipmentImpl, a
 * new member is set up before the call returns, and a pick-up acts on the lead's unit. A getter
 * asked for the wrong kind gives an empty payload, so the handlers test theirs before they use it.
 */
#include "run/upgrades/leveluprewardhandler.h"

#include "battle/drops/pickupsystem.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/equipment/equipmentsystem.h"
#include "battle/team/membercharactersystem.h"
#include "battle/units/unit.h"

namespace Tavik {

using Handler = LevelUpRewardHandler;

void Handler::reward(const Slot& slotDesc, UnitTeam& team) {
    using enum Slot::Type;
    switch (slotDesc.type) {
        case Supply_EqState:
        case DungeonWeapon_EqState:
            return TeamSupplyReward::reward(slotDesc, team);
        case MemberCharacter_Upgrade_Pair:
            return CharacterReward::onCharacterMemberUpgradeReward(slotDesc, team);
        case MemberCharacter_Evo_Pair:
            return CharacterReward::onCharacterMemberEvoReward(slotDesc, team);
        case MemberCharacter_New_Pair:
            return CharacterReward::onCharacterMemberGetReward(slotDesc, team);
        case PickupInfo:
            return rewardPickUp(slotDesc, team);
        default:
            LogUtil::logError("Unknown Slot Type: " + toText(slotDesc.type));
    }
}

void Handler::rewardPickUp(const Slot& slotDesc, const UnitTeam& team) {
    if (auto row = slotDesc.asPickupInfo())
        PickupSystem::applyPickupItem(row->type, row->value, team.leadCharacter.unit);
}

void Handler::TeamSupplyReward::reward(const Slot& slotDesc, const UnitTeam& team) {
    resolveTeamEquipmentStateReward(slotDesc.asEquipmentState(), team);
}

void Handler::TeamSupplyReward::resolveTeamEquipmentStateReward(const Ptr<CharacterEquipmentState>& eqState,
                                                                const UnitTeam& team) {
    if (!eqState) return;
    // The team's own equipment is asked first, then each hero on the field, all with the same
    // eqState; three active heroes make four requests.
    CharacterEquipmentImpl::requestUpdateEquipmentState(*team.teamEquipment, eqState);
    for (auto& hero : team.activeCharacters())
        CharacterReward::resolveCharacterEquipmentStateReward({hero, eqState});
}

void Handler::CharacterReward::onCharacterMemberUpgradeReward(const Slot& slotDesc, const UnitTeam&) {
    // The pair already holds the weapon as it will be, so a level up and a final form need no
    // different treatment.
    resolveCharacterEquipmentStateReward(slotDesc.asCharacterInstance());
}

void Handler::CharacterReward::onCharacterMemberEvoReward(const Slot& slotDesc, const UnitTeam&) {
    resolveCharacterEquipmentStateReward(slotDesc.asCharacterInstance());
}

void Handler::CharacterReward::onCharacterMemberGetReward(const Slot& slotDesc, UnitTeam& team) {
    UnitTeam::CharacterInstance hero = slotDesc.asCharacterInstance().character;
    // Leaves before anything is carried out, so waiting requests stay untouched when the slot
    // holds no hero.
    if (!hero.unit) return;
    // A chest may bring a supply along with him. He must neither miss one that comes before him, nor get one
    // that comes after him twice.
    CharacterEquipmentSystem::carryOutRequests();
    MemberCharacterSystem::enqueueMemberToSetup(team, hero);
    MemberCharacterSystem::setupMemberCharacters(team);
    CharacterEquipmentSystem::carryOutRequests();
}

void Handler::CharacterReward::resolveCharacterEquipmentStateReward(const CharacterEquipmentStatePair& pair) {
    // Tested first because an empty pair has a default hero as well, and the component must not be
    // looked up on that.
    if (!pair.eqState) return;
    auto& equipment = pair.character.entity.getRef<CharacterEquipmentComponentData>();
    CharacterEquipmentImpl::requestUpdateEquipmentState(equipment, pair.eqState);
}

}
