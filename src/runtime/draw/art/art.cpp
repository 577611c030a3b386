// Renders sprites. A layer is a function from a point to a colour: a glyph is looked up, a shape told by its
// distance to the edge. So every size is rendered afresh from the source, and stays sharp.
#include "runtime/draw/art/art.h"

#include <algorithm>

#include "runtime/draw/art/glyphs.h"
#include "runtime/draw/colorbyte.h"

namespace runtime {

namespace {

// Colours in here are multiplied by their alpha.
Color over(const Color& top, const Color& below) {
    float k = 1 - top.a;
    return {top.r + below.r * k, top.g + below.g * k, top.b + below.b * k, top.a + below.a * k};
}
Color scaled(const Color& c, float k) { return {c.r * k, c.g * k, c.b * k, c.a * k}; }
Color multiplied(const Color& c) { return {c.r * c.a, c.g * c.a, c.b * c.a, c.a}; }

// Pixels of the picture, from its top left.
struct Area {
    int left = 0, top = 0, right = 0, bottom = 0;

    bool isEmpty() const { return left >= right || top >= bottom; }
    Area grown(int by) const { return {left - by, top - by, right + by, bottom + by}; }
    Area within(const Area& other) const {
        Area both{std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
                  std::min(bottom, other.bottom)};
        return both.isEmpty() ? Area() : both;
    }
    Area with(const Area& other) const {
        if (isEmpty() || other.isEmpty()) return isEmpty() ? other : *this;
        return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                std::max(bottom, other.bottom)};
    }
};

// Holds only the area in which a layer can show: most layers are far smaller than their picture.
struct Patch {
    Area area;
    int width, height;
    ClearMemory<Color> data;  // transparent

    explicit Patch(const Area& area)
        : area(area),
          width(area.right - area.left),
          height(area.bottom - area.top),
          data(std::size_t(width) * height) {}
    Color& at(int x, int y) { return data[std::size_t(y - area.top) * width + (x - area.left)]; }

    // The layer must lie within the patch.
    void cover(const Patch& layer) {
        const Color* top = layer.data.data();
        for (int y = layer.area.top; y < layer.area.bottom; ++y)
            for (int x = layer.area.left; x < layer.area.right; ++x) at(x, y) = over(*top++, at(x, y));
    }
};

// From pixels of the picture to points of a layer: its middle is 0, 0, up is positive.
struct Space {
    Vec2 origin, right, down;
    Vec2 at(float x, float y) const { return origin + right * x + down * y; }
    // Whether a pixel can show something of a layer of that size.
    bool reaches(int x, int y, Vec2 size) const {
        Vec2 p = at(float(x) + 0.5f, float(y) + 0.5f);
        return std::abs(p.x) <= size.x / 2 + step() && std::abs(p.y) <= size.y / 2 + step();
    }
    // How many of the layer's units a pixel covers.
    float step() const { return std::sqrt(std::abs(determinant())); }
    float determinant() const { return right.x * down.y - right.y * down.x; }

    // The pixels in which all lies that is at most so far from the layer's middle.
    Area areaOf(Vec2 reach) const {
        Vec2 perX = Vec2{down.y, -right.y} / determinant(), perY = Vec2{-down.x, right.x} / determinant();
        Vec2 middle = perX * -origin.x + perY * -origin.y;
        Vec2 half{std::abs(perX.x) * reach.x + std::abs(perY.x) * reach.y,
                  std::abs(perX.y) * reach.x + std::abs(perY.y) * reach.y};
        return {int(std::floor(middle.x - half.x)), int(std::floor(middle.y - half.y)),
                int(std::ceil(middle.x + half.x)), int(std::ceil(middle.y + half.y))};
    }

