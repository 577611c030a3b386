/*
 * Adds the battle's joystick, the target arrows with their group and the main canvas to the
 * component types in one call.
 */
#include "run/screens/package.h"

#include "run/screens/hud/dungeonmainui.h"
#include "run/screens/hud/objectpointergroup.h"
#include "run/screens/hud/virtualjoystick.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerBattleScreens() {
    ComponentTypes::add<DungeonVirtualJoyStick, DungeonObjectPointer, DungeonObjectPointerGroup,
                        DungeonMainUICanvas>();
}

}
