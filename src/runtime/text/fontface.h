#pragma once
// One font file, which measures and draws its glyphs. Only the fonts of font.h use it.
#include "runtime/text/font.h"

namespace runtime {

class FontFace {
public:
    // The same file is opened once, and stays open. One that cannot be opened is logged, and has no glyphs.
    static FontFace& of(const std::string& file, int pictureSize);
    FontFace(const std::string& file, int pictureSize);

    bool isPictures() const { return _pictureSize != 0; }
    bool has(char32_t c) const;
    // Controls, spaces and marks that show nothing in any font.
    static bool isInvisible(char32_t c);

    const Glyph& glyph(std::string_view text, char32_t first);
    float kerning(const Glyph& left, const Glyph& right);
    // `corner` receives where the lower left corner lies from the pen.
    Pixels draw(const Glyph& glyph, int pixels, Vec2& corner);

private:
    Pixels drawPicture(const Glyph& glyph, int pixels, Vec2& corner);

    int _pictureSize;
    float _measuredAt;  // the size, in pixels, at which lengths are taken
    struct Opened;      // by SDL, which has another name for its type in each version
    std::unique_ptr<Opened> _font;
    std::unordered_map<std::string, Glyph> _glyphs;
    std::unordered_map<std::uint64_t, float> _kerning;
};

}
