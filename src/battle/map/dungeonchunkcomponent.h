#pragma once
// The root of a chunk's template: one piece of floor with all that stands on it. A copy goes back and forth
// between its pool and the chunks that come into view.
#include "battle/map/chunkposition.h"
#include "battle/map/chunktype.h"
#include "core/scenetools/recyclable.h"

namespace Tavik {

class DungeonChunkEntity;

class DungeonChunkComponent final : public ZephEngineBridge::SimpleRecyclable {
public:
    std::string chunkAssetPath;  // of its own template
    ChunkType chunkType = ChunkType::Omnidirectional;
    Vec2 chunkSize{20, 20};
    Rect safeRect{-10, -10, 20, 20};  // where units may appear, seen from its centre
    float thickness = 1;              // of the walls along that area
    void fields(FieldList& f);

    // Goes to the chunk's place, and tells the chunk of the monsters that stand where its walls now are.
    void setEntity(DungeonChunkEntity& entity);
    void onPositionChanged(const ChunkPosition& value);
    // Notes the monsters within the bounds of one of its colliders.
    void loadOverlapping(const Collider& other);

    void onCreated() override;
    void recycle() override;

private:
    List<Ref<Collider>> _colliders;
    List<Ref<SceneObject>> _collidersCache;  // each monster once
};

}
