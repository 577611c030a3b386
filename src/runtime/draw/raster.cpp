/*
 * Draws textured triangles and parallelograms into 32-bit pixels on the processor. `triangles`
 * queues shapes, each with the clip box of that moment. `finish` chains a number for each band of
 * 64 rows from the shapes touching it and has workers redraw only the bands whose number changed.
 * Within a band, `drawCopy` handles upright, unscaled pictures; for the rest `draw` finds each
 * row's place in the texture, then fetches, tints and blends it. Shapes hold only pointers to
 * their textures, which must therefore last until `finish` is done.
 */
#include "runtime/draw/raster.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "runtime/device/workers.h"

namespace runtime {

namespace {

// Rows of pixels are worked on two at a time: eight parts side by side, each with room for a product.
using Parts = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

// Copying needs no alignment. On a little-endian machine the parts are blue, green, red and alpha
// of each pixel, so alpha sits at 3 and 7.
Parts load(const std::uint32_t* two) {
    Bytes bytes;
    std::memcpy(&bytes, two, sizeof bytes);
    return __builtin_convertvector(bytes, Parts);
}
void store(std::uint32_t* two, Parts parts) {
    Bytes bytes = __builtin_convertvector(parts, Bytes);
    std::memcpy(two, &bytes, sizeof bytes);
}
// Shifting by 8 can then replace dividing by 255: 200 * 256 >> 8 is 200 again.
Parts widened(Parts parts) { return parts + (parts >> 7); }  // 255 becomes 256
Parts alphas(Parts two) { return widened(__builtin_shufflevector(two, two, 3, 3, 3, 3, 7, 7, 7, 7)); }

// Calls back for every two pixels; a last single one is worked on in a copy.
template <class Work> void inPairs(std::uint32_t* to, const std::uint32_t* from, int count, Work work) {
    int i = 0;
    for (; i + 1 < count; i += 2) work(to + i, from + i);
    if (i == count) return;
    // The filler 0 takes the place of the pixel after the row, which may lie outside the picture
    // and is neither read nor written.
    std::uint32_t below[2] = {to[i], 0}, above[2] = {from[i], 0};
    work(below, above);
    to[i] = below[0];
}

void blendNormal(std::uint32_t* to, const std::uint32_t* from, int count) {
    inPairs(to, from, count, [](std::uint32_t* below, const std::uint32_t* above) {
        std::uint32_t any = above[0] | above[1], all = above[0] & above[1];
        if (any < 1u << 24) return;
        if (all >= 255u << 24) {
            std::memcpy(below, above, 8);
            return;
        }
        Parts pixels = load(above), k = alphas(pixels);
        // `k` already holds the real alpha, so this part can become 255 to let alpha add up. A
        // colour of 200 with alpha 128 over 100 gives (200 * 129 + 100 * 127) >> 8 = 150; with
        // weights totalling 256, no sum exceeds 16 bits.
        pixels |= Parts{0, 0, 0, 255, 0, 0, 0, 255};
        store(below, (pixels * k + load(below) * (256 - k)) >> 8);
    });
}

void blendAdd(std::uint32_t* to, const std::uint32_t* from, int count) {
    inPairs(to, from, count, [](std::uint32_t* below, const std::uint32_t* above) {
        Parts pixels = load(above), light = (pixels * alphas(pixels)) >> 8;
        // The mask keeps the alpha below as it is. Sums are capped because `store` keeps only
        // eight bits: 300 would become 44.
        Parts sum = load(below) + (light & Parts{255, 255, 255, 0, 255, 255, 255, 0});
        store(below, sum > 255 ? Parts{} + 255 : sum);
    });
}

void tint(std::uint32_t* to, const std::uint32_t* from, int count, std::uint32_t color) {
    const std::uint32_t both[] = {color, color};
    Parts k = widened(load(both));
    inPairs(to, from, count,
            [&](std::uint32_t* out, const std::uint32_t* in) { store(out, (load(in) * k) >> 8); });
}

// How much the left and the right one of two neighbours count, for each 256th of the way between them.
struct Shares {
    Parts at[257];
    Shares() {
        for (int i = 0; i <= 256; ++i) {
            auto left = std::uint16_t(256 - i), right = std::uint16_t(i);
            at[i] = Parts{left, left, left, left, right, right, right, right};
        }
    }
};
const Shares SHARES;

// Between four pixels; `upper` and `lower` point to the left ones, u and v go from 0 to 256.
std::uint32_t between(const std::uint32_t* upper, const std::uint32_t* lower, int u, int v) {
    if ((upper[0] | upper[1] | lower[0] | lower[1]) < 1u << 24) return 0;
    // Mixing the rows leaves the left pixel in the lower four parts and the right one in the upper
    // four. Weighted by `SHARES` and added crosswise, left 100 and right 200 at u = 64 give (100 *
    // 192 + 200 * 64) >> 8 = 125.
    Parts column = (load(upper) * std::uint16_t(256 - v) + load(lower) * std::uint16_t(v)) >> 8;
    Parts shares = column * SHARES.at[u];
    std::uint32_t two[2];
    store(two, (shares + __builtin_shufflevector(shares, shares, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8);
    return two[0];
}

// A place in a texture, in 65536ths of a pixel.
struct Place {
    int x, y;
    bool isInside(const Pixels& t) const {  // all four neighbours are there
        // `between` also reads the right and the lower neighbour, hence the `- 1`.
        return x >= 0 && y >= 0 && x >> 16 < t.width - 1 && y >> 16 < t.height - 1;
    }
};

// A row of pixels out of the texture, along a slanted way.
void fetch(const Pixels& texture, Place at, Place step, std::uint32_t* out, int count) {
    const std::uint32_t* data = texture.data.data();
    int width = texture.width, height = texture.height;
    // The way is straight, so if both its ends lie inside the texture, everything between does too
    // and needs no clamping.
    Place last{at.x + step.x * (count - 1), at.y + step.y * (count - 1)};
    if (at.isInside(texture) && last.isInside(texture)) {
        for (int i = 0; i < count; ++i, at.x += step.x, at.y += step.y) {
            auto* upper = data + std::size_t(at.y >> 16) * width + (at.x >> 16);
            out[i] = between(upper, upper + width, at.x >> 8 & 255, at.y >> 8 & 255);
        }
        return;
    }
    for (int i = 0; i < count; ++i, at.x += step.x, at.y += step.y) {
        std::uint32_t four[4];  // what lies outside is like the texture's edge
        for (int k = 0; k < 4; ++k) {
            // `k` goes upper left, upper right, lower left, lower right. The shift rounds down for
            // negative places too: half a pixel before the edge is pixel -1 with share 128,
            // clamped to 0.
            int x = std::clamp((at.x >> 16) + k % 2, 0, width - 1),
                y = std::clamp((at.y >> 16) + k / 2, 0, height - 1);
            four[k] = data[std::size_t(y) * width + x];
        }
        out[i] = between(four, four + 2, at.x >> 8 & 255, at.y >> 8 & 255);
    }
}

std::uint32_t pack(const GraphicsVertex& v) {
    return std::uint32_t(v.a) << 24 | std::uint32_t(v.r) << 16 | std::uint32_t(v.g) << 8 | v.b;
}

std::uint8_t byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// A value that changes evenly along a row.
struct Slope {
    float start, step;
    float at(float x) const { return start + step * x; }
    // Narrows a row to where the value is from 0 up to, but not including, 1.
    void cut(float& from, float& to) const {
        // A level value would mean dividing by nearly zero: it either keeps the row or empties it,
        // the latter also when it is not a number.
        if (std::abs(step) < 1e-9f) {
            if (!(start >= 0 && start < 1)) to = from;
            return;
        }
        // A falling value meets 1 first, hence min and max: start 1.5 and step -0.01 give zero =
        // 150 and one = 50, so 50 to 150 remains.
        float zero = -start / step, one = (1 - start) / step;
        from = std::max(from, std::min(zero, one));
        to = std::min(to, std::max(zero, one));
    }
};

}

// Whether a, b, c, d are the corners of a parallelogram, in one colour and with the texture laid evenly over
// it.
static bool isWhole(const GraphicsVertex& a, const GraphicsVertex& b, const GraphicsVertex& c,
                    const GraphicsVertex& d) {
    // The diagonals a-c and b-d share their middle, so a + c equals b + d. `c` then follows from
    // the others and need not be kept.
    auto meet = [&](float GraphicsVertex::*p, float near) {
        return std::abs(a.*p + c.*p - b.*p - d.*p) < near;
    };
    return pack(a) == pack(b) && pack(a) == pack(c) && pack(a) == pack(d) &&
           meet(&GraphicsVertex::x, 0.01f) && meet(&GraphicsVertex::y, 0.01f) &&
           meet(&GraphicsVertex::u, 1e-5f) && meet(&GraphicsVertex::v, 1e-5f);
}

void Raster::triangles(const Pixels& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                       std::span<const int> indices) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const GraphicsVertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]],
                             &c = vertices[indices[i + 2]];
        // Two triangles in a row that make one parallelogram are drawn as one.
        if (i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2]) {
            const GraphicsVertex& d = vertices[indices[i + 5]];
            if (isWhole(a, b, c, d)) {
                // `a` is the corner, `b` and `d` end its edges; `add` fills in the zeros. Skipping
                // three more indices keeps the second triangle from being drawn again over the
                // parallelogram.
                add({&texture, blend, true, true, 0, 0, 0, 0, a, b, d}, std::minmax({a.y, b.y, c.y, d.y}));
                i += 3;
                continue;
            }
        }
        bool oneColor = pack(a) == pack(b) && pack(a) == pack(c);
        add({&texture, blend, false, oneColor, 0, 0, 0, 0, a, b, c}, std::minmax({a.y, b.y, c.y}));
    }
}

