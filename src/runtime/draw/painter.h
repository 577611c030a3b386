#pragma once
// What renderers paint with while a camera draws. Positions are points of the world, or units of a canvas;
// what follows each other from the same texture becomes one call to the device.
#include <optional>
#include <span>

#include "runtime/draw/sprite.h"

namespace runtime {

NAMED_ENUM(Blend, std::uint8_t, Normal, Add);

struct Vertex {
    Vec2 at;
    Vec2 uv;  // parts of the texture, from its top left
    Color color;
};

// A box that can be turned and bent: where its lower left corner lies, and how far its edges reach.
struct Frame {
    Vec2 corner, right, up;
    static Frame of(const Matrix& matrix, const Rect& box) {
        return {matrix.point(box.min()).xy(), matrix.direction({box.width, 0}).xy(),
                matrix.direction({0, box.height}).xy()};
    }
};

class Painter {
public:
    // A picture of so many pixels, whose lower left corner shows `origin`.
    Painter(Vec2 pixels, Vec2 origin, float pixelsPerUnit);

    float pixelsPerUnit() const { return _scale; }
    Rect view() const { return {_origin.x, _origin.y, _size.x / _scale, _size.y / _scale}; }

    // From now on nothing is seen outside of the box. None: all is.
    void clip(const std::optional<Rect>& box);

    // The whole sprite in a frame, rendered for the size at which it appears.
    void sprite(const Sprite& sprite, const Frame& frame, const Color& color, Blend blend = Blend::Normal);
    // A picture from the sheets; `part` is the piece of it to show, from its lower left. `joined` pieces meet
    // their neighbours without a gap.
    void picture(const Picture& picture, const Frame& frame, const Color& color, Blend blend = Blend::Normal,
                 const Rect& part = {0, 0, 1, 1}, bool joined = false);
    void box(const Rect& box, const Color& color);
    void line(Vec2 from, Vec2 to, float width, const Color& color);
    // Any triangles, three indices each.
    void triangles(Texture& texture, std::span<const Vertex> vertices, std::span<const int> indices,
                   Blend blend = Blend::Normal);

private:
    Vec2 toPixels(Vec2 p) const { return {(p.x - _origin.x) * _scale, _size.y - (p.y - _origin.y) * _scale}; }
    Vec2 _size, _origin;
    float _scale;
};

}
