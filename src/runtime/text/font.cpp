#include "runtime/text/font.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <filesystem>
#include <map>

#include "basics/log.h"
#include "basics/utf8.h"
#include "runtime/draw/art/art.h"
#include "runtime/draw/art/glyphs.h"

namespace runtime {

namespace {

// Where Debian and players keep fonts; folders inside of them are searched too.
std::vector<std::filesystem::path> fontFolders() {
    std::vector<std::filesystem::path> folders{"/usr/share/fonts", "/usr/local/share/fonts"};
    if (auto* home = std::getenv("HOME"))
        folders.push_back(std::filesystem::path(home) / ".local/share/fonts");
    return folders;
}

// The paths of all files in there, by their names.
const std::map<std::string, std::string>& fontFiles() {
    using Walk = std::filesystem::recursive_directory_iterator;
    static auto& files = *new std::map<std::string, std::string>([] {
        std::map<std::string, std::string> all;
        std::error_code none;
        for (auto& folder : fontFolders())
            for (auto& entry : Walk(folder, std::filesystem::directory_options::skip_permission_denied, none))
                all.emplace(entry.path().filename(), entry.path());
        return all;
    }());
    return files;
}

std::string findFontFile(const std::string& name) {
    if (name.starts_with('/')) return name;
    auto found = fontFiles().find(name);
    return found == fontFiles().end() ? name : found->second;
}

constexpr int MEASURED = 256;  // pixels at which lengths are taken

}

// A font file. It is opened twice: once to measure, and once to draw at ever changing sizes.
class FontFace {
public:
    // The same file is opened once, and stays open.
    static FontFace& of(const std::string& file, int pictureSize) {
        static auto& all = *new std::map<std::string, std::unique_ptr<FontFace>>;
        auto& face = all[file];
        if (!face) face = std::make_unique<FontFace>(file, pictureSize);
        return *face;
    }
    FontFace(const std::string& file, int pictureSize)
        : _pictureSize(pictureSize), _measured(float(pictureSize ? pictureSize : MEASURED)) {
        std::lock_guard guard(fontLock());
        if (!TTF_WasInit() && TTF_Init() != 0) throw InvalidOperationException(TTF_GetError());
        std::string path = findFontFile(file);
        _measure = TTF_OpenFont(path.c_str(), int(_measured));
        _draw = _measure && !pictureSize ? TTF_OpenFont(path.c_str(), MEASURED) : nullptr;
        if (!_measure) {
            Log::error("No font " + file + ": " + TTF_GetError());
            return;
        }
        ascent = float(TTF_FontAscent(_measure)) / _measured;
        descent = float(-TTF_FontDescent(_measure)) / _measured;
        if (_draw) TTF_SetFontHinting(_draw, TTF_HINTING_LIGHT);
    }

    float ascent = 0.9f, descent = 0.25f;

    bool isPictures() const { return _pictureSize; }
    bool has(char32_t c) const { return _measure && TTF_GlyphIsProvided32(_measure, c); }

    const Glyph& glyph(std::string_view text, char32_t first) {
        Glyph& glyph = _glyphs[std::string(text)];
        if (glyph.face) return glyph;
        glyph.text = text;
        glyph.first = first;
        glyph.face = this;
        glyph.isPicture = isPictures();
        glyph.isBlank =
            first <= ' ' || first == 0xA0 || (first >= 0x2000 && first <= 0x200F) || first == 0xFEFF;
        bool hasNoWidth = first < ' ' || (first >= 0x200B && first <= 0x200F) || first == 0xFEFF;
        int advance = 0;
        if (_measure && !hasNoWidth) {
            std::lock_guard guard(fontLock());
            TTF_GlyphMetrics32(_measure, first, nullptr, nullptr, nullptr, nullptr, &advance);
        }
        glyph.advance = float(advance) / _measured;
        return glyph;
    }

    float kerning(char32_t left, char32_t right) {
        if (!_draw) return 0;
        auto [known, isNew] = _kerning.try_emplace(std::uint64_t(left) << 32 | right);
        if (isNew) {
            std::lock_guard guard(fontLock());
            known->second = float(TTF_GetFontKerningSizeGlyphs32(_measure, left, right)) / _measured;
        }
        return known->second;
    }

    Pixels draw(const Glyph& glyph, int pixels, Vec2& corner) {
        if (isPictures()) return drawPicture(glyph, pixels, corner);
        if (!_draw) return {};
        std::lock_guard guard(fontLock());
        TTF_SetFontSize(_draw, pixels);
        SDL_Surface* surface = TTF_RenderUTF8_Blended(_draw, glyph.text.c_str(), {255, 255, 255, 255});
        if (!surface) return {};
        Pixels out(surface->w, surface->h);
        for (int y = 0; y < out.height; ++y)
            std::copy_n(reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                               std::size_t(y) * surface->pitch),
                        out.width, &out.at(0, y));
        SDL_FreeSurface(surface);
        // The surface begins at the pen and the font's upper edge, or where the letter goes beyond them.
        int left = 0, top = 0;
        TTF_GlyphMetrics32(_draw, glyph.first, &left, nullptr, nullptr, &top, nullptr);
        int above = std::max(TTF_FontAscent(_draw), top);
        corner = {float(std::min(left, 0)), float(above - out.height)};
        return out;
    }

private:
    Pixels drawPicture(const Glyph& glyph, int pixels, Vec2& corner) {
        Art art;
        art.glyph = glyph.text;
        float side = std::ceil(float(pixels) * (ascent + descent));
        art.size = {side, side};
        corner = {std::round((glyph.advance * float(pixels) - side) / 2),
                  std::round(-descent * float(pixels))};
        return renderArt(art, 1);
    }

