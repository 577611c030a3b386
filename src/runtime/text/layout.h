#pragma once
// Sets a text into lines. It only measures and places: the same layout serves the world and the canvas.
//
// A text may hold tags; what is not understood stays as it stands:
//   <color=red> <color=#ff8800>    up to </color>; the names are those of COLOR_NAMES
//   <size=120%> <size=25>          up to </size>; a part of the text's own size, or a size
//   <b>                            bold, up to </b>
//   <sprite name="icon_coin">      a picture from the font's sprites
//   <br>                           a new line
#include <cmath>

#include "runtime/text/font.h"

namespace runtime {

NAMED_ENUM(TextAlign, int, Left, Center, Right);

NAMED_ENUM(TextAnchor, int, Top, Middle, Bottom);

// What happens to text that is larger than its box.
NAMED_ENUM(TextOverflow, int,
           Overflow,  // it is shown all the same
           Truncate,  // it ends where the box does
           Ellipsis,  // the same, and three dots tell so
);

// All that decides where the characters stand.
struct TextStyle {
    Asset<Font> font;  // none: "Fonts/Main"
    float size = 36;
    bool bold = false;
    bool hasTags = true;  // else "<" is a character as any other, as in what players write
    bool wraps = true;
    TextAlign align = TextAlign::Center;
    TextAnchor anchor = TextAnchor::Middle;
    TextOverflow overflow = TextOverflow::Overflow;
    bool operator==(const TextStyle&) const = default;
    void fields(FieldList& f);
};

class TextLayout {
public:
    struct Item {            // a character, or a sprite in its place
        const Glyph* glyph;  // none for a sprite
        Sprite* sprite;
        Vec2 at;     // of the pen, from the box's lower left corner; of the sprite's lower left corner
        float size;  // of the letter; a sprite's height
        float advance;
        int character;  // its number in the text; the dots of an ellipsis have that of what they replace
        bool colored;   // by a tag
        Color color;
    };

    // A box without a width is never too narrow, and the text stands around its place; the same goes for the
    // height.
    void set(std::string_view text, const TextStyle& style, Vec2 box);

    const std::vector<Item>& items() const { return _items; }  // without blanks
    Vec2 size() const { return _size; }  // of what was set, which may be less or more than the box
    int lineCount() const { return int(_lines.size()); }
    int characterCount() const { return _characters; }  // without tags
    bool breaksWord() const { return _breaksWord; }     // one was too long for any line

private:
    struct Line {
        int first, end;  // of its items
    };
    class Reader;
    void breakLines(const TextStyle& style, float width);
    float widthOf(const Line& line) const;
    float sizeOf(const Line& line, const TextStyle& style) const;  // of its largest letter
    void cut(const TextStyle& style, Font& font, Vec2 box);
    void place(const TextStyle& style, Font& font, Vec2 box);

    std::vector<Item> _items;
    std::vector<Line> _lines;
    std::vector<Ptr<Sprite>> _sprites;  // keeps those that are shown
    Vec2 _size;
    int _characters = 0;
    bool _breaksWord = false;
};

// The size of a text that gets so much width, or as much as it wants.
Vec2 measureText(std::string_view text, const TextStyle& style, float width = 0);

}
