/*
 * Makes the monster unit and its manager known to the component types.
 */
#include "battle/monsters/package.h"

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerMonsters() { ComponentTypes::add<MonsterUnit, MonsterInstanceManager>(); }

}
