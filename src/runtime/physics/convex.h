#pragma once
// Rounded convex shapes: a circle is one point with a radius, a box four points with none. One sweep answers
// every question of physics queries exactly: moving A against B is a ray against the difference of the two.
#include <optional>
#include <vector>

#include "runtime/vector.h"

namespace runtime {

struct Convex {
    static constexpr int MOST = 8;
    Vec2 points[MOST];  // anticlockwise
    int count = 0;
    float radius = 0;

    Rect bounds() const;
};

struct SweepHit {
    float fraction = 0;  // of the motion; 0 when they overlap from the start
    Vec2 normal;         // of B, towards A; the reverse of the motion when they overlap
};

// The first moment at which A, moving by `motion`, touches B. Without motion: whether they overlap.
std::optional<SweepHit> sweep(const Convex& a, Vec2 motion, const Convex& b);

// Cuts a simple polygon, of either winding, into convex pieces.
std::vector<Convex> cutConvex(std::vector<Vec2> outline);

}
