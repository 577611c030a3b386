/*
 * Finds the box around all pixels that are not fully transparent and copies it out row by row.
 */
#include "runtime/draw/art/trim.h"

#include <algorithm>

namespace runtime {

Pixels trimmed(const Pixels& pixels, Vec2& corner) {
    int left = pixels.width, right = 0, top = pixels.height, bottom = 0;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            if (pixels.at(x, y) >> 24 == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    if (left >= right) return {};

    Pixels cut(right - left, bottom - top);
    for (int y = 0; y < cut.height; ++y)
        std::copy_n(pixels.data.begin() + (top + y) * pixels.width + left, cut.width, &cut.at(0, y));
    // Rows count from the top but the corner from below: with height 10 and bottom 7, it rises by
    // 3.
    corner += {float(left), float(pixels.height - bottom)};
    return cut;
}

}
