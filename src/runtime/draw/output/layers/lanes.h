#pragma once
// A register full of pixels, one in each lane, and all that depends on how wide it is.
//
// Nothing here has a name outside of the file that includes it: the linker must never take what was compiled
// for a wide register in place of the same for a narrow one.
#include <cstdint>
#include <cstring>

#ifdef __AVX2__
#include <immintrin.h>
#endif

namespace runtime {
namespace {

#if defined(__AVX512BW__)
constexpr int LANES = 16;
#elif defined(__AVX2__)
constexpr int LANES = 8;
#else
constexpr int LANES = 4;
#endif

using Lanes = std::uint32_t __attribute__((vector_size(4 * LANES)));
using Numbers = std::int32_t __attribute__((vector_size(4 * LANES)));
using Halves = std::uint16_t __attribute__((vector_size(4 * LANES)));  // two in each lane
using Pairs = std::uint64_t __attribute__((vector_size(4 * LANES)));   // of lanes

// Volatile, since they are read faster from memory than out of a register.
union Offsets {
    Numbers all;
    volatile unsigned of[LANES];
};
struct Neighbours {
    Lanes left, right;
};

inline std::uint64_t pairAt(const std::uint32_t* pixels) {
    std::uint64_t pair;
    std::memcpy(&pair, pixels, sizeof pair);
    return pair;
}

// `load` and `store` touch no more than `count` pixels; the other lanes are loaded with 0. `gather` reads the
// pixel at each of the offsets, and the one to its right.
#if defined(__AVX512BW__)

constexpr Numbers EACH_LANE{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};

inline __mmask16 first(int count) { return count < LANES ? (1 << count) - 1 : 0xFFFF; }
inline bool any(Lanes lanes) { return _mm512_test_epi32_mask(__m512i(lanes), __m512i(lanes)); }
inline Lanes load(const std::uint32_t* from, int count) {
    return Lanes(_mm512_maskz_loadu_epi32(first(count), from));
}
inline void store(std::uint32_t* to, int count, Lanes pixels) {
    _mm512_mask_storeu_epi32(to, first(count), __m512i(pixels));
}
inline Neighbours gather(const std::uint32_t* from, const Offsets& offsets) {
    auto at = [&](int lane) { return pairAt(from + offsets.of[lane]); };
    auto low = Lanes(Pairs{at(0), at(1), at(2), at(3), at(4), at(5), at(6), at(7)});
    auto high = Lanes(Pairs{at(8), at(9), at(10), at(11), at(12), at(13), at(14), at(15)});
    return {__builtin_shufflevector(low, high, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30),
            __builtin_shufflevector(low, high, 1, 3, 5, 7, 9, 11, 13, 15, 17, 19, 21, 23, 25, 27, 29, 31)};
}

#elif defined(__AVX2__)

constexpr Numbers EACH_LANE{0, 1, 2, 3, 4, 5, 6, 7};

inline __m256i first(int count) { return __m256i(EACH_LANE < count); }
inline bool any(Lanes lanes) { return !_mm256_testz_si256(__m256i(lanes), __m256i(lanes)); }
inline Lanes load(const std::uint32_t* from, int count) {
    return Lanes(_mm256_maskload_epi32(reinterpret_cast<const int*>(from), first(count)));
}
inline void store(std::uint32_t* to, int count, Lanes pixels) {
    if (count >= LANES)  // some processors are slow to store through a mask
        std::memcpy(to, &pixels, sizeof pixels);
    else
        _mm256_maskstore_epi32(reinterpret_cast<int*>(to), first(count), __m256i(pixels));
}
inline Neighbours gather(const std::uint32_t* from, const Offsets& offsets) {
    auto at = [&](int lane) { return pairAt(from + offsets.of[lane]); };
    auto low = Lanes(Pairs{at(0), at(1), at(4), at(5)}), high = Lanes(Pairs{at(2), at(3), at(6), at(7)});
    return {__builtin_shufflevector(low, high, 0, 2, 8, 10, 4, 6, 12, 14),
            __builtin_shufflevector(low, high, 1, 3, 9, 11, 5, 7, 13, 15)};
}

#else

constexpr Numbers EACH_LANE{0, 1, 2, 3};

inline bool any(Lanes lanes) { return Pairs(lanes)[0] | Pairs(lanes)[1]; }
inline Lanes load(const std::uint32_t* from, int count) {
    if (count >= LANES) return Lanes(Pairs{pairAt(from), pairAt(from + 2)});
    return Lanes{from[0], count > 1 ? from[1] : 0, count > 2 ? from[2] : 0, 0};
}
inline void store(std::uint32_t* to, int count, Lanes pixels) {
    if (count >= LANES)
        std::memcpy(to, &pixels, sizeof pixels);
    else
        for (int lane = 0; lane < count; ++lane) to[lane] = pixels[lane];
}
inline Neighbours gather(const std::uint32_t* from, const Offsets& offsets) {
    auto at = [&](int lane) { return pairAt(from + offsets.of[lane]); };
    auto low = Lanes(Pairs{at(0), at(1)}), high = Lanes(Pairs{at(2), at(3)});
    return {__builtin_shufflevector(low, high, 0, 2, 4, 6), __builtin_shufflevector(low, high, 1, 3, 5, 7)};
}

#endif

}
}
