/*
 * Shows a chunk by a pooled copy of its template, and finds places on it where units may appear.
 * `showChunkComponent` fetches the copy and `clear` gives it back; without one there is no safe
 * position, as the walls are measured on the copy. `trySetSpawnPoint` pulls the wanted point
 * inside the walls and tests it for overlap; failing that, it may propose another, in a way that
 * depends on the chunk's type. Monsters caught by a newly set copy are announced on one event that
 * all chunks share.
 */
#include "battle/map/dungeonchunkentity.h"

#include "battle/combat/colliderbuffer.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "battle/map/dungeonworldinstance.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/random.h"
#include "runtime/transform.h"

namespace Tavik {

namespace {

VoEvent<DungeonChunkEntity::Monsters>& monstersEntered() {
    static auto& event = *new VoEvent<DungeonChunkEntity::Monsters>;
    return event;
}

ChunkType checked(ChunkType type) {
    if (!enumDefined(type)) throw ArgumentOutOfRangeException("chunkType");
    return type;
}

bool isFree(Vec2 point, float radius, LayerMask layers) {
    auto found = ColliderBufferPool::instance().getBuffer2D(1, false);
    int count = found->overlapCircle2D(point, radius, {layers, true});
    found->recycle();
    return count == 0;
}

// Unlike std::clamp, it puts up with a corridor that is too narrow.
float keptBetween(float value, float low, float high) { return value < low ? low : std::min(value, high); }

float toEitherSide(float distance) { return Random::range(0, 2) == 0 ? -distance : distance; }
float anywhereAcross(float width) { return width * (Random::value() - 0.5f); }

}

void DungeonChunkEntity::initialize(DungeonWorldInstance& infoMap) {
    infoMap.add(position.value(), shared_from_this());
    _isShowed = false;
}

// ---- showing

Vec2 DungeonChunkEntity::chunkWorldPos() const {
    return _currentChunkComponent ? _currentChunkComponent->transform().at() : Vec2();
}

void DungeonChunkEntity::showChunkComponent() {
    if (chunkAssetPath.empty()) return;
    Ref<DungeonChunkComponent> copy = _currentChunkComponent;
    // A copy of the right template is used again; any other goes back before the new one is
    // fetched.
    if (!copy || copy->chunkAssetPath != chunkAssetPath) {
        clear();
        copy = Pool::TemplatePoolManager::getTemplateInstance<DungeonChunkComponent>(chunkAssetPath);
    }
    setChunkComponent(*copy);
    _isShowed = true;
}

void DungeonChunkEntity::setChunkComponent(DungeonChunkComponent& chunk) {
    // Stored first, since `setEntity` may fire the event for monsters, and a listener may ask this
    // chunk for a position.
    _currentChunkComponent = chunk;
    chunk.setEntity(*this);
}

void DungeonChunkEntity::hideChunkComponent() {
    clear();
    _isShowed = false;
}

void DungeonChunkEntity::clear() {
    if (auto copy = std::exchange(_currentChunkComponent, nullptr)) copy->recycle();
}

IVoEvent<DungeonChunkEntity::Monsters>& DungeonChunkEntity::monsterEnterChunkEvent() {
    return monstersEntered();
}
void DungeonChunkEntity::onMonsterEnterChunk(const Monsters& collidersCache) {
    monstersEntered().fire(collidersCache);
}

// ---- where units appear

Rect DungeonChunkEntity::getSafeSpawnRect(float thickness) const {
    // Needs a shown copy. With an area from -10 to 10, walls of 1 and a radius of 0.5, the caller
    // passes 1.5, and a Horizontal chunk leaves y from -8.5 to 8.5 and x as it was.
    ChunkType type = checked(_currentChunkComponent->chunkType);
    Vec2 walls{hasWallsLeftAndRight(type) ? thickness : 0, hasWallsAboveAndBelow(type) ? thickness : 0};
    return Rect::between(safeRect.min() + walls, safeRect.max() - walls);
}

bool DungeonChunkEntity::tryGetSafePosition(Vec2 spawnWorldPoint, float radius, Vec2& safeWorldPoint) const {
    safeWorldPoint = {};
    if (!_currentChunkComponent) return false;
    Rect safe = getSafeSpawnRect(_currentChunkComponent->thickness + radius);
    Vec2 low = safe.min() + chunkWorldPos(), high = safe.max() + chunkWorldPos();
    // Only an axis with walls is limited; on open floor the point comes back unchanged.
    safeWorldPoint = spawnWorldPoint;
    if (hasWallsLeftAndRight(checked(chunkType)))
        safeWorldPoint.x = keptBetween(spawnWorldPoint.x, low.x, high.x);
    if (hasWallsAboveAndBelow(chunkType)) safeWorldPoint.y = keptBetween(spawnWorldPoint.y, low.y, high.y);
    return true;
}

bool DungeonChunkEntity::trySetSpawnPoint(Vec2& spawnPoint, Vec2 centerPos, float radius,
                                          const Rect& viewRect, LayerMask layerMask,
                                          bool isIgnoreSpawnOverlap) const {
    Vec2 safePoint;
    if (tryGetSafePosition(spawnPoint, radius, safePoint) && isFree(safePoint, radius, layerMask)) {
        spawnPoint = safePoint;
        return true;
    }
    // From here on the answer is false: either the point stays as it was, or it becomes a proposal
    // that has not been tested for overlap yet.
    if (isIgnoreSpawnOverlap) return false;
    if (chunkType == ChunkType::Omnidirectional)
        adjustSpawnPosition(spawnPoint, centerPos, radius);
    else
        getNewSpawnPosition(spawnPoint, centerPos, safePoint, viewRect);
    return false;
}

void DungeonChunkEntity::getNewSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2 safePosInChunk,
                                             const Rect& viewRect) const {
    // A Room has these walls too, and so goes the vertical way.
    if (hasWallsLeftAndRight(checked(chunkType)))
        adjustVerticalSpawnPosition(spawnPos, centerPos, safePosInChunk, viewRect.height / 2);
    else if (chunkType == ChunkType::Horizontal)
        adjustHorizontalSpawnPosition(spawnPos, centerPos, safePosInChunk, viewRect.width / 2);
}

void DungeonChunkEntity::adjustHorizontalSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2,
                                                       float viewSize) const {
    // On the left or right edge of a view around `centerPos`: with a half width of 15, x lies 15
    // to either side, and with an area 20 high, y lies within 10 of the centre.
    spawnPos = centerPos + Vec2{toEitherSide(viewSize), anywhereAcross(safeRect.height)};
}

void DungeonChunkEntity::adjustVerticalSpawnPosition(Vec2& spawnPos, Vec2 centerPos, Vec2,
                                                     float viewSize) const {
    spawnPos = centerPos + Vec2{anywhereAcross(safeRect.width), toEitherSide(viewSize)};
}

void DungeonChunkEntity::adjustSpawnPosition(Vec2& spawnPos, Vec2 centerPos, float radius) {
    Vec2 aside = Vec2::fromAngle(Random::range(0.0f, 360.0f));
    spawnPos += aside * (std::sqrt(Random::value()) * radius);  // the root spreads them evenly over the disc
    // Then away from the centre: with radius 1, a point 10 away first lands between 9 and 11, and
    // ends between 11 and 13, so that repeated tries move outward.
    spawnPos += (spawnPos - centerPos).normalized() * (2 * radius);
}

}
