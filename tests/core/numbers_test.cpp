/*
 * Pins down the texts that numbers turn into, and how Decimal reads, writes and calculates.
 * Display texts are shortened and rounded, while a Decimal keeps its digits and trailing zeros.
 * The marks behind numberMarks() are shared state: localNumber and toDisplayString follow them,
 * toText and formatText do not.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "basics/names.h"
#include "core/decimal.h"
#include "core/text/numberextension.h"
#include "support/germannumbers.h"

namespace Tavik {

TEST(NumberExtension, ShortensLargeNumbers) {
    struct Case {
        std::int64_t value;
        const char* text;
    };
    // The unit is chosen before rounding: 999,999 is 999.999 thousand, which rounds to 1000K and
    // does not move up to 1M. Values beyond a 32-bit int give the infinity sign, without a minus.
    for (auto [value, text] : {Case{0, "0"},
                               {9999, "9999"},
                               {-9999, "-9999"},
                               {10'000, "10K"},
                               {-12'345, "-12.35K"},
                               {999'999, "1000K"},
                               {1'000'000, "1M"},
                               {1'500'000, "1.5M"},
                               {1'000'000'000, "1B"},
                               {2'147'483'647, "2.15B"},
                               {2'147'483'648, "∞"},
                               {-3'000'000'000, "∞"},
                               {INT64_MIN, "∞"}})
        EXPECT_EQ(NumberExtension::toDisplayString(value), text);
}

TEST(NumberExtension, KeepsTwoDecimalsOfFractions) {
    struct Case {
        float value;
        const char* text;
    };
    // Unlike a whole 0, a float that is zero or rounds to it gives an empty text. The float
    // nearest to 1.005 lies slightly below it, so 1.01 comes out only if its short decimal digits
    // are rounded, not its binary value.
    for (auto [value, text] : {Case{0, ""},
                               {0.5f, ".5"},
                               {-0.001f, ""},
                               {1234.567f, "1234.57"},
                               {1.005f, "1.01"},
                               {2.10f, "2.1"},
                               {3.04f, "3.04"},
                               {-7, "-7"},
                               {25000.9f, "25K"},
                               {1e12f, "∞"},
                               {std::nanf(""), "∞"}})
        EXPECT_EQ(NumberExtension::toDisplayString(value), text) << value;
}

TEST(LocalNumber, WritesTheMarksOfTheLanguage) {
    EXPECT_EQ(localNumber("-1,250.5%"), "-1,250.5%");
    numberMarks() = GERMAN_NUMBERS;
    EXPECT_EQ(localNumber("-1,250.5%"), "-1.250,5\u00a0%");
    // Three texts run together: 0,15 and 7 and 4,50. Decimal(450, 2) is 450 with two places, and
    // keeps its last zero.
    EXPECT_EQ(localNumber(0.15f) + localNumber(7) + localNumber(Decimal(450, 2)), "0,1574,50");
    EXPECT_EQ(NumberExtension::toDisplayString(12'345), "12,35K");
    EXPECT_EQ(NumberExtension::toDisplayString(0.5f), ",5");

    EXPECT_EQ(toText(0.15f) + formatText(" {0:P1} {1:N0}", 0.5, 1250), "0.15 50.0% 1,250") << "read again";
}

TEST(Decimal, KeepsItsDigits) {
    // The longest number is 2 to the power of 96 minus 1. The same number plus one is refused
    // below.
    for (auto text : {"0", "50.0", "-4.50", "0.001", "79228162514264337593543950335"})
        EXPECT_EQ(Decimal::fromText(text)->toText(), text);
    for (auto text : {"", ".", "1.2.3", "1e3", "--1", "79228162514264337593543950336"})
        EXPECT_FALSE(Decimal::fromText(text)) << text;
    // Only seven significant digits of a float are kept, so the noise behind them is cut off.
    EXPECT_EQ(Decimal::fromFloat(0.333333343f).toText(), "0.3333333");
    EXPECT_EQ(Decimal::fromFloat(-1234.5f).toText(), "-1234.5");
    EXPECT_EQ(Decimal::fromFloat(2e10f).toText(), "20000000000");
}

TEST(Decimal, Calculates) {
    auto number = [](const char* text) { return *Decimal::fromText(text); };
    EXPECT_EQ((number("4.50") * Decimal(3)).toText(), "13.50");
    EXPECT_EQ((number("0.1") + number("0.25")).toText(), "0.35");
    EXPECT_EQ((number("0.1") - number("0.25")).toText(), "-0.15");
    // Equality goes by value, although the two differ in their number of places.
    EXPECT_EQ(number("50.0"), Decimal(50));
    EXPECT_LT(number("-2"), number("-1.5"));
    EXPECT_LT(number("1.5"), number("1.51"));
    EXPECT_EQ(number("-1.9").toInt(), -1);
    EXPECT_THROW(number("2147483648").toInt(), OverflowException);
    EXPECT_THROW(number("79228162514264337593543950335") * Decimal(10), OverflowException);
    // A half is rounded away from zero here, not to the even neighbour 1,234.
    EXPECT_EQ(number("1234.5").toWholeText(), "1,235");
    EXPECT_EQ(number("-1234567.4").toWholeText(), "-1,234,567");
    EXPECT_EQ(number("-0.4").toWholeText(), "0");
}

}
