/*
 * Holds the heroes of a battle in an active list, a pending list and a set-up queue, and ends them
 * together in clear. Instances are copied from one to the next and recognised by their records.
 * Popping from the queue does not make a hero active: the caller does that with
 * addActiveCharacter.
 */
#include "battle/team/unitteam.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/units/unit.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

// The unit is forgotten after it is recycled, so a second call on the same instance recycles
// nothing.
void UnitTeam::CharacterInstance::dispose() {
    entity.clear();
    if (unit) unit->recycle();
    unit = nullptr;
    record = {};
}

std::string UnitTeam::CharacterInstance::getMainWeaponId() const {
    auto weapon = entity.getRef<CharacterEquipmentComponentData>().getMainWeapon();
    return weapon ? weapon->id : "";
}

void UnitTeam::setMainCharacter(const CharacterInstance& instance) {
    leadCharacter = instance;
    addActiveCharacter(instance);
}

void UnitTeam::removePendingCharacter(const CharacterInstance& instance) {
    // Equality looks at the record alone, so a copy finds its entry. An instance that is not
    // pending changes nothing.
    auto found = std::ranges::find(_pendingCharacter, instance);
    if (found != _pendingCharacter.end()) _pendingCharacter.erase(found);
}

bool UnitTeam::tryGetNextMemberCharacterToSetUp(CharacterInstance& instance) {
    bool waits = hasNextMemberToSetUp();
    // With an empty queue the caller's instance is overwritten with an empty one, so no hero from
    // an earlier call stays in it.
    instance = waits ? _memberSetUpQueue.pop() : CharacterInstance();
    return waits;
}

void UnitTeam::addActiveCharacter(const CharacterInstance& instance) {
    if (!instance.unit) return LogUtil::logError("Cannot add null unit to active characters");
    _activeCharacters.push_back(instance);
}

void UnitTeam::appendAllCharacterWeaponIconNameTo(List<std::string>* destination) const {
    if (!destination) return LogUtil::logError("Destination list is null. Cannot append weapon icon name.");
    // A weapon id that the manager does not know is skipped, so there can be fewer icons than
    // heroes.
    for (auto* characters : {&_activeCharacters, &_pendingCharacter})
        for (const CharacterInstance& character : *characters)
            if (Info<WeaponInfo> weapon;
                WeaponInfo::manager().tryGetValue(character.getMainWeaponId(), weapon))
                destination->push_back(weapon->iconPath);
}

void UnitTeam::clear() {
    leadCharacter.dispose();
    // The exchange empties the team's list before the first hero in it is disposed, so whatever
    // looks at the list meanwhile finds no half-ended heroes.
    for (auto* characters : {&_activeCharacters, &_pendingCharacter})
        for (CharacterInstance& character : std::exchange(*characters, {})) character.dispose();
    while (hasNextMemberToSetUp()) _memberSetUpQueue.pop().dispose();
    teamEntity.destroy();
    teamEquipment = nullptr;
    teamStatComp = nullptr;
}

}
