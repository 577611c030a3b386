#include "runtime/draw/painter.h"

#include <algorithm>

#include "runtime/draw/colorbyte.h"
#include "runtime/draw/output/graphics.h"

namespace runtime {

Painter::Painter(Vec2 pixels, Vec2 origin, float pixelsPerUnit)
    : _size(pixels), _origin(origin), _scale(pixelsPerUnit) {}

namespace {

// A colour as the device takes it.
struct Ink {
    std::uint8_t r, g, b, a;

    explicit Ink(const Color& c)
        : r(colorByte(c.r)), g(colorByte(c.g)), b(colorByte(c.b)), a(colorByte(c.a)) {}
    GraphicsVertex vertex(Vec2 at, Vec2 uv) const { return {at.x, at.y, r, g, b, a, uv.x, uv.y}; }
};

// A frame as the device sees it: y grows downwards.
struct PixelFrame {
    Vec2 corner, right, up;

    bool isStraight() const { return std::abs(right.y) < 0.01f && std::abs(up.x) < 0.01f; }

    // A picture that is about as large as it was rendered is moved onto whole pixels: there it is sharpest
    // and cheapest.
    void fit(Vec2 pixels) {
        constexpr float NEAR = 0.75f;
        if (std::abs(right.x - pixels.x) > NEAR || std::abs(-up.y - pixels.y) > NEAR) return;
        corner = {std::round(corner.x), std::round(corner.y - pixels.y) + pixels.y};
        right = {pixels.x, 0};
        up = {0, -pixels.y};
    }
    void widen(float across, float along) {  // on each side, by parts of its size
        corner -= right * across + up * along;
        right *= 1 + 2 * across;
        up *= 1 + 2 * along;
    }
    // Neighbours round their common edge to the same pixel. It often lies on an exact half, which one of them
    // may reckon a hair lower than the other.
    void join() {
        constexpr float HAIR = 0.003f;
        auto whole = [](float edge) { return std::round(edge + HAIR); };
        Vec2 other = corner + right + up;
        corner = {whole(corner.x), whole(corner.y)};
        right = {whole(other.x) - corner.x, 0};
        up = {0, whole(other.y) - corner.y};
    }
};

}

void Painter::clip(const std::optional<Rect>& box) {
    if (!box) return Graphics::clip({});
    Vec2 a = toPixels({box->x, box->max().y}), b = toPixels({box->max().x, box->y});
    Graphics::clip(Rect::between({std::round(a.x), std::round(a.y)}, {std::round(b.x), std::round(b.y)}));
}

void Painter::picture(const Picture& picture, const Frame& frame, const Color& color, Blend blend,
                      const Rect& part, bool joined) {
    if (!picture.texture || color.a <= 0) return;
    PixelFrame f{toPixels(frame.corner), Vec2{frame.right.x, -frame.right.y} * _scale,
                 Vec2{frame.up.x, -frame.up.y} * _scale};
    // What is shown of the texture, in its pixels.
    Vec2 pixels{float(picture.width) * part.width, float(picture.height) * part.height};
    Vec2 from{float(picture.x) + float(picture.width) * part.x,
              float(picture.y) + float(picture.height) * (1 - part.y - part.height)};
    Vec2 to = from + pixels;
    if (joined) {
        if (f.isStraight()) f.join();
        // Where it is stretched, it must not mix with what lies next to it in the texture.
        constexpr float SAME = 0.01f;
        if (std::abs(f.right.length() - pixels.x) > SAME) from.x += 0.5f, to.x -= 0.5f;
        if (std::abs(f.up.length() - pixels.y) > SAME) from.y += 0.5f, to.y -= 0.5f;
    } else if (f.isStraight()) {
        f.fit(pixels);
    } else if (part == Rect{0, 0, 1, 1} && picture.width) {  // shows the rim too, for soft edges
        f.widen(1 / pixels.x, 1 / pixels.y);
        from -= Vec2{1, 1}, to += Vec2{1, 1};
    }
    Vec2 texel{1 / float(picture.texture->width()), 1 / float(picture.texture->height())};
    from = {from.x * texel.x, from.y * texel.y}, to = {to.x * texel.x, to.y * texel.y};
    const Ink ink(color);
    const GraphicsVertex corners[] = {
        ink.vertex(f.corner + f.up, from), ink.vertex(f.corner + f.up + f.right, {to.x, from.y}),
        ink.vertex(f.corner + f.right, to), ink.vertex(f.corner, {from.x, to.y})};
    static constexpr int HALVES[] = {0, 1, 2, 0, 2, 3};
    Graphics::triangles(*picture.texture, blend, corners, HALVES);
}

void Painter::sprite(const Sprite& sprite, const Frame& frame, const Color& color, Blend blend) {
    Frame shown = frame;
    int look = Sprite::PLAIN;
    if (frame.right.x < 0 && frame.right.y == 0) {  // a picture of its own is cheaper than mirroring
        look = Sprite::MIRRORED;
        shown.corner += frame.right;
        shown.right = -frame.right;
    }
    picture(sprite.picture(frame.up.length() * _scale, look), shown, color, blend);
}

void Painter::box(const Rect& box, const Color& color) {
    picture(Sheets::white(Graphics::lastTexture()), {box.min(), {box.width, 0}, {0, box.height}}, color);
}

void Painter::line(Vec2 from, Vec2 to, float width, const Color& color) {
    Vec2 along = to - from, across = Vec2{-along.y, along.x}.normalized() * width;
    picture(Sheets::white(Graphics::lastTexture()), {from - across / 2, along, across}, color);
}

void Painter::triangles(Texture& texture, std::span<const Vertex> vertices, std::span<const int> indices,
                        Blend blend) {
    static auto& converted = *new std::vector<GraphicsVertex>;
    converted.clear();
    for (auto& v : vertices) converted.push_back(Ink(v.color).vertex(toPixels(v.at), v.uv));
    Graphics::triangles(texture, blend, converted, indices);
}

}
