#include "runtime/draw/raster.h"

#include <algorithm>
#include <cstring>

#include "runtime/device/workers.h"

namespace runtime {

namespace {

// Two of a pixel's four parts at a time, each with room above it: alpha and green, red and blue.
constexpr std::uint32_t LANES = 0x00FF00FF, OPAQUE = 0xFF000000;

// From a to b, by k of 256 parts.
std::uint32_t mix(std::uint32_t a, std::uint32_t b, std::uint32_t k) {
    std::uint32_t rb = ((a & LANES) * (256 - k) + (b & LANES) * k) >> 8 & LANES;
    std::uint32_t ag = ((a >> 8 & LANES) * (256 - k) + (b >> 8 & LANES) * k) & ~LANES;
    return rb | ag;
}
std::uint32_t widened(std::uint32_t part) { return part + (part >> 7); }  // 255 becomes 256

std::uint32_t multiplied(std::uint32_t pixel, std::uint32_t color) {
    auto part = [&](int shift) {
        return (pixel >> shift & 255) * widened(color >> shift & 255) >> 8 << shift;
    };
    return part(24) | part(16) | part(8) | part(0);
}

void blendNormal(std::uint32_t& below, std::uint32_t pixel) {
    std::uint32_t alpha = pixel >> 24;
    if (alpha == 255)
        below = pixel;
    else if (alpha)
        below = mix(below, pixel | OPAQUE, widened(alpha));
}
void blendAdd(std::uint32_t& below, std::uint32_t pixel) {
    std::uint32_t k = widened(pixel >> 24), sum = below & OPAQUE;
    for (int shift : {16, 8, 0})
        sum |= std::min((below >> shift & 255) + ((pixel >> shift & 255) * k >> 8), 255u) << shift;
    below = sum;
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

// Between four pixels of the texture; x and y count 65536ths of a pixel.
std::uint32_t lookUp(const Pixels& texture, int x, int y) {
    int left = x >> 16, top = y >> 16;
    std::uint32_t u = x >> 8 & 255, v = y >> 8 & 255;
    int right = std::clamp(left + 1, 0, texture.width - 1),
        bottom = std::clamp(top + 1, 0, texture.height - 1);
    left = std::clamp(left, 0, texture.width - 1), top = std::clamp(top, 0, texture.height - 1);
    const std::uint32_t *upper = &texture.data[std::size_t(top) * texture.width],
                        *lower = &texture.data[std::size_t(bottom) * texture.width];
    return mix(mix(upper[left], upper[right], u), mix(lower[left], lower[right], u), v);
}

}

void Raster::clear(Pixels& target, const Color& color) {
    auto byte = [](float part) { return std::uint32_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    std::fill(target.data.begin(), target.data.end(),
              byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b));
}

void Raster::triangles(const Pixels& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                       std::span<const int> indices) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        // Two triangles in a row that make a parallelogram a b c d are drawn as one.
        const GraphicsVertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]],
                             &c = vertices[indices[i + 2]];
        bool oneColor = pack(a) == pack(b) && pack(a) == pack(c), whole = false;
        if (i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2] &&
            oneColor) {
            const GraphicsVertex& d = vertices[indices[i + 5]];
            auto meet = [](float a, float b, float c, float d, float near) {
                return std::abs(a + c - b - d) < near;
            };
            whole = pack(a) == pack(d) && meet(a.x, b.x, c.x, d.x, 0.01f) &&
                    meet(a.y, b.y, c.y, d.y, 0.01f) && meet(a.u, b.u, c.u, d.u, 1e-5f) &&
                    meet(a.v, b.v, c.v, d.v, 1e-5f);
            if (whole) {
                auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
                _shapes.push_back({&texture, blend, true, true, top, bottom, a, b, d});
                i += 3;
                continue;
            }
        }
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

    std::uint32_t color = pack(corner);
    bool plain = color == ~0u;
    int firstRow = std::max(from, int(std::ceil(shape.top - 0.5f)));
    int lastRow = std::min(to, int(std::ceil(shape.bottom - 0.5f)));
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
        if (!shape.oneColor) {
            for (; x < last; ++x, at += step) {
                float u = s.at(float(x)), v = t.at(float(x));
                auto part = [&](std::uint8_t a, std::uint8_t b, std::uint8_t c) {
                    return std::uint32_t(
                        std::clamp(float(a) + u * float(b - a) + v * float(c - a), 0.0f, 255.0f));
                };
                std::uint32_t here =
                    part(corner.a, first.a, second.a) << 24 | part(corner.r, first.r, second.r) << 16 |
                    part(corner.g, first.g, second.g) << 8 | part(corner.b, first.b, second.b);
                std::uint32_t pixel = multiplied(lookUp(texture, int(at.x * 65536), int(at.y * 65536)), here);
                shape.blend == Blend::Add ? blendAdd(row[x], pixel) : blendNormal(row[x], pixel);
            }
            continue;
        }
        auto paint = [&](auto pixelAt) {
            if (shape.blend == Blend::Add)
                for (; x < last; ++x) blendAdd(row[x], plain ? pixelAt() : multiplied(pixelAt(), color));
            else if (plain)
                for (; x < last; ++x) blendNormal(row[x], pixelAt());
            else
                for (; x < last; ++x) blendNormal(row[x], multiplied(pixelAt(), color));
        };
        int u = int(std::lround(at.x)), v = int(std::lround(at.y));
        bool onPixels = copies && std::abs(at.x - float(u)) < 0.01f && std::abs(at.y - float(v)) < 0.01f &&
                        u >= 0 && v >= 0 && v < texture.height && u + last - x <= texture.width;
        if (onPixels) {
            const std::uint32_t* source = &texture.data[std::size_t(v) * texture.width + u];
            paint([&] { return *source++; });
        } else {
            int tx = int(at.x * 65536), ty = int(at.y * 65536), sx = int(step.x * 65536),
                sy = int(step.y * 65536);
            paint([&] {
                std::uint32_t pixel = lookUp(texture, tx, ty);
                tx += sx, ty += sy;
                return pixel;
            });
        }
    }
}

}
