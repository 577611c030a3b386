#pragma once
// Values that change over time, as files write them:
//
//   "size": [[0, 1], [0.3, 1.5], [1, 0]]          keys of time and value; each is approached gently
//   "tint": [[0, "#ffffff"], [1, "#ff000000"]]
#include <algorithm>
#include <vector>

#include "runtime/vector.h"

namespace runtime {

// The tangents are the slopes, in value per second, with which the curve reaches the key and leaves it.
struct CurveKey {
    static constexpr bool AS_LIST = true;
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    void fields(FieldList& f) { f("time", time)("value", value)("in", inTangent)("out", outTangent); }
};

// Keys in the order of time. Before the first and after the last one the value stands still; without any it
// is 0. Two keys of the same time are a jump.
struct Curve : std::vector<CurveKey> {
    using std::vector<CurveKey>::vector;

    float evaluate(float time) const {
        if (empty()) return 0;
        auto to =
            std::upper_bound(begin(), end(), time, [](float t, const CurveKey& key) { return t < key.time; });
        if (to == begin()) return front().value;
        if (to == end()) return back().value;
        const CurveKey &a = to[-1], &b = *to;
        float length = b.time - a.time;
        if (!(length > 0)) return b.value;
        // The cubic that has both values and both slopes.
        float t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
        return a.value * (2 * t3 - 3 * t2 + 1) + a.outTangent * length * (t3 - 2 * t2 + t) +
               b.value * (3 * t2 - 2 * t3) + b.inTangent * length * (t3 - t2);
    }
    float lastTime() const { return empty() ? 0 : back().time; }

    static Curve constant(float value) { return {{0, value}, {1, value}}; }
    static Curve easeInOut() { return {{0, 0}, {1, 1}}; }
    static Curve linear() { return {{0, 0, 1, 1}, {1, 1, 1, 1}}; }
};

struct GradientKey {
    static constexpr bool AS_LIST = true;
    float time = 0;
    Color color;
    void fields(FieldList& f) { f("time", time)("color", color); }
};

// Colours from 0 to 1, mixed between the keys; white without any.
struct Gradient : std::vector<GradientKey> {
    using std::vector<GradientKey>::vector;

    Color evaluate(float time) const {
        if (empty()) return {};
        auto to = std::upper_bound(begin(), end(), time,
                                   [](float t, const GradientKey& key) { return t < key.time; });
        if (to == begin()) return front().color;
        if (to == end()) return back().color;
        float length = to->time - to[-1].time;
        return length > 0 ? lerp(to[-1].color, to->color, (time - to[-1].time) / length) : to->color;
    }
};

}
