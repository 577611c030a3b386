/*
 * Adds the chunk and ground components of the map to the runtime's component types.
 */
#include "battle/map/package.h"

#include "battle/map/dungeonchunkcomponent.h"
#include "battle/map/groundrenderer.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerMap() {
    ComponentTypes::add<DungeonChunkComponent>();
    ComponentTypes::add<GroundRenderer>();
}

}
