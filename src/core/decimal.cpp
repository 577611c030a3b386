/*
 * Does decimal arithmetic on a sign, a whole magnitude and a count of fraction digits: 4.50 is 450
 * with scale 2. Results pass through the checking constructor, which keeps the magnitude within 96
 * bits and the scale from 0 to 28. The 128-bit type leaves room for the steps in between. A zero
 * may carry a minus sign, which comparing and printing as text ignore.
 */
#include "core/decimal.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "basics/names.h"

namespace Tavik {

namespace {

using Magnitude = Decimal::Magnitude;

[[noreturn]] void overflow() {
    throw OverflowException("Value was either too large or too small for a Decimal.");
}

Magnitude powerOfTen(int exponent) {
    Magnitude power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

std::string digitsOf(Magnitude value) {
    std::string digits;
    do digits += char('0' + int(value % 10));
    while (value /= 10);
    std::reverse(digits.begin(), digits.end());
    return digits;
}

}

// Negating after the conversion also works for the lowest int64, whose positive counterpart int64
// cannot hold.
Decimal::Decimal(std::int64_t value, int scale)
    : Decimal(value < 0, value < 0 ? -Magnitude(value) : Magnitude(value), scale) {}

Decimal::Decimal(bool isNegative, Magnitude magnitude, int scale)
    : _magnitude(magnitude), _scale(static_cast<std::uint8_t>(scale)), _isNegative(isNegative) {
    if (magnitude > MAX_MAGNITUDE || scale < 0 || scale > MAX_SCALE) overflow();
}

Decimal Decimal::fromFloat(float value) {
    // Written as a negation so that NaN, for which the comparison is false, throws as well.
    if (!(std::abs(value) < 7.9e28f)) overflow();
    if (std::abs(value) < 1e-28f) return {};
    // Seven digits: "1.234500e+02" is 1234500 with the exponent 2 - 6.
    auto text = fmt::format("{:.6e}", std::abs(value));
    Magnitude digits = Magnitude(text[0] - '0') * 1'000'000 + *parseNumber<std::uint32_t>(text.substr(2, 6));
    int scale = 6 - *parseNumber<int>(text.substr(9));
    // In the example above, 1234500 with scale 4 loses two zeros and becomes 12345 with scale 2,
    // which is 123.45.
    for (; scale > 0 && digits % 10 == 0; --scale) digits /= 10;
    // Digits beyond the 28th place are cut off, not rounded.
    for (; scale > MAX_SCALE; --scale) digits /= 10;
    return scale < 0 ? Decimal(value < 0, digits * powerOfTen(-scale), 0) : Decimal(value < 0, digits, scale);
}

Decimal Decimal::operator+(const Decimal& o) const {
    int scale = std::max(_scale, o._scale);
    auto scaled = [&](const Decimal& d) {
        Magnitude magnitude;
        if (__builtin_mul_overflow(d._magnitude, powerOfTen(scale - d._scale), &magnitude)) overflow();
        return magnitude;
    };
    Magnitude a = scaled(*this), b = scaled(o);
    // The smaller is taken from the larger, whose sign wins, so the unsigned difference cannot
    // wrap: 1.5 - 2.25 becomes 225 - 150 and gives -0.75.
    if (_isNegative != o._isNegative)
        return a >= b ? Decimal(_isNegative, a - b, scale) : Decimal(o._isNegative, b - a, scale);
    // With both within 96 bits the sum cannot wrap, and the constructor then checks the sum
    // itself.
    if (a > MAX_MAGNITUDE || b > MAX_MAGNITUDE) overflow();
    return Decimal(_isNegative, a + b, scale);
}

Decimal Decimal::operator*(const Decimal& o) const {
    Magnitude product;
    if (__builtin_mul_overflow(_magnitude, o._magnitude, &product)) overflow();
    int scale = _scale + o._scale;
    // Gives up fraction digits until both limits hold, rounding at each one. A product still too
    // large at scale 0 makes the constructor throw.
    for (; scale > 0 && (scale > MAX_SCALE || product > MAX_MAGNITUDE); --scale)
        product = product / 10 + (product % 10 >= 5);
    return Decimal(_isNegative != o._isNegative, product, scale);
}

std::strong_ordering Decimal::operator<=>(const Decimal& o) const {
    auto sign = [](const Decimal& d) { return d._magnitude == 0 ? 0 : d._isNegative ? -1 : 1; };
    if (sign(*this) != sign(o)) return sign(*this) <=> sign(o);

    // Whole parts first, then the fractions as 28 digits each.
    auto compare = [](const Decimal& a, const Decimal& b) {
        Magnitude unitA = powerOfTen(a._scale), unitB = powerOfTen(b._scale);
        if (a._magnitude / unitA != b._magnitude / unitB)
            return a._magnitude / unitA <=> b._magnitude / unitB;
        // Bringing the full magnitudes to one scale could exceed 128 bits, while a fraction takes
        // at most 28 digits. For 1.5 and 1.25 this compares 5 with 2.5, each times 10^27.
        return a._magnitude % unitA * powerOfTen(MAX_SCALE - a._scale) <=>
               b._magnitude % unitB * powerOfTen(MAX_SCALE - b._scale);
    };
    return sign(*this) < 0 ? compare(o, *this) : compare(*this, o);
}

std::int32_t Decimal::toInt() const {
    Magnitude whole = _magnitude / powerOfTen(_scale);
    // A negative number may reach one further, down to -2147483648.
    if (whole > Magnitude(INT32_MAX) + _isNegative)
        throw OverflowException("Value was either too large or too small for an Int32.");
    return static_cast<std::int32_t>(_isNegative ? -std::int64_t(whole) : std::int64_t(whole));
}

double Decimal::toDouble() const {
    double value = double(_magnitude) / double(powerOfTen(_scale));
    return _isNegative ? -value : value;
}

std::string Decimal::toText() const {
    auto digits = digitsOf(_magnitude);
    // 5 with scale 2 is padded to 005, so that the point makes it 0.05.
    if (digits.size() <= _scale) digits.insert(0, _scale + 1 - digits.size(), '0');
    if (_scale) digits.insert(digits.size() - _scale, 1, '.');
    return _isNegative && _magnitude ? "-" + digits : digits;
}

std::string Decimal::toWholeText() const {
    Magnitude unit = powerOfTen(_scale);
    // Without the test of the scale, a whole number would be rounded up: its unit is 1, and the
    // rest of 0 is not less than half of that, which is 0 in whole numbers.
    Magnitude whole = _magnitude / unit + (_scale > 0 && _magnitude % unit >= unit / 2);
    auto digits = digitsOf(whole);
    for (int at = int(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, 1, ',');
    return _isNegative && whole ? "-" + digits : digits;
}

std::optional<Decimal> Decimal::fromText(std::string_view text) {
    text = trimText(text);
    bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+')) text.remove_prefix(1);

    Magnitude magnitude = 0;
    int scale = 0, digits = 0;
    bool isFraction = false, isFull = false;
    for (char c : text) {
        if (c == '.' && !isFraction) {
            isFraction = true;
            continue;
        }
        if (c < '0' || c > '9') return std::nullopt;
        ++digits;
        Magnitude next = magnitude * 10 + Magnitude(c - '0');
        // Stays set once a digit has been left out, since a later one would land in the wrong
        // place. A whole part that is too large gives no value instead of throwing.
        isFull = isFull || next > MAX_MAGNITUDE || scale == MAX_SCALE;
        if (isFull && !isFraction) return std::nullopt;
        if (isFull) continue;  // a digit beyond the last one that fits
        magnitude = next;
        scale += isFraction;
    }
    // Turns down an empty text and a lone sign or point, while ".5" and "5." are accepted.
    if (digits == 0) return std::nullopt;
    return Decimal(isNegative, magnitude, scale);
}

}
