// Numbers, dates and exceptions on their way into texts and out of them.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/datetime.h"
#include "basics/json.h"
#include "basics/log.h"
#include "basics/ptr.h"

using namespace runtime;

namespace {

// Gold has the value 1 in a single byte, which the range checks below rely on.
NAMED_ENUM(Coin, std::uint8_t, None, Gold);

struct Price {
    // Not 0, so that a member left alone by the reader can be told from one that was set to zero.
    int amount = 5;
    List<Price> parts;
    void fields(FieldList& f) { f("amount", amount)("parts", parts); }
};

template <class T> T read(std::string_view text) { return fromJson<T>(parseJson(text, "file"), "file"); }

}

TEST(Text, NumbersTakeTheirForm) {
    // Rounding works on each number alone and carries nothing over: 59.6 seconds become 60, not a
    // further minute.
    EXPECT_EQ(formatText("{0:00}:{1:00}", 2, 7.25f), "02:07");
    EXPECT_EQ(formatText("{0:00}:{1:00}", 12, 59.6f), "12:60");
    struct Case {
        double number;
        const char *form, *text;
    };
    // Halves go away from zero as the decimal digits read: 2.675 gives 2.68 although the nearest
    // double lies just below it, and -0.5 gives -1. A result that rounds to zero loses its minus
    // sign. D needs a whole number, so 7.5 stays as it is, and an unknown form such as Q9 falls
    // back to the plain number.
    const Case cases[] = {{3, "F2", "3.00"},
                          {2.675, "F2", "2.68"},
                          {9.96, "F1", "10.0"},
                          {-0.04, "F1", "0.0"},
                          {-0.5, "F0", "-1"},
                          {1e-9, "F3", "0.000"},
                          {5, "N0", "5"},
                          {999.5, "N0", "1,000"},
                          {-123456.7, "N1", "-123,456.7"},
                          {1e15, "N0", "1,000,000,000,000,000"},
                          {-7, "D3", "-007"},
                          {7.5, "D2", "7.5"},
                          {0.1255, "P1", "12.6%"},
                          {1, "P1", "100.0%"},
                          {0, "P1", "0.0%"},
                          {7.25, "0.0", "7.3"},
                          {5, "Q9", "5"},
                          {INFINITY, "F1", "Infinity"}};
    for (auto [number, form, text] : cases)
        EXPECT_EQ(formatNumber(number, form), text) << number << " as " << form;
    EXPECT_EQ(formatText("{0:00}", "bat"), "bat");
}

TEST(Text, AWritablePointerIsATextToo) {
    char name[] = "bat";
    EXPECT_EQ(toText(static_cast<char*>(name)), "bat");
}

// Three calls, three lines with the derived name, though each sees only a base class. The last
// exception is never thrown, so its kind has to come from the object and not from the one being
// handled.
TEST(Log, KeepsTheKindOfAnExceptionCaughtAsItsBase) {
    LogCapture log;
    try {
        throw FormatException("row 7 is odd");
    } catch (const std::exception& error) {
        LogUtil::logException(error);
        LogUtil::logError(error);
        EXPECT_TRUE(isKind<FormatException>(makeError(error)));
    }
    FormatException neverThrown("row 7 is odd");
    LogUtil::logException(static_cast<const Exception&>(neverThrown));
    EXPECT_EQ(log.count("FormatException: row 7 is odd"), 3);
}

TEST(Numbers, AreCheckedBeforeTheyAreNarrowed) {
    // Cut down to a byte, 257 and -255 would both become 1, a valid month, day or Coin. The check
    // must therefore see the full number first.
    EXPECT_FALSE(DateTime::fromText("2024-257-01"));
    EXPECT_FALSE(DateTime::fromText("2024-01-257"));
    EXPECT_THROW(DateTime(2024, -255, 1), ArgumentOutOfRangeException);
    EXPECT_THROW(read<std::uint64_t>("-1"), FormatException);
    EXPECT_THROW(read<float>("1e39"), FormatException);
    // The largest float is still accepted; 1e39 lies beyond it.
    EXPECT_EQ(read<float>("3.4028235e38"), std::numeric_limits<float>::max());
    EXPECT_EQ(enumParse<Coin>("1"), Coin::Gold);
    EXPECT_FALSE(enumParse<Coin>("257"));
    EXPECT_FALSE(enumParse<Coin>("-255"));
}

TEST(Json, RefusesHugeNumbersAndDeepNesting) {
    EXPECT_THROW(parseJson("1e999", "file"), FormatException);
    auto nested = [](int depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    // The limit itself is allowed, one level more is not.
    EXPECT_NO_THROW(parseJson(nested(MAX_NESTING), "file"));
    EXPECT_THROW(parseJson(nested(MAX_NESTING + 1), "file"), FormatException);
    std::string brackets(500, '[');
    // Brackets in comments and strings are no nesting. The string starts with an escaped quote, so
    // a scan that took it for the end would count the 500 brackets after it.
    EXPECT_NO_THROW(parseJson("/* " + brackets + " */ \"\\\"" + brackets + "\" // " + brackets, "file"));
}

TEST(Json, WhatServersSendMayHoldNullsAndUnknownMembers) {
    auto json = parseJson(R"({"crc": 7, "amount": null, "parts": [{"amount": 2, "parts": null, "new": 1}]})",
                          "answer");
    // A null leaves the default, here 5, and unknown members are passed over, also inside the
    // list. The strict reader refuses the same text.
    auto price = fromJsonLeniently<Price>(json, "answer");
    EXPECT_EQ(price.amount, 5);
    EXPECT_EQ(price.parts[0].amount, 2);
    EXPECT_THROW(fromJson<Price>(json, "answer"), FormatException);
}
