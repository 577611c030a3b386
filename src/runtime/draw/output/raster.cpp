/*
 * Gathers triangles as shapes until `finish` draws them in bands of 32 rows. A band gets a number
 * reckoned from the shapes that touch it, and only where that differs from the one kept in `shown`
 * is the band drawn, on the workers. Within a band the shapes go to `Layers` from the last added
 * to the first, then the background. A shape is first tried as a plain copy of texture rows; what
 * does not fit is sampled, with planes over the screen telling its pixels, texture places and
 * colours.
 */
#include "runtime/draw/output/raster.h"

#include <algorithm>
#include <string_view>

#include "runtime/device/workers.h"
#include "runtime/draw/colorbyte.h"
#include "runtime/draw/output/layers/layers.h"

namespace runtime {

static std::uint32_t packed(const GraphicsVertex& v) {
    return std::uint32_t(v.a) << 24 | std::uint32_t(v.r) << 16 | std::uint32_t(v.g) << 8 | v.b;
}

static std::uint32_t packed(const Color& color) {
    return packed(
        {0, 0, colorByte(color.r), colorByte(color.g), colorByte(color.b), colorByte(color.a), 0, 0});
}

Raster::Raster() : Raster(Layers::widths().back()) {}

static bool inOneColor(const GraphicsVertex& a, const GraphicsVertex& b) {
    return a.r == b.r && a.g == b.g && a.b == b.b && a.a == b.a;
}

// Whether a, b, c, d are the corners of a parallelogram, with the texture laid evenly over it.
static bool isWhole(const GraphicsVertex& a, const GraphicsVertex& b, const GraphicsVertex& c,
                    const GraphicsVertex& d) {
    // In a parallelogram a + c equals b + d, since both diagonals have the same middle.
    constexpr float PLACE = 0.01f, TEXTURE = 1e-5f;
    return std::abs(a.x + c.x - b.x - d.x) < PLACE && std::abs(a.y + c.y - b.y - d.y) < PLACE &&
           std::abs(a.u + c.u - b.u - d.u) < TEXTURE && std::abs(a.v + c.v - b.v - d.v) < TEXTURE;
}

void Raster::triangles(const Pixels& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                       std::span<const int> indices) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const GraphicsVertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]],
                             &c = vertices[indices[i + 2]];
        bool oneColor = inOneColor(a, b) && inOneColor(a, c);

        // Two triangles in a row that make one parallelogram are drawn as one.
        bool hasTwin =
            i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2];
        // The twin must start with the indices of a and c, as in 0, 1, 2, 0, 2, 3. Then a is the
        // corner, b and d are the ends of its edges, and c follows from them.
        const GraphicsVertex& d = hasTwin ? vertices[indices[i + 5]] : c;
        bool whole = hasTwin && oneColor && inOneColor(a, d) && isWhole(a, b, c, d);
        if (whole) i += 3;

        const GraphicsVertex& second = whole ? d : c;
        // The rows are limited to the shape and the clip at once, and `copy` counts on that. A
        // shape with no rows left is not kept.
        float top = std::max(std::min(std::min(a.y, b.y), std::min(c.y, second.y)), _clip.y);
        float bottom = std::min(std::max(std::max(a.y, b.y), std::max(c.y, second.y)), _clip.max().y);
        if (top < bottom)
            _shapes.emplace_back(&texture, blend, whole, oneColor, _clip.x, _clip.max().x, top, bottom, a, b,
                                 second);
    }
}

// ---- bands

constexpr int BAND = 32;  // rows

// A band while it is drawn.
struct Raster::Area {
    Layers& layers;
    int width, top, bottom;
    int pixel(int x, int y) const { return (y - top) * width + x; }
};

// Each step multiplies what came before, so the same shapes in another order lead to another
// number as a rule. The shift brings the high bits down, where a product mixes least.
static std::uint64_t chained(std::uint64_t number, std::uint64_t next) {
    number = (number ^ next) * 0x9E3779B97F4A7C15u;
    return number ^ number >> 32;
}

std::uint64_t Raster::Shape::number() const {
    static_assert(sizeof(GraphicsVertex) == 20);  // without gaps
    // Hashes 76 bytes in one run, from `left` to the end of `second`: four floats and three
    // vertices. Those members must stay next to each other, with `left` in front. The texture
    // counts by its address. `oneColor` is left out, as it follows from the vertices.
    std::string_view bytes(reinterpret_cast<const char*>(&left), 4 * sizeof left + 3 * sizeof corner);
    return chained(std::hash<std::string_view>()(bytes),
                   reinterpret_cast<std::uintptr_t>(texture) * 4 + std::uint64_t(blend) * 2 + whole);
}

