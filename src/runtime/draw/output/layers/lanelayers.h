#pragma once
// Layers for the width of register that the including file is compiled for.
#include <vector>

#include "runtime/draw/output/layers/colors.h"

namespace runtime {
namespace {

class LaneLayers final : public Layers {
public:
    static Layers& ofThisThread() {
        thread_local LaneLayers layers;
        return layers;
    }

    void begin(std::uint32_t* pixels, int count) override {
        _pixels = pixels;
        _count = count;
        _open.assign(count / LANES + 1, {Lanes{} + WHITE});
        _strokeCount = 0;
    }

    void copy(Ink ink, Block block) override {
        Colors tint = apart(Lanes{} + ink.color);
        for (int y = 0; y < block.height; ++y) {
            const std::uint32_t* from = ink.texture + std::size_t(block.v + y) * ink.width + block.u;
            addRow(block.first + y * block.stride, block.width, ink.adds, [&](int x) {
                readAhead(from + x, ink.width);
                Lanes pixels = load(from + x, block.width - x);
                return ink.color == WHITE ? pixels : together(tinted(apart(pixels), tint));
            });
        }
    }

    void sample(Ink ink, Slant slant, const Row* rows, int count) override {
        Colors tint = apart(Lanes{} + ink.color);
        for (int i = 0; i < count; ++i) {
            Row row = rows[i];
            addRow(row.first, row.count, ink.adds, [&](int x) {
                Colors colors =
                    sampled(ink, along(row.place.x, slant.step.x, x), along(row.place.y, slant.step.y, x));
                return together(tinted(colors, slant.isShaded ? shades(row.shade, slant.shading, x) : tint));
            });
        }
    }

    void fill(std::uint32_t color) override {
        for (int x = 0, count = _count; x < count; x += LANES) store(_pixels + x, count - x, Lanes{} + color);
    }

    void end() override {
        for (auto last = _strokes.rend(), stroke = last - _strokeCount; stroke != last; ++stroke) {
            Lanes below = load(stroke->pixels, stroke->count), above = stroke->colors;
            store(stroke->pixels, stroke->count, stroke->adds ? lit(below, above) : covered(below, above));
        }
    }

private:
    // A register full of one layer, waiting to be blended.
    struct [[gnu::packed]] Stroke {
        Lanes colors;
        std::uint32_t* pixels;
        int count;
        bool adds;
    };
    struct Flags {
        Lanes lanes;
    };

    // `fetch(x)` tells the colours from the row's pixel x on.
    template <class Fetch> void addRow(int first, int count, bool adds, Fetch fetch) {
        auto* open = reinterpret_cast<std::uint32_t*>(_open.data()) + first;
        Stroke* next = roomForStrokes(count / LANES + 1);
        for (int x = 0; x < count; x += LANES) {
            Lanes isOpen = load(open + x, count - x);
            if (!any(isOpen)) continue;
            Lanes colors = fetch(x) & isOpen;
            if (!adds) store(open + x, count - x, isOpen & Lanes(colors < ALPHA));
            // The next stroke overwrites an empty one: the processor would guess an `if` wrong too often.
            *next = {colors, _pixels + first + x, count - x, adds};
            next += any(colors & ALPHA);
        }
        _strokeCount = int(next - _strokes.data());
    }

    Stroke* roomForStrokes(int count) {
        if (std::ssize(_strokes) < _strokeCount + count) _strokes.resize(_strokeCount + count);
        return &_strokes[_strokeCount];
    }

    std::uint32_t* _pixels = nullptr;
    int _count = 0;
    std::vector<Flags> _open;      // all bits are set for each pixel that nothing opaque covers yet
    std::vector<Stroke> _strokes;  // the first `_strokeCount` of them
    int _strokeCount = 0;
};

}
}
