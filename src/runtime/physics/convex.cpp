/*
 * Finds when a convex piece moving in a straight line first touches another, and cuts outlines
 * into convex pieces. sweep subtracts the points of `a` from those of `b`, so that the question
 * becomes when the origin, moving along `motion`, reaches their hull widened by both radii. Two
 * circles skip the hull and go straight to sweepPoint, which also serves the hull's corners.
 * Polygons run counterclockwise throughout, and the signs of the cross products rest on that.
 */
#include "runtime/physics/convex.h"

#include <algorithm>
#include <array>

namespace runtime {

static float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

Rect Convex::bounds() const {
    // Needs at least one point; the radius widens the box on all sides.
    Vec2 low = points[0], high = points[0];
    for (int i = 1; i < count; ++i) {
        low = {std::min(low.x, points[i].x), std::min(low.y, points[i].y)};
        high = {std::max(high.x, points[i].x), std::max(high.y, points[i].y)};
    }
    return Rect::between(low - Vec2{radius, radius}, high + Vec2{radius, radius});
}

namespace {

// All differences of two shapes' points, reduced to their hull.
struct Hull {
    // One more than there are differences, as the first point is added a second time before it is
    // dropped.
    std::array<Vec2, Convex::MOST * Convex::MOST + 1> points;
    int count = 0;

