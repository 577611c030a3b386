#pragma once
// One part of a colour, from 0 to 1, as pixels and vertices hold it. What lies outside is cut off.
#include <algorithm>
#include <cstdint>

namespace runtime {

inline std::uint8_t colorByte(float part) {
    return std::uint8_t((part > 0 ? std::min(part, 1.0f) : 0.0f) * 255 + 0.5f);  // 0 also for a NaN
}

}
