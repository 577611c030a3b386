/*
 * Works out where the monsters of each pattern stand and passes every spot to `place`, with the
 * centre around which another may be sought. The constructors complete `_param` first, because all
 * later calls of `place` share it. Each `spawn` appends to the caller's list, and squares, ranks
 * and "None" may add fewer than `count`.
 */
#include "run/stage/spawning/spawnpatterns.h"

#include <numbers>

#include "battle/monsters/surroundings.h"

namespace Tavik {

static const Vec2 RIGHT{1, 0}, UP{0, 1};

// From its middle; zero without a camera.
static Vec2 cornerOfTheView() { return Surroundings::view().size() / 2; }

// The radius is half the diagonal, so the circle runs through the corners and no point of it lies
// inside. A view of 16 by 9 gives about 9.18.
static Vec2 onCircleAroundTheView(Vec2 direction) { return direction * cornerOfTheView().length(); }

// To at most one unit beyond the edges.
static Vec2 pulledTowardsTheView(Vec2 offset) {
    // For a view of 16 by 9 the limits are 9 and 5.5: straight up, 9.18 becomes 5.5. On the circle
    // at least one coordinate reaches its edge, so the result is still not inside the view.
    Vec2 most = cornerOfTheView() + Vec2{1, 1};
    return {std::clamp(offset.x, -most.x, most.x), std::clamp(offset.y, -most.y, most.y)};
}

NormalMonsterSpawner::NormalMonsterSpawner(SpawnerSetting setting) : MonsterSpawnerBase(std::move(setting)) {
    _param.isBoss = isBoss();
}

void NormalMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    for (int i = 0; i < count; ++i) {
        Vec2 offset = onCircleAroundTheView(randomDirection());
        // The circle is far from the middle of the long edges; monsters of a wave come closer,
        // those of an event do not.
        if (isNormalWave()) offset = pulledTowardsTheView(offset);
        list.push_back(place(position + offset, position));
    }
}

RingMonsterSpawner::RingMonsterSpawner(SpawnerSetting setting) : MonsterSpawnerBase(std::move(setting)) {
    _param.isIgnoreSpawnOverlap = isIgnoreSpawnOverlap;
}

void RingMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    // Four stand at 0, 90, 180 and 270 degrees. The division is inside the loop, so a count of 0
    // does not reach it.
    for (int i = 0; i < count; ++i)
        list.push_back(
            place(position + Vec2::fromAngle(360.0f / float(count) * float(i)) * spawnRadius(), position));
}

SquareMonsterSpawner::SquareMonsterSpawner(SpawnerSetting setting) : MonsterSpawnerBase(std::move(setting)) {
    _param.isIgnoreSpawnOverlap = isIgnoreSpawnOverlap;
}

void SquareMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    // A count of 12 gives a side of 3, and thus 8 monsters: the grid of 9 without its middle.
    // Below 4 the side is 0 and nobody comes.
    int side = count / 4;
    auto isAtAnEnd = [side](int index) { return index == 0 || index == side - 1; };
    // With a radius of 6 and a side of 3 the offsets are -6, -2 and 2.
    auto offsetOf = [&](int index) { return 2 * spawnRadius() / float(side) * float(index) - spawnRadius(); };
    for (int column = 0; column < side; ++column)
        for (int row = 0; row < side; ++row)
            if (isAtAnEnd(column) || isAtAnEnd(row))
                list.push_back(place(position + Vec2{offsetOf(column), offsetOf(row)}, position));
}

// ---- hordes

HordeMonsterSpawner::HordeMonsterSpawner(SpawnerSetting setting)
    : MonsterSpawnerBase(std::move(setting)), _direction(randomDirection()) {}

// The direction was drawn once in the constructor, but the distance follows the view at the time
// of the call. If two words follow "offset" and are not both numbers, the offset is zero and not
// somewhere beyond the view.
Vec2 HordeMonsterSpawner::spawnOffset() const {
    if (options().countAfter("offset") >= 2) return options().pointAfter("offset").value_or(Vec2());
    return pulledTowardsTheView(onCircleAroundTheView(_direction));
}

void HordeMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    bool isRect = options().has("Rect"), isSpiral = options().has("Spiral");
    // Both forms may be asked for together. The rectangle must come first: it stops once the whole
    // list holds `count` entries, and after a spiral it would add nobody.
    if (isRect) spawnRect(list, position + spawnOffset(), count);
    if (isSpiral) spawnSpiral(list, position, count);
    if (!isRect && !isSpiral && !options().has("None")) spawnPack(list, position + spawnOffset(), count);
}

