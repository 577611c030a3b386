/*
 * Makes the two hero units, the joystick and its canvas known to ComponentTypes, in one call to
 * registerTeam.
 */
#include "battle/team/package.h"

#include "battle/input/voscreenjoystick.h"
#include "battle/team/supportcharacterunit.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerTeam() {
    ComponentTypes::add<CharacterUnit>();
    ComponentTypes::add<SupportCharacterUnit>();
    ComponentTypes::add<VoScreenJoyStick>();
    ComponentTypes::add<JoyStickCanvas>();
}

}
