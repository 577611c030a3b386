/*
 * Writes and reads colours as hex text, and builds, multiplies and inverts the matrices that place
 * objects. Where only z is turned, Matrix::of leaves exact zeros between z and the plane, and
 * inverse tests for those zeros to undo plane and depth apart. The fourth row stays 0, 0, 0, 1, so
 * only three rows are worked out.
 */
#include "runtime/vector.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

namespace runtime {

// Parts are clamped before rounding, so 0.5 becomes 127.5, rounds to 128 and is written "80".
// Alpha is left out when it rounds to 255.
std::string Color::toText() const {
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    std::string text = fmt::format("#{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b));
    return byte(a) == 255 ? text : text + fmt::format("{:02x}", byte(a));
}

std::optional<Color> Color::fromText(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    std::uint32_t bits = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    // The end check turns down text such as "#12345g", where from_chars stops early without an
    // error.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // A full alpha is added below, so "#ff8000" becomes ff8000ff and the same four shifts serve
    // both lengths.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    auto part = [&](int shift) { return float(bits >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

Matrix Matrix::of(Vec3 position, Vec3 degrees, Vec3 scale) {
    float cz = std::cos(toRadians(degrees.z)), sz = std::sin(toRadians(degrees.z));
    Matrix r;
    if (degrees.x == 0 && degrees.y == 0) {
        // Each column is a turned axis times its scale: scale works first, then the turn. With 90
        // degrees and a scale x of 2, (1, 0) goes to about (0, 2).
        r.m[0][0] = cz * scale.x, r.m[0][1] = -sz * scale.y;
        r.m[1][0] = sz * scale.x, r.m[1][1] = cz * scale.y;
        r.m[2][2] = scale.z;
    } else {  // about z first, then x, then y
        float cx = std::cos(toRadians(degrees.x)), sx = std::sin(toRadians(degrees.x));
        float cy = std::cos(toRadians(degrees.y)), sy = std::sin(toRadians(degrees.y));
        const float turn[3][3] = {{cy * cz + sy * sx * sz, sy * sx * cz - cy * sz, sy * cx},
                                  {cx * sz, cx * cz, -sx},
                                  {cy * sx * sz - sy * cz, sy * sz + cy * sx * cz, cy * cx}};
        const float by[3] = {scale.x, scale.y, scale.z};
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 3; ++column) r.m[row][column] = turn[row][column] * by[column];
    }
    r.m[0][3] = position.x, r.m[1][3] = position.y, r.m[2][3] = position.z;
    return r;
}

// The product applies o first and this matrix second, so a parent stands on the left of its child.
Matrix Matrix::operator*(const Matrix& o) const {
    Matrix r;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column)
            r.m[row][column] = m[row][0] * o.m[0][column] + m[row][1] * o.m[1][column] +
                               m[row][2] * o.m[2][column] + (column == 3 ? m[row][3] : 0);
    return r;
}

Matrix Matrix::inverse() const {
    // In a flat world the z axis usually stands alone, often with a scale of 0; the plane is undone by itself
    // then.
    bool flat = m[2][0] == 0 && m[2][1] == 0 && m[0][2] == 0 && m[1][2] == 0;
    Matrix r;
    if (flat) {
        // With a determinant of 0 the factor is 0, which gives zeros instead of infinities.
        float d = m[0][0] * m[1][1] - m[0][1] * m[1][0], k = d == 0 ? 0 : 1 / d;
        r.m[0][0] = m[1][1] * k, r.m[0][1] = -m[0][1] * k;
        r.m[1][0] = -m[1][0] * k, r.m[1][1] = m[0][0] * k;
        r.m[2][2] = m[2][2] == 0 ? 0 : 1 / m[2][2];
    } else {
        auto minor = [&](int r0, int r1, int c0, int c1) {
            return m[r0][c0] * m[r1][c1] - m[r0][c1] * m[r1][c0];
        };
        float d = m[0][0] * minor(1, 2, 1, 2) - m[0][1] * minor(1, 2, 0, 2) + m[0][2] * minor(1, 2, 0, 1);
        float k = d == 0 ? 0 : 1 / d;
        r.m[0][0] = minor(1, 2, 1, 2) * k, r.m[0][1] = -minor(0, 2, 1, 2) * k,
        r.m[0][2] = minor(0, 1, 1, 2) * k;
        r.m[1][0] = -minor(1, 2, 0, 2) * k, r.m[1][1] = minor(0, 2, 0, 2) * k,
        r.m[1][2] = -minor(0, 1, 0, 2) * k;
        r.m[2][0] = minor(1, 2, 0, 1) * k, r.m[2][1] = -minor(0, 2, 0, 1) * k,
        r.m[2][2] = minor(0, 1, 0, 1) * k;
    }
    // The translation of r must still be 0 here. With scale 2 and position x 10, back.x is 5, so
    // 14 comes back as 14 * 0.5 - 5 = 2.
    Vec3 back = r.point(position());
    r.m[0][3] = -back.x, r.m[1][3] = -back.y, r.m[2][3] = -back.z;
    return r;
}

}
