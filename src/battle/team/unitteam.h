#pragma once
// The player's side of one battle: the lead, those who walk with him, those who wait to be called in, and an
// entity that holds what they have in common. CharacterFactory fills it.
#include "battle/entities/unitentity.h"
#include "core/pools/queue.h"
#include "data/records/characterrecord.h"
#include "mainbase/team/teamstats.h"
#include "runtime/names.h"

namespace Tavik {

class CharacterEquipmentComponentData;
class CharacterStatComponentData;
class Unit;

class UnitTeam {
public:
    using SharedStat = TeamSharedStat;

    // One hero. Copies stand for the same one; an empty one, whose record is not valid, for nobody.
    struct CharacterInstance {
        UnitEntity entity;
        Ref<Unit> unit;
        CharacterRecord record;

        // Ends the entity, sends the unit to its pool, and is empty then. Its copies do nothing after that.
        void dispose();
        // Empty without a main weapon. Throws when the entity has ended.
        std::string getMainWeaponId() const;

        bool operator==(const CharacterInstance& other) const { return record == other.record; }
        std::size_t hash() const { return record.hash(); }
    };

    UnitTeamStatInfo sharedBaseStatInfo;  // what gear and talents give to each hero
    SharedStat totalTeamBaseStat;
    UnitEntity teamEntity;
    Ptr<CharacterEquipmentComponentData> teamEquipment;  // the supplies, which every hero gets a copy of
    Ptr<CharacterStatComponentData> teamStatComp;
    CharacterInstance leadCharacter;

    void setSharedBaseStat(const UnitTeamStatInfo& info) { sharedBaseStatInfo = info; }
    void setTotalBaseStat(const SharedStat& stat) { totalTeamBaseStat = stat; }
    void setTeamEntity(UnitEntity entity) { teamEntity = entity; }
    void setTeamEquipment(Ptr<CharacterEquipmentComponentData> equipment) { teamEquipment = equipment; }
    void setTeamStat(Ptr<CharacterStatComponentData> stat) { teamStatComp = stat; }
    // He is also the first of the active ones.
    void setMainCharacter(const CharacterInstance& instance);

    // A support goes from pending through the queue for setting up to active.
    const List<CharacterInstance>& pendingCharacter() const { return _pendingCharacter; }
    bool hasNextMemberToSpawn() const { return !_pendingCharacter.empty(); }
    void initPendingCharacters(List<CharacterInstance> characters) {
        _pendingCharacter = std::move(characters);
    }
    void removePendingCharacter(const CharacterInstance& instance);

    bool hasNextMemberToSetUp() const { return !_memberSetUpQueue.empty(); }
    void enqueueMemberToSetUp(const CharacterInstance& instance) { _memberSetUpQueue.push(instance); }
    bool tryGetNextMemberCharacterToSetUp(CharacterInstance& instance);

    const List<CharacterInstance>& activeCharacters() const { return _activeCharacters; }
    // One without a unit is refused with an error in the log.
    void addActiveCharacter(const CharacterInstance& instance);

    // The icons of the main weapons: of the active ones, then of the pending ones.
    void appendAllCharacterWeaponIconNameTo(List<std::string>* destination) const;

    // Disposes all heroes and ends the team's entity.
    void clear();

private:
    List<CharacterInstance> _activeCharacters, _pendingCharacter;
    ZephEngine::Queue<CharacterInstance> _memberSetUpQueue;
};

}
