#pragma once
// Reckoning with a register full of colours: mixing, tinting, blending, and reading them out of a texture.
#include "runtime/draw/output/layers/lanes.h"
#include "runtime/draw/output/layers/layers.h"

namespace runtime {
namespace {

// Pixels taken apart, so that each channel has room for a product.
struct Colors {
    Halves redBlue, alphaGreen;
};

inline Colors apart(Lanes pixels) { return {Halves(pixels) & 255, Halves(pixels) >> 8}; }
inline Lanes together(Colors colors) { return Lanes(colors.redBlue | colors.alphaGreen << 8); }

// Shares go from 0 to 256, and stand in both halves of a lane.
inline Halves inBothHalves(Lanes share) { return Halves(share | share << 16); }
inline Halves asShare(Halves channel) { return channel + (channel >> 7); }

inline Colors mixed(Colors from, Colors to, Halves share) {
    Halves rest = 256 - share;
    return {(from.redBlue * rest + to.redBlue * share) >> 8,
            (from.alphaGreen * rest + to.alphaGreen * share) >> 8};
}

inline Colors tinted(Colors colors, Colors tint) {
    return {colors.redBlue * asShare(tint.redBlue) >> 8, colors.alphaGreen * asShare(tint.alphaGreen) >> 8};
}

// ---- Blending

constexpr std::uint32_t ALPHA = 0xFF000000, WHITE = 0xFFFFFFFF;

inline Halves coverOf(Lanes pixels) { return asShare(inBothHalves(pixels >> 24)); }

inline Lanes covered(Lanes below, Lanes above) {
    return together(mixed(apart(below), apart(above | ALPHA), coverOf(above)));
}

inline Lanes lit(Lanes below, Lanes above) {
    auto sum = [cover = coverOf(above)](Halves channel, Halves light) -> Halves {
        channel += light * cover >> 8;
        return channel > 255 ? 255 : channel;
    };
    Colors colors = apart(below), light = apart(above & ~ALPHA);
    return together({sum(colors.redBlue, light.redBlue), sum(colors.alphaGreen, light.alphaGreen)});
}

// ---- Along a slanted way

// What a value comes to at the pixel `x` of a row and at those that follow. Lanes beyond the row's end may
// overflow.
inline Numbers along(int start, int step, int x) {
    return Numbers(Lanes(EACH_LANE) * unsigned(step) + (unsigned(start) + unsigned(step) * unsigned(x)));
}

inline Numbers atMost(Numbers value, int most) { return value > most ? most : value; }
inline Numbers within(Numbers value, int most) { return atMost(value < 0 ? 0 : value, most); }

// Places on one axis of a texture. What lies outside is like the edge.
struct Between {
    Numbers first;  // of the two pixels around each
    Halves share;   // of the second
};
inline Between between(Numbers places, int size) {
    Numbers fine = within(places >> 8, (size - 1) * 256), first = atMost(fine >> 8, size - 2);
    return {first, inBothHalves(Lanes(fine - (first << 8)))};
}

// Each row of a texture lies on a page of its own, so the processor cannot guess which comes next.
inline void readAhead(const std::uint32_t* pixel, int width) {
    constexpr std::uintptr_t ROWS = 5;  // maybe beyond the texture's end, which does no harm
    __builtin_prefetch(reinterpret_cast<void*>(std::uintptr_t(pixel) + ROWS * width * sizeof *pixel));
}

inline Colors sampled(const Layers::Ink& ink, Numbers x, Numbers y) {
    Between across = between(x, ink.width), down = between(y, ink.height);
    Offsets upperLeft{down.first * ink.width + across.first};
    readAhead(ink.texture + upperLeft.of[0], ink.width);
    Neighbours upper = gather(ink.texture, upperLeft), lower = gather(ink.texture + ink.width, upperLeft);
    return mixed(mixed(apart(upper.left), apart(lower.left), down.share),
                 mixed(apart(upper.right), apart(lower.right), down.share), across.share);
}

inline Colors shades(const Layers::Shade& start, const Layers::Shade& step, int x) {
    auto channel = [x](int start, int step) { return within(along(start, step, x) >> 16, 255); };
    return {Halves(channel(start.r, step.r) << 16 | channel(start.b, step.b)),
            Halves(channel(start.a, step.a) << 16 | channel(start.g, step.g))};
}

}
}