void Raster::sortIntoBands() {
    auto height = float(_bands.size() * BAND);
    for (int i = 0; i < std::ssize(_shapes); ++i) {
        const Shape& shape = _shapes[i];
        std::uint64_t number = shape.number();
        float end = std::min(shape.bottom, height);
        // Rows 40 to 70 touch bands 1 and 2: band 2 begins at 64, before the end, and band 3 at
        // 96, behind it.
        for (int band = int(std::max(shape.top, 0.0f)) / BAND; float(band * BAND) < end; ++band) {
            _bands[band].shapes.push_back(i);
            _bands[band].number = chained(_bands[band].number, number);
        }
    }
}

bool Raster::finish(Pixels& target, Shown& shown) {
    if (_shapes.empty() && !_background) return false;
    int count = (target.height + BAND - 1) / BAND;
    shown.resize(count);
    _bands.resize(count);
    for (int i = 0; i < count; ++i) {
        _bands[i].shapes.clear();
        // A background hides what was there, so the number starts anew from its colour. Without
        // one the shapes are drawn over the old picture, and the number goes on from the old one:
        // a band that no shape touches keeps it and is left alone.
        _bands[i].number = _background ? chained(1, packed(*_background)) : shown[i];
    }
    sortIntoBands();

    _changed.clear();
    for (int i = 0; i < count; ++i)
        if (std::exchange(shown[i], _bands[i].number) != _bands[i].number) _changed.push_back(i);
    // No two bands share a row, so they can be drawn at the same time. The shapes and the
    // background are read meanwhile and may be dropped only afterwards.
    Workers::forRange(int(_changed.size()), 1, [&](int index, int) { drawBand(_changed[index], target); });
    _shapes.clear();
    _background.reset();
    return !_changed.empty();
}

void Raster::drawBand(int band, Pixels& target) const {
    int top = band * BAND;
    Area area{Layers::ofWidth(_registerWidth), target.width, top, std::min(top + BAND, target.height)};
    area.layers.begin(&target.at(0, top), (area.bottom - top) * area.width);
    auto& shapes = _bands[band].shapes;
    for (auto i = shapes.rbegin(); i != shapes.rend(); ++i)
        if (!copy(_shapes[*i], area)) sample(_shapes[*i], area);
    if (_background) area.layers.fill(packed(*_background));
    area.layers.end();
}

// ---- shapes

static Layers::Ink inkOf(const Pixels& texture, const GraphicsVertex& vertex, Blend blend) {
    return {texture.data.data(), texture.width, texture.height, packed(vertex), blend == Blend::Add};
}

// Most pictures lie straight on whole pixels, as large as they were rendered. Their rows are blended as they
// are; false when this is no such picture.
bool Raster::copy(const Shape& shape, const Area& area) {
    const Pixels& texture = *shape.texture;
    const GraphicsVertex &corner = shape.corner, &first = shape.first, &second = shape.second;
    auto whole = [](float value, int& rounded) {
        // The negated test also turns away NaN, and it keeps the cast within the range of int.
        // Halves go away from zero: -3.004 gives -3 and passes, while 3.02 is too far from 3.
        if (!(std::abs(value) < Raster::EVERYWHERE.width)) return false;
        rounded = int(value + std::copysign(0.5f, value));
        return std::abs(value - float(rounded)) < 0.01f;
    };
    float across = float(texture.width), down = float(texture.height);
    int x, y, width, height, u, v, uWidth, vHeight;
    if (!shape.whole || !shape.oneColor || first.y != corner.y || second.x != corner.x) return false;
    if (!whole(corner.x, x) || !whole(corner.y, y) || !whole(first.x - corner.x, width) ||
        !whole(second.y - corner.y, height) || !whole(corner.u * across, u) || !whole(corner.v * down, v) ||
        !whole((first.u - corner.u) * across, uWidth) || !whole((second.v - corner.v) * down, vHeight))
        return false;
    // One texel for each pixel, and not mirrored: a negative width fails here and is left to
    // `sample`.
    if (width <= 0 || height <= 0 || uWidth != width || vHeight != height) return false;
    if (u < 0 || v < 0 || u + width > texture.width || v + height > texture.height) return false;

    auto cut = [](float edge, int low, int high) {
        return int(std::clamp(edge, float(low), float(high)) + 0.5f);
    };
    int left = std::max(x, cut(shape.left, 0, area.width));
    int right = std::min(x + width, cut(shape.right, 0, area.width));
    int top = cut(shape.top, area.top, area.bottom), bottom = cut(shape.bottom, area.top, area.bottom);
    // What is cut off at the left or top is skipped in the texture too: a picture at x = -5 with u
    // = 0 starts at left = 0 with texture column 5.
    if (left < right && top < bottom)
        area.layers.copy(
            inkOf(texture, corner, shape.blend),
            {area.pixel(left, top), right - left, bottom - top, area.width, u + left - x, v + top - y});
    return true;
}

