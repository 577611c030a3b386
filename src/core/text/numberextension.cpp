/*
 * Shortens numbers by rounding them to whole hundredths of a unit, which withoutZeros turns into
 * text. Floats from 10,000 on lose their fraction and take the integer path.
 */
#include "core/text/numberextension.h"

#include <cmath>

#include "core/decimal.h"
#include "core/text/localnumber.h"

namespace Tavik {

// "1.5", ".25", nothing for 0.
static std::string withoutZeros(std::uint64_t hundredths) {
    std::string text = hundredths < 100 ? "" : std::to_string(hundredths / 100);
    // Both digits are added first, so 5 gives .05, and 150 gives 1.50, which then loses its last
    // zero.
    if (auto rest = hundredths % 100) text += "." + std::to_string(rest / 10) + std::to_string(rest % 10);
    if (hundredths % 100 && text.back() == '0') text.pop_back();
    return localNumber(text);
}

std::string NumberExtension::toDisplayString(std::int64_t value) {
    // Negating as unsigned also works for the lowest int64, which has no positive counterpart.
    auto magnitude = value < 0 ? -std::uint64_t(value) : std::uint64_t(value);
    if (magnitude < 10'000) return std::to_string(value);
    if (magnitude >= std::uint64_t(1) << 31) return "∞";

    std::uint64_t unit = 1000;
    const char* suffix = "KMB";
    for (; magnitude / unit >= 1000; unit *= 1000) ++suffix;
    // For 12345 the unit is 1000: (1234500 + 500) / 1000 = 1235, so 12.35K. The unit is chosen
    // before rounding, so 999999 shows as 1000K.
    return (value < 0 ? "-" : "") + withoutZeros((magnitude * 100 + unit / 2) / unit) + *suffix;
}

std::string NumberExtension::toDisplayString(float value) {
    // Written as a negation so that NaN ends here too.
    if (!(std::abs(value) < 2147483648.0f)) return "∞";
    if (std::abs(value) >= 10'000) return toDisplayString(static_cast<std::int64_t>(value));

    // By way of the decimals that are shown for a float, so that a half rounds up as it reads.
    auto hundredths = Decimal::fromFloat(std::abs(value)) * Decimal(100) + Decimal(5, 1);
    auto text = withoutZeros(static_cast<std::uint64_t>(hundredths.toInt()));
    // A value that rounds to nothing, such as -0.001, gets no lone minus sign.
    return value < 0 && !text.empty() ? "-" + text : text;
}

}
