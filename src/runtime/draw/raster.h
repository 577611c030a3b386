#pragma once
// Draws triangles into memory as a graphics card would, for machines that have none. What is added waits
// until `finish`, which draws it in bands on all cores.
#include <span>

#include "runtime/draw/graphics.h"

namespace runtime {

class Raster {
public:
    // Textures must stay as they are until `finish`.
    void triangles(const Pixels& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                   std::span<const int> indices);
    void finish(Pixels& target);
    static void clear(Pixels& target, const Color& color);

private:
    // A triangle or a parallelogram, told by one corner and its two edges. A point in it is the corner and so
    // many parts of either edge.
    struct Shape {
        const Pixels* texture;
        Blend blend;
        bool whole;  // a parallelogram; else the half of it next to the corner
        bool oneColor;
        float top, bottom;
        GraphicsVertex corner, first, second;  // the corner, and where the edges end
        std::uint32_t colorAt(float s, float t) const;
    };
    static void draw(const Shape& shape, Pixels& target, int from, int to);
    std::vector<Shape> _shapes;
};

}
