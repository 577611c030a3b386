#pragma once
// Fonts, as small files that name a font of the system, Fonts/Main.font.json:
//
//   {"file": "DejaVuSans.ttf", "bold": "DejaVuSans-Bold.ttf", "fallbacks": ["Fonts/Emoji"],
//    "sprites": "Fonts/Icons"}
//
// What a font lacks is taken from the first of its fallbacks that has it. Lengths are told for letters of
// size 1; whoever sets a text multiplies them.
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "runtime/assets/reference.h"
#include "runtime/draw/sprite.h"

namespace runtime {

class FontFace;

// The picture of a glyph for one size, and where its lower left corner lies from the pen, in pixels.
struct GlyphPicture {
    Picture picture;
    Vec2 corner;
};

// One visible character: a letter with its accents, or an emoji with all that belongs to it.
class Glyph {
public:
    std::string text;
    char32_t first = 0;  // of its code points
    FontFace* face = nullptr;
    float advance = 0;
    bool isBlank = false;
    bool isPicture = false;  // has colours of its own

    // A white picture of it for letters of so many pixels; with a rim, only what the letter grown by so many
    // quarters of a pixel covers.
    GlyphPicture picture(int pixels, int rim = 0) const;

private:
    mutable std::unordered_map<int, GlyphPicture> _pictures;  // by size and rim
    mutable int _round = 0;                                   // of the sheets in which they lie
};

class Font {
public:
    std::string name;        // the file's, without folder and ending
    std::string file;        // a font of the system by its file name, or a path to one
    std::string bold;        // the same, for bold letters; none: the plain ones
    AssetReference sprites;  // the atlas of sprites inside of texts
    // The room above and below the line on which letters stand. A font has numbers for that, but they change
    // from one version to the next; with these, a text is as high on every system.
    float ascent = 0.93f, descent = 0.23f;
    int pictureSize = 0;  // of a font of pictures, the one size in which it holds them
    void fields(FieldList& f);

    const std::vector<Asset<Font>>& fallbacks() const { return _fallbacks; }
    void addFallback(Ptr<Font> font);
    void forgetGlyphs();                             // each character is looked up afresh
    static int changes() { return timesForgotten; }  // texts are set anew where this has grown

    float lineHeight() const { return ascent + descent; }

    const Glyph& glyph(std::string_view character, bool bold);
    float kerning(const Glyph& left, const Glyph& right) const;  // what is added between the two
    Ptr<Sprite> sprite(std::string_view name);

    // "Fonts/Main", for texts that name no other.
    static Ptr<Font> main();

    // The paths of the fonts that the system has.
    static std::vector<std::string> systemFiles();
    static bool isInstalled(const std::string& file);

    // Takes the next visible character off the front of the text.
    static std::string_view takeCharacter(std::string_view& text);

private:
    FontFace& face(bool bold);
    FontFace* faceFor(char32_t c, bool bold, bool asPicture);
    static inline int timesForgotten = 0;
    std::vector<Asset<Font>> _fallbacks;
    FontFace* _faces[2] = {};
    const Glyph* _letters[2][128] = {};  // found before
    std::unordered_map<std::string, const Glyph*> _others[2];
};

}