void HordeMonsterSpawner::spawnPack(List<UnitEntity>& list, Vec2 center, int count) {
    for (int i = 0; i < count; ++i) list.push_back(place(center + randomDirection(), center));
}

void HordeMonsterSpawner::spawnRect(List<UnitEntity>& list, Vec2 center, int count) {
    // With a count of 0 there would be no columns to divide by.
    if (count <= 0) return;
    // Only full rows are made: 10 gives 3 columns and 3 rows, so one monster is left out.
    int columns = int(std::sqrt(count)), rows = count / columns;
    // Half the extent between the outer monsters, so that 3 columns stand at -1, 0 and 1 from the
    // centre.
    Vec2 corner = center - Vec2{float(columns - 1), float(rows - 1)} / 2;
    for (int i = 0; i < rows * columns && std::ssize(list) < count; ++i)
        list.push_back(place(corner + Vec2{float(i % columns), float(i / columns)}, center));
}

void HordeMonsterSpawner::spawnSpiral(List<UnitEntity>& list, Vec2 center, int count) {
    constexpr float GAP = 0.75f;  // between neighbours, and between the turns
    // In turns. At the very middle, where there is no circle to measure, it is a whole one.
    auto stepAt = [](float radius) {
        return radius > 0 ? GAP / (2 * std::numbers::pi_v<float> * radius) : 1;
    };
    float radius = spawnRadius(), degrees = 0;
    for (int i = 0; i < count; ++i) {
        list.push_back(place(center + Vec2::fromAngle(degrees) * radius, center));
        // The radius grows before the angle is measured on it. From radius 0 the second monster
        // thus stands at radius 1 and 43 degrees, the third at about 1.12 and 81 degrees; the
        // other way round the first turn would be a full 360.
        radius += stepAt(radius);
        degrees += stepAt(radius) * 360;
    }
}

// ---- lines

LineMonsterSpawner::LineMonsterSpawner(SpawnerSetting setting) : MonsterSpawnerBase(std::move(setting)) {
    _param.isIgnoreSpawnOverlap = isIgnoreSpawnOverlap;
}

void LineMonsterSpawner::spawnLine(List<UnitEntity>& list, Vec2 position, int count, Vec2 side, Vec2 along) {
    Vec2 middle = position + options().pointAfter("offset").value_or(Vec2()) + side * spawnRadius();
    // Neighbours are one unit apart without the option; "spacing" 0.5 makes it 1.5.
    float gap = options().numberAfter("spacing").value_or(0) + 1;
    for (int i = 0; i < count; ++i) {
        // An even count reaches one place further along: four monsters stand at 0, 1, -1 and 2.
        int places = i % 2 == 1 ? (i + 1) / 2 : -i / 2;  // 0, 1, -1, 2, -2
        // The centre is the position and not the middle of the line, so a replacement spot is
        // sought around the position.
        list.push_back(place(middle + along * (float(places) * gap), position));
    }
}

void VerticalMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    // Of 5 monsters 2 go to the left, of 3 also 2; the right gets the rest, so that the sum is
    // always `count`.
    int half = int(std::nearbyint(count / 2.0));  // to the even number
    int onTheLeft = !options().has("left") ? 0 : options().has("right") ? half : count;
    spawnLine(list, position, onTheLeft, -RIGHT, UP);
    spawnLine(list, position, count - onTheLeft, RIGHT, UP);
}

void HorizontalMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    // Here the half is rounded down: of 3 monsters 1 goes to the top and 2 to the bottom.
    int atTheTop = !options().has("top") ? 0 : options().has("bottom") ? count / 2 : count;
    spawnLine(list, position, atTheTop, UP, RIGHT);
    spawnLine(list, position, count - atTheTop, -UP, RIGHT);
}

// ---- bosses

BossMonsterSpawner::BossMonsterSpawner(SpawnerSetting setting)
    : MonsterSpawnerBase(std::move(setting)), spawnOffset(options().pointAfter("offset").value_or(Vec2())) {
    _param.isBoss = isBoss();
    // Set whatever the options say, since several bosses share a single spot.
    _param.isIgnoreSpawnOverlap = true;
}

void BossMonsterSpawner::spawn(List<UnitEntity>& list, Vec2 position, int count) {
    for (int i = 0; i < count; ++i) list.push_back(place(position + spawnOffset, position));
}

}