    Space inside(const Art& art, Vec2 stretch) const {
        float c = std::cos(toRadians(art.turn)), s = std::sin(toRadians(art.turn));
        auto turned = [&](Vec2 p) {
            Vec2 q{p.x * c + p.y * s, p.y * c - p.x * s};
            return Vec2{art.flip ? -q.x : q.x, q.y} * stretch;
        };
        return {turned(origin - art.at), turned(right), turned(down)};
    }
};

// ---- glyphs

// Its colours, multiplied by their alpha, with an empty rim.
class GlyphTexels {
public:
    explicit GlyphTexels(const Pixels& pixels)
        : width(pixels.width), height(pixels.height), _texels({0, 0, pixels.width + 2, pixels.height + 2}) {
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                auto c = pixels.at(x, y);
                float a = float(c >> 24) / 255, k = a / 255;
                _texels.at(x + 1, y + 1) = {float(c >> 16 & 255) * k, float(c >> 8 & 255) * k,
                                            float(c & 255) * k, a};
            }
    }
    // Between four pixels.
    Color at(float x, float y) {
        x += 0.5f, y += 0.5f;
        if (!(x >= 0 && y >= 0 && x < float(width + 1) && y < float(height + 1))) return {0, 0, 0, 0};
        int left = int(x), top = int(y);
        float u = x - float(left), v = y - float(top);
        return lerp(lerp(_texels.at(left, top), _texels.at(left + 1, top), u),
                    lerp(_texels.at(left, top + 1), _texels.at(left + 1, top + 1), u), v);
    }
    int width, height;

private:
    Patch _texels;
};

void drawGlyph(Patch& patch, const Space& space, const Art& art, Vec2 size) {
    GlyphTexels glyph(glyphPixels(art.glyph));
    if (!glyph.width) return;
    // It fills the size as far as its shape allows.
    float perUnit = std::max(float(glyph.width) / size.x, float(glyph.height) / size.y);
    Vec2 middle{float(glyph.width) / 2, float(glyph.height) / 2};
    // Each pixel is the mean of all that it covers in the glyph.
    int parts = std::clamp(int(std::ceil(space.step() * perUnit)), 1, 8);
    float share = 1 / float(parts * parts);
    for (int y = patch.area.top; y < patch.area.bottom; ++y)
        for (int x = patch.area.left; x < patch.area.right; ++x) {
            if (!space.reaches(x, y, size)) continue;
            Color sum{0, 0, 0, 0};
            for (int i = 0; i < parts * parts; ++i) {
                Vec2 p = space.at(float(x) + (float(i % parts) + 0.5f) / float(parts),
                                  float(y) + (float(i / parts) + 0.5f) / float(parts)) *
                         perUnit;
                Color c = glyph.at(middle.x + p.x, middle.y - p.y);
                sum = {sum.r + c.r, sum.g + c.g, sum.b + c.b, sum.a + c.a};
            }
            patch.at(x, y) = scaled(sum, share);
        }
}

// ---- shapes

// Below 0 inside of the polygon.
float distanceTo(const std::vector<Vec2>& corners, Vec2 p) {
    float nearest = 1e9f;
    bool inside = false;
    for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
        Vec2 a = corners[i], b = corners[j], edge = b - a, to = p - a;
        float length = std::max(edge.lengthSquared(), 1e-9f);
        nearest = std::min(nearest, (to - edge * std::clamp(dot(to, edge) / length, 0.0f, 1.0f)).length());
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return inside ? -nearest : nearest;
}

std::vector<Vec2> cornersOf(const Art& art, Vec2 half) {
    if (!art.points.empty()) return art.points;
    if (art.shape == Shape::Triangle) return {{0, half.y}, {half.x, -half.y}, {-half.x, -half.y}};
    std::vector<Vec2> corners;
    int sides = std::clamp(art.sides, 3, 64);
    for (int i = 0; i < sides; ++i) {
        float step = 360 / float(sides);
        corners.push_back(Vec2::fromAngle(90 + step * float(i)) * half);
        if (art.shape == Shape::Star)
            corners.push_back(Vec2::fromAngle(90 + step * (float(i) + 0.5f)) * half * 0.5f);
    }
    return corners;
}

float distanceTo(const Art& art, const std::vector<Vec2>& corners, Vec2 half, Vec2 p) {
    float radius = std::min(half.x, half.y);
    if (art.shape == Shape::Box) {
        float corner = std::min(art.corner, radius);
        Vec2 q{std::abs(p.x) - half.x + corner, std::abs(p.y) - half.y + corner};
        return Vec2{std::max(q.x, 0.0f), std::max(q.y, 0.0f)}.length() + std::min(std::max(q.x, q.y), 0.0f) -
               corner;
    }
    if (!corners.empty()) return distanceTo(corners, p) - art.corner;
    float circle = (Vec2{p.x / half.x, p.y / half.y}.length() - 1) * radius;
    if (art.shape != Shape::Ring) return circle;
    float thick = art.thick > 0 ? art.thick : radius * 0.4f;
    return std::abs(circle + thick / 2) - thick / 2;
}

