#pragma once
// Angles, directions and fractions as the battle reckons with them.
#include <algorithm>
#include <cmath>
#include <span>

#include "runtime/names.h"
#include "runtime/vector.h"

namespace Tavik {

namespace AngleExtension {

// One turn more or less, where the angle lies outside of 0 to 360 degrees.
inline float clamp0360(float v) { return v < 0 ? v + 360 : v > 360 ? v - 360 : v; }

// How far to turn anticlockwise from one direction to the other; 0 when one of them has no length.
inline float angle0360(Vec2 to, Vec2 from) {
    float lengths = std::sqrt(to.lengthSquared() * from.lengthSquared());
    if (lengths < 1e-15f) return 0;
    float angle = runtime::toDegrees(std::acos(std::clamp(dot(to, from) / lengths, -1.0f, 1.0f)));
    return clamp0360(to.y * from.x >= to.x * from.y ? angle : -angle);
}

}

namespace VoMath {

inline bool isNearlyZero(float v) { return std::abs(v) < 0.00001f; }
inline float safeDivide(float a, float b) { return isNearlyZero(b) ? 0 : a / b; }
inline float frac(float v) { return v - std::trunc(v); }  // of a negative number negative, too

}

namespace Vector3Extension {
inline Vec2 xy(Vec3 v) { return v.xy(); }
}

namespace Vector2Extension {
inline Vec3 xy0(Vec2 v) { return {v, 0}; }
inline Vec2 directionTo(Vec2 origin, Vec2 target) { return target - origin; }  // as long as the way

inline Vec2 xyInt(Vec2 v) { return {std::trunc(v.x), std::trunc(v.y)}; }
inline Vec2 safeDivide(Vec2 v, float divisor) {
    constexpr float LEAST = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(divisor) < LEAST ? Vec2() : v / divisor;
}
// Anticlockwise.
inline Vec2 rotate(Vec2 v, float degrees) {
    float a = runtime::toRadians(degrees), c = std::cos(a), s = std::sin(a);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

}

// A turn in space; of length 1.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
};

namespace EngineMatrix4x4Extension {

inline void setYPosition(Matrix& mat, float y) { mat.m[1][3] = y; }
inline void multiply(Matrix& lhs, const Matrix& rhs) { lhs = lhs * rhs; }

// Replaces turn and scale; the position stays.
inline void setRotationScaleOne(Matrix& m, const Quaternion& q) {
    auto [x, y, z, w] = q;
    const float turn[3][3] = {{1 - 2 * (y * y + z * z), 2 * (x * y - w * z), 2 * (x * z + w * y)},
                              {2 * (x * y + w * z), 1 - 2 * (x * x + z * z), 2 * (y * z - w * x)},
                              {2 * (x * z - w * y), 2 * (y * z + w * x), 1 - 2 * (x * x + y * y)}};
    for (int row = 0; row < 3; ++row) std::ranges::copy(turn[row], m.m[row]);
}

// Turns about the matrix's own origin.
inline void rotate(Matrix& m, const Quaternion& q) {
    Matrix turn;
    setRotationScaleOne(turn, q);
    multiply(m, turn);
}

inline bool checkMatrixIsInBound(const Matrix& mat, Vec2 boundMin, Vec2 boundMax) {
    auto [x, y] = mat.position().xy();
    return x >= boundMin.x && x <= boundMax.x && y >= boundMin.y && y <= boundMax.y;
}

// Copies what lies inside the bounds to the front, in its order, and returns how many these are. Behind them
// stays what was there.
inline int sortMatrixByBound(std::span<Matrix> arr, Vec2 boundMin, Vec2 boundMax) {
    int count = 0;
    for (auto& matrix : arr)
        if (checkMatrixIsInBound(matrix, boundMin, boundMax)) arr[count++] = matrix;
    return count;
}

}

}
