#pragma once
// A text with all that decides how it looks, and the way it is painted: what a text in the world and one on
// a canvas have in common.
#include "runtime/draw/material.h"
#include "runtime/draw/painter.h"
#include "runtime/text/layout.h"

namespace runtime {

class Text {
public:
    static constexpr int ALL = 99999;

    std::string text;
    TextStyle style;
    Color color;
    Color outline{0, 0, 0, 0};
    float outlineWidth = 3;
    // Of the characters, tags left out, those that are painted.
    int firstVisibleCharacter = 0, maxVisibleCharacters = ALL;
    void fields(FieldList& f);

    // As it stands in a box of that size; set anew only when something has changed.
    const TextLayout& layout(Vec2 box) const;

    // `toWorld` leads from the box's space to what the painter shows. Where the material has an
    // "_OutlineColor" or "_OutlineWidth", these are taken in place of the text's own.
    void paint(Painter& painter, const Matrix& toWorld, const Rect& box,
               const Material* material = nullptr) const;

private:
    struct Brush;
    void paintCharacters(const Brush& brush, bool asOutline) const;

    mutable TextLayout _layout;
    mutable std::string _laidText;  // for which the layout stands
    mutable TextStyle _laidStyle;
    mutable Vec2 _laidBox;
    mutable int _laidChanges = -1;   // of fonts; -1: not set yet
    mutable float _shownPixels = 0;  // the letters' size when it was last painted
};

}