    Hull(const Convex& b, const Convex& a) {
        if (a.count == 1 || b.count == 1) {  // already a hull, only mirrored where a is the larger one
            for (int i = 0; i < b.count * a.count; ++i)
                points[count++] = b.points[i / a.count] - a.points[i % a.count];
            return;
        }
        std::array<Vec2, Convex::MOST * Convex::MOST> all;
        int n = 0;
        for (int i = 0; i < b.count; ++i)
            for (int k = 0; k < a.count; ++k) all[n++] = b.points[i] - a.points[k];
        std::sort(all.begin(), all.begin() + n,
                  [](Vec2 p, Vec2 q) { return p.x != q.x ? p.x < q.x : p.y < q.y; });
        auto add = [&](Vec2 p, int keep) {
            // Drops the last point unless the path turns left there, which also removes duplicates
            // and points on a straight side. `keep` protects the first point, and later the
            // finished lower side. Two equal unit squares give 16 differences, of which the 4
            // corners of a square of side 2 remain.
            while (count > keep && cross(points[count - 1] - points[count - 2], p - points[count - 1]) <= 0)
                --count;
            points[count++] = p;
        };
        for (int i = 0; i < n; ++i) add(all[i], 1);                          // the lower side
        for (int i = n - 2, lower = count; i >= 0; --i) add(all[i], lower);  // and back along the upper one
        if (count > 1) --count;                                              // the first point again
    }
};

// Squared distance from the origin to the hull; 0 inside.
float distanceSquared(const Hull& h) {
    if (h.count == 1) return h.points[0].lengthSquared();
    // A point or a line has no inside. Otherwise the origin is inside if it lies to the right of
    // no side.
    bool inside = h.count > 2;
    float best = INFINITY;
    for (int i = 0; i < h.count; ++i) {
        Vec2 p = h.points[i], edge = h.points[(i + 1) % h.count] - p;
        if (cross(edge, -p) < 0) inside = false;
        // `t` is the place on the side nearest to the origin, held between its ends; a side
        // without length counts as its first point.
        float length = edge.lengthSquared(),
              t = length > 0 ? std::clamp(dot(-p, edge) / length, 0.0f, 1.0f) : 0;
        best = std::min(best, (p + edge * t).lengthSquared());
    }
    return inside ? 0 : best;
}

}

// Two circles, by far the most frequent pair.
static std::optional<SweepHit> sweepPoint(Vec2 p, float radius, Vec2 motion) {
    // Solves |motion * fraction - p| = radius for the earlier root. With p = (3, 0), radius 1 and
    // motion (4, 0), gap is 8, along 12 and reach 16, so fraction is (12 - 4) / 16 = 0.5 and the
    // normal (-1, 0).
    float gap = p.lengthSquared() - radius * radius, length = motion.lengthSquared();
    if (gap <= 0) return SweepHit{0, -motion.normalized()};
    float along = dot(p, motion), reach = along * along - length * gap;
    // Also catches a motion of zero, which would divide by zero below.
    if (along <= 0 || reach < 0) return std::nullopt;
    float fraction = (along - std::sqrt(reach)) / length;
    if (fraction > 1) return std::nullopt;
    return SweepHit{fraction, (motion * fraction - p).normalized()};
}

std::optional<SweepHit> sweep(const Convex& a, Vec2 motion, const Convex& b) {
    float radius = a.radius + b.radius;
    if (a.count == 1 && b.count == 1) return sweepPoint(b.points[0] - a.points[0], radius, motion);
    Hull hull(b, a);
    float length = motion.length();
    if (distanceSquared(hull) <= radius * radius) return SweepHit{0, length > 0 ? -motion / length : Vec2{}};
    if (length == 0) return std::nullopt;

    std::optional<SweepHit> first;
    auto offer = [&](float fraction, Vec2 normal) {
        if (fraction >= 0 && fraction <= 1 && (!first || fraction < first->fraction))
            first = {fraction, normal};
    };
    for (int i = 0; i < hull.count; ++i) {
        // The round corner ...
        Vec2 p = hull.points[i];
        if (auto corner = sweepPoint(p, radius, motion)) offer(corner->fraction, corner->normal);
        // ... and the side after it, moved out by the radius.
        if (hull.count < 2) break;
        // To the right of a counterclockwise side is outside. A hull of two points runs there and
        // back, so both of its faces are tried.
        Vec2 edge = hull.points[(i + 1) % hull.count] - p, out = Vec2{edge.y, -edge.x}.normalized();
        float speed = dot(motion, out);
        if (speed >= 0) continue;
        // For a side at x = 2.5 facing left, radius 0.5 and motion (4, 0), this is -2 / -4 = 0.5.
        float fraction = dot(p + out * radius, out) / speed;
        float place = dot(motion * fraction - p, edge);
        // A touch beyond the ends of the side is left to the round corners.
        if (place >= 0 && place <= edge.lengthSquared()) offer(fraction, out);
    }
    return first;
}

std::vector<Convex> cutConvex(std::vector<Vec2> outline) {
    float area = 0;
    for (std::size_t i = 0; i < outline.size(); ++i)
        area += cross(outline[i], outline[(i + 1) % outline.size()]);
    // A negative sum means clockwise; the tests for corners below expect the other winding.
    if (area < 0) std::reverse(outline.begin(), outline.end());

    auto corner = [&](std::size_t i, int step) {
        // The size is added first so that the step back from corner 0 arrives at the last one.
        return outline[(i + outline.size() + step) % outline.size()];
    };
    auto turn = [&](std::size_t i) {
        return cross(corner(i, 0) - corner(i, -1), corner(i, 1) - corner(i, 0));
    };
    auto piece = [](std::initializer_list<Vec2> points) {
        Convex c;
        for (Vec2 p : points) c.points[c.count++] = p;
        return c;
    };

    bool convex = outline.size() <= Convex::MOST;
    // Corners on a straight line pass as convex.
    for (std::size_t i = 0; i < outline.size(); ++i) convex = convex && turn(i) >= 0;
    std::vector<Convex> pieces;
    if (convex && outline.size() >= 3) {
        pieces.emplace_back();
        for (Vec2 p : outline) pieces[0].points[pieces[0].count++] = p;
        return pieces;
    }
    // Cut off ears: corners that bend outwards and hold no other corner.
    while (outline.size() > 3) {
        // Stays 0 where no ear is found, so each round still removes one corner and the loop ends.
        // An L of 6 corners comes out as 4 triangles.
        std::size_t ear = 0;
        for (std::size_t i = 0; i < outline.size(); ++i) {
            Vec2 a = corner(i, -1), b = corner(i, 0), c = corner(i, 1);
            bool free = turn(i) > 0 && std::none_of(outline.begin(), outline.end(), [&](Vec2 p) {
                            // Corners at the same place as the ear's own don't block it, but one
                            // on its border does.
                            return p != a && p != b && p != c && cross(b - a, p - a) >= 0 &&
                                   cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0;
                        });
            if (free) {
                ear = i;
                break;
            }
        }
        // A corner that is straight or bends inwards is removed without leaving a piece.
        if (turn(ear) > 0) pieces.push_back(piece({corner(ear, -1), corner(ear, 0), corner(ear, 1)}));
        outline.erase(outline.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    if (outline.size() == 3 && turn(1) > 0) pieces.push_back(piece({outline[0], outline[1], outline[2]}));
    return pieces;
}

}
