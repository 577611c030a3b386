#pragma once
// Lines and words over the world, for whoever looks for a mistake. They show for the present frame, or for as
// many seconds as asked, on every camera that draws to the screen.
#include <string>

#include "runtime/vector.h"

namespace runtime {

class Painter;

class DebugDraw {
public:
    static void line(Vec2 from, Vec2 to, const Color& color = {}, float seconds = 0);
    static void box(const Rect& box, const Color& color = {}, float seconds = 0);
    static void circle(Vec2 center, float radius, const Color& color = {}, float seconds = 0);
    static void label(Vec2 at, std::string text, const Color& color = {}, float seconds = 0);

private:
    friend class Drawing;
    static void paint(Painter& painter);
    static void drop();  // what has been there long enough
};

}
