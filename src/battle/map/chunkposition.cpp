/*
 * Converts between points and a grid that has no cell 0, each axis on its own.
 */
#include "battle/map/chunkposition.h"

#include <climits>
#include <cmath>

namespace Tavik {

static int cellOf(float place, float size) {
    // With size 20, a place of 20 gives 1 and 20.1 gives 2; -5 rounds up to 0 and becomes -1,
    // while -20 becomes -2.
    float cell = std::ceil(place / size);
    // Negated so that NaN, as from 0 / 0, ends here too; converting it to int would be undefined.
    if (!(std::abs(cell) < 2e9f)) return INT_MIN;  // nowhere
    return place < 0 ? int(cell) - 1 : std::max(int(cell), 1);
}

ChunkPosition ChunkPosition::of(Vec2 point, Vec2 chunkSize) {
    return {cellOf(point.x, chunkSize.x), cellOf(point.y, chunkSize.y)};
}

Vec2 ChunkPosition::center(Vec2 chunkSize) const {
    auto middle = [](int cell) { return float(cell) + (cell > 0 ? -0.5f : 0.5f); };
    return Vec2{middle(x), middle(y)} * chunkSize;
}

ChunkPosition ChunkPosition::neighbour(int dx, int dy) const {
    auto step = [](int cell, int by) { return cell + by != 0 ? cell + by : by < 0 ? -1 : 1; };
    return {step(x, dx), step(y, dy)};
}

std::string ChunkPosition::toText() const { return formatText("({0}, {1})", x, y); }

}
