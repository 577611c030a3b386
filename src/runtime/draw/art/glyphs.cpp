/*
 * Turns a text into trimmed pixels with one of two fonts, chosen by the text's first code point.
 * Opened fonts are kept for good in a table that all callers share, which is why glyphPixels holds
 * fontLock from the choice of font to the end of drawing. The lock is not recursive, so a caller
 * must not hold it already.
 */
#include "runtime/draw/art/glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <map>

#include "basics/error.h"
#include "basics/log.h"
#include "basics/utf8.h"
#include "runtime/draw/art/trim.h"
#include "runtime/text/systemfonts.h"

namespace runtime {

namespace {

constexpr const char* EMOJI = "NotoColorEmoji.ttf";
constexpr const char* LETTERS = "DejaVuSans-Bold.ttf";
constexpr int EMOJI_SIZE = 109;  // the one size in which the font holds its pictures

// A font that cannot be opened stays in the table as null, so its error is logged once and not for
// every glyph.
TTF_Font* font(const char* file, int size) {
    static auto& open = *new std::map<std::pair<std::string, int>, TTF_Font*>;
    auto [found, isNew] = open.try_emplace({file, size});
    if (isNew) {
        if (!TTF_WasInit() && TTF_Init() != 0) throw InvalidOperationException(TTF_GetError());
        found->second = TTF_OpenFont(findFontFile(file).c_str(), size);
        if (!found->second) Log::error(std::string("No font: ") + TTF_GetError());
    }
    return found->second;
}

// The emoji font also has the digits and signs that keycaps are made of; those are letters here.
bool isEmoji(std::string_view text) {
    // "1" and "©" lie at or below 0xFF and go to the letters without the emoji font being opened.
    char32_t first = takeCodePoint(text);
    auto* emoji = first > 0xFF ? font(EMOJI, EMOJI_SIZE) : nullptr;
    return emoji && TTF_GlyphIsProvided32(emoji, first);
}

}

std::mutex& fontLock() {
    static std::mutex lock;
    return lock;
}

Pixels takePixels(SDL_Surface* drawn) {
    SDL_Surface* surface = drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
    SDL_FreeSurface(drawn);
    if (!surface) return {};
    Pixels out(surface->w, surface->h);
    for (int y = 0; y < out.height; ++y) {
        // A surface's rows may be padded, so each one is found by the pitch in bytes and copied by
        // itself.
        auto* row = static_cast<const std::uint8_t*>(surface->pixels) + std::size_t(y) * surface->pitch;
        std::copy_n(reinterpret_cast<const std::uint32_t*>(row), out.width, &out.at(0, y));
    }
    SDL_FreeSurface(surface);
    return out;
}

Pixels glyphPixels(const std::string& text, int letterSize) {
    std::lock_guard guard(fontLock());
    auto* used = isEmoji(text) ? font(EMOJI, EMOJI_SIZE) : font(LETTERS, letterSize);
    if (!used || text.empty()) return {};
    Vec2 corner;
    Pixels out =
        trimmed(takePixels(TTF_RenderUTF8_Blended(used, text.c_str(), {255, 255, 255, 255})), corner);
    if (!out.width) Log::error("No font can draw: " + text);
    return out;
}

}
