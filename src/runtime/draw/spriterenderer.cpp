/*
 * Paints a sprite with its object's matrix, at its own size, stretched by its border or tiled, and
 * lets the material's effect make it a filling bar, a filling area or a walking figure. paint
 * gathers matrix, colour and pixel height in a Brush; the effect changes the brush or the part to
 * be shown and hands both to paintBody, which takes the pieces from forEachPiece, cuts them to
 * that part and gives them to the painter. A flash is painted last, over the rest. Lengths are in
 * the object's own units until Frame::of applies the matrix.
 */
#include "runtime/draw/spriterenderer.h"

#include <algorithm>

#include "runtime/time/time.h"
#include "runtime/transform.h"

namespace runtime {

// How the sprite is painted this time.
struct SpriteRenderer::Brush {
    Painter& painter;
    Matrix matrix;
    float pixelHeight;  // of the whole sprite, movements of its shape left out
    Color color;
    bool mirrored;
    int look = Sprite::PLAIN;
    int turn = 0;  // degrees about the pivot, beside those of the matrix
};

void SpriteRenderer::fields(FieldList& f) {
    Renderer::fields(f);
    f("sprite", sprite)("color", color)("flipX", flipX)("flipY", flipY)("drawMode", drawMode)("size", size)(
        "blend", blend);
}

// The pivot is the origin, so a flip mirrors the box about it: with a pivot of 0.25 and a width of
// 2 it runs from -0.5 to 1.5, and flipped from -1.5 to 0.5.
Rect SpriteRenderer::localBounds() const {
    if (!sprite) return {};
    const Sprite& s = *sprite;
    Vec2 extent = drawMode == DrawMode::Simple ? s.size() : size;
    Vec2 pivot = s.pivot();
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return {-pivot.x * extent.x, -pivot.y * extent.y, extent.x, extent.y};
}

Rect SpriteRenderer::bounds() const {
    Rect box = localBounds();
    const Matrix& m = transform().matrix();
    Vec2 middle = m.point(box.center()).xy(), half = box.size() / 2;
    // Absolute values give the reach of the farthest corner: half sides of 1 and 1, turned by 45
    // degrees, reach 0.71 + 0.71 = 1.41 each way.
    Vec2 reach{std::abs(m.m[0][0] * half.x) + std::abs(m.m[0][1] * half.y),
               std::abs(m.m[1][0] * half.x) + std::abs(m.m[1][1] * half.y)};
    return Rect::around(middle, reach * 2);
}

// ---- living shapes

namespace {

struct Stance {
    Vec2 stretch{1, 1};
    float turn = 0, lift = 0, alpha = 1;
};

constexpr float APPEARS = 0.25f, DIES = 0.45f;  // seconds

Stance walkerStance(float seconds, bool dying) {
    Stance stance;
    if (dying) {  // pressed flat, and gone
        float t = std::clamp(seconds / DIES, 0.0f, 1.0f);
        stance.stretch = {1 + 0.3f * t, 1 - 0.8f * t * t};
        stance.alpha = 1 - t * t;
        return stance;
    }
    constexpr float STEPS = 2 * PI * 1.6f;  // a step to either side, 1.6 times a second
    float step = std::sin(seconds * STEPS);
    stance.turn = 5 * step;
    stance.lift = 0.06f * std::abs(step);
    if (seconds < APPEARS) {  // grows a little too far and falls back
        float t = std::max(seconds, 0.0f) / APPEARS - 1;
        // t runs from -1 to 0: the size begins at 1 - 2.7 + 1.7 = 0, is about 1.09 at half time
        // and ends at 1, so the walk goes on without a jump.
        float grown = 1 + 2.7f * t * t * t + 1.7f * t * t;
        stance.stretch = {grown, grown};
    }
    return stance;
}

const Rect WHOLE{0, 0, 1, 1};

}

// ---- painting

// Calls back with the box of each piece, in units from the lower left of the whole, and the part of the
// sprite that it shows.
template <class Paint> void SpriteRenderer::forEachPiece(Paint paint) const {
    const Sprite& s = *sprite;
    Vec2 own = s.size();
    if (drawMode == DrawMode::Simple) {
        paint(Rect{0, 0, own.x, own.y}, WHOLE);
    } else if (drawMode == DrawMode::Sliced) {
        Border b = s.border();
        float unit = s.pixelsPerUnit();
        // Turns border pixels into units, and shrinks both edges alike where they don't fit:
        // borders of 16 + 16 pixels in a width of 20 get the factor 0.625, so each is 10 pixels
        // wide. The 1e-3 keeps a sprite without borders from dividing by zero.
        float wide = std::min(1.0f, size.x * unit / std::max(b.left + b.right, 1e-3f)) / unit;
        float high = std::min(1.0f, size.y * unit / std::max(b.bottom + b.top, 1e-3f)) / unit;
        const float x[] = {0, b.left * wide, size.x - b.right * wide, size.x};
        const float y[] = {0, b.bottom * high, size.y - b.top * high, size.y};
        const float u[] = {0, b.left / s.rect().width, 1 - b.right / s.rect().width, 1};
        const float v[] = {0, b.bottom / s.rect().height, 1 - b.top / s.rect().height, 1};
        for (int i = 0; i < 3; ++i)
            for (int k = 0; k < 3; ++k)
                paint(Rect::between({x[i], y[k]}, {x[i + 1], y[k + 1]}),
                      Rect::between({u[i], v[k]}, {u[i + 1], v[k + 1]}));
    } else {
        constexpr float MOST = 200;  // tiles in a row
        // A tiny sprite on a large area gets larger tiles, which bounds the number of pieces.
        Vec2 tile{std::max(own.x, size.x / MOST), std::max(own.y, size.y / MOST)};
        for (float y = 0; y < size.y; y += tile.y)
            for (float x = 0; x < size.x; x += tile.x) {
                // The last tile is cut, not squeezed: a width of 2.5 with tiles of 1 ends in half
                // a tile that shows half the sprite.
                Vec2 rest{std::min(tile.x, size.x - x), std::min(tile.y, size.y - y)};
                paint(Rect{x, y, rest.x, rest.y}, Rect{0, 0, rest.x / tile.x, rest.y / tile.y});
            }
    }
}

// As a picture of its own, which lies straight.
void SpriteRenderer::paintTurned(const Brush& brush, const Color& color) const {
    int look = brush.look | (brush.mirrored ? Sprite::MIRRORED : 0);
    Picture picture = sprite->picture(brush.pixelHeight, look | Sprite::turned(brush.turn));
    // Units per pixel come from the straight picture, as the turned one may have another height.
    float unit = localBounds().height / float(sprite->picture(brush.pixelHeight).height);
    Vec2 middle = localBounds().center(), x = Vec2::fromAngle(float(brush.turn));
    // The picture is turned about its own middle but the figure about its pivot, so the middle
    // must travel: from (0, 0.5) to (-0.5, 0) at 90 degrees.
    middle = {middle.x * x.x - middle.y * x.y, middle.x * x.y + middle.y * x.x};
    Rect box = Rect::around(middle, Vec2{float(picture.width), float(picture.height)} * unit);
    brush.painter.picture(picture, Frame::of(brush.matrix, box), color, blend);
}

// The part of the sprite that lies `within` the whole, in parts of it.
void SpriteRenderer::paintBody(const Brush& brush, const Color& color, const Rect& within) const {
    // A turned picture is drawn whole; `within`, the draw mode and flipY have no say there, so a
    // turn may be set only where they don't matter.
    if (brush.turn) return paintTurned(brush, color);
    Picture picture =
        sprite->picture(brush.pixelHeight, brush.look | (brush.mirrored ? Sprite::MIRRORED : 0));
    Rect all = localBounds();
    Rect shown{within.x * all.width, within.y * all.height, within.width * all.width,
               within.height * all.height};
    bool joined = drawMode != DrawMode::Simple;
    forEachPiece([&](Rect box, Rect part) {
        if (brush.mirrored) {  // and so is the picture
            box.x = all.width - box.x - box.width;
            part.x = 1 - part.x - part.width;
        }
        // The picture itself is not flipped upside down; only the box moves here, and the frame is
        // reversed below.
        if (flipY) box.y = all.height - box.y - box.height;
        Rect cut =
            Rect::between({std::max(box.x, shown.x), std::max(box.y, shown.y)},
                          {std::min(box.max().x, shown.max().x), std::min(box.max().y, shown.max().y)});
        // Also drops the empty pieces of a sprite without borders, before the divisions by the
        // box's width and height.
        if (cut.width <= 0 || cut.height <= 0) return;
        float below = flipY ? box.max().y - cut.max().y : cut.y - box.y;
        part = {part.x + part.width * (cut.x - box.x) / box.width, part.y + part.height * below / box.height,
                part.width * cut.width / box.width, part.height * cut.height / box.height};
        Frame frame = Frame::of(brush.matrix, {all.x + cut.x, all.y + cut.y, cut.width, cut.height});
        // Starts at the upper corner and runs downwards, which turns the picture upside down.
        if (flipY) frame.corner += frame.up, frame.up = -frame.up;
        brush.painter.picture(picture, frame, color, blend, part, joined);
    });
}

void SpriteRenderer::paint(Painter& painter) {
    if (!sprite) return;
    const Matrix& matrix = transform().matrix();
    // Taken from the sprite's own height, also when it is sliced or tiled, and before an effect
    // changes the matrix, so that a growing walker keeps asking for the same height.
    float height = sprite->size().y * painter.pixelsPerUnit() * matrix.direction({0, 1}).length();
    Brush brush{painter, matrix, height, color * colorValue(TINT, {}), flipX};

    auto material = sharedMaterial();
    switch (material ? material->effect : Effect::Plain) {
        case Effect::Plain:
            paintBody(brush, brush.color, WHOLE);
            break;
        case Effect::Bar:
            paintBar(brush);
            break;
        case Effect::Area:
            paintArea(brush);
            break;
        case Effect::Walker:
            paintWalker(brush);
            break;
    }
    // paintWalker changes this very brush, so the flash takes on its pose and fading; paintArea
    // works on a copy, so there the flash covers the whole area.
    if (float flash = number(FLASH_OPACITY, 0); flash > 0) {
        brush.look = Sprite::SILHOUETTE;
        paintBody(brush, {1, 1, 1, brush.color.a * std::min(flash, 1.0f)}, WHOLE);
    }
}

void SpriteRenderer::paintBar(const Brush& brush) const {
    paintBody(brush, brush.color * colorValue(FRAME_COLOR, {0.3f, 0.3f, 0.3f}), WHOLE);
    float filled = std::clamp(number(FILL_AMOUNT, 1), 0.0f, 1.0f);
    // `within` is measured after mirroring, so the bar fills from the left also with flipX.
    paintBody(brush, brush.color * colorValue(BAR_COLOR, {}), {0, 0, filled, 1});
}

void SpriteRenderer::paintArea(Brush brush) const {
    constexpr float FAINT = 0.4f;
    paintBody(brush, brush.color.withAlpha(brush.color.a * FAINT), WHOLE);
    Rect box = localBounds();
    float filled = std::clamp(number(FILL_AMOUNT, 1), 0.0f, 1.0f);
    // Fills from the lower edge upwards unless the length equals the width exactly; then it grows
    // from the middle. Without a FILL_LENGTH the height stands in, so a square box grows from the
    // middle too.
    if (number(FILL_LENGTH, box.height) != box.width) return paintBody(brush, brush.color, {0, 0, 1, filled});
    // The shift keeps the middle in place: at 0.4 filled, a middle at 0.5 is moved by 0.3, and 0.3
    // + 0.4 * 0.5 is 0.5 again.
    brush.matrix = brush.matrix * Matrix::of(box.center() * (1 - filled), {}, {filled, filled, 1});
    paintBody(brush, brush.color, WHOLE);
}

void SpriteRenderer::paintWalker(Brush& brush) const {
    // Where nobody told when it began, each sways to a beat of its own.
    double began = number(START_TIME, -0.37f * float(instanceId() % 64));
    Stance stance = walkerStance(float(Time::time() - began), number(STATE, 0) != 0);
    constexpr float STEP = 2;  // degrees
    if (drawMode == DrawMode::Simple && !flipY)
        brush.turn = int(STEP * std::round(std::exchange(stance.turn, 0) / STEP));
    brush.matrix = brush.matrix * Matrix::of({0, stance.lift * localBounds().height}, {0, 0, stance.turn},
                                             {stance.stretch, 1});
    // Two flips cancel each other.
    brush.mirrored = flipX != (number(FLIP_X, 0) != 0);
    brush.color.a *= stance.alpha;
    paintBody(brush, brush.color, WHOLE);
}

}
