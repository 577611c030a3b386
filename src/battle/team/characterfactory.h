#pragma once
// Builds the heroes of a battle from the player's records. A battle goes through it in this order:
//
//   preloadCharacter for each card, preloadSupportTemplateBase    behind the loading screen
//   createTeam, createMainCharacter, createMemberCharacter        when it is built
//   setupMainCharacter                                            when it starts
//   setupMemberCharacters                                         whenever a support is called in
#include "battle/entities/unitworld.h"
#include "battle/team/unitteam.h"
#include "data/records/gearrecord.h"
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

class CharacterUnit;
class SupportCharacterUnit;

namespace CharacterFactory {

// Fails for a card that the table doesn't have.
TemplatePoolFuture<CharacterUnit> preloadCharacter(const std::string& characterId);
// One body serves all supports; each takes on the figure of his card.
TemplatePoolFuture<SupportCharacterUnit> preloadSupportTemplateBase();

// A team with its entity and its stats, and as yet without heroes.
Ptr<UnitTeam> createTeam(const CharacterRecord& mcRec, const List<CharacterRecord>& supsRec,
                         const List<GearRecord>& gearRecs, UnitWorld world);

// He has the health of the whole team, but only his own attack. `mc` is empty when his card or level is
// unknown.
void createMainCharacter(const CharacterRecord& mcRec, const List<GearRecord>& gearRecs, const UnitTeam& team,
                         Vec3 spawnPos, UnitWorld unitWorld, Ref<Transform> parent,
                         UnitTeam::CharacterInstance& mc);
// His weapon, his ultimate, his skills, and full health.
void setupMainCharacter(const UnitTeam::CharacterInstance& mc);

// False, and `outIns` empty, for a record that names no hero with a figure.
bool createMemberCharacter(const CharacterRecord& supRec, const UnitTeam& characterTeam, UnitWorld world,
                           UnitTeam::CharacterInstance& outIns);
// All who wait in the team's queue appear at the lead and follow him.
void setupMemberCharacters(UnitTeam& characterTeam);
// Each at the level that the team has reached.
void addCurrentTeamSupplies(const UnitTeam::CharacterInstance& ch, const UnitTeam& team);

}

}
