#pragma once
// Pictures that grow and shrink all the time are rendered for a few sizes only, and stretched between them.

namespace runtime {

// 8, 12, 16, 24, 32, 48 ...: the first of them that is not smaller.
inline int stepAbove(float pixels) {
    int step = 8;
    while (float(step) < pixels && step < 4096) {
        if (float(step + step / 2) >= pixels) return step + step / 2;
        step *= 2;
    }
    return step;
}

}
