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

constexpr int LETTERS_MEASURED_AT = 256;
constexpr char32_t NO_BREAK_SPACE = 0xA0;

bool hasNoWidth(char32_t c) { return c < ' ' || (c >= 0x200B && c <= 0x200F) || c == 0xFEFF; }
bool isTypesettersSpace(char32_t c) { return c >= 0x2000 && c <= 0x200A; }

}

FontFace& FontFace::of(const std::string& file, int pictureSize) {
    static auto& all = *new std::map<std::string, std::unique_ptr<FontFace>>;
    auto& face = all[file];
    if (!face) face = std::make_unique<FontFace>(file, pictureSize);
    return *face;
}

FontFace::FontFace(const std::string& file, int pictureSize)
    : _pictureSize(pictureSize), _measuredAt(float(pictureSize ? pictureSize : LETTERS_MEASURED_AT)) {
    std::lock_guard guard(fontLock());
    if (!TTF_WasInit() && TTF_Init() != 0) throw InvalidOperationException(TTF_GetError());
    std::string path = findFontFile(file);
    _measure = TTF_OpenFont(path.c_str(), int(_measuredAt));
    if (!_measure) {
        Log::error("No font " + file + ": " + TTF_GetError());
        return;
    }
    ascent = float(TTF_FontAscent(_measure)) / _measuredAt;
    descent = float(-TTF_FontDescent(_measure)) / _measuredAt;
    if (!isPictures()) _draw = TTF_OpenFont(path.c_str(), LETTERS_MEASURED_AT);
    if (_draw) TTF_SetFontHinting(_draw, TTF_HINTING_LIGHT);
}

bool FontFace::has(char32_t c) const { return _measure && TTF_GlyphIsProvided32(_measure, c); }

bool FontFace::isInvisible(char32_t c) { return hasNoWidth(c) || isTypesettersSpace(c); }

const Glyph& FontFace::glyph(std::string_view text, char32_t first) {
    Glyph& glyph = _glyphs[std::string(text)];
    if (glyph.face) return glyph;
    glyph.text = text;
    glyph.first = first;
    glyph.face = this;
    glyph.isPicture = isPictures();
    glyph.isBlank = first == ' ' || first == NO_BREAK_SPACE || isInvisible(first);
    int advance = 0;
    if (_measure && !hasNoWidth(first)) {
        std::lock_guard guard(fontLock());
        TTF_GlyphMetrics32(_measure, first, nullptr, nullptr, nullptr, nullptr, &advance);
    }
    glyph.advance = float(advance) / _measuredAt;
    return glyph;
}

float FontFace::kerning(char32_t left, char32_t right) {
    if (!_draw) return 0;
    auto [known, isNew] = _kerning.try_emplace(std::uint64_t(left) << 32 | right);
    if (isNew) {
        std::lock_guard guard(fontLock());
        known->second = float(TTF_GetFontKerningSizeGlyphs32(_measure, left, right)) / _measuredAt;
    }
    return known->second;
}

Pixels FontFace::draw(const Glyph& glyph, int pixels, Vec2& corner) {
    if (isPictures()) return drawPicture(glyph, pixels, corner);
    if (!_draw) return {};
    std::lock_guard guard(fontLock());
    TTF_SetFontSize(_draw, pixels);
    Pixels out = takePixels(TTF_RenderUTF8_Blended(_draw, glyph.text.c_str(), {255, 255, 255, 255}));
    if (!out.width) return {};
    // They begin at the pen and the font's upper edge, or where the letter goes beyond these.
    int left = 0, top = 0;
    TTF_GlyphMetrics32(_draw, glyph.first, &left, nullptr, nullptr, &top, nullptr);
    int above = std::max(TTF_FontAscent(_draw), top);
    corner = {float(std::min(left, 0)), float(above - out.height)};
    return out;
}

Pixels FontFace::drawPicture(const Glyph& glyph, int pixels, Vec2& corner) {
    Art art;
    art.glyph = glyph.text;
    float side = std::ceil(float(pixels) * (ascent + descent));
    art.size = {side, side};
    corner = {std::round((glyph.advance * float(pixels) - side) / 2), std::round(-descent * float(pixels))};
    return renderArt(art, 1);
}

}
