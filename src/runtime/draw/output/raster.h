#pragma once
// Draws triangles into memory as a graphics card would, for machines that have none. What is added waits
// until `finish`, which draws it in bands on all cores.
//
// A band that is to show what it shows already is left alone. So a screen on which nothing moves costs next
// to nothing, and nobody who draws has to know what has changed.
#include <optional>
#include <span>

#include "runtime/draw/output/graphics.h"

namespace runtime {

class Raster {
public:
    Raster();
    explicit Raster(int registerWidth) : _registerWidth(registerWidth) {}  // one of Layers::widths()

    static constexpr Rect EVERYWHERE{-1e6f, -1e6f, 2e6f, 2e6f};
    // What is added next is seen only inside of the box, told by whole pixels from the upper left.
    void clip(const Rect& box) { _clip = box; }
    // What they show of the texture must stay as it is until `finish`.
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
        std::uint64_t number() const;
    };
    struct Band {
        std::vector<int> shapes;  // that touch it
        std::uint64_t number;
    };
    struct Area;
    void sortIntoBands();
    void drawBand(int band, Pixels& target) const;
    static bool copy(const Shape& shape, const Area& area);
    static void sample(const Shape& shape, const Area& area);
    int _registerWidth;
    std::vector<Shape> _shapes;
    std::vector<Band> _bands;
    std::vector<int> _changed;  // those of them that must be drawn
    std::optional<Color> _background;
    Rect _clip = EVERYWHERE;
};

}