void drawShape(Patch& patch, const Space& space, const Art& art, Vec2 size) {
    Vec2 half = size / 2;
    bool hasCorners = art.shape == Shape::Triangle || art.shape == Shape::Polygon || art.shape == Shape::Star;
    auto corners = hasCorners ? cornersOf(art, half - Vec2{art.corner, art.corner}) : std::vector<Vec2>();
    Color first = art.fill.empty() ? Color() : art.fill.front(),
          last = art.fill.empty() ? first : art.fill.back();
    float perUnit = 1 / space.step();
    auto covered = [&](float distance) { return std::clamp(0.5f - distance * perUnit, 0.0f, 1.0f); };
    // A distance changes no faster than its point moves. So one that is large is as good for the next pixels:
    // they too are covered wholly, or not at all.
    auto pixelsToEdge = [&](float distance) {
        float nearest = std::abs(distance);
        if (art.lineWidth > 0) nearest = std::min(nearest, std::abs(distance + art.lineWidth));
        return int(std::min((nearest - 0.51f * space.step()) / space.right.length(), float(patch.width)));
    };
    for (int y = patch.area.top; y < patch.area.bottom; ++y) {
        float distance = 0;
        int isGoodFor = 0;
        for (int x = patch.area.left; x < patch.area.right; ++x) {
            Vec2 p = space.at(float(x) + 0.5f, float(y) + 0.5f);
            if (art.shape == Shape::Glow) {
                float t = std::min(Vec2{p.x / half.x, p.y / half.y}.length(), 1.0f);
                patch.at(x, y) = scaled(multiplied(lerp(first, last, t)), (1 - t * t) * (1 - t * t));
                continue;
            }
            if (--isGoodFor < 0) isGoodFor = pixelsToEdge(distance = distanceTo(art, corners, half, p));
            float cover = covered(distance);
            if (cover == 0) continue;
            Color c = multiplied(lerp(first, last, std::clamp(0.5f - p.y / size.y, 0.0f, 1.0f)));
            if (art.lineWidth > 0) c = lerp(multiplied(art.line), c, covered(distance + art.lineWidth));
            patch.at(x, y) = scaled(c, cover);
        }
    }
}

// ---- what lies over a layer

void colour(Patch& patch, const Art& art) {
    if (art.grey == 0 && art.tint == Color()) return;
    for (Color& c : patch.data) {
        float light = 0.3f * c.r + 0.59f * c.g + 0.11f * c.b;
        c = lerp(c, {light, light, light, c.a}, art.grey);
        c = scaled({c.r * art.tint.r, c.g * art.tint.g, c.b * art.tint.b, c.a}, art.tint.a);
    }
}

// How far each pixel lies from what a layer shows. A pixel hands its nearest source on to its neighbours,
// once from the top and once from the bottom, so the cost does not depend on how far that is.
class Distances {
public:
    // `strength` is the alpha that counts as fully there.
    Distances(const Patch& patch, float strength)
        : _width(patch.width), _height(patch.height), _sources(patch.data.size()) {
        constexpr float FAINTEST = 0.25f;
        std::size_t pixel = 0;
        for (int y = 0; y < _height; ++y)
            for (int x = 0; x < _width; ++x) {
                // In a pixel that is partly covered the edge lies further in.
                float covered = patch.data[pixel].a / strength;
                float inset = covered >= FAINTEST ? 1 - covered : INFINITY;
                _sources[pixel++] = {float(x), float(y), inset, inset};
            }
        for (int y = 0; y < _height; ++y)
            for (int x = 0; x < _width; ++x) takeFromNeighbours(x, y, -1);
        for (int y = _height; y-- > 0;)
            for (int x = _width; x-- > 0;) takeFromNeighbours(x, y, 1);
    }
    float operator[](std::size_t pixel) const { return _sources[pixel].distance; }

private:
    struct Source {
        float x, y, inset, distance;
    };

    // From the four that a walk has passed already; they lie towards `behind`.
    void takeFromNeighbours(int x, int y, int behind) {
        Source& own = _sources[std::size_t(y) * _width + x];
        if (own.distance < 1) return;  // it is its own source
        for (auto [u, v] :
             {std::pair{x + behind, y}, {x - 1, y + behind}, {x, y + behind}, {x + 1, y + behind}}) {
            if (u < 0 || v < 0 || u >= _width || v >= _height) continue;
            Source offer = _sources[std::size_t(v) * _width + u];
            if (offer.distance >= own.distance) continue;
            offer.distance = Vec2{offer.x - float(x), offer.y - float(y)}.length() + offer.inset;
            if (offer.distance < own.distance) own = offer;
        }
    }