namespace {

// A value that changes evenly over the screen.
struct Plane {
    float start, perX, perY;  // it starts at the shape's corner
    float at(Vec2 way) const { return start + perX * way.x + perY * way.y; }
};

// The part of each row in which a plane goes from 0 up to, but not including, 1.
class Strip {
public:
    explicit Strip(const Plane& plane) : _perY(plane.perY), _isLevel(std::abs(plane.perX) < 1e-9f) {
        if (_isLevel) return;
        // For a given y the plane is 0 at x = _slant * y, and 1 at 1 / perX from there. With perX
        // = 0.01 and perY = 0 the strip reaches from 0 to 100; with perX = -0.01 from -100 to 0,
        // hence min and max.
        _slant = -plane.perY / plane.perX;
        _begin = std::min(1 / plane.perX, 0.0f), _end = std::max(1 / plane.perX, 0.0f);
    }
    // Narrows the row `y`. All is told from the shape's corner.
    void cut(float y, float& begin, float& end) const {
        if (_isLevel) {
            if (!(_perY * y >= 0 && _perY * y < 1)) end = begin;
            return;
        }
        begin = std::max(begin, _begin + _slant * y);
        end = std::min(end, _end + _slant * y);
    }

private:
    float _perY, _slant = 0, _begin = 0, _end = 0;
    bool _isLevel;
};

// The first pixel whose middle lies at the edge or behind it. The edge is not below 0.
int pixelFrom(float edge) {
    // A middle right on the edge counts: 2.5 gives 2, and 2.6 gives 3. As beginnings and ends are
    // both told this way, a middle on the common edge of two shapes falls to one of them.
    int pixel = int(edge);
    return pixel + (float(pixel) + 0.5f < edge);
}

int in65536ths(float value) {
    constexpr float FARTHEST = 30000;  // what is nearly nothing takes huge steps
    // 30000 * 65536 is 1966080000, which still fits an int. With the arguments in this order NaN
    // becomes -30000 before the cast.
    return int(std::min(FARTHEST, std::max(-FARTHEST, value)) * 65536);
}

// A shape's two edges. A point is its corner, the part s of the first edge and the part t of the second.
struct Edges {
    const GraphicsVertex &corner, &first, &second;
    float cross;
    Plane s{}, t{};

    Edges(const GraphicsVertex& corner, const GraphicsVertex& first, const GraphicsVertex& second)
        : corner(corner), first(first), second(second) {
        Vec2 a{first.x - corner.x, first.y - corner.y}, b{second.x - corner.x, second.y - corner.y};
        cross = a.x * b.y - a.y * b.x;
        if (isFlat()) return;
        // Solves way = s * a + t * b. With a = (100, 0) and b = (0, 50) `cross` is 5000, so s
        // grows by 0.01 for each pixel to the right and t by 0.02 for each pixel down.
        s = {0, b.y / cross, -b.x / cross};
        t = {0, -a.y / cross, a.x / cross};
    }
    bool isFlat() const { return !(std::abs(cross) > 1e-6f); }

    // Of something that each of the three vertices tells.
    Plane planeOf(auto GraphicsVertex::*value, int scale = 1) const {
        auto perS = float((first.*value - corner.*value) * scale);
        auto perT = float((second.*value - corner.*value) * scale);
        return {float(corner.*value * scale), perS * s.perX + perT * t.perX, perS * s.perY + perT * t.perY};
    }
};

// Which pixels belong to a shape.
class Outline {
public:
    // In a parallelogram s and t each go from 0 to 1. The triangle is the part of it where s + t
    // is below 1 too, which is what `_nearHalf` cuts out.
    Outline(const Edges& edges, bool isWhole)
        : _corner{edges.corner.x, edges.corner.y},
          _s(edges.s),
          _t(edges.t),
          _nearHalf({0, edges.s.perX + edges.t.perX, edges.s.perY + edges.t.perY}),
          _isWhole(isWhole) {}