void Raster::add(Shape shape, std::pair<float, float> rows) {
    // The box is copied, so a later `clip` leaves queued shapes alone.
    shape.left = _clip.x, shape.right = _clip.max().x;
    shape.top = std::max(rows.first, _clip.y), shape.bottom = std::min(rows.second, _clip.max().y);
    if (shape.top < shape.bottom) _shapes.push_back(shape);
}

// ---- bands

constexpr int BAND = 64;  // rows

// The order of the calls changes the result, as the order of shapes changes the picture.
static std::uint64_t chained(std::uint64_t number, std::uint64_t next) {
    number = (number ^ next) * 0x9E3779B97F4A7C15u;
    return number ^ number >> 32;
}

std::uint64_t Raster::Shape::number() const {
    static_assert(sizeof(GraphicsVertex) == 20);  // without gaps
    // This reads from `left` through the end of `second`, so these seven fields must stay
    // together. `oneColor` is left out, as it follows from the corners' colours.
    std::string_view bytes(reinterpret_cast<const char*>(&left), 4 * sizeof left + 3 * sizeof corner);
    // The texture counts by its address, not its pixels; times 4 leaves the two low bits for
    // `blend` and `whole`.
    return chained(std::hash<std::string_view>()(bytes),
                   reinterpret_cast<std::uintptr_t>(texture) * 4 + std::uint64_t(blend) * 2 + whole);
}

