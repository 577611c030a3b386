/*
 * Remembers where the object has been as a list of places with their times, and draws a ribbon
 * through them whose width and colour follow each place's age. onLateFrame() forgets old places,
 * then adds a new last one or moves it; bounds() and paint() only read the list.
 */
#include "runtime/effects/trail.h"

#include <algorithm>

#include "runtime/draw/art/sheets.h"
#include "runtime/time/time.h"
#include "runtime/transform.h"

namespace runtime {

void Trail::fields(FieldList& f) {
    Renderer::fields(f);
    f("time", time)("usesUnscaledTime", usesUnscaledTime)("minDistance", minDistance)("emits", emits);
    f("width", width)("color", color)("blend", blend);
}

double Trail::now() const { return usesUnscaledTime ? Time::unscaledTime() : Time::time(); }

void Trail::onActivated() {
    Renderer::onActivated();
    // Places left from an earlier activation would otherwise be joined to the new one by a
    // straight band.
    clear();
    // There is at most one place for each frame: with room for them, no flight is the first to need more.
    constexpr float FRAMES_A_SECOND = 120, LONGEST = 2;
    _places.reserve(std::size_t(std::clamp(time, 0.0f, LONGEST) * FRAMES_A_SECOND) + 2);
}

void Trail::onLateFrame() {
    auto isOld = [&](const Place& place) { return now() - place.time > time; };
    // New places go to the back, so the old ones lie together at the front. This comes before the
    // look at `emits`, so that a trail that no longer emits still dies away.
    _places.erase(_places.begin(), std::find_if_not(_places.begin(), _places.end(), isOld));
    if (!emits) return;
    Place here{transform().at(), now()};
    // With minDistance 0.05 and places at 0 and 0.04, an object at 0.045 moves the last place
    // there; one at 0.06 adds a third.
    std::size_t count = _places.size();
    // The last place follows the object until it is far enough from the one before.
    if (count > 1 && distance(_places[count - 2].at, here.at) < minDistance)
        _places.back() = here;
    else
        _places.push_back(here);
}

Rect Trail::bounds() const {
    if (_places.empty()) return {};
    float reach = 0;
    for (auto& key : width) reach = std::max(reach, key.value);
    Vec2 min{INFINITY, INFINITY}, max = -min;
    for (auto& place : _places) {
        min = {std::min(min.x, place.at.x - reach), std::min(min.y, place.at.y - reach)};
        max = {std::max(max.x, place.at.x + reach), std::max(max.y, place.at.y + reach)};
    }
    return Rect::between(min, max);
}

// White, with edges that fade out.
static const Picture& softBand() {
    static auto& picture = *new Picture;
    if (picture.texture && picture.isCurrent()) return picture;
    constexpr std::uint32_t ALPHAS[] = {0, 100, 220, 255, 255, 220, 100, 0};
    Pixels pixels(4, std::size(ALPHAS));
    for (int y = 0; y < pixels.height; ++y)
        std::fill_n(&pixels.at(0, y), pixels.width, ALPHAS[y] << 24 | 0xFFFFFF);
    return picture = Sheets::place(pixels);
}

void Trail::paint(Painter& painter) {
    if (_places.size() < 2) return;
    static auto& vertices = *new std::vector<Vertex>;
    static auto& indices = *new std::vector<int>;
    vertices.clear();
    indices.clear();
    const Picture& band = softBand();
    Rect uv = band.uv();
    // The columns of the band are all alike, so both edges take the middle one, away from the
    // picture's sides.
    float middle = uv.x + uv.width / 2;
    for (std::size_t i = 0; i < _places.size(); ++i) {
        const Vec2 &before = _places[i ? i - 1 : 0].at,
                   &after = _places[std::min(i + 1, _places.size() - 1)].at;
        Vec2 along = (after - before).normalized();
        float age = std::clamp(float((now() - _places[i].time) / std::max(time, 1e-3f)), 0.0f, 1.0f);
        // A quarter turn from the way, half the width to each side: a width of 0.2 along {1, 0}
        // gives {0, 0.1}.
        Vec2 across = Vec2{-along.y, along.x} * (width.evaluate(age) / 2);
        Color shade = color.evaluate(age);
        vertices.push_back({_places[i].at + across, {middle, uv.y}, shade});
        vertices.push_back({_places[i].at - across, {middle, uv.y + uv.height}, shade});
        int left = int(i) * 2;
        // Two triangles between this pair of corners and the one before: for i = 1 they are 0, 2,
        // 3 and 0, 3, 1.
        if (i) indices.insert(indices.end(), {left - 2, left, left + 1, left - 2, left + 1, left - 1});
    }
    painter.triangles(*band.texture, vertices, indices, blend);
}

}
