#pragma once
// Shows a sprite at the place of its object.
#include "runtime/assets/reference.h"
#include "runtime/draw/painter.h"
#include "runtime/draw/renderer.h"

namespace runtime {

NAMED_ENUM(DrawMode, int,
           Simple,  // as large as the sprite
           Sliced,  // as large as `size`; the sprite's border keeps its width
           Tiled,   // as large as `size`; the sprite repeats from the lower left
);

class SpriteRenderer : public Renderer {
public:
    void fields(FieldList& f);

    Asset<Sprite> sprite;
    Color color;
    bool flipX = false, flipY = false;  // about the pivot
    DrawMode drawMode = DrawMode::Simple;
    Vec2 size{1, 1};  // in units, for Sliced and Tiled
    Blend blend = Blend::Normal;

    Rect localBounds() const;  // in the object's own space
    Rect bounds() const override;
    void paint(Painter& painter) override;

private:
    struct Brush;
    void paintBar(const Brush& brush) const;
    void paintArea(Brush brush) const;
    void paintWalker(Brush& brush) const;
    void paintTurned(const Brush& brush, const Color& color) const;
    void paintBody(const Brush& brush, const Color& color, const Rect& within) const;
    template <class Paint> void forEachPiece(Paint paint) const;
};

}
