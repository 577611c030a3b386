#pragma once
// Draws triangles into memory as a graphics card would, for machines that have none. What is added waits
// until `finish`, which draws it in bands on all cores.
//
// A band that is to show what it shows already is left alone. So a screen on which nothing moves costs next
// to nothing, and nobody who draws has to know what has changed.
#include <optional>
#include <span>

#include "runtime/draw/graphics.h"

namespace runtime {

class Raster {
public:
    static constexpr Rect EVERYWHERE{-1e6f, -1e6f, 2e6f, 2e6f};
    // What is added next is seen only inside of the box, told by whole pixels from the upper left.
    void clip(const Rect& box) { _clip = box; }
    // Textures must stay as they are until `finish`.
    void triangles(const Pixels& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                   std::span<const int> indices);
    void clear(const Color& color) {  // what is added next is drawn onto it
        _shapes.clear();
        _background = color;
    }

    // For each band of a picture, a number that stands for all that was drawn there. Empty: not known.
    using Shown = std::vector<std::uint64_t>;
    // Whether anything had to be drawn.
    bool finish(Pixels& target, Shown& shown);

private:
    // A triangle or a parallelogram, told by one corner and its two edges. A point in it is the corner and so
    // many parts of either edge.
    struct Shape {
        const Pixels* texture;
        Blend blend;
        bool whole;  // a parallelogram; else the half of it next to the corner
        bool oneColor;
        float left, right, top, bottom;        // nothing is drawn beyond
        GraphicsVertex corner, first, second;  // the corner, and where the edges end
        std::uint32_t colorAt(float s, float t) const;
        std::uint64_t number() const;
        bool touches(int from, int to) const { return top < float(to) && bottom > float(from); }
    };
    void add(Shape shape, std::pair<float, float> rows);
    static void draw(const Shape& shape, Pixels& target, int from, int to);
    static bool drawCopy(const Shape& shape, Pixels& target, int from, int to);
    std::vector<Shape> _shapes;
    std::optional<Color> _background;
    Rect _clip = EVERYWHERE;
};

}
