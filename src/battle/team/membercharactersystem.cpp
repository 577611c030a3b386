/*
 * Moves supports from their records into the team's set-up queue. They are built, switched off and
 * armed as pending ones first, then enqueued one at a time, and CharacterFactory does the final
 * setting up. The functions are static and keep nothing themselves: the lists are in the UnitTeam.
 */
#include "battle/team/membercharactersystem.h"

#include "battle/equipment/equipmentsystem.h"
#include "battle/team/characterfactory.h"
#include "battle/units/unit.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

void MemberCharacterSystem::createPendingCharacter(UnitWorld world, const List<CharacterRecord>& supports,
                                                   UnitTeam& characterTeam) {
    // Without supports the team's pending list stays as it is and is not replaced.
    if (supports.empty()) return;
    List<Instance> pending;
    for (const CharacterRecord& record : supports) {
        Instance member;
        // One failure does not stop the rest: if the second of three records fails, the first and
        // third still become pending.
        if (!CharacterFactory::createMemberCharacter(record, characterTeam, world, member)) continue;
        member.unit->object().setActive(false);
        setDefaultWeaponState(member);
        pending.push_back(member);
    }
    characterTeam.initPendingCharacters(std::move(pending));
}

void MemberCharacterSystem::setDefaultWeaponState(const Instance& ins) {
    auto& card = CharacterCardInfo::manager().get(ins.record.cardId);
    CharacterEquipmentSystem::requestMainWeapon(card->mainWeaponId, ins.entity);
}

void MemberCharacterSystem::enqueueMemberToSetup(UnitTeam& characterTeam, Instance ins) {
    if (!ins.unit) return;
    // This comes before the check for active ones, so a refused hero has left the pending list as
    // well.
    characterTeam.removePendingCharacter(ins);
    if (std::ranges::count(characterTeam.activeCharacters(), ins) > 0)
        return LogUtil::logException(Exception("Character is already in active list"));
    characterTeam.enqueueMemberToSetUp(ins);
}

void MemberCharacterSystem::setupMemberCharacters(UnitTeam& characterTeam) {
    CharacterFactory::setupMemberCharacters(characterTeam);
}

}
