/*
 * Finds the glyph for each visible character and remembers it. `takeCharacter` cuts a text into
 * characters, and `glyph` looks each one up: first among those found before, then in the font's
 * own face, then in its fallbacks. Faces and their glyphs belong to `FontFace`, which never frees
 * them, so plain pointers to them are enough here.
 */
#include "runtime/text/font.h"

#include <algorithm>
#include <filesystem>

#include "basics/log.h"
#include "basics/utf8.h"
#include "runtime/text/fontface.h"
#include "runtime/text/systemfonts.h"

namespace runtime {

void Font::fields(FieldList& f) {
    f("file", file)("bold", bold)("fallbacks", _fallbacks)("sprites", sprites);
    f("pictureSize", pictureSize)("ascent", ascent)("descent", descent);
}

void Font::addFallback(Ptr<Font> font) {
    _fallbacks.push_back(std::move(font));
    forgetGlyphs();  // it may have what was missing
}

bool Font::isInstalled(const std::string& file) {
    return std::filesystem::is_regular_file(findFontFile(file));
}

std::vector<std::string> Font::systemFiles() {
    std::vector<std::string> paths;
    for (auto& [name, path] : systemFonts())
        if (name.ends_with(".ttf") || name.ends_with(".otf")) paths.push_back(path);
    return paths;
}

// Drops only the pointers; the glyphs stay in their faces. The count is shared by all fonts, since
// a text may draw on several.
void Font::forgetGlyphs() {
    ++timesForgotten;
    for (int bold : {0, 1}) {
        std::fill(std::begin(_letters[bold]), std::end(_letters[bold]), nullptr);
        _others[bold].clear();
    }
}

FontFace& Font::face(bool isBold) {
    FontFace*& face = _faces[isBold];
    if (!face) face = &FontFace::of(isBold && !bold.empty() ? bold : file, pictureSize);
    return *face;
}

// Goes one level deep: the fallbacks of a fallback are not asked.
FontFace* Font::faceFor(char32_t c, bool bold, bool asPicture) {
    auto serves = [&](FontFace& face) { return (!asPicture || face.isPictures()) && face.has(c); };
    if (serves(face(bold))) return &face(bold);
    for (auto& fallback : _fallbacks)
        if (fallback && serves(fallback->face(bold))) return &fallback->face(bold);
    return nullptr;
}

const Glyph& Font::glyph(std::string_view character, bool bold) {
    bool isLetter = character.size() == 1 && std::uint8_t(character[0]) < 128;
    auto& known =
        isLetter ? _letters[bold][std::uint8_t(character[0])] : _others[bold][std::string(character)];
    if (known) return *known;

    constexpr char32_t COLOURED = 0xFE0F;  // asks for the picture of a sign that is also a letter
    constexpr char32_t EMOJI = 0x1F000;    // from here on, pictures are what everybody expects
    std::string_view rest = character;
    char32_t first = takeCodePoint(rest);
    // A heart, U+2764, is below EMOJI and becomes a picture only when U+FE0F follows it; U+1F600
    // is one by itself. Where no font of pictures has the sign, a font of letters may still serve.
    bool asPicture = first >= EMOJI || (!rest.empty() && takeCodePoint(rest) == COLOURED);
    FontFace* face = asPicture ? faceFor(first, bold, true) : nullptr;
    if (!face) face = faceFor(first, bold, false);
    if (face) {
        known = &face->glyph(character, first);
    } else if (FontFace::isInvisible(first)) {
        known = &this->face(bold).glyph(character, first);
    } else {
        Log::error("No font can draw: " + std::string(character));
        // The box is remembered under the missing character, so the error is logged once for each
        // weight, until the glyphs are forgotten.
        known = &this->face(bold).glyph("□", U'□');
    }
    return *known;
}

float Font::kerning(const Glyph& left, const Glyph& right) const {
    return left.face == right.face && left.face ? left.face->kerning(left, right) : 0;
}

Ptr<Sprite> Font::sprite(std::string_view name) {
    auto atlas = sprites ? Assets::get<SpriteAtlas>(sprites.toText()) : Ptr<SpriteAtlas>();
    return atlas ? atlas->getSprite(name) : Ptr<Sprite>();
}

Ptr<Font> Font::main() {
    // Weak, so that this does not keep the font alive by itself.
    static auto& known = *new std::weak_ptr<Font>;
    Ptr<Font> font = known.lock();
    if (!font) known = font = Assets::get<Font>("Fonts/Main");
    return font;
}

std::string_view Font::takeCharacter(std::string_view& text) {
    constexpr char32_t JOINER = 0x200D;
    auto isFlagLetter = [](char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; };
    auto belongsToLast = [](char32_t c) {  // accents, colours and tones of emoji
        return (c >= 0x300 && c <= 0x36F) || (c >= 0x20D0 && c <= 0x20FF) || c == 0xFE0E || c == 0xFE0F ||
               (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F);
    };
    std::string_view all = text;
    char32_t last = takeCodePoint(text);
    // Broken bytes are already taken off the text, and a constant stands in for them, so the
    // result is not always a part of what was passed in.
    if (last == REPLACEMENT) return "\uFFFD";
    // ASCII never joins what is before it, so plain text leaves here at once. An "e" with U+0301
    // after it comes out as one character of three bytes. Of four flag letters in a row the first
    // two make one flag: `flag` is false after the second, and the third ends the loop.
    for (bool flag = isFlagLetter(last); !text.empty() && std::uint8_t(text[0]) >= 0x80;) {
        std::string_view rest = text;
        char32_t next = takeCodePoint(rest);
        if (next == REPLACEMENT) break;
        if (!belongsToLast(next) && next != JOINER && last != JOINER && !(flag && isFlagLetter(next))) break;
        flag = false;
        last = next;
        text = rest;
    }
    return all.substr(0, all.size() - text.size());
}

}
