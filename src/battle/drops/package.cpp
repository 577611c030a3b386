/*
 * Adds the ground item, its renderer and the orb test picture to ComponentTypes in one call.
 */
#include "battle/drops/package.h"

#include "battle/drops/dropitemsceneobject.h"
#include "battle/drops/droprenderer.h"
#include "battle/drops/exporbdrawer.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerDrops() { ComponentTypes::add<DropItemSceneObject, DropRenderer, ExpOrbDrawer>(); }

}
