#pragma once
// The endless floor of a battle: equal chunks on a grid, made as the hero comes near, shown while the camera
// can see them, and hidden again when he is far.
//
//   map.initialize(dungeon, object());
//   map.prepareDungeon();
//   ...
//   auto at = map.chunksGridQuadTree().getChunkPositionFromWorldPosition(hero);  // late in each frame
//   map.updatePlayerEnterOtherChunk(at, viewSize);
//
// The pool of the dungeon's first chunk template must be preloaded, as one of DungeonChunkComponent.
#include "battle/map/dungeonchunkentity.h"
#include "reactive/observable/map.h"

namespace Tavik {

struct DungeonInfo;

// What the map asks of the battle's context.
struct IChunkMapContext {
    virtual ~IChunkMapContext() = default;
    virtual std::string stageId() const = 0;
    virtual Vec2 viewCorner() const = 0;  // the lower left of what the battle's camera sees, in the world
};

class DungeonWorldInstance final : public VoMap<ChunkPosition, Ptr<DungeonChunkEntity>> {
public:
    using Chunk = Ptr<DungeonChunkEntity>;
    using QuadTree = GridQuadTree<DungeonChunkEntity>;

    // The context owns the map, or outlives it.
    explicit DungeonWorldInstance(const IChunkMapContext& context);
    ~DungeonWorldInstance();
    // The map of the battle, from its `initialize` to its `clear`; else none.
    static const DungeonWorldInstance* current();

    std::string stageId, dungeonId;
    Ref<SceneObject> rootObject;

    // Takes size, safe area and type of all chunks from the dungeon's template.
    void initialize(const DungeonInfo& info, SceneObject& dungeonWorldObject);
    void prepareDungeon();  // makes the 25 chunks around (1, 1)
    void clear();           // drops all chunks; their copies go back to the pool

    // Follows the hero. It rests in every tenth frame.
    void updatePlayerEnterOtherChunk(ChunkPosition tempPlayerChunkPosition, Vec3 viewSize);
    void createChunkNearPlayer();
    void showNearChunk(Vec3 viewSize);
    void hideFarChunk(Vec3 viewSize);

    void createChunk(ChunkPosition cod);
    void addChunk(const Chunk& chunkEntity);  // nothing where there is one already
    void insertByXY(const Chunk& info);       // gives it its bounds and a place in the quadtree

    bool containsChunk(ChunkPosition key) const { return contains(key); }
    bool tryGetChunk(ChunkPosition key, Chunk& chunk) const;
    Chunk chunkAt(Vec2 point) const;  // none where there is none yet

    const QuadTree& chunksGridQuadTree() const { return *_chunksGridQuadTree; }  // throws before `initialize`
    Vec2 defaultChunkSize() const { return _defaultChunkSize; }
    const Rect& defaultSafeRect() const { return _defaultSafeRect; }
    ChunkType defaultChunkType() const { return _defaultChunkType; }
    ChunkPosition playerChunkPosition() const {
        return _playerChunkPosition;
    }  // (0, 0) until he is first seen
    const OrderedMap<ChunkPosition, Chunk>& showingChunkEntities() const { return _showingChunkEntities; }

private:
    bool isPartOfTheField(ChunkPosition at) const;
    bool isWorthCreating(ChunkPosition at) const;

    const IChunkMapContext& _context;
    Ptr<QuadTree> _chunksGridQuadTree;
    std::string _chunkAssetPath;
    Vec2 _defaultChunkSize;
    Rect _defaultSafeRect;
    ChunkType _defaultChunkType = ChunkType::Omnidirectional;
    ChunkPosition _playerChunkPosition;
    OrderedMap<ChunkPosition, Chunk> _showingChunkEntities;
    List<Chunk> _picked;  // only keeps its memory from frame to frame
};

}
