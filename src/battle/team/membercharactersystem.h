#pragma once
// Supports do not start on the field. They are built with the battle and wait, unseen but armed, until a
// level-up calls them in.
#include "battle/entities/unitworld.h"
#include "battle/systems/unitsystem.h"
#include "battle/team/unitteam.h"

namespace Tavik {

class MemberCharacterSystem : public UnitSystem {
public:
    using Instance = UnitTeam::CharacterInstance;

    // Makes them the team's pending ones. Who cannot be built is left out.
    static void createPendingCharacter(UnitWorld world, const List<CharacterRecord>& supports,
                                       UnitTeam& characterTeam);
    static void setDefaultWeaponState(const Instance& ins);
    // From the pending ones into the queue. One who is active already is refused with an error in the log.
    static void enqueueMemberToSetup(UnitTeam& characterTeam, Instance ins);
    static void setupMemberCharacters(UnitTeam& characterTeam);

    // The same, as the battle asks for it.
    struct Request {
        static void initMemberCharacters(UnitWorld world, const List<CharacterRecord>& supports,
                                         UnitTeam& team) {
            createPendingCharacter(world, supports, team);
        }
        static void enqueueMemberCharacterToSetUp(UnitWorld, UnitTeam& team, const Instance& ins) {
            enqueueMemberToSetup(team, ins);
        }
        static void setUpQueuedMembers(UnitWorld, UnitTeam& team) { setupMemberCharacters(team); }
    };
};

}
