#pragma once
// Numbers as bytes, and flags in enumerations.
#include <cstdint>
#include <span>

#include "basics/names.h"

namespace ZephEngine::BitArrayExtension {

// Writes the value at `offset`, lowest byte first. Throws, and writes nothing, when it does not fit.
inline void toBytes(std::int32_t value, std::span<std::uint8_t> bytes, std::size_t offset) {
    if (bytes.size() < 4 || offset > bytes.size() - 4)
        throw IndexOutOfRangeException(offset + 3, bytes.size());
    for (int i = 0; i < 4; ++i) bytes[offset + i] = static_cast<std::uint8_t>(value >> 8 * i);
}

}

namespace ZephEngineBridge::UnsafeEnumExtension {

// The number behind the value; one byte counts from 0 to 255, wider ones have a sign.
template <class E> constexpr std::int64_t toInt64(E value) {
    if constexpr (sizeof(E) == 1) return static_cast<std::uint8_t>(value);
    if constexpr (sizeof(E) == 2) return static_cast<std::int16_t>(value);
    if constexpr (sizeof(E) == 4) return static_cast<std::int32_t>(value);
    return static_cast<std::int64_t>(value);
}

// Whether `a` has every flag of `b`.
template <class E> constexpr bool hasFlag(E a, E b) { return (toInt64(b) & ~toInt64(a)) == 0; }

}
