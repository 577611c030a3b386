#pragma once
// The shape of a battlefield, told by the kind of its chunks.
#include "basics/enums.h"

namespace Tavik {

NAMED_ENUM(ChunkType, std::int32_t,
           Omnidirectional,  // open floor in every direction
           Horizontal,       // a corridor along the row y = 1, with walls above and below
           Vertical,         // a corridor along the column x = 1, with walls left and right
           Room,             // the single chunk (1, 1), with walls all around
);

inline bool hasWallsAboveAndBelow(ChunkType type) {
    return type == ChunkType::Horizontal || type == ChunkType::Room;
}
inline bool hasWallsLeftAndRight(ChunkType type) {
    return type == ChunkType::Vertical || type == ChunkType::Room;
}

}
