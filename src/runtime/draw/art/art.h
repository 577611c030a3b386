#pragma once
// What an atlas file says of a sprite (sprite.h tells the form), and how that becomes pixels.
#include <string>
#include <vector>

#include "basics/json.h"
#include "runtime/draw/texture.h"

namespace runtime {

enum class Shape { None, Circle, Ring, Box, Triangle, Polygon, Star, Glow };
constexpr auto namesOf(Shape) {
    return nameTable<Shape>({{"", Shape::None},
                             {"circle", Shape::Circle},
                             {"ring", Shape::Ring},
                             {"box", Shape::Box},
                             {"triangle", Shape::Triangle},
                             {"polygon", Shape::Polygon},
                             {"star", Shape::Star},
                             {"glow", Shape::Glow}});
}

// A layer, which may consist of layers. The fields are those of the file.
struct Art {
    std::string glyph;
    Shape shape = Shape::None;
    std::vector<Art> layers;  // the last one on top

    Vec2 size;      // 0: as large as what it is part of
    Vec2 drawnFor;  // for layers of another size: what they lie in; they are stretched to this one's
    Vec2 at;
    float turn = 0;
    bool flip = false;
    Color tint;
    float grey = 0;
    Color outline{0, 0, 0, 0};
    float outlineWidth = 3;

    std::vector<Color> fill{{1, 1, 1, 1}};
    Color line{0, 0, 0, 1};
    float lineWidth = 0, corner = 0, thick = 0;
    int sides = 5;
    std::vector<Vec2> points;

    // Of the sprite as a whole.
    Vec2 pivot{0.5f, 0.5f};
    std::vector<float> border;  // left, bottom, right, top

    void fields(FieldList& f);
};

// Reads the "sprites" of a file, which may be like its "patterns". Throws FormatException.
struct NamedArt {
    std::string name;
    Art art;
};
std::vector<NamedArt> readArt(const Json& sprites, const Json& patterns, float size, const std::string& file);

// The picture, `scale` pixels for one of the file.
Pixels renderArt(const Art& art, float scale);

}