bool Raster::finish(Pixels& target, Shown& shown) {
    if (_shapes.empty() && !_background) return false;
    // Rounded up: 1080 rows make 17 bands, the last with 56 rows.
    int count = (target.height + BAND - 1) / BAND;
    shown.resize(count);
    // Without a background, shapes are drawn onto what is there, so the old numbers are continued.
    // A background covers all of it, so the numbers start afresh and an equal picture gets equal
    // ones.
    Shown wanted = shown;
    std::uint32_t ground = 0;
    if (_background) {
        ground = pack({0, 0, byte(_background->r), byte(_background->g), byte(_background->b),
                       byte(_background->a), 0, 0});
        std::fill(wanted.begin(), wanted.end(), chained(1, ground));
    }
    for (auto& shape : _shapes) {
        std::uint64_t number = shape.number();
        // Bands lie next to each other, so the first miss ends the loop: rows 100 to 200 touch
        // bands 1, 2 and 3.
        for (int i = std::max(int(shape.top) / BAND, 0); i < count && shape.touches(i * BAND, (i + 1) * BAND);
             ++i)
            wanted[i] = chained(wanted[i], number);
    }
    std::vector<int> bands;
    for (int i = 0; i < count; ++i)
        if (wanted[i] != shown[i]) bands.push_back(i);
    shown = std::move(wanted);

    // Bands share no rows, so workers do not write the same pixels; within one band, shapes keep
    // the order in which they were added.
    Workers::forRange(int(bands.size()), 1, [&](int index, int) {
        int from = bands[index] * BAND, to = std::min(from + BAND, target.height);
        if (_background) std::fill_n(&target.at(0, from), std::size_t(to - from) * target.width, ground);
        for (auto& shape : _shapes)
            if (shape.touches(from, to)) draw(shape, target, from, to);
    });
    _shapes.clear();
    _background.reset();
    return !bands.empty();
}

