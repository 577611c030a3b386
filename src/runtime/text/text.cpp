#include "runtime/text/text.h"

#include <algorithm>

#include "runtime/draw/art/steps.h"

namespace runtime {

void Text::fields(FieldList& f) {
    f("text", text);
    style.fields(f);
    f("color", color)("outline", outline)("outlineWidth", outlineWidth);
    f("firstVisibleCharacter", firstVisibleCharacter)("maxVisibleCharacters", maxVisibleCharacters);
}

const TextLayout& Text::layout(Vec2 box) const {
    if (_laidChanges == Font::changes() && _laidText == text && _laidBox == box && _laidStyle == style)
        return _layout;
    _layout.set(text, style, box);
    _laidText = text;
    _laidStyle = style;
    _laidBox = box;
    _laidChanges = Font::changes();
    return _layout;
}

// Small letters are drawn for each size that they ever have. Of larger ones that grow, a few do for all.
constexpr float SMALL = 48;
constexpr int LARGEST = 512;    // beyond that they are stretched
constexpr int WIDEST_RIM = 64;  // quarters of a pixel

// How the text is painted this time.
struct Text::Brush {
    Painter& painter;
    Matrix matrix;  // from the layout
    float scale;    // pixels for one of its units
    bool isStill;   // as large as the last time
    Color outline;
    float outlineWidth;
};

void Text::paint(Painter& painter, const Matrix& toWorld, const Rect& box, const Material* material) const {
    static const int OUTLINE_COLOR = propertyId("_OutlineColor"), OUTLINE_WIDTH = propertyId("_OutlineWidth");
    layout(box.size());
    Brush brush{painter, toWorld * Matrix::of(box.min(), {}, {1, 1, 1}), 0, false, outline, outlineWidth};
    brush.scale = toWorld.direction({0, 1}).length() * painter.pixelsPerUnit();
    if (material) {
        if (auto* color = material->values.find(OUTLINE_COLOR)) brush.outline = color->value;
        brush.outlineWidth = material->values.number(OUTLINE_WIDTH, outlineWidth);
    }
    float pixels = brush.scale * style.size;
    if (!(pixels >= 1)) return;
    brush.isStill = _shownPixels == pixels || Sprite::patience == 0;
    _shownPixels = pixels;
    // First all outlines, so that none covers the letter beside it.
    if (brush.outline.a > 0 && brush.outlineWidth > 0) paintCharacters(brush, true);
    paintCharacters(brush, false);
}

void Text::paintCharacters(const Brush& brush, bool asOutline) const {
    for (auto& item : _layout.items()) {
        int shown = item.character - firstVisibleCharacter;
        if (shown < 0 || shown >= maxVisibleCharacters) continue;
        Color ink = item.colored ? item.color.withAlpha(item.color.a * color.a) : color;
        if (item.sprite || item.glyph->isPicture) {
            if (asOutline) continue;
            ink = {1, 1, 1, ink.a};
        }
        if (item.sprite) {
            Vec2 size = item.sprite->size() * (item.size / item.sprite->size().y);
            Rect place{item.at.x, item.at.y, size.x, size.y};
            brush.painter.sprite(*item.sprite, Frame::of(brush.matrix, place), ink);
            continue;
        }
        float wanted = std::min(item.size * brush.scale, float(LARGEST));
        bool isExact = brush.isStill || (wanted < SMALL && !item.glyph->isPicture);
        int pixels = std::clamp(isExact ? int(std::lround(wanted)) : stepAbove(wanted), 1, LARGEST);
        float unit = item.size / float(pixels);  // of the text, for a pixel of the picture
        int rim = asOutline ? std::clamp(int(std::lround(4 * brush.outlineWidth / unit)), 1, WIDEST_RIM) : 0;
        GlyphPicture drawn = item.glyph->picture(pixels, rim);
        Vec2 corner = item.at + drawn.corner * unit;
        Rect place{corner.x, corner.y, float(drawn.picture.width) * unit, float(drawn.picture.height) * unit};
        brush.painter.picture(drawn.picture, Frame::of(brush.matrix, place),
                              asOutline ? brush.outline.withAlpha(brush.outline.a * ink.a) : ink);
    }
}

}
