/*
 * Adds the joystick and the object pointers of the battle's HUD to the ComponentTypes registry.
 */
#include "battle/screens/package.h"

#include "battle/screens/hud/objectpointergroup.h"
#include "battle/screens/hud/virtualjoystick.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerBattleScreens() {
    ComponentTypes::add<DungeonVirtualJoyStick, DungeonObjectPointer, DungeonObjectPointerGroup>();
}

}