// Most pictures lie straight on whole pixels, as large as they were rendered. Their rows are blended as they
// are; false when this is no such picture.
bool Raster::drawCopy(const Shape& shape, Pixels& target, int from, int to) {
    const Pixels& texture = *shape.texture;
    const GraphicsVertex &corner = shape.corner, &first = shape.first, &second = shape.second;
    // This also stores the rounded value, so the long condition below fills in the numbers used
    // later.
    auto whole = [](float value, int& rounded) {
        rounded = int(std::lround(value));
        return std::abs(value - float(rounded)) < 0.01f;
    };
    float across = float(texture.width), down = float(texture.height);
    int x, y, width, height, u, v, uWidth, vHeight;
    if (!shape.whole || !shape.oneColor || first.y != corner.y || second.x != corner.x) return false;
    if (!whole(corner.x, x) || !whole(corner.y, y) || !whole(first.x - corner.x, width) ||
        !whole(second.y - corner.y, height) || !whole(corner.u * across, u) || !whole(corner.v * down, v) ||
        !whole((first.u - corner.u) * across, uWidth) || !whole((second.v - corner.v) * down, vHeight))
        return false;
    if (width <= 0 || height <= 0 || uWidth != width || vHeight != height) return false;
    if (u < 0 || v < 0 || u + width > texture.width || v + height > texture.height) return false;

    // A pixel belongs to the side its middle is on: an edge at 10.4 becomes 10, one at 10.6
    // becomes 11.
    auto cut = [](float edge, int low, int high) {
        return int(std::clamp(edge, float(low), float(high)) + 0.5f);
    };
    int left = std::max(x, cut(shape.left, 0, target.width));
    int right = std::min(x + width, cut(shape.right, 0, target.width));
    int last = cut(shape.bottom, from, to);
    auto* blend = shape.blend == Blend::Add ? blendAdd : blendNormal;
    std::uint32_t color = pack(corner);
    for (int row = cut(shape.top, from, to); row < last && left < right; ++row) {
        // A picture at x = 10 taken from u = 32, clipped to left = 15, starts at texture column
        // 37.
        const auto* source = &texture.data[std::size_t(v + row - y) * texture.width + u + left - x];
        auto* out = &target.data[std::size_t(row) * target.width + left];
        constexpr int STRETCH = 256;
        std::uint32_t tinted[STRETCH];
        for (int done = 0, count; done < right - left; done += count) {
            count = std::min(right - left - done, STRETCH);
            if (color != ~0u) tint(tinted, source + done, count, color);
            blend(out + done, color == ~0u ? source + done : tinted, count);
        }
    }
    return true;
}

