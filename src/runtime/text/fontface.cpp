/*
 * Opens font files with SDL_ttf, measures glyphs and draws them. Lengths are taken at one fixed
 * size and divided by it, which gives them for letters of size 1. A font of letters is therefore
 * opened twice: one handle keeps the measuring size, and the other is resized for each drawing. A
 * font of pictures has only the first, and its drawings come from `renderArt`.
 */
#include "runtime/text/fontface.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <map>

#include "basics/log.h"
#include "runtime/draw/art/art.h"
#include "runtime/draw/art/glyphs.h"
#include "runtime/text/systemfonts.h"

namespace runtime {

namespace {

// SDL_ttf tells lengths in whole pixels; at this size a pixel is only 1/256 of a letter's size.
constexpr int LETTERS_MEASURED_AT = 256;
// Of a picture among letters of size 1: how large it is, and how far below their line it begins.
constexpr float PICTURE_SIDE = 1.17f, PICTURE_DESCENT = 0.25f;
constexpr char32_t NO_BREAK_SPACE = 0xA0;

bool hasNoWidth(char32_t c) { return c < ' ' || (c >= 0x200B && c <= 0x200F) || c == 0xFEFF; }
bool isTypesettersSpace(char32_t c) { return c >= 0x2000 && c <= 0x200A; }

}

struct FontFace::Opened {
    TTF_Font *measure = nullptr, *draw = nullptr;  // the second changes its size all the time
};

FontFace& FontFace::of(const std::string& file, int pictureSize) {
    static auto& all = *new std::map<std::string, std::unique_ptr<FontFace>>;
    // The file alone is the key, so `pictureSize` counts only in the first call for it.
    auto& face = all[file];
    if (!face) face = std::make_unique<FontFace>(file, pictureSize);
    return *face;
}

FontFace::FontFace(const std::string& file, int pictureSize)
    : _pictureSize(pictureSize),
      _measuredAt(float(pictureSize ? pictureSize : LETTERS_MEASURED_AT)),
      _font(std::make_unique<Opened>()) {
    std::lock_guard guard(fontLock());
    if (!TTF_WasInit() && TTF_Init() != 0) throw InvalidOperationException(TTF_GetError());
    std::string path = findFontFile(file);
    _font->measure = TTF_OpenFont(path.c_str(), int(_measuredAt));
    if (!_font->measure) {
        Log::error("No font " + file + ": " + TTF_GetError());
        // The face lives on without handles: `has` is false, advances and kerning are 0, and
        // letters come out empty.
        return;
    }
    if (!isPictures()) _font->draw = TTF_OpenFont(path.c_str(), LETTERS_MEASURED_AT);
    if (_font->draw) TTF_SetFontHinting(_font->draw, TTF_HINTING_LIGHT);
}

bool FontFace::has(char32_t c) const { return _font->measure && TTF_GlyphIsProvided32(_font->measure, c); }

bool FontFace::isInvisible(char32_t c) { return hasNoWidth(c) || isTypesettersSpace(c); }

const Glyph& FontFace::glyph(std::string_view text, char32_t first) {
    // Glyphs stay where they are when the map grows, so others may keep pointers to them. A set
    // `face` marks one that is already filled in.
    Glyph& glyph = _glyphs[std::string(text)];
    if (glyph.face) return glyph;
    glyph.text = text;
    glyph.first = first;
    glyph.face = this;
    glyph.isPicture = isPictures();
    glyph.isBlank = first == ' ' || first == NO_BREAK_SPACE || isInvisible(first);
    int advance = 0;
    // Only the first code point is measured, as accents add no width. The typesetter's spaces are
    // invisible but do have a width, so they are measured too.
    if (_font->measure && !hasNoWidth(first)) {
        std::lock_guard guard(fontLock());
        TTF_GlyphMetrics32(_font->measure, first, nullptr, nullptr, nullptr, nullptr, &advance);
    }
    glyph.advance = float(advance) / _measuredAt;
    return glyph;
}

float FontFace::kerning(const Glyph& left, const Glyph& right) {
    if (!_font->draw) return 0;
    // Both code points share one key, the left one in the upper half: "AV" is 0x41 and 0x56, which
    // gives 0x4100000056.
    auto [known, isNew] = _kerning.try_emplace(std::uint64_t(left.first) << 32 | right.first);
    if (!isNew) return known->second;
    // The pair as it is set, less its letters side by side. To ask for the kerning itself finds only what is
    // in a table that newer fonts no longer have.
    std::lock_guard guard(fontLock());
    int width = 0, start = 0, end = 0, leftAdvance = 0, rightAdvance = 0;
    TTF_SizeUTF8(_font->measure, (left.text + right.text).c_str(), &width, nullptr);
    TTF_GlyphMetrics32(_font->measure, left.first, &start, nullptr, nullptr, nullptr, &leftAdvance);
    TTF_GlyphMetrics32(_font->measure, right.first, nullptr, &end, nullptr, nullptr, &rightAdvance);
    // How wide the pair would be without kerning, with what sticks out at either side. With
    // advances of 150 and 140, a right letter that ends at 145 and a left one that starts at -3,
    // that is 150 + 145 + 3 = 298. If the pair measures 290, the kerning is -8 / 256, about -0.03.
    int apart = leftAdvance + std::max(end, rightAdvance) - std::min(start, 0);
    return known->second = float(width - apart) / _measuredAt;
}

Pixels FontFace::draw(const Glyph& glyph, int pixels, Vec2& corner) {
    if (isPictures()) return drawPicture(glyph, pixels, corner);
    if (!_font->draw) return {};
    std::lock_guard guard(fontLock());
    TTF_SetFontSize(_font->draw, pixels);
    Pixels out = takePixels(TTF_RenderUTF8_Blended(_font->draw, glyph.text.c_str(), {255, 255, 255, 255}));
    if (!out.width) return {};
    // They begin at the pen and the font's upper edge, or where the letter goes beyond these.
    int left = 0, top = 0;
    TTF_GlyphMetrics32(_font->draw, glyph.first, &left, nullptr, nullptr, &top, nullptr);
    int above = std::max(TTF_FontAscent(_font->draw), top);
    // With an ascent of 30, a letter's top at 25 and a picture 38 high, the lower edge lies at 30
    // - 38 = -8, below the line.
    corner = {float(std::min(left, 0)), float(above - out.height)};
    return out;
}

Pixels FontFace::drawPicture(const Glyph& glyph, int pixels, Vec2& corner) {
    Art art;
    art.glyph = glyph.text;
    float side = std::ceil(float(pixels) * PICTURE_SIDE);
    art.size = {side, side};
    // Centred in the advance. For 40 pixels the side is 46.8, rounded up to 47; an advance of 1.25
    // is 50 pixels, so the picture starts at 1.5, rounded to 2, and 10 below the line.
    corner = {std::round((glyph.advance * float(pixels) - side) / 2),
              std::round(-PICTURE_DESCENT * float(pixels))};
    return renderArt(art, 1);
}

}
