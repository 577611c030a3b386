/*
 * Pins down the basics that other code leans on: text and number conversion, callbacks,
 * registrations, the ordered map, dates and logging. The tests mostly compare with exact text or
 * order, so a change in formatting or in the sequence of calls shows up here. Each builds its own
 * values, but the log test also replaces the sinks that LogUtil uses.
 */
#include <gtest/gtest.h>

#include "basics/callback.h"
#include "basics/datetime.h"
#include "basics/log.h"
#include "basics/orderedmap.h"
#include "basics/ptr.h"
#include "basics/registration.h"
#include "basics/utf8.h"

using namespace runtime;

namespace {

enum class Element { Fire = 1, Ice };
constexpr auto namesOf(Element) {
    return nameTable<Element>({{"Fire", Element::Fire}, {"Ice", Element::Ice}});
}

struct Counter {
    int calls = 0;
    void count(int by) { calls += by; }
    void other(int) {}
};

}

TEST(Text, WritesValuesAsTheGameShowsThem) {
    EXPECT_EQ(toText(true), "True");
    EXPECT_EQ(toText(-7), "-7");
    EXPECT_EQ(toText(0.1f), "0.1");
    EXPECT_EQ(toText(1.0), "1");
    EXPECT_EQ(toText(-0.00001), "-0.00001");
    EXPECT_EQ(toText(1e20), "1E+20");
    // A float holds this number exactly, as it is below 2^24 = 16777216, so all eight digits must
    // come out.
    EXPECT_EQ(toText(12345678.0f), "1.2345678E+07");
    EXPECT_EQ(toText(Element::Ice), "Ice");
    // No name belongs to 9, so the number itself is written.
    EXPECT_EQ(toText(Element(9)), "9");
    EXPECT_EQ(toText(std::optional<int>()), "");
    EXPECT_EQ(toText(Ptr<int>()), "");
    EXPECT_EQ(toText(makeError(FormatException("odd"))), "FormatException: odd");
}

TEST(Text, FillsPatternsAndLeavesWhatIsMalformed) {
    EXPECT_EQ(formatText("{0} of {1}, {0}", 1, "x"), "1 of x, 1");
    // The zeros count digits only; the minus sign of -3 comes on top of the two.
    EXPECT_EQ(formatText("{0:00}:{1:00}", 5, -3), "05:-03");
    // Doubled braces stand for single ones: the outer pairs become { and }, and the {0} between
    // them becomes 1.
    EXPECT_EQ(formatText("{{{0}}}", 1), "{1}");
    EXPECT_EQ(formatText("a { b {2} } {0", 1), "a { b {2} } {0");
    std::string one[] = {"1"};
    EXPECT_EQ(formatStrictly("+{0}", one), "+1");
    // One argument allows only index 0. The strict form throws where formatText would leave the
    // pattern as it is.
    EXPECT_THROW(formatStrictly("{1}", one), FormatException);
}

TEST(Text, ReadsNumbersAsAWhole) {
    EXPECT_EQ(parseNumber<int>(" +12 "), 12);
    EXPECT_EQ(parseNumber<float>("-0.5"), -0.5f);
    // The last of these has digits only, but exceeds the largest 32-bit int, 2147483647.
    for (auto* wrong : {"", " ", "1x", "+-1", "--1", "99999999999"})
        EXPECT_FALSE(parseNumber<int>(wrong)) << wrong;
    EXPECT_EQ(enumParse<Element>("iCe", true), Element::Ice);
    EXPECT_FALSE(enumParse<Element>("ice"));
}

TEST(Text, MovesBetweenEncodings) {
    std::string text = "aä€😀";
    // One unit each for the first three characters and a surrogate pair for the emoji: 3 + 2 = 5.
    EXPECT_EQ(utf16Length(text), 5u);
    EXPECT_EQ(fromUtf16(u"aä€😀"), text);
    // The first half of a surrogate pair without its second half is replaced alone; the y after it
    // must survive.
    EXPECT_EQ(fromUtf16(std::u16string{u'x', char16_t(0xD83D), u'y'}), "x\uFFFDy");
    // A three-byte sequence cut off after two bytes, a sound z, and an overlong form of zero. Each
    // damaged byte yields its own replacement, so five code points are expected.
    std::string_view damaged = "\xE2\x82z\xC0\x80";
    std::u32string seen;
    while (!damaged.empty()) seen += takeCodePoint(damaged);
    EXPECT_EQ(seen, (std::u32string{REPLACEMENT, REPLACEMENT, U'z', REPLACEMENT, REPLACEMENT}));
}

TEST(Callback, IsEqualToCopiesAndToTheSameMemberOfTheSameObject) {
    Counter a, b;
    Callback<int> first{&a, &Counter::count}, copy = first;
    EXPECT_EQ(first, copy);
    EXPECT_EQ(first, (Callback<int>{&a, &Counter::count}));
    EXPECT_NE(first, (Callback<int>{&b, &Counter::count}));
    EXPECT_NE(first, (Callback<int>{&a, &Counter::other}));
    first(3);
    EXPECT_EQ(a.calls, 3);
    EXPECT_THROW(Callback<int>()(1), NullReferenceException);
    // A missing object is refused when the callback is made, whereas an empty callback throws only
    // when called.
    EXPECT_THROW((Callback<int>{static_cast<Counter*>(nullptr), &Counter::count}), ArgumentException);
}

