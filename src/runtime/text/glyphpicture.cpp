// The pictures of glyphs and of their rims, each drawn once and kept in the sheets.
#include <algorithm>

#include "runtime/draw/art/trim.h"
#include "runtime/text/fontface.h"

namespace runtime {

// White wherever the letter comes as near as `width`: each pixel of its edge stamps a disc.
static Pixels grown(const Pixels& letter, float width, Vec2& corner) {
    // Half a pixel more than the width, for the soft edge. A rim of 6 quarters is 1.5 wide and
    // reaches 2 pixels.
    int reach = int(std::ceil(width + 0.5f));
    struct Stamp {
        int x, y;
        float cover;
    };
    std::vector<Stamp> disc;
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            // For a width of 1.5, a pixel at distance 1 is covered fully, a diagonal one at 1.41
            // by 0.59, and one at 2 not at all.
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
            // Inside the letter the disc would add nothing that the edge does not stamp, so the
            // pixel is merely copied.
            if (isFull(x, y) && isFull(x - 1, y) && isFull(x + 1, y) && isFull(x, y - 1) &&
                isFull(x, y + 1)) {
                out.at(x + reach, y + reach) = ~0u;
                continue;
            }
            for (auto& stamp : disc) {
                auto& pixel = out.at(x + reach + stamp.x, y + reach + stamp.y);
                auto there = std::uint32_t(float(alpha) * stamp.cover + 0.5f);
                // The strongest stamp wins; a sum would make the soft edge hard where discs
                // overlap.
                if (there > pixel >> 24) pixel = there << 24 | 0xFFFFFFu;
            }
        }
    corner -= {float(reach), float(reach)};
    return out;
}

GlyphPicture Glyph::picture(int pixels, int rim) const {
    // Size and rim share one key, 32 pixels with a rim of 6 being 32 * 1024 + 6 = 32774, so a rim
    // must stay below 1024.
    constexpr int RIMS = 1 << 10;
    // A new round means that the sheets were emptied, and the remembered places with them.
    if (_round != Sheets::round()) _pictures.clear();
    if (auto known = _pictures.find(pixels * RIMS + rim); known != _pictures.end()) return known->second;
    Vec2 corner;
    Pixels drawn;
    if (rim > 0) {
        GlyphPicture letter = picture(pixels);
        corner = letter.corner;
        // The letter's pixels are read back before the rim is placed, since placing may empty the
        // sheets.
        if (letter.picture.texture) drawn = grown(letter.picture.pixels(), float(rim) / 4, corner);
    } else if (!isBlank) {
        drawn = trimmed(face->draw(*this, pixels, corner), corner);
    }
    Picture picture = Sheets::place(drawn);  // may empty the sheets, and with them what lies there
    // Must come before the new entry is stored, or that would be lost too.
    if (std::exchange(_round, Sheets::round()) != Sheets::round()) _pictures.clear();
    return _pictures[pixels * RIMS + rim] = {picture, corner};
}

}
