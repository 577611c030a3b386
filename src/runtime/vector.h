/*
 * Small value types for geometry and colour, copied freely and holding no shared state. Points and
 * boxes describe their members through fields, while colours go through text instead. Rect builds
 * its joins and intersections from corners with between, and Matrix carries Vec3 points from one
 * space to another. Angles are in degrees at every interface here and become radians only right at
 * the trigonometric calls.
 */
#pragma once
// Points, boxes, colours and the matrix that moves between spaces. Files write points as lists: [1, 2].
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>

#include "basics/fields.h"

namespace runtime {

constexpr float PI = 3.14159265358979f;
constexpr float toRadians(float degrees) { return degrees * (PI / 180); }
constexpr float toDegrees(float radians) { return radians * (180 / PI); }

struct Vec2 {
    static constexpr bool AS_LIST = true;
    float x = 0, y = 0;
    void fields(FieldList& f) { f("x", x)("y", y); }

    // Compares the floats exactly, so two results worked out in different ways may differ in the
    // last bit.
    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    // Multiplies part by part, as scaling needs; the scalar product is dot.
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator*(float k) const { return {x * k, y * k}; }
    Vec2 operator/(float k) const { return {x / k, y / k}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    Vec2& operator*=(float k) { return *this = *this * k; }

    // Enough for comparing lengths, and it saves the square root.
    float lengthSquared() const { return x * x + y * y; }
    float length() const { return std::sqrt(lengthSquared()); }
    Vec2 normalized() const {  // zero stays zero
        float l = length();
        // Anything no longer than 0.00001 also becomes zero, so that rounding noise is not blown
        // up into a direction.
        return l > 1e-5f ? *this / l : Vec2{};
    }
    // The result lies between -180 and 180, so (0, -1) gives -90 and not 270.
    float angle() const { return toDegrees(std::atan2(y, x)); }  // degrees from +x, anticlockwise
    static Vec2 fromAngle(float degrees) {
        return {std::cos(toRadians(degrees)), std::sin(toRadians(degrees))};
    }
};
inline float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float distance(Vec2 a, Vec2 b) { return (a - b).length(); }
// t is not held between 0 and 1: from 10 to 20, a t of 1.5 gives 25. Callers that must not
// overshoot have to clamp it first.
inline float lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }

struct Vec3 {
    static constexpr bool AS_LIST = true;
    float x = 0, y = 0, z = 0;
    Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit on purpose of use: a Vec2 can stand where a Vec3 is wanted, and then lies at
    // depth 0.
    Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    void fields(FieldList& f) { f("x", x)("y", y)("z", z); }

    Vec2 xy() const { return {x, y}; }
    bool operator==(const Vec3&) const = default;
    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
    Vec3 operator-() const { return {-x, -y, -z}; }
    float length() const { return std::sqrt(x * x + y * y + z * z); }
};

// A box by its lower left corner and its size.
struct Rect {
    static constexpr bool AS_LIST = true;
    float x = 0, y = 0, width = 0, height = 0;
    void fields(FieldList& f) { f("x", x)("y", y)("width", width)("height", height); }

    bool operator==(const Rect&) const = default;
    Vec2 min() const { return {x, y}; }
    Vec2 max() const { return {x + width, y + height}; }
    Vec2 size() const { return {width, height}; }
    Vec2 center() const { return {x + width / 2, y + height / 2}; }
    // The corners are not sorted. A max below min gives a negative size, which common relies on to
    // show that two boxes do not meet.
    static Rect between(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    static Rect around(Vec2 center, Vec2 size) {
        return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }
    // An empty box still counts as a place: a default Rect joined with {5, 5, 1, 1} gives {0, 0,
    // 6, 6}. To gather several boxes, start from the first one.
    Rect joined(const Rect& o) const {  // the smallest box around both
        return between({std::min(x, o.x), std::min(y, o.y)},
                       {std::max(max().x, o.max().x), std::max(max().y, o.max().y)});
    }
    // For x from 0 to 10 and from 15 to 20, the result starts at 15 and is 10 - 15 = -5 wide.
    Rect common(const Rect& o) const {  // of both; below 0 wide or high where they do not meet
        return between({std::max(x, o.x), std::max(y, o.y)},
                       {std::min(max().x, o.max().x), std::min(max().y, o.max().y)});
    }
    // The left and lower edges belong to the box, the right and upper ones do not, so a point on
    // the border of two adjoining boxes is in just one of them.
    bool contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    // Boxes that only touch along an edge do not overlap, as the comparisons are strict.
    bool overlaps(const Rect& o) const {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
};

// Parts from 0 to 1. Files write "#rrggbb" or "#rrggbbaa".
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
    std::string toText() const;
    static std::optional<Color> fromText(std::string_view text);
};
inline Color lerp(const Color& a, const Color& b, float t) {
    return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

// Moves points from one space into another: m[row][column], column vectors, the translation in the last
// column.
struct Matrix {
    // Starts as the identity. The code that fills a matrix relies on this for the cells it does
    // not write.
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    bool operator==(const Matrix&) const = default;
    static Matrix of(Vec3 position, Vec3 degrees, Vec3 scale);
    Matrix operator*(const Matrix& o) const;
    // Treats the point as having a fourth part of 1, so the translation counts in full; the last
    // row is not read.
    Vec3 point(Vec3 p) const {
        return {m[0][0] * p.x + m[0][1] * p.y + m[0][2] * p.z + m[0][3],
                m[1][0] * p.x + m[1][1] * p.y + m[1][2] * p.z + m[1][3],
                m[2][0] * p.x + m[2][1] * p.y + m[2][2] * p.z + m[2][3]};
    }
    // Taking the position away again leaves turn and scale, so the result is not of length 1 under
    // a scaled matrix.
    Vec3 direction(Vec3 d) const { return point(d) - position(); }
    Vec3 position() const { return {m[0][3], m[1][3], m[2][3]}; }
    // Undoes it. Where a direction was pressed flat by a scale of 0, points come back with 0 in it.
    Matrix inverse() const;
};

}
