#pragma once
// Many small pictures in few textures, so that hundreds of them are drawn in one call. Sprites, glyphs of
// text and everything else that is small shares the same sheets.
//
// Keep a Picture as long as `isCurrent` says so. When the sheets are full of what nobody shows any more they
// are emptied, and whoever draws puts its picture there again.
#include "runtime/draw/texture.h"

namespace runtime {

struct Picture {
    Texture* texture = nullptr;
    int x = 0, y = 0, width = 0, height = 0;  // in the texture, from its top left
    int round = 0;                            // of the sheets when it was placed

    bool isCurrent() const;
    Pixels pixels() const;
    Rect uv() const;  // from the top left, parts of the texture; empty pictures are all zero
};

class Sheets {
public:
    // Pixels of a sheet. It is so large that mostly one holds all that a frame shows, and costs only what
    // stands on it.
    static constexpr int WIDTH = 2048, HEIGHT = 6144;
    // Of all sheets, before they are emptied. A screen that is higher than the usual one has room for more,
    // as it shows each picture larger.
    static constexpr int MOST_PIXELS = 32 << 20;

    static Picture place(const Pixels& pixels);
    // A plain white spot, for lines and boxes; on the preferred sheet if that is one.
    static Picture white(const Texture* preferred = nullptr);
    static void empty();
    static int count();
    static int round() { return rounds; }

private:
    static inline int rounds = 1;
};

inline bool Picture::isCurrent() const { return round == Sheets::round(); }

}