    int _pictureSize;
    float _measured;
    TTF_Font *_measure = nullptr, *_draw = nullptr;
    std::unordered_map<std::string, Glyph> _glyphs;
    std::unordered_map<std::uint64_t, float> _kerning;
};

// ---- pictures of glyphs

namespace {

// Cuts away what is empty around the picture.
Pixels trimmed(const Pixels& pixels, Vec2& corner) {
    int left = pixels.width, right = 0, top = pixels.height, bottom = 0;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            if (pixels.at(x, y) >> 24) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    if (left >= right) return {};
    Pixels out(right - left, bottom - top);
    for (int y = 0; y < out.height; ++y)
        for (int x = 0; x < out.width; ++x) out.at(x, y) = pixels.at(left + x, top + y);
    corner += {float(left), float(pixels.height - bottom)};
    return out;
}

// White wherever the letter comes as near as `width`: each pixel of its edge stamps a disc.
Pixels grown(const Pixels& letter, float width, Vec2& corner) {
    int reach = int(std::ceil(width + 0.5f));
    struct Stamp {
        int x, y;
        float cover;
    };
    std::vector<Stamp> disc;
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            float cover = std::min(width + 0.5f - std::sqrt(float(x * x + y * y)), 1.0f);
            if (cover > 0) disc.push_back({x, y, cover});
        }
    Pixels out(letter.width + 2 * reach, letter.height + 2 * reach);
    std::fill(out.data.begin(), out.data.end(), 0xFFFFFFu);
    auto isFull = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < letter.width && y < letter.height && letter.at(x, y) >> 24 == 255;
    };
    for (int y = 0; y < letter.height; ++y)
        for (int x = 0; x < letter.width; ++x) {
            auto alpha = letter.at(x, y) >> 24;
            if (!alpha) continue;
            if (isFull(x, y) && isFull(x - 1, y) && isFull(x + 1, y) && isFull(x, y - 1) &&
                isFull(x, y + 1)) {
                out.at(x + reach, y + reach) = ~0u;
                continue;
            }
            for (auto& stamp : disc) {
                auto& pixel = out.at(x + reach + stamp.x, y + reach + stamp.y);
                auto there = std::uint32_t(float(alpha) * stamp.cover + 0.5f);
                if (there > pixel >> 24) pixel = there << 24 | 0xFFFFFFu;
            }
        }
    corner -= {float(reach), float(reach)};
    return out;
}

}

GlyphPicture Glyph::picture(int pixels, int rim) const {
    constexpr int RIMS = 1 << 10;
    if (_round != Sheets::round()) _pictures.clear();
    if (auto known = _pictures.find(pixels * RIMS + rim); known != _pictures.end()) return known->second;
    Vec2 corner;
    Pixels drawn;
    if (rim > 0) {
        GlyphPicture letter = picture(pixels);
        corner = letter.corner;
        if (letter.picture.texture) drawn = grown(letter.picture.pixels(), float(rim) / 4, corner);
    } else if (!isBlank) {
        drawn = trimmed(face->draw(*this, pixels, corner), corner);
    }
    Picture picture = Sheets::place(drawn);  // may empty the sheets, and with them what lies there
    if (_round != Sheets::round()) _pictures.clear(), _round = Sheets::round();
    return _pictures[pixels * RIMS + rim] = {picture, corner};
}

// ---- fonts

void Font::fields(FieldList& f) {
    f("file", file)("bold", bold)("fallbacks", _fallbacks)("sprites", sprites)("pictureSize", pictureSize)(
        "lineGap", lineGap);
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
    for (auto& [name, path] : fontFiles())
        if (name.ends_with(".ttf") || name.ends_with(".otf")) paths.push_back(path);
    return paths;
}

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

float Font::ascent() { return face(false).ascent + lineGap / 2; }
float Font::descent() { return face(false).descent + lineGap / 2; }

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
    bool asPicture = first >= EMOJI || (!rest.empty() && takeCodePoint(rest) == COLOURED);
    FontFace* face = asPicture ? faceFor(first, bold, true) : nullptr;
    if (!face) face = faceFor(first, bold, false);
    if (face) {
        known = &face->glyph(character, first);
    } else if (first < ' ' || (first >= 0x2000 && first <= 0x200F) || first == 0xFEFF) {
        known = &this->face(bold).glyph(character, first);  // blank everywhere
    } else {
        Log::error("No font can draw: " + std::string(character));
        known = &this->face(bold).glyph("□", U'□');
    }
    return *known;
}

float Font::kerning(const Glyph& left, const Glyph& right) const {
    return left.face == right.face && left.face ? left.face->kerning(left.first, right.first) : 0;
}

Ptr<Sprite> Font::sprite(std::string_view name) {
    auto atlas = sprites ? Assets::get<SpriteAtlas>(sprites.toText()) : Ptr<SpriteAtlas>();
    return atlas ? atlas->getSprite(name) : Ptr<Sprite>();
}

Ptr<Font> Font::main() {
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
    if (last == REPLACEMENT) return "\uFFFD";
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
