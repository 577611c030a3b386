/*
 * Tests the layer of a scene object, by number for walls and by mask for monsters and ghosts,
 * against one table that is built at the first call of LayerID and shared from then on.
 */
#include "battle/units/gloamrunlayerid.h"

#include "runtime/sceneobject.h"

namespace Tavik {

const GloamrunLayerID& GloamrunLayerID::LayerID() {
    static const GloamrunLayerID layers;
    return layers;
}

bool GloamrunLayerID::isInMonsterOrGhostLayer(const SceneObject& object) const {
    return maskOf(object.layer) & MonsterAndGhostMask;
}

bool GloamrunLayerID::isInWallLayer(const SceneObject& object) const { return object.layer == WallLayer; }

}