    int _width, _height;
    ClearMemory<Source> _sources;
};

// Below the layer, and as opaque as the layer is at most.
void outline(Patch& patch, const Color& color, float width) {
    if (patch.data.empty()) return;
    float strength = std::ranges::max(patch.data, {}, &Color::a).a;
    if (strength <= 0) return;
    Distances distances(patch, strength);
    Color below = multiplied(color);
    for (std::size_t i = 0; i < patch.data.size(); ++i) {
        float cover = strength * std::clamp(width + 0.75f - distances[i], 0.0f, 1.0f);
        patch.data[i] = over(patch.data[i], scaled(below, std::max(cover, patch.data[i].a)));
    }
}

// ---- layers

// How far from its middle a glyph or a shape shows, with its soft edge.
Vec2 reachOf(const Art& art, Vec2 size, float step) {
    Vec2 half = size / 2;
    for (Vec2 point : art.points)
        half = {std::max(half.x, std::abs(point.x) + art.corner),
                std::max(half.y, std::abs(point.y) + art.corner)};
    return half * (1 + step / std::min(half.x, half.y));  // the edge of an oval is softest at its ends
}

Patch draw(const Area& picture, const Space& around, const Art& art, Vec2 aroundSize) {
    Vec2 size = art.size.x > 0 ? art.size : aroundSize;
    float rim = art.outline.a > 0 ? art.outlineWidth : 0;
    Vec2 inner{std::max(size.x - 2 * rim, 1.0f), std::max(size.y - 2 * rim, 1.0f)};
    Space space = around.inside(art, {1, 1});

    Area shown;
    std::vector<Patch> parts;
    if (!art.glyph.empty() || art.shape != Shape::None) {
        shown = space.areaOf(reachOf(art, inner, space.step()));
    } else {
        Vec2 within = art.drawnFor.x > 0 ? art.drawnFor : size;
        Space stretched = around.inside(art, {within.x / inner.x, within.y / inner.y});
        for (auto& part : art.layers)
            shown = shown.with(parts.emplace_back(draw(picture, stretched, part, within)).area);
    }

    float rimPixels = rim / space.step();
    Patch layer(shown.grown(int(std::ceil(rimPixels)) + 1).within(picture));
    if (!art.glyph.empty())
        drawGlyph(layer, space, art, inner);
    else if (art.shape != Shape::None)
        drawShape(layer, space, art, inner);
    for (auto& part : parts) layer.cover(part);
    colour(layer, art);
    if (rim > 0) outline(layer, art.outline, rimPixels);
    return layer;
}

// ---- pixels

std::uint32_t pack(const Color& c) {
    return std::uint32_t(colorByte(c.a)) << 24 | colorByte(c.r / c.a) << 16 | colorByte(c.g / c.a) << 8 |
           colorByte(c.b / c.a);
}

// A transparent pixel takes the colour of a neighbour, since the device mixes them when it stretches a
// picture.
void spreadColour(Pixels& pixels) {
    Pixels source = pixels;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            if (source.at(x, y) >> 24) continue;
            for (auto [dx, dy] :
                 {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, 1}, {-1, 1}, {1, -1}}) {
                int u = x + dx, v = y + dy;
                if (u < 0 || v < 0 || u >= pixels.width || v >= pixels.height || !(source.at(u, v) >> 24))
                    continue;
                pixels.at(x, y) = source.at(u, v) & 0xFFFFFF;
                break;
            }
        }
}

}

Pixels renderArt(const Art& art, float scale) {
    auto count = [&](float length) { return std::max(int(std::lround(length * scale)), 1); };
    Pixels pixels(count(art.size.x), count(art.size.y));
    // The art's middle is the picture's middle; a rounded size stretches it by a part of a pixel.
    Vec2 step{art.size.x / float(pixels.width), art.size.y / float(pixels.height)};
    Space space{{-art.size.x / 2, art.size.y / 2}, {step.x, 0}, {0, -step.y}};
    Art whole = art;
    whole.at = {};
    Patch patch = draw({0, 0, pixels.width, pixels.height}, space, whole, art.size);
    for (int y = patch.area.top; y < patch.area.bottom; ++y)
        for (int x = patch.area.left; x < patch.area.right; ++x)
            if (const Color& c = patch.at(x, y); c.a >= 1 / 510.0f) pixels.at(x, y) = pack(c);
    spreadColour(pixels);
    return pixels;
}

}
