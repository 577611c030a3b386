// A figure's poses as single pictures, each drawn when it is first asked for: a crowd is cheap to draw so.
#include <algorithm>
#include <span>

#include "basics/scopeguard.h"
#include "runtime/draw/art/trim.h"
#include "runtime/draw/output/raster.h"
#include "runtime/figures/figure.h"

namespace runtime {

static constexpr int LOOKS = 4;  // plain, white, mirrored, and both

const Figure::Still& Figure::still(const Motion& motion, float time, float pixelsPerUnit, int look) const {
    int scale = std::max(int(std::lround(pixelsPerUnit)), 1);
    auto stills = std::find_if(_stills.begin(), _stills.end(), [&](auto& s) {
        return s.pixelsPerUnit == scale && s.round == Sheets::round();
    });
    if (stills == _stills.end()) {
        std::erase_if(_stills, [](auto& s) { return s.round != Sheets::round(); });
        stills = _stills.insert(_stills.end(), {scale, Sheets::round(), {}});
        stills->all.resize(std::size_t(_stillCount) * LOOKS);
    }
    int step = int(std::clamp(time, 0.0f, motion.seconds) * _stillsPerSecond);
    Still* looks = &stills->all[std::size_t(motion.firstStill + step) * LOOKS];
    if (looks[look].picture.isCurrent()) return looks[look];

    Still& plain = looks[Sprite::PLAIN];
    if (!plain.picture.isCurrent()) {
        Pose pose{};
        motion.apply(pose, float(step) / _stillsPerSecond, 1);
        plain = makeStill(pose, float(scale));
    }
    if (look == Sprite::PLAIN) return plain;
    Still& changed = looks[look] = plain;
    if (!plain.picture.texture) return changed;  // nothing is to be seen
    Pixels pixels = plain.picture.pixels();
    if (look & Sprite::MIRRORED) {
        for (int y = 0; y < pixels.height; ++y)
            std::reverse(&pixels.at(0, y), &pixels.at(0, y) + pixels.width);
        changed.box.x = -plain.box.max().x;
    }
    if (look & Sprite::SILHOUETTE)
        for (auto& pixel : pixels.data) pixel |= 0xFFFFFF;
    changed.picture = Sheets::place(pixels);
    return changed;
}

// Onto nothing, colours are blended as if they were multiplied by their alpha. This takes it out again.
static void unmultiply(Pixels& pixels) {
    for (auto& pixel : pixels.data) {
        std::uint32_t alpha = pixel >> 24, plain = alpha << 24;
        if (alpha == 0 || alpha == 255) continue;
        for (int shift : {0, 8, 16})
            plain |= std::min(((pixel >> shift & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
        pixel = plain;
    }
}

// The smallest box around all pieces, in whole pixels, so that nothing trembles from one still to the next.
static Rect pixelsAround(std::span<const Figure::Piece> pieces, float pixelsPerUnit) {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (auto& piece : pieces)
        for (Vec2 way : {Vec2{}, piece.right, piece.up, piece.right + piece.up}) {
            Vec2 corner = (piece.corner + way) * pixelsPerUnit;
            low = {std::min(low.x, std::floor(corner.x) - 1), std::min(low.y, std::floor(corner.y) - 1)};
            high = {std::max(high.x, std::ceil(corner.x) + 1), std::max(high.y, std::ceil(corner.y) + 1)};
        }
    return Rect::between(low, high);
}

// A still is kept for good, so it is not made of a blurred picture that stands in until a worker has done.
static Picture sharpPicture(const Sprite& sprite, float height) {
    constexpr float LEAST_SHARE = 0.75f;
    Picture picture = sprite.picture(height);
    if (float(picture.height) >= LEAST_SHARE * height) return picture;
    int before = std::exchange(Sprite::patience, 0);
    ScopeGuard restore([&] { Sprite::patience = before; });
    return sprite.picture(height);
}

static void draw(const Figure::Piece& piece, float pixelsPerUnit, const Rect& box, Pixels& onto) {
    Picture picture = sharpPicture(*piece.sprite, piece.sprite->size().y * pixelsPerUnit);
    Rect all = picture.uv();
    auto alpha = std::uint8_t(piece.alpha * 255);
    auto corner = [&](float x, float y) {
        // With the empty rim of one pixel that lies around each picture, for soft edges.
        x += (2 * x - 1) / float(picture.width), y += (2 * y - 1) / float(picture.height);
        Vec2 at = (piece.corner + piece.right * x + piece.up * y) * pixelsPerUnit;
        Vec2 uv{all.x + all.width * x, all.y + all.height * (1 - y)};
        return GraphicsVertex{at.x - box.x, box.max().y - at.y, 255, 255, 255, alpha, uv.x, uv.y};
    };
    const GraphicsVertex corners[] = {corner(0, 1), corner(1, 1), corner(1, 0), corner(0, 0)};
    constexpr int HALVES[] = {0, 1, 2, 0, 2, 3};
    Raster raster;
    raster.triangles(picture.texture->pixels(), Blend::Normal, corners, HALVES);
    // At once, since the picture of the next piece may have the sheets emptied.
    Raster::Shown unknown;
    raster.finish(onto, unknown);
}

Figure::Still Figure::makeStill(const Pose& pose, float pixelsPerUnit) const {
    std::array<Piece, MOST_PARTS> pieces;
    std::span shown(pieces.data(), std::size_t(this->pieces(pose, pieces)));
    if (shown.empty()) return {Sheets::place({}), {}};
    Rect box = pixelsAround(shown, pixelsPerUnit);
    Pixels pixels(int(box.width), int(box.height));
    for (auto& piece : shown) draw(piece, pixelsPerUnit, box, pixels);
    unmultiply(pixels);
    Vec2 corner = box.min();
    Pixels still = trimmed(pixels, corner);
    Vec2 size{float(still.width), float(still.height)};
    return {Sheets::place(still), Rect::between(corner / pixelsPerUnit, (corner + size) / pixelsPerUnit)};
}

}
