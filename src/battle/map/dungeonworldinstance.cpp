/*
 * Lays an endless floor of equal chunks and shows only the part near the hero. Every chunk is kept
 * twice, in the map by its grid position and in the quadtree by its bounds, while a second map
 * holds those now shown. Initialization must come first, as it reads size and type from the
 * template and makes the tree. After that each update creates the missing neighbours, shows what
 * the view touches and hides what is far; hidden chunks stay in map and tree.
 */
#include "battle/map/dungeonworldinstance.h"

#include "battle/clock/dungeontime.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "data/battle/stages/dungeoninfo.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/time/time.h"

namespace Tavik {

static const DungeonWorldInstance* currentMap = nullptr;

// A chunk is shown a little before it is seen: the map rests in some frames, and a tree's crown reaches
// beyond the chunk in which it stands.
constexpr float SHOWN_BEYOND_VIEW = 3;

DungeonWorldInstance::DungeonWorldInstance(const IChunkMapContext& context)
    : stageId(context.stageId()), _context(context) {}

DungeonWorldInstance::~DungeonWorldInstance() {
    // Another map may have become the current one since, and must not be unset by the end of this
    // one.
    if (currentMap == this) currentMap = nullptr;
}

const DungeonWorldInstance* DungeonWorldInstance::current() { return currentMap; }

void DungeonWorldInstance::initialize(const DungeonInfo& info, SceneObject& dungeonWorldObject) {
    currentMap = this;
    rootObject = dungeonWorldObject;
    dungeonId = info.dungeonId;
    // Only the first path is used, so the list must not be empty.
    _chunkAssetPath = info.chunkAssetPaths[0];

    auto sample = Pool::TemplatePoolManager::getTemplate<DungeonChunkComponent>(_chunkAssetPath);
    _defaultChunkSize = sample->chunkSize;
    _defaultSafeRect = sample->safeRect;
    _defaultChunkType = sample->chunkType;
    if (!_chunksGridQuadTree) _chunksGridQuadTree = makePtr<QuadTree>(_defaultChunkSize);
}

void DungeonWorldInstance::prepareDungeon() {
    // The list has no 0: with 1 in the middle, two cells lie on either side, which makes 5 x 5
    // chunks.
    constexpr int AROUND_THE_START[] = {-2, -1, 1, 2, 3};
    for (int x : AROUND_THE_START)
        for (int y : AROUND_THE_START) createChunk({x, y});
}

void DungeonWorldInstance::clear() {
    if (currentMap == this) currentMap = nullptr;
    VoMap::clear();
    // The tree comes last, for it still holds the chunks and calls clear on each, which gives the
    // copy back.
    _showingChunkEntities.clear();
    if (_chunksGridQuadTree) _chunksGridQuadTree->clearQuadtree();
}

// ---- making chunks

void DungeonWorldInstance::createChunk(ChunkPosition cod) {
    auto chunk = makePtr<DungeonChunkEntity>(formatText("chunk_{0}", cod));
    chunk->size = _defaultChunkSize;
    chunk->safeRect = _defaultSafeRect;
    chunk->chunkType = _defaultChunkType;
    chunk->chunkAssetPath = _chunkAssetPath;
    // The position must be set before the chunk is added, since it decides both the duplicate
    // check and the bounds.
    chunk->position.setValue(cod);
    addChunk(chunk);
}

void DungeonWorldInstance::addChunk(const Chunk& chunkEntity) {
    if (containsChunk(chunkEntity->position.value())) return;
    insertByXY(chunkEntity);
    chunkEntity->initialize(*this);
}

void DungeonWorldInstance::insertByXY(const Chunk& info) {
    // Bounds come before the insertion, because the tree picks the cell by their centre.
    info->setBounds(Rect::around(info->position.value().center(info->size), info->size));
    _chunksGridQuadTree->insertElement(info);
}

DungeonWorldInstance::Chunk DungeonWorldInstance::chunkAt(Vec2 point) const {
    Chunk chunk;
    tryGetChunk(ChunkPosition::of(point, _defaultChunkSize), chunk);
    return chunk;
}

bool DungeonWorldInstance::tryGetChunk(ChunkPosition key, Chunk& chunk) const {
    const Chunk* found = find(key);
    chunk = found ? *found : nullptr;
    return found;
}

// ---- following the hero

void DungeonWorldInstance::updatePlayerEnterOtherChunk(ChunkPosition tempPlayerChunkPosition, Vec3 viewSize) {
    // A border crossed in a resting frame is not lost: the stored position stays old, so the next
    // frame still sees the change.
    if (DungeonTime::frameCount() % 10 == 0) return;
    if (std::exchange(_playerChunkPosition, tempPlayerChunkPosition) != tempPlayerChunkPosition)
        createChunkNearPlayer();
    showNearChunk(viewSize);
    hideFarChunk(viewSize);
}

// His own chunk too: he may have leapt there.
void DungeonWorldInstance::createChunkNearPlayer() {
    for (int dx : {-1, 0, 1})
        for (int dy : {-1, 0, 1}) {
            ChunkPosition near = _playerChunkPosition.neighbour(dx, dy);
            if (isWorthCreating(near) && !containsChunk(near)) createChunk(near);
        }
}

void DungeonWorldInstance::showNearChunk(Vec3 viewSize) {
    Vec2 corner = _context.viewCorner(), margin{SHOWN_BEYOND_VIEW, SHOWN_BEYOND_VIEW};
    // The query appends, so the last frame's finds must go first.
    _picked.clear();
    // The margin widens the view on all sides: one from 0 to 20 is searched from -3 to 23.
    _chunksGridQuadTree->queryRectangle(Rect::between(corner - margin, corner + viewSize.xy() + margin),
                                        _picked);
    for (auto& chunk : _picked) {
        if (chunk->isShowed() || !isPartOfTheField(chunk->position.value())) continue;
        chunk->showChunkComponent();
        _showingChunkEntities.set(chunk->position.value(), chunk);
    }
}

void DungeonWorldInstance::hideFarChunk(Vec3 viewSize) {
    float viewSquared = viewSize.xy().lengthSquared() + viewSize.z * viewSize.z;
    // With a view of 20 x 10, z at 0 and cells of 20 x 20, 500 / 800 rounds up to 1, so the limit
    // is 2 and a chunk 3 cells away is hidden.
    float limit = std::ceil(viewSquared / _chunksGridQuadTree->gridSize().lengthSquared()) + 1;
    auto isFar = [&](int cell, int playerCell) { return std::abs(float(cell) - float(playerCell)) > limit; };
    _picked.clear();
    // Gathers first and removes afterwards, so that the map does not change while it is walked
    // through.
    for (auto [at, chunk] : _showingChunkEntities)
        if (chunk->isShowed() && (isFar(at.x, _playerChunkPosition.x) || isFar(at.y, _playerChunkPosition.y)))
            _picked.push_back(chunk);
    for (auto& chunk : _picked) {
        chunk->hideChunkComponent();
        _showingChunkEntities.remove(chunk->position.value());
    }
}

// Walls left and right leave only the column x = 1, walls above and below only the row y = 1.
bool DungeonWorldInstance::isPartOfTheField(ChunkPosition at) const {
    return (at.x == 1 || !hasWallsLeftAndRight(_defaultChunkType)) &&
           (at.y == 1 || !hasWallsAboveAndBelow(_defaultChunkType));
}

// A room also has the chunks in line with it, which are never shown.
bool DungeonWorldInstance::isWorthCreating(ChunkPosition at) const {
    return _defaultChunkType == ChunkType::Room ? at.x == 1 || at.y == 1 : isPartOfTheField(at);
}

}
