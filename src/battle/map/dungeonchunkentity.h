#pragma once
// One chunk of the battlefield: where it lies, the copy of a template that shows it while it is near, and
// where in it a unit may appear.
//
//   for (int tries = 0; tries < 10; ++tries)
//       if (chunk->trySetSpawnPoint(point, hero, radius, view, layers.WallMask, false))
//           return spawnAt(point);
#include "battle/map/chunktype.h"
#include "battle/map/gridquadtree.h"
#include "reactive/property.h"

namespace Tavik {

class DungeonChunkComponent;
class DungeonWorldInstance;

class DungeonChunkEntity final : public IQuadTreeElement,
                                 public std::enable_shared_from_this<DungeonChunkEntity> {
public:
    using Monsters = List<Ref<SceneObject>>;

    explicit DungeonChunkEntity(std::string chunkId) : chunkId(std::move(chunkId)) {}

    std::string chunkId;
    ReactiveProperty<ChunkPosition> position;
    Vec2 size;
    Rect safeRect;  // seen from its centre
    ChunkType chunkType = ChunkType::Omnidirectional;
    std::string chunkAssetPath;

    Rect bounds() const override { return _bounds; }  // in the world; the map sets them
    void setBounds(const Rect& value) { _bounds = value; }
    void initialize(DungeonWorldInstance& infoMap);  // joins the map, not shown

    // ---- Showing

    bool isShowed() const { return _isShowed; }
    const Ref<DungeonChunkComponent>& currentChunkComponent() const { return _currentChunkComponent; }
    Vec2 chunkWorldPos() const;  // its centre; (0, 0) while nothing shows it

    void showChunkComponent();  // takes a copy from the pool of its template, which must be there
    void setChunkComponent(DungeonChunkComponent& chunk);
    void hideChunkComponent();
    void clear() override;  // only gives the copy back
    void Dispose() { clear(); }

    // Tells of the monsters on which a chunk's walls have come down. The monsters' manager moves them away.
    static IVoEvent<Monsters>& monsterEnterChunkEvent();
    void onMonsterEnterChunk(const Monsters& collidersCache);

    // ---- Where units appear. Each throws ArgumentOutOfRangeException for a type that is none.

    // The safe area without so much along its walls.
    Rect getSafeSpawnRect(float thickness) const;
    // The nearest point at which a circle keeps clear of the outer walls. False, and (0, 0), while not shown.
    bool tryGetSafePosition(Vec2 spawnWorldPoint, float radius, Vec2& safeWorldPoint) const;
    // Makes the point safe, if nothing of the layers stands there. Else it answers false, and moves the point
    // on for the next try, unless `isIgnoreSpawnOverlap`.
    bool trySetSpawnPoint(Vec2& spawnPoint, Vec2 centerPos, float radius, const Rect& viewRect,
                          LayerMask layerMask, bool isIgnoreSpawnOverlap) const;

    // Between walls, the next try is anywhere across the corridor at either end of the view.
    void getNewSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2 safePosInChunk, const Rect& viewRect) const;
    void adjustHorizontalSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2 safePosInChunk,
                                       float viewSize) const;
    void adjustVerticalSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2 safePosInChunk,
                                     float viewSize) const;
    // On open floor it is a little aside and one body further out.
    static void adjustSpawnPosition(Vec2& spawnPos, Vec2 centerPos, float radius);

private:
    Rect _bounds;
    Ref<DungeonChunkComponent> _currentChunkComponent;
    bool _isShowed = false;
};

}
