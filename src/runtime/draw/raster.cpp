#include "runtime/draw/raster.h"

#include <algorithm>
#include <cstring>

#include "runtime/device/workers.h"

namespace runtime {

namespace {

// Rows of pixels are worked on two at a time: eight parts side by side, each with room for a product.
using Parts = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

Parts load(const std::uint32_t* two) {
    Bytes bytes;
    std::memcpy(&bytes, two, sizeof bytes);
    return __builtin_convertvector(bytes, Parts);
}
void store(std::uint32_t* two, Parts parts) {
    Bytes bytes = __builtin_convertvector(parts, Bytes);
    std::memcpy(two, &bytes, sizeof bytes);
}
Parts widened(Parts parts) { return parts + (parts >> 7); }  // 255 becomes 256
Parts alphas(Parts two) { return widened(__builtin_shuffle(two, Parts{3, 3, 3, 3, 7, 7, 7, 7})); }

// Calls back for every two pixels; a last single one is worked on in a copy.
template <class Work> void inPairs(std::uint32_t* to, const std::uint32_t* from, int count, Work work) {
    int i = 0;
    for (; i + 1 < count; i += 2) work(to + i, from + i);
    if (i == count) return;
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
        pixels |= Parts{0, 0, 0, 255, 0, 0, 0, 255};
        store(below, (pixels * k + load(below) * (256 - k)) >> 8);
    });
}

void blendAdd(std::uint32_t* to, const std::uint32_t* from, int count) {
    inPairs(to, from, count, [](std::uint32_t* below, const std::uint32_t* above) {
        Parts pixels = load(above), light = (pixels * alphas(pixels)) >> 8;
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

// Between four pixels of the texture; x and y count 65536ths of a pixel.
std::uint32_t lookUp(const Pixels& texture, int x, int y) {
    int left = x >> 16, top = y >> 16;
    std::uint16_t u = x >> 8 & 255, v = y >> 8 & 255;
    if (left < 0) left = 0, u = 0;
    if (left > texture.width - 2) left = std::max(texture.width - 2, 0), u = 256;
    if (top < 0) top = 0, v = 0;
    int below = std::min(top + 1, texture.height - 1);
    top = std::min(top, texture.height - 1);
    Parts upper = load(&texture.data[std::size_t(top) * texture.width + left]);
    Parts lower = load(&texture.data[std::size_t(below) * texture.width + left]);
    Parts column = (upper * std::uint16_t(256 - v) + lower * v) >> 8;
    std::uint16_t w = 256 - u;
    Parts shares = column * Parts{w, w, w, w, u, u, u, u};
    Parts mixed = (shares + __builtin_shuffle(shares, Parts{4, 5, 6, 7, 0, 1, 2, 3})) >> 8;
    std::uint32_t two[2];
    store(two, mixed);
    return two[0];
}

std::uint32_t pack(const GraphicsVertex& v) {
    return std::uint32_t(v.a) << 24 | std::uint32_t(v.r) << 16 | std::uint32_t(v.g) << 8 | v.b;
}

// A value that changes evenly along a row.
struct Slope {
    float start, step;
    float at(float x) const { return start + step * x; }
    // Narrows a row to where the value is from 0 up to, but not including, 1.
    void cut(float& from, float& to) const {
        if (std::abs(step) < 1e-9f) {
            if (!(start >= 0 && start < 1)) to = from;
            return;
        }
        float zero = -start / step, one = (1 - start) / step;
        from = std::max(from, std::min(zero, one));
        to = std::min(to, std::max(zero, one));
    }
};

}

void Raster::clear(Pixels& target, const Color& color) {
    auto byte = [](float part) { return std::uint32_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    std::fill(target.data.begin(), target.data.end(),
              byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b));
}

// Whether a, b, c, d are the corners of a parallelogram, in one colour and with the texture laid evenly over
// it.
static bool isWhole(const GraphicsVertex& a, const GraphicsVertex& b, const GraphicsVertex& c,
                    const GraphicsVertex& d) {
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
                auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
                _shapes.push_back({&texture, blend, true, true, top, bottom, a, b, d});
                i += 3;
                continue;
            }
        }
        bool oneColor = pack(a) == pack(b) && pack(a) == pack(c);
        auto [top, bottom] = std::minmax({a.y, b.y, c.y});
        _shapes.push_back({&texture, blend, false, oneColor, top, bottom, a, b, c});
    }
}

void Raster::finish(Pixels& target) {
    if (_shapes.empty()) return;
    constexpr int BAND = 64;
    Workers::forRange(target.height, BAND, [&](int from, int to) {
        for (auto& shape : _shapes)
            if (shape.top < float(to) && shape.bottom > float(from)) draw(shape, target, from, to);
    });
    _shapes.clear();
}

void Raster::draw(const Shape& shape, Pixels& target, int from, int to) {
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
    float stepS = by / area, stepT = -ay / area;
    Vec2 step = alongFirst * stepS + alongSecond * stepT;
    bool copies = step == Vec2{1, 0};  // pixel for pixel, where it also lies on whole ones
    constexpr float FARTHEST = 8192;   // in the texture, for one pixel of something that is nearly nothing
    int stepX = int(std::clamp(step.x, -FARTHEST, FARTHEST) * 65536),
        stepY = int(std::clamp(step.y, -FARTHEST, FARTHEST) * 65536);
    std::uint32_t color = pack(corner);
    int firstRow = int(std::ceil(std::max(shape.top - 0.5f, float(from))));
    int lastRow = int(std::ceil(std::min(shape.bottom - 0.5f, float(to))));
    for (int y = firstRow; y < lastRow; ++y) {
        // Values at the middle of the row's pixel 0.
        float dx = 0.5f - corner.x, dy = float(y) + 0.5f - corner.y;
        Slope s{(dx * by - dy * bx) / area, stepS}, t{(dy * ax - dx * ay) / area, stepT};
        float begin = 0, end = float(target.width);
        s.cut(begin, end);
        t.cut(begin, end);
        if (!shape.whole) Slope{s.start + t.start, s.step + t.step}.cut(begin, end);
        int x = int(std::ceil(begin)), last = int(std::ceil(end));
        if (x >= last) continue;

        std::uint32_t* row = &target.data[std::size_t(y) * target.width];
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
                int tx = int(at.x * 65536), ty = int(at.y * 65536);
                for (int i = 0; i < count; ++i, tx += stepX, ty += stepY)
                    fetched[i] = lookUp(texture, tx, ty);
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
        return std::uint32_t(std::clamp(from + s * (first.*p - from) + t * (second.*p - from), 0.0f, 255.0f));
    };
    return part(&GraphicsVertex::a) << 24 | part(&GraphicsVertex::r) << 16 | part(&GraphicsVertex::g) << 8 |
           part(&GraphicsVertex::b);
}

}