TEST(Callback, MayDropItselfWhileItRuns) {
    auto held = makePtr<int>(5);
    int seen = 0;
    Callback<> self;
    // The closure becomes the sole owner of the 5, as the exchange empties the outer pointer.
    // Reading it after self has been cleared works only if the closure outlives its own call.
    self = [&self, &seen, held = std::exchange(held, {})] {
        self = nullptr;
        seen = *held;
    };
    self();
    EXPECT_EQ(seen, 5);
    EXPECT_FALSE(self);
}

TEST(RegistrationGroup, EndsTheLastHandleFirstAndNests) {
    struct Body : RegistrationBody {
        std::string& trace;
        char name;
        Body(std::string& t, char n) : trace(t), name(n) {}
        void unregister() override { trace += name; }
    };
    std::string trace;
    auto handle = [&](char name) { return Registration(std::make_shared<Body>(trace, name)); };
    RegistrationGroup inner, outer;
    inner += handle('a');
    inner += handle('b');
    outer += handle('c');
    outer += Registration();
    outer += RegistrationGroup::asOne(std::move(inner));
    outer += handle('d');
    outer.unregister();
    // The second call must add nothing, since the handles are used up by the first. Backwards
    // through outer come d, then the nested group as b and a, then c; the empty registration
    // leaves no trace.
    outer.unregister();
    EXPECT_EQ(trace, "dbac");
}

TEST(OrderedMap, KeepsInsertionOrderAndRefillsThePlaceFreedLast) {
    OrderedMap<std::string, int> map;
    for (int i = 0; i < 6; ++i) map.add(std::string(1, char('a' + i)), i);
    // The places of b and d fall free in that order. So x takes that of d, y that of b, and z,
    // with no gap left, goes to the end: a y c x e f z.
    map.remove("b");
    map.remove("d");
    map.add("x", 10);
    map.add("y", 11);
    map.add("z", 12);
    EXPECT_EQ(joinText(map.keys(), ""), "aycxefz");
    EXPECT_EQ(map.get("y"), 11);
    try {
        map.add("a", 1);
        FAIL();
    } catch (const ArgumentException& e) {
        EXPECT_EQ(e.message(), "An item with the same key has already been added. Key: a");
    }
    EXPECT_THROW(map.get("b"), KeyNotFoundException);
    auto moved = std::move(map);
    EXPECT_EQ(moved.size(), 7);
    EXPECT_FALSE(map.contains("a"));
    // A map that was moved from is empty but usable, so a key it held before can be added again.
    map.add("a", 2);
    EXPECT_EQ(map.size(), 1);
    EXPECT_THROW(for (auto [key, value] : map) if (value == 2) map.remove(key), InvalidOperationException);
}

TEST(DateTime, KnowsTheCalendar) {
    DateTime leap(2024, 2, 29, 23, 59, 59, 999);
    EXPECT_EQ(leap.dayOfWeek(), DayOfWeek::Thursday);
    // One millisecond carries through seconds, minutes, hours and day, and past the leap day into
    // March.
    EXPECT_EQ((leap + TimeSpan{TimeSpan::MILLISECOND}).toText(), "2024-03-01 00:00:00");
    // 2025 has no 29 February, so the day is drawn back to the last of the month.
    EXPECT_EQ(leap.addMonths(12).date(), DateTime(2025, 2, 28));
    EXPECT_EQ(DateTime(1970, 1, 1).unixMilliseconds(), 0);
    // Times before 1970 round down to the second, not towards zero, which would give midnight.
    EXPECT_EQ(DateTime::fromUnixMilliseconds(-1).toText(), "1969-12-31 23:59:59");
    EXPECT_EQ(DateTime::fromUnixMilliseconds(leap.unixMilliseconds()), leap);
    EXPECT_EQ(DateTime(9999, 12, 31).year(), 9999);
    EXPECT_THROW(DateTime(9999, 12, 31) + TimeSpan{TimeSpan::DAY}, ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentOutOfRangeException);
    // 27.5 hours are one day, three hours and thirty minutes; the sign stands once, before the
    // days.
    EXPECT_EQ((-TimeSpan::fromHours(27.5)).toText(), "-1.03:30:00");
    EXPECT_THROW(TimeSpan::fromDays(1e9), OverflowException);
}

TEST(Log, SinksReceiveTheValueItself) {
    std::exception_ptr seen;
    auto ignore = [](const LogMessage&) {};
    // The third sink takes errors and keeps the exception as an object, so its kind can still be
    // asked for; the fourth throws, which shows when it is reached.
    LogUtil::setLoggers(
        ignore, ignore, [&](const LogMessage& m) { seen = std::get<std::exception_ptr>(m); },
        [](const std::exception_ptr&) { throw FormatException("full"); });
    LogUtil::logError(FormatException("odd"));
    EXPECT_TRUE(isKind<FormatException>(seen));
    EXPECT_THROW(LogUtil::logException(FormatException("x")), FormatException);
    {
        LogCapture captured;
        LogUtil::logWarning(12);
        Log::exception(seen, "Bat");
        EXPECT_EQ(captured.lines().at(0).text, "12");
        EXPECT_TRUE(captured.has("Bat: FormatException: odd"));
    }
    // The capture ended with its block, so the throwing sink set above answers again.
    EXPECT_THROW(LogUtil::logException(FormatException("x")), FormatException);
}
