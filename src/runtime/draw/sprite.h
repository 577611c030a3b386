#pragma once
// Sprites and the text files in which they are written. A file `<key>.atlas.json` holds as many as you like:
//
//   {
//     "size": 56,                                  // of every sprite that names no other
//     "sprites": {
//       "coin":      "🪙",                          // a glyph of the emoji font, as large as the picture
//       "bat":       {"glyph": "🦇", "outline": "#201028", "pivot": [0.5, 0]},
//       "ice bat":   {"like": "bat", "tint": "#80c8ff"},               // all of "bat", with changes
//       "rich bat":  ["bat", {"glyph": "👑", "size": 22, "at": [0, 20]}],    // layers, the last one on top
//       "button":    {"shape": "box", "corner": 14, "size": 40, "border": 16, "fill": ["#ffd24a", "#d98a1c"]}
//     }
//   }
//
// What many sprites share is written once, as a pattern. It is no sprite itself; "with" tells what stands in
// the place of its texts that begin with "$", also in those that the pattern is like:
//
//   "patterns": {"medal": [{"shape": "circle", "fill": "$metal"}, {"glyph": "$sign", "size": 30}]},
//   "sprites":  {"gold bat": {"like": "medal", "with": {"$metal": "#ffd24a", "$sign": "🦇"}}}
//
// "patternsFrom": "Shared.atlas.json" brings in those of another file, named by its path from this one.
//
// Lengths are pixels of a screen 720 wide and 1280 high; `unit` of them (100) make one unit of the world.
//
// What a layer shows: one of
//   "glyph"   a text, mostly a single emoji; letters and signs that the emoji font lacks are white
//   "shape"   circle, ring, box, triangle, polygon, star, glow
//   "sprite"  another sprite of the file; a plain text that is the name of one means the same
//   "layers"  a list of further layers; "drawnFor" tells the size they are written for, when it is another
// How it shows it:
//   "size"    a number, or [width, height]; the picture's own when it is left out
//   "at"      where its middle lies, from the middle of the picture; up is positive
//   "turn"    degrees, anticlockwise          "flip"   mirrored, left becomes right
//   "tint"    a colour to multiply by; "#ffffff80" makes it half transparent
//   "grey"    from 0 to 1, how far its colours are taken away
//   "outline" a colour, "outlineWidth" (3) its width; the layer shrinks so that both fit into its size
// Shapes only:
//   "fill"    a colour, or two from top to bottom (glow: from the middle to the rim)
//   "line"    the colour of the edge, "lineWidth" (0) how far it reaches inwards
//   "corner"  the radius of rounded corners   "thick"  of a ring, its width (a fifth of the size)
//   "sides"   of a polygon or the points of a star (5); "points" in its place: [[x, y], ...] from the middle
// The picture as a whole:
//   "pivot"   the point that lies on the object: [0.5, 0] is the middle of the lower edge
//   "border"  a number or [left, bottom, right, top]: what keeps its size when the picture is stretched
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "basics/orderedmap.h"
#include "runtime/draw/art/sheets.h"

namespace runtime {

class SpriteAtlas;
struct Art;  // art.h: what a file says of a sprite

struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Border&) const = default;
};

class Sprite {
public:
    const std::string& name() const { return _name; }
    SpriteAtlas& atlas() const { return *_atlas; }  // lives as long as the sprite

    Vec2 size() const { return _rect.size() / _unit; }  // in the world
    Rect bounds() const { return {-_pivot.x * size().x, -_pivot.y * size().y, size().x, size().y}; }
    Rect rect() const { return _rect; }        // in the atlas, in pixels from the lower left
    Vec2 pivot() const { return _pivot; }      // parts of the size
    Border border() const { return _border; }  // pixels
    float pixelsPerUnit() const { return _unit; }

    // The sprite as a mesh: four corners around the pivot, in the world's units, and where they lie in
    // atlas().texture(), in parts of it from its top left.
    std::vector<Vec2> vertices() const;
    std::vector<Vec2> uvs() const;
    std::vector<std::uint16_t> triangles() const;

    // The picture as it is drawn: rendered for the height in pixels at which it appears, so that it is crisp.
    // A height that is new, or asked for only now and then, as while something grows, is served by the
    // nearest copy.
    enum Look : std::uint8_t { PLAIN = 0, SILHOUETTE = 1, MIRRORED = 2 };  // a silhouette is plain white
    // The same, turned anticlockwise about its middle: add it to a look. What sways in a few steps is drawn
    // as fast as what stands straight.
    static constexpr int turned(int degrees) { return degrees * 256; }
    Picture picture(float pixelHeight, int look = PLAIN) const;
    Pixels render(float scale) const;  // `scale` pixels for one of the file

    // For so many drawn frames in a row a new height must be asked for. 0 where a single picture must be
    // sharp at once.
    static inline int patience = 3;

private:
    friend class SpriteAtlas;
    std::string _name;
    SpriteAtlas* _atlas = nullptr;
    Rect _rect;
    Vec2 _pivot{0.5f, 0.5f};
    Border _border;
    float _unit = 100;
    const Art* _art = nullptr;
    struct Copy {
        int height, look;
        Picture picture;  // without a texture while the height is still new
        int streak = 0;   // drawn frames in a row that asked for it
        std::int64_t lastAsked = -1;
    };
    Copy& copy(int height, int look) const;
    const Copy* nearestCopy(int height) const;
    Picture plainPicture(int height) const;
    mutable std::vector<Copy> _copies;
    mutable int _round = 0;  // of the sheets in which they lie
    mutable Pixels _ahead;   // rendered before it was needed
};

class SpriteAtlas : public std::enable_shared_from_this<SpriteAtlas> {
public:
    // Reads a file's text; what is wrong in it throws a FormatException that names the file, the sprite and
    // the field. Nothing is rendered yet. `folder` is where the file lies.
    static Ptr<SpriteAtlas> parse(std::string_view text, const std::string& file,
                                  const std::filesystem::path& folder = {});
    ~SpriteAtlas();

    std::string name;

    // A sprite by its name; empty when there is none. It keeps the atlas.
    Ptr<Sprite> getSprite(std::string_view name);
    std::vector<Ptr<Sprite>> sprites();
    int count() const { return static_cast<int>(_sprites.size()); }

    // Renders all sprites, so that none has to be when it first appears; a worker may do it.
    void renderAhead(float scale);
    static constexpr float SCREEN_HEIGHT = 1280;  // pixels of the files' screen
    // All sprites in one texture, where their rects say; made when it is first asked for.
    Ptr<Texture> texture();
    Vec2 size() const { return _size; }  // of that texture

private:
    SpriteAtlas();
    void pack();
    OrderedMap<std::string, std::unique_ptr<Sprite>> _sprites;
    std::vector<std::unique_ptr<Art>> _art;
    Vec2 _size;
    Ptr<Texture> _texture;
};

}
