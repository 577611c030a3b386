#pragma once
// The raster's innermost loops: they lay textures onto rows of pixels, as many pixels at a time as the
// processor can take.
//
// Layers are added from the front to the back. So what lies behind something opaque is never fetched, and in
// a thick battle that is nearly half of all. The rest is blended at the end, from the back to the front as a
// graphics card would.
//
// The loops are written once, in lanelayers.h, and compiled for each width of register. All widths give the
// very same picture.
#include <cstdint>
#include <span>

namespace runtime {

class Layers {
public:
    // How a texture is laid onto what is there.
    struct Ink {
        const std::uint32_t* texture;
        int width, height;
        std::uint32_t color;  // to multiply by
        bool adds;            // its light, and covers nothing
    };

    // Rows that take the texture pixel for pixel, from (u, v) on.
    struct Block {
        int first;  // pixels are counted from the first one that `begin` was given
        int width, height, stride;
        int u, v;
    };

    // A place in a texture, and a colour. Both are told in 65536ths.
    struct Place {
        int x, y;
    };
    struct Shade {
        int a, r, g, b;
    };
    // Pixels that take the texture from along a slanted way, and how the first of them lies.
    struct Row {
        int first, count;
        Place place;
        Shade shade;
    };
    // How all rows of a shape go on from one pixel to the next.
    struct Slant {
        Place step;
        bool isShaded;  // then shades count in place of the ink's colour
        Shade shading;
    };

    // Bits of the registers that this processor has, the widest last.
    static std::span<const int> widths();
    // Each thread has its own.
    static Layers& ofWidth(int bits);

    virtual void begin(std::uint32_t* pixels, int count) = 0;
    virtual void copy(Ink ink, Block block) = 0;
    // Mixes the four pixels around each place. The texture has at least two by two.
    virtual void sample(Ink ink, Slant slant, const Row* rows, int count) = 0;
    // The last layer, behind all others. Without it they lie on what the pixels show already.
    virtual void fill(std::uint32_t color) = 0;
    virtual void end() = 0;

protected:
    ~Layers() = default;
};

}