    // The first one between `left` and `right`, and the one behind the last.
    std::pair<int, int> pixelsOfRow(int y, float left, float right) const {
        float down = float(y) + 0.5f - _corner.y, begin = left - _corner.x, end = right - _corner.x;
        _s.cut(down, begin, end);
        _t.cut(down, begin, end);
        if (!_isWhole) _nearHalf.cut(down, begin, end);
        if (!(begin < end)) return {};  // before the casts: either may lie far outside
        // Going to the corner and back may round a hair past the limits, so they are applied
        // again; `left` also keeps the edge from falling below 0.
        return {pixelFrom(std::max(begin + _corner.x, left)), pixelFrom(std::min(end + _corner.x, right))};
    }

private:
    Vec2 _corner;
    Strip _s, _t, _nearHalf;
    bool _isWhole;
};

// What lies where on a shape. Ways lead from its corner.
class Surface {
public:
    Surface(const Edges& edges, const Pixels& texture, bool isShaded)
        : _u(edges.planeOf(&GraphicsVertex::u, texture.width)),
          _v(edges.planeOf(&GraphicsVertex::v, texture.height)),
          _a(edges.planeOf(&GraphicsVertex::a)),
          _r(edges.planeOf(&GraphicsVertex::r)),
          _g(edges.planeOf(&GraphicsVertex::g)),
          _b(edges.planeOf(&GraphicsVertex::b)),
          _isShaded(isShaded) {}

    // The middle of a texel lies at a half, so 0.5 is taken off: 2.5 texels give the place 2,
    // which is exactly texel 2.
    Layers::Place placeAt(Vec2 way) const { return place(_u.at(way) - 0.5f, _v.at(way) - 0.5f); }
    Layers::Shade shadeAt(Vec2 way) const {
        return _isShaded ? shade(_a.at(way), _r.at(way), _g.at(way), _b.at(way)) : Layers::Shade{};
    }
    Layers::Slant slant() const {
        return {place(_u.perX, _v.perX), _isShaded, shade(_a.perX, _r.perX, _g.perX, _b.perX)};
    }

private:
    static Layers::Place place(float u, float v) { return {in65536ths(u), in65536ths(v)}; }
    static Layers::Shade shade(float a, float r, float g, float b) {
        return {in65536ths(a), in65536ths(r), in65536ths(g), in65536ths(b)};
    }
    Plane _u, _v, _a, _r, _g, _b;
    bool _isShaded;
};

// The same to look at, and large enough to be sampled.
Pixels atLeastTwoByTwo(const Pixels& thin) {
    Pixels wide(std::max(thin.width, 2), std::max(thin.height, 2));
    // The last column and row are repeated while the texels before them stay where they were, so a
    // place reckoned for the thin texture holds here too.
    for (int y = 0; y < wide.height; ++y)
        for (int x = 0; x < wide.width; ++x)
            wide.at(x, y) = thin.at(std::min(x, thin.width - 1), std::min(y, thin.height - 1));
    return wide;
}

}

void Raster::sample(const Shape& shape, const Area& area) {
    const Pixels& texture = *shape.texture;
    Edges edges(shape.corner, shape.first, shape.second);
    if (edges.isFlat() || texture.data.empty()) return;
    Outline outline(edges, shape.whole);
    Surface surface(edges, texture, !shape.oneColor);

    // Each y gives one row at most and the loop stays within the band, so BAND entries are enough.
    Layers::Row rows[BAND];
    int count = 0;
    float left = std::max(shape.left, 0.0f), right = std::min(shape.right, float(area.width));
    int bottom = pixelFrom(std::min(shape.bottom, float(area.bottom)));
    for (int y = pixelFrom(std::max(shape.top, float(area.top))); y < bottom; ++y) {
        auto [begin, end] = outline.pixelsOfRow(y, left, right);
        if (begin >= end) continue;
        Vec2 way{float(begin) + 0.5f - shape.corner.x, float(y) + 0.5f - shape.corner.y};
        rows[count++] = {area.pixel(begin, y), end - begin, surface.placeAt(way), surface.shadeAt(way)};
    }

    auto lay = [&](const Pixels& from) {
        area.layers.sample(inkOf(from, shape.corner, shape.blend), surface.slant(), rows, count);
    };
    if (texture.width < 2 || texture.height < 2) return lay(atLeastTwoByTwo(texture));
    lay(texture);
}

}
