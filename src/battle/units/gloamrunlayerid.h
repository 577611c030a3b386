/*
 * Holds layer numbers and the masks made from them, filled in when the table is constructed.
 */
#pragma once
// The layers of the battlefield, looked up once:  GloamrunLayerID::LayerID().WallMask
#include "runtime/names.h"

namespace Tavik {

struct GloamrunLayerID {
    static const GloamrunLayerID& LayerID();

    int DefaultLayer = runtime::layerOf("Default");
    int MonsterLayer = runtime::layerOf("Monster");
    int GhostLayer = runtime::layerOf("Ghost");
    int CharacterLayer = runtime::layerOf("Character");
    int InteractableLayer = runtime::layerOf("Interactable");
    int UILayer = runtime::layerOf("UI");
    int WallLayer = runtime::layerOf("Wall");

    // Members are initialised in the order of their declaration, so WallLayer has to stand above
    // this line.
    LayerMask WallMask = maskOf(WallLayer);
    LayerMask MonsterAndGhostMask = runtime::layerMask({"Monster", "Ghost"});
    LayerMask MonsterAndWallMask = runtime::layerMask({"Monster", "Wall"});
    LayerMask MonsterAndGhostAndWallMask = runtime::layerMask({"Monster", "Ghost", "Wall"});

    // The & 31 keeps the shift within 32 bits, whatever the number: layer 8 gives 256, and -1
    // gives the top bit.
    static constexpr LayerMask maskOf(int layer) { return 1u << (layer & 31); }
    bool isInMonsterOrGhostLayer(const SceneObject& object) const;
    bool isInWallLayer(const SceneObject& object) const;
};

}
