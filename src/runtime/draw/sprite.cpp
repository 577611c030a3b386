/*
 * Renders sprites from their art at the size in which they are shown and keeps the results.
 * `SpriteAtlas::parse` reads the sprites and packs their places; `Sprite::picture` then looks for
 * a copy of the wanted height and look. While a new height is not ready, `plainPicture` lets the
 * nearest copy stand in, and mirrored, turned or silhouette copies are made from whatever it
 * returns. Pixels rendered in advance or on commission wait in `_ahead` until the next `picture`.
 */
#include "runtime/draw/sprite.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "runtime/draw/art/art.h"
#include "runtime/draw/art/commissions.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/store/files.h"

namespace runtime {

// ---- the sprite as a mesh

std::vector<Vec2> Sprite::vertices() const {
    Rect b = bounds();
    return {b.min(), {b.x, b.max().y}, b.max(), {b.max().x, b.y}};
}
std::vector<Vec2> Sprite::uvs() const {
    Vec2 all = _atlas->size();
    // v runs downwards while `_rect` counts from the bottom, hence the subtraction from 1: in an
    // atlas 128 high, a sprite 32 high at y = 0 goes from v = 1 to 0.75.
    Vec2 from{_rect.x / all.x, 1 - _rect.y / all.y}, to{_rect.max().x / all.x, 1 - _rect.max().y / all.y};
    return {from, {from.x, to.y}, to, {to.x, from.y}};
}
// Both triangles share corners 0 and 2, the pattern that `Raster::triangles` joins into one
// parallelogram.
std::vector<std::uint16_t> Sprite::triangles() const { return {0, 1, 2, 0, 2, 3}; }

// ---- the sprite as pixels

Pixels Sprite::render(float scale) const { return renderArt(*_art, scale); }

// In a picture as large as it takes.
static Pixels turnedPixels(const Pixels& from, float degrees) {
    Vec2 axis = Vec2::fromAngle(degrees), half{float(from.width) / 2, float(from.height) / 2};
    // With the axis (0.866, 0.5), a 100 by 50 picture needs 112 by 94.
    Pixels to(int(std::ceil(2 * (half.x * std::abs(axis.x) + half.y * std::abs(axis.y)))),
              int(std::ceil(2 * (half.x * std::abs(axis.y) + half.y * std::abs(axis.x)))));
    auto at = [&](int x, int y) {
        return x < 0 || y < 0 || x >= from.width || y >= from.height ? 0u : from.at(x, y);
    };
    for (int y = 0; y < to.height; ++y)
        for (int x = 0; x < to.width; ++x) {
            float dx = float(x) + 0.5f - float(to.width) / 2, dy = float(y) + 0.5f - float(to.height) / 2;
            float u = dx * axis.x - dy * axis.y + half.x - 0.5f,
                  v = dx * axis.y + dy * axis.x + half.y - 0.5f;
            int left = int(std::floor(u)), top = int(std::floor(v));
            float sums[4] = {}, right = u - float(left), low = v - float(top);
            for (int i = 0; i < 4; ++i) {
                std::uint32_t pixel = at(left + i % 2, top + i / 2);
                // Colours count by their alpha, so transparent neighbours do not darken an edge:
                // half opaque red and half nothing gives red 255 with alpha 128.
                float share = (i % 2 ? right : 1 - right) * (i / 2 ? low : 1 - low) * float(pixel >> 24);
                for (int c = 0; c < 3; ++c) sums[c] += share * float(pixel >> (8 * c) & 255);
                sums[3] += share;
            }
            if (sums[3] < 0.5f) continue;
            std::uint32_t pixel = std::uint32_t(sums[3] + 0.5f) << 24;
            for (int c = 0; c < 3; ++c) pixel |= std::uint32_t(sums[c] / sums[3] + 0.5f) << (8 * c);
            to.at(x, y) = pixel;
        }
    return to;
}

// What is shown larger than this is stretched.
static int renderedHeight(float wanted, Vec2 shape) {
    constexpr float LONGEST_SIDE = 4096, MOST_PIXELS = 1 << 20;
    float tallness = shape.y / shape.x;
    // The limits for height, width and area, each told as a height; a square gets at most 1024, as
    // 1024 * 1024 is `MOST_PIXELS`.
    float most = std::min({LONGEST_SIDE, LONGEST_SIDE * tallness, std::sqrt(MOST_PIXELS * tallness)});
    return wanted > 1 ? int(std::lround(std::min(wanted, most))) : 1;
}

Picture Sprite::picture(float pixelHeight, int look) const {
    // This comes first, since it may have the sheets emptied.
    Picture arrived = _ahead.width ? Sheets::place(std::exchange(_ahead, {})) : Picture();
    // Copies from an earlier round are dropped. `arrived` was placed before the round is read, so
    // it is entered only afterwards and is not dropped with them.
    if (_round != Sheets::round()) _copies.clear(), _round = Sheets::round();
    if (arrived.texture) copy(arrived.height, PLAIN).picture = arrived;

    Picture plain = plainPicture(renderedHeight(pixelHeight, _rect.size()));
    if (look == PLAIN) return plain;

    Picture& changed = copy(plain.height, look).picture;
    if (changed.texture) return changed;
    Pixels pixels = plain.pixels();
    // Mirroring comes before turning; the other way round, the picture would end up turned in the
    // opposite direction. The degrees sit above the low eight bits of `look`.
    if (look & MIRRORED)
        for (int y = 0; y < pixels.height; ++y)
            std::reverse(&pixels.at(0, y), &pixels.at(0, y) + pixels.width);
    if (int degrees = look >> 8) pixels = turnedPixels(pixels, float(degrees));
    if (look & SILHOUETTE)
        for (auto& pixel : pixels.data) pixel |= 0xFFFFFF;
    return changed = Sheets::place(pixels);
}

// Whether one more picture may be rendered in this frame, while others can stand in.
static bool hasTime() {
    constexpr int MOST = 4;
    static std::int64_t frame = 0;
    static int rendered = 0;
    if (frame != Drawing::drawnFrames()) frame = Drawing::drawnFrames(), rendered = 0;
    // Each call uses up one of the frame's four, so it is asked last, when only the answer
    // decides.
    return ++rendered <= MOST;
}

// To stand in: slightly smaller, or up to twice as large.
static bool isGoodEnough(int height, int wanted) { return height <= 2 * wanted && height * 5 >= wanted * 4; }

// Whether somebody would see the window stand still while a picture of that size is rendered.
static bool wouldStall(Vec2 pixels) {
    constexpr float MOST_PIXELS = 160 * 160;
    return pixels.x * pixels.y > MOST_PIXELS && Graphics::isSeen();
}

Picture Sprite::plainPicture(int height) const {
    Copy& own = copy(height, PLAIN);
    if (own.picture.texture) return own.picture;

    auto now = Drawing::drawnFrames();
    if (own.lastAsked != now) own.streak = own.lastAsked == now - 1 ? own.streak + 1 : 1;
    own.lastAsked = now;
    float scale = float(height) / _rect.height;
    if (auto* nearest = patience ? nearestCopy(height) : nullptr) {
        // For a wanted 100, heights from 80 to 200 are good. With a patience of 5, such a copy
        // serves for five frames in a row before a new one is considered.
        bool isGood = isGoodEnough(nearest->height, height);
        if (isGood && own.streak <= patience) return nearest->picture;
        if (wouldStall(_rect.size() * scale)) {
            // `kept` holds the atlas, and with it this sprite and its art, until the pixels
            // arrive. `picture` then places them from `_ahead`.
            commission(*_art, scale, [this, kept = _atlas->shared_from_this()](Pixels pixels) {
                _ahead = std::move(pixels);
            });
            return nearest->picture;
        }
        if (isGood && !hasTime()) return nearest->picture;
    }
    return own.picture = Sheets::place(render(scale));
}

Sprite::Copy& Sprite::copy(int height, int look) const {
    for (auto& copy : _copies)
        if (copy.height == height && copy.look == look) return copy;
    return _copies.emplace_back(Copy{height, look, {}});
}

// The copy that stands in best; none while there is none at all.
const Sprite::Copy* Sprite::nearestCopy(int height) const {
    auto flaws = [&](const Copy& copy) {
        // Fitness comes before distance: for 100, a copy of 190 wins over one of 70, which is too
        // small.
        return std::pair(!isGoodEnough(copy.height, height), std::abs(copy.height - height));
    };
    const Copy* nearest = nullptr;
    for (auto& copy : _copies)
        if (copy.look == PLAIN && copy.picture.texture && (!nearest || flaws(copy) < flaws(*nearest)))
            nearest = &copy;
    return nearest;
}

// ---- the atlas

SpriteAtlas::SpriteAtlas() = default;
SpriteAtlas::~SpriteAtlas() = default;

Ptr<SpriteAtlas> SpriteAtlas::parse(std::string_view text, const std::string& file,
                                    const std::filesystem::path& folder) {
    Json json = parseJson(text, file);
    float size = 64, unit = 100;
    const Json* sprites = nullptr;
    Json patterns = Json::object(), ownPatterns = Json::object();
    if (!json.is_object()) throw FormatException(file + ": an object with \"sprites\" expected");
    for (auto& [key, value] : json.items()) {
        if (key == "sprites")
            sprites = &value;
        else if (key == "patterns" && value.is_object())
            ownPatterns = value;
        else if (key == "patternsFrom" && value.is_string())
            patterns = parseJson(readFile(folder / value.get<std::string>()), value).at("patterns");
        else if ((key == "size" || key == "unit") && value.is_number() && value.get<float>() > 0)
            (key == "size" ? size : unit) = value.get<float>();
        else
            throw FormatException(file + ": \"" + key + "\" is not understood here");
    }
    if (!sprites) throw FormatException(file + ": \"sprites\" is missing");

    // Own patterns replace those of the same name from `patternsFrom`. Merging after the loop
    // makes the order of the keys irrelevant.
    patterns.update(ownPatterns);

    Ptr<SpriteAtlas> atlas(std::shared_ptr<SpriteAtlas>(new SpriteAtlas));
    for (auto& [name, art] : readArt(*sprites, patterns, size, file)) {
        auto sprite = std::unique_ptr<Sprite>(new Sprite);
        sprite->_name = name;
        sprite->_atlas = atlas.get();
        sprite->_rect = {0, 0, art.size.x, art.size.y};
        sprite->_pivot = art.pivot;
        if (art.border.size() == 4)
            sprite->_border = {art.border[0], art.border[1], art.border[2], art.border[3]};
        sprite->_unit = unit;
        // The art lives behind its own pointer, so it stays put while the list grows.
        sprite->_art = atlas->_art.emplace_back(std::make_unique<Art>(art)).get();
        atlas->_sprites.set(name, std::move(sprite));
    }
    atlas->pack();
    return atlas;
}

// Rows of sprites, the highest first, about as wide as high.
void SpriteAtlas::pack() {
    std::vector<Sprite*> order;
    float area = 0, widest = 0;
    for (auto [name, sprite] : _sprites) {
        order.push_back(sprite.get());
        area += sprite->_rect.width * sprite->_rect.height;
        widest = std::max(widest, sprite->_rect.width);
    }
    std::stable_sort(order.begin(), order.end(),
                     [](auto* a, auto* b) { return a->_rect.height > b->_rect.height; });
    constexpr float GAP = 1;
    // Four sprites of 64 by 64 give a width of 141 and two rows of two, the second at y = 65.
    // `widest` makes sure that each sprite fits into a row.
    float width = std::ceil(std::max(std::sqrt(area) * 1.1f, widest + GAP)), x = 0, y = 0, row = 0;
    for (auto* sprite : order) {
        Rect& rect = sprite->_rect;
        if (x + rect.width + GAP > width) x = 0, y += row, row = 0;
        rect.x = x, rect.y = y;
        x += std::ceil(rect.width) + GAP;
        row = std::max(row, std::ceil(rect.height) + GAP);
    }
    _size = {width, std::max(y + row, 1.0f)};
}

Ptr<Sprite> SpriteAtlas::getSprite(std::string_view name) {
    auto* found = _sprites.find(name);
    // The pointer shares the atlas's count, so a held sprite keeps the whole atlas alive.
    return found ? Ptr<Sprite>(std::shared_ptr<Sprite>(shared_from_this(), found->get())) : Ptr<Sprite>();
}

std::vector<Ptr<Sprite>> SpriteAtlas::sprites() {
    std::vector<Ptr<Sprite>> all;
    for (auto [name, sprite] : _sprites) all.push_back(getSprite(name));
    return all;
}

void SpriteAtlas::renderAhead(float scale) {
    // The pixels wait until the next `picture` puts them on a sheet.
    for (auto [name, sprite] : _sprites) sprite->_ahead = sprite->render(scale);
}

Ptr<Texture> SpriteAtlas::texture() {
    if (_texture) return _texture;
    Pixels all(int(_size.x), int(_size.y));
    for (auto [name, sprite] : _sprites) {
        Rect rect = sprite->_rect;
        // Rows of `Pixels` count from the top, `_rect` from the bottom.
        all.copyFrom(sprite->render(1), int(rect.x), int(_size.y - rect.y - rect.height));
    }
    return _texture = makePtr<Texture>(std::move(all));
}

}
