/*
 * Asks the processor which register widths it supports, and hands out the loops compiled for one.
 */
#include "runtime/draw/output/layers/lanelayers.h"

namespace runtime {

Layers& avx2Layers();
Layers& avx512Layers();

std::span<const int> Layers::widths() {
    static constexpr int ALL[] = {128, 256, 512};
#ifdef __x86_64__
    if (__builtin_cpu_supports("avx512bw")) return ALL;
    if (__builtin_cpu_supports("avx2")) return {ALL, 2};
#endif
    return {ALL, 1};
}

// The processor is not asked again here, so `bits` must be one that widths() lists.
Layers& Layers::ofWidth(int bits) {
    return bits == 512 ? avx512Layers() : bits == 256 ? avx2Layers() : LaneLayers::ofThisThread();
}

}
