/*
 * Makes a white, widened copy of a picture by drawing it at four offsets into larger pixels, and
 * keeps the result by texture, position and reach. The kept ones hold only for one round of the
 * sheets.
 */
#include "runtime/figures/rim.h"

#include <map>
#include <tuple>

#include "runtime/draw/output/raster.h"

namespace runtime {

// The picture four times over, moved towards each corner.
static Pixels grown(const Picture& picture, float reach) {
    constexpr int HALVES[] = {0, 1, 2, 0, 2, 3};
    // Rounded up, so that a reach of 1.25 has room in a margin of 2.
    int margin = int(std::ceil(reach));
    Rect uv = picture.uv();
    Raster raster;
    for (Vec2 aside : {Vec2{-reach, -reach}, {-reach, reach}, {reach, -reach}, {reach, reach}}) {
        auto corner = [&](float x, float y) {
            Vec2 at = aside + Vec2{float(margin) + x * float(picture.width),
                                   float(margin) + y * float(picture.height)};
            return GraphicsVertex{at.x, at.y, 255, 255, 255, 255, uv.x + x * uv.width, uv.y + y * uv.height};
        };
        const GraphicsVertex corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
        raster.triangles(picture.texture->pixels(), Blend::Normal, corners, HALVES);
    }
    Pixels pixels(picture.width + 2 * margin, picture.height + 2 * margin);
    Raster::Shown unknown;
    raster.finish(pixels, unknown);
    // Only the colour turns white; the alpha, and so the soft edge, stays.
    for (auto& pixel : pixels.data) pixel |= 0xFFFFFF;
    return pixels;
}

Picture rimOf(const Picture& picture, float reach) {
    constexpr float STEP = 0.25f;  // pixels
    static auto& rims = *new std::map<std::tuple<const Texture*, int, int, float>, Picture>;
    static int round = 0;
    if (!picture.texture) return picture;
    // In a new round the same texture and position may belong to another picture, so no old key
    // can be relied on.
    if (std::exchange(round, Sheets::round()) != Sheets::round()) rims.clear();

    // Rounded before the lookup, so that nearly equal reaches share a picture: 1.3 becomes 1.25.
    reach = STEP * std::round(reach / STEP);
    Picture& rim = rims[{picture.texture, picture.x, picture.y, reach}];
    if (!rim.texture) rim = Sheets::place(grown(picture, reach));
    return rim;
}

}
