/*
 * Lets a pooled piece of floor stand for one chunk at a time. `setEntity` binds it to the chunk's
 * position, then searches the bounds of its colliders and reports the monsters found there;
 * `recycle` cuts the tie. The list of colliders is gathered once, on creation, and serves each
 * later use.
 */
#include "battle/map/dungeonchunkcomponent.h"

#include "battle/combat/colliderbuffer.h"
#include "battle/map/dungeonchunkentity.h"
#include "battle/units/gloamrunlayerid.h"
#include "core/lists/listextension.h"
#include "runtime/physics/collider.h"

namespace Tavik {

void DungeonChunkComponent::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("chunkAssetPath", chunkAssetPath)("chunkType", chunkType)("chunkSize", chunkSize);
    f("safeRect", safeRect)("thickness", thickness);
}

void DungeonChunkComponent::onCreated() { _colliders = object().getAllInChildren<Collider>(); }

void DungeonChunkComponent::setEntity(DungeonChunkEntity& entity) {
    // The same copy may be set again without a `recycle` in between, and must not listen twice.
    listening.unregister();
    listening += entity.position.register_({this, &DungeonChunkComponent::onPositionChanged});

    _collidersCache.clear();
    for (auto& collider : _colliders)
        if (collider) loadOverlapping(*collider);
    if (!_collidersCache.empty()) entity.onMonsterEnterChunk(_collidersCache);
}

void DungeonChunkComponent::onPositionChanged(const ChunkPosition& value) {
    constexpr float DEPTH = 64.89f;  // behind all units, before the background
    transform().setPosition(Vec3(value.center(chunkSize), DEPTH));
}

void DungeonChunkComponent::loadOverlapping(const Collider& other) {
    constexpr int MOST = 256;
    auto found = ColliderBufferPool::instance().getBuffer2D(MOST, false);
    QueryFilter monsters{GloamrunLayerID::maskOf(GloamrunLayerID::LayerID().MonsterLayer), true};
    for (auto& monster : std::span(found->buffer()).first(found->overlapArea2D(other.bounds(), monsters)))
        if (!ZephEngine::ListExtension::contains(_collidersCache, monster))
            _collidersCache.push_back(monster);
    // Only after the loop, which reads straight from the borrowed buffer.
    found->recycle();
}

void DungeonChunkComponent::recycle() {
    SimpleRecyclable::recycle();
    // Otherwise the copy would go on moving with its former chunk while it waits in the pool.
    listening.unregister();
}

}
