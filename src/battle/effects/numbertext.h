#pragma once
// A number in the world, centred on its object. Hundreds are cheap: each sign is one sprite with its outline,
// and comes in a few sizes only, so that it is copied and never stretched.
#include <array>

#include "runtime/draw/renderer.h"
#include "runtime/draw/sprite.h"
#include "runtime/names.h"

namespace Tavik {

class NumberText : public Renderer {
public:
    void fields(FieldList& f);
    Asset<SpriteAtlas> signs;  // sprites that are named "0" to "9", "." and so on
    float size = 1;            // 1 shows them as large as they are
    Color color;

    const std::string& text() const { return _text; }
    void setText(std::string_view text);        // signs without a sprite are left out
    float height() const { return _extent.y; }  // at a size of 1

    Rect bounds() const override;
    void paint(runtime::Painter& painter) override;

private:
    float shownScale() const;
    std::string _text;
    std::array<const Sprite*, 12> _sprites = {};
    std::size_t _count = 0;
    Vec2 _extent;  // at the sprites' own size
};

}
