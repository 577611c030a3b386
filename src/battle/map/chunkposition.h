#pragma once
// Where a chunk lies in the grid of the map. No axis has a 0: chunk 1 lies right of the origin or above it,
// chunk -1 left of it or below.
#include <string>

#include "runtime/names.h"
#include "runtime/vector.h"

namespace Tavik {

struct ChunkPosition {
    int x = 0, y = 0;

    // The chunk under a point of the world. A border belongs to the chunk left of it or below, the axes
    // themselves to chunk 1.
    static ChunkPosition of(Vec2 point, Vec2 chunkSize);
    Vec2 center(Vec2 chunkSize) const;
    ChunkPosition neighbour(int dx, int dy) const;  // each -1, 0 or 1

    bool operator==(const ChunkPosition&) const = default;
    std::size_t hash() const { return std::size_t(x) * 92821 + std::size_t(y); }
    std::string toText() const;  // "(1, -2)"
};

}
