/*
 * Collects lines and labels with the time at which they end, and paints them over the world. Boxes
 * and circles are broken into lines, so the list holds just two kinds of mark. Drawing::frame
 * drops the outdated marks first, and each camera without a target then paints those that remain.
 */
#include "runtime/draw/debugdraw.h"

#include "basics/orderedmap.h"
#include "runtime/draw/art/glyphs.h"
#include "runtime/draw/painter.h"
#include "runtime/time/time.h"

namespace runtime {

namespace {

struct Mark {
    Vec2 from, to;
    std::string text;  // none: a line
    Color color;
    double until;
};
std::vector<Mark>& marks() {
    static auto& all = *new std::vector<Mark>;
    return all;
}

Picture wordPicture(const std::string& text) {
    static auto& all = *new OrderedMap<std::string, Picture>;
    constexpr int MOST = 500;  // labels often hold numbers that change
    // Emptied before the new text is added, so the map never holds more than 501 pictures.
    if (all.size() > MOST) all.clear();
    Picture& picture = all.obtain(text);
    if (!picture.isCurrent()) picture = Sheets::place(glyphPixels(text, 16));
    return picture;
}

}

void DebugDraw::line(Vec2 from, Vec2 to, const Color& color, float seconds) {
    marks().push_back({from, to, {}, color, Time::unscaledTime() + seconds});
}

void DebugDraw::box(const Rect& box, const Color& color, float seconds) {
    Vec2 corners[] = {box.min(), {box.max().x, box.y}, box.max(), {box.x, box.max().y}};
    for (int i = 0; i < 4; ++i) line(corners[i], corners[(i + 1) % 4], color, seconds);
}

void DebugDraw::circle(Vec2 center, float radius, const Color& color, float seconds) {
    constexpr int PARTS = 24;
    // 24 parts of 15 degrees each; point 24 lies at 360 degrees and closes the ring.
    auto point = [&](int i) { return center + Vec2::fromAngle(360.0f / PARTS * float(i)) * radius; };
    for (int i = 0; i < PARTS; ++i) line(point(i), point(i + 1), color, seconds);
}

void DebugDraw::label(Vec2 at, std::string text, const Color& color, float seconds) {
    // An empty text would make paint() take the mark for a line.
    if (!text.empty()) marks().push_back({at, at, std::move(text), color, Time::unscaledTime() + seconds});
}

void DebugDraw::paint(Painter& painter) {
    // Sizes are turned from pixels into units, so marks look equally large at any zoom: at 100
    // pixels per unit a line is 0.02 units thick.
    float pixel = 1 / painter.pixelsPerUnit();
    for (auto& mark : marks()) {
        if (mark.text.empty()) {
            painter.line(mark.from, mark.to, 2 * pixel, mark.color);
        } else {
            Picture words = wordPicture(mark.text);
            painter.picture(words,
                            {mark.from, {float(words.width) * pixel, 0}, {0, float(words.height) * pixel}},
                            mark.color);
        }
    }
}

void DebugDraw::drop() {
    // With 0 seconds a mark ends at the very time it was made; the strict comparison keeps it
    // until the clock has moved on.
    std::erase_if(marks(), [](auto& mark) { return mark.until < Time::unscaledTime(); });
}

}
