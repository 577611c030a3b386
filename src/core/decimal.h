#pragma once
// An exact decimal number of up to 28 digits, for prices. It keeps the digits it was written with: 50.0 shows
// as 50.0. What does not fit throws OverflowException.
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavik {

class Decimal {
public:
    using Magnitude = unsigned __int128;
    static constexpr int MAX_SCALE = 28;
    static constexpr Magnitude MAX_MAGNITUDE = (Magnitude(1) << 96) - 1;

    Decimal() = default;
    // value / 10^scale: Decimal(450, 2) is 4.50.
    Decimal(std::int64_t value, int scale = 0);
    Decimal(bool isNegative, Magnitude magnitude, int scale);
    static Decimal fromFloat(float value);  // its first seven digits

    bool isNegative() const { return _isNegative; }
    Magnitude magnitude() const { return _magnitude; }
    int scale() const { return _scale; }

    Decimal operator+(const Decimal& o) const;
    Decimal operator*(const Decimal& o) const;
    Decimal operator-() const { return Decimal(!_isNegative, _magnitude, _scale); }
    Decimal operator-(const Decimal& o) const { return *this + -o; }
    std::strong_ordering operator<=>(const Decimal& o) const;  // 50.0 equals 50
    bool operator==(const Decimal& o) const { return (*this <=> o) == 0; }

    std::int32_t toInt() const;  // without its fraction
    double toDouble() const;

    std::string toText() const;       // "-1234.50"
    std::string toWholeText() const;  // "-1,235": rounded, a half away from zero
    // An optional sign, digits, and a point with more digits.
    static std::optional<Decimal> fromText(std::string_view text);

private:
    Magnitude _magnitude = 0;
    std::uint8_t _scale = 0;
    bool _isNegative = false;
};

}
