/*
 * Draws a text as a row of sprites. setText finds the sprites and measures the row once, and
 * bounds and paint then use the result at a rounded scale.
 */
#include "battle/effects/numbertext.h"

#include "runtime/draw/painter.h"
#include "runtime/transform.h"

namespace Tavik {

static constexpr float OVERLAP = 0.045f;  // neighbours share their outline

void NumberText::fields(FieldList& f) {
    Renderer::fields(f);
    f("signs", signs)("size", size)("color", color);
}

void NumberText::setText(std::string_view text) {
    _text = text;
    _count = 0;
    // Each sprite takes off one overlap, though a row has one fewer than sprites, so one is put in
    // beforehand. Three sprites 0.5 wide give 0.045 + 3 * 0.455 = 1.41.
    _extent = {OVERLAP, 0};
    // In UTF-8 the bytes after the first of a sign have the form 10xxxxxx, so a sign of several
    // bytes is looked up whole.
    auto continues = [](char byte) { return (byte & 0xC0) == 0x80; };
    for (std::size_t from = 0, to = 0; from < text.size() && _count < _sprites.size(); from = to) {
        for (++to; to < text.size() && continues(text[to]);) ++to;
        auto sprite = signs->getSprite(text.substr(from, to - from));
        if (!sprite) continue;
        _sprites[_count++] = sprite.get();
        _extent = {_extent.x + sprite->size().x - OVERLAP, std::max(_extent.y, sprite->size().y)};
    }
}

float NumberText::shownScale() const {
    constexpr float STEP = 0.2f;
    // A scale of 1.27 becomes 1.2, and one below 0.1 becomes 0, which paint skips.
    return std::round(size * transform().matrix().m[1][1] / STEP) * STEP;
}

Rect NumberText::bounds() const { return Rect::around(transform().at(), _extent * shownScale()); }

void NumberText::paint(runtime::Painter& painter) {
    float scale = shownScale();
    if (scale <= 0) return;
    Vec2 at = bounds().min();
    for (auto* sprite : std::span(_sprites).first(_count)) {
        Vec2 box = sprite->size() * scale;
        painter.sprite(*sprite, {at, {box.x, 0}, {0, box.y}}, color);
        at.x += box.x - OVERLAP * scale;
    }
}

}