void Raster::draw(const Shape& shape, Pixels& target, int from, int to) {
    if (drawCopy(shape, target, from, to)) return;
    const Pixels& texture = *shape.texture;
    const GraphicsVertex &corner = shape.corner, &first = shape.first, &second = shape.second;
    float ax = first.x - corner.x, ay = first.y - corner.y, bx = second.x - corner.x,
          by = second.y - corner.y;
    float area = ax * by - ay * bx;
    if (!(std::abs(area) > 1e-6f)) return;

    // Along a row, the parts s and t of both edges change evenly, and with them the place in the texture.
    Vec2 size{float(texture.width), float(texture.height)};
    Vec2 origin = Vec2{corner.u, corner.v} * size;
    Vec2 alongFirst = Vec2{first.u - corner.u, first.v - corner.v} * size;
    Vec2 alongSecond = Vec2{second.u - corner.u, second.v - corner.v} * size;
    // Edges (100, 0) and (0, 40) have the area 4000, so s grows by 0.01 a pixel; if the first edge
    // spans 50 texture pixels, `step` is half a pixel.
    float stepS = by / area, stepT = -ay / area;
    Vec2 step = alongFirst * stepS + alongSecond * stepT;
    bool copies = step == Vec2{1, 0};  // pixel for pixel, where it also lies on whole ones
    constexpr float FARTHEST = 8192;   // in the texture, for one pixel of something that is nearly nothing
    Place perPixel{int(std::clamp(step.x, -FARTHEST, FARTHEST) * 65536),
                   int(std::clamp(step.y, -FARTHEST, FARTHEST) * 65536)};
    std::uint32_t color = pack(corner);
    // The first row whose middle, half a row down, is inside; limiting it to the band keeps
    // workers apart.
    int firstRow = int(std::ceil(std::max(shape.top - 0.5f, float(from))));
    int lastRow = int(std::ceil(std::min(shape.bottom - 0.5f, float(to))));
    for (int y = firstRow; y < lastRow; ++y) {
        // Values at the middle of the row's pixel 0.
        float dx = 0.5f - corner.x, dy = float(y) + 0.5f - corner.y;
        Slope s{(dx * by - dy * bx) / area, stepS}, t{(dy * ax - dx * ay) / area, stepT};
        float begin = std::max(shape.left, 0.0f), end = std::min(shape.right, float(target.width));
        s.cut(begin, end);
        t.cut(begin, end);
        if (!shape.whole) Slope{s.start + t.start, s.step + t.step}.cut(begin, end);
        if (!(begin < end)) continue;  // before the casts: either may lie far outside
        int x = int(std::ceil(begin)), last = int(std::ceil(end));
        if (x >= last) continue;

        std::uint32_t* row = &target.data[std::size_t(y) * target.width];
        // Texture pixels have their middles at .5, so with the half taken off, a place on a middle
        // is a whole number and is fetched unmixed.
        Vec2 at = origin + alongFirst * s.at(float(x)) + alongSecond * t.at(float(x)) - Vec2{0.5f, 0.5f};
        int u = int(std::lround(at.x)), v = int(std::lround(at.y));
        bool onPixels = copies && std::abs(at.x - float(u)) < 0.01f && std::abs(at.y - float(v)) < 0.01f &&
                        u >= 0 && v >= 0 && v < texture.height && u + last - x <= texture.width;
        const std::uint32_t* source = onPixels ? &texture.data[std::size_t(v) * texture.width + u] : nullptr;

        // The row is fetched, coloured and blended, a stretch at a time.
        constexpr int STRETCH = 256;
        std::uint32_t fetched[STRETCH];
        for (int count; x < last; x += count) {
            count = std::min(last - x, STRETCH);
            const std::uint32_t* pixels = fetched;
            if (source) {
                pixels = source;
                source += count;
            } else {
                fetch(texture, {int(at.x * 65536), int(at.y * 65536)}, perPixel, fetched, count);
                // Going on from the unrounded place lets the rounding in `perPixel` add up over
                // one stretch only.
                at += step * float(count);
            }
            if (!shape.oneColor) {
                for (int i = 0; i < count; ++i) {
                    std::uint32_t here = shape.colorAt(s.at(float(x + i)), t.at(float(x + i)));
                    tint(&fetched[i], &pixels[i], 1, here);
                }
                pixels = fetched;
            } else if (color != ~0u) {
                tint(fetched, pixels, count, color);
                pixels = fetched;
            }
            (shape.blend == Blend::Add ? blendAdd : blendNormal)(row + x, pixels, count);
        }
    }
}

std::uint32_t Raster::Shape::colorAt(float s, float t) const {
    auto part = [&](std::uint8_t GraphicsVertex::*p) {
        float from = corner.*p;
        // Clamped, or rounding errors could spill into the neighbouring colour. From 100 to 200 at
        // s = 0.25 and t = 0 it gives 125.
        return std::uint32_t(std::clamp(from + s * (first.*p - from) + t * (second.*p - from), 0.0f, 255.0f));
    };
    return part(&GraphicsVertex::a) << 24 | part(&GraphicsVertex::r) << 16 | part(&GraphicsVertex::g) << 8 |
           part(&GraphicsVertex::b);
}

}
