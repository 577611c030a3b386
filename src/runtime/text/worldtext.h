#pragma once
// A text in the world, at the place of its object. Its lengths are pixels of a screen 720 wide, as those of
// sprites are: 100 make one unit.
#include "runtime/draw/renderer.h"
#include "runtime/text/text.h"

namespace runtime {

class WorldText : public Renderer {
public:
    void fields(FieldList& f);

    const std::string& text() const { return look.text; }
    virtual void setText(std::string text) { look.text = std::move(text); }
    Color color() const { return look.color; }
    void setColor(const Color& color) { look.color = color; }

    Text look;
    Vec2 box;  // around the object; without one the text stands at it, as its alignment says

    const TextLayout& layout() const { return look.layout(box); }
    Rect bounds() const override;
    void paint(Painter& painter) override;
};

}
