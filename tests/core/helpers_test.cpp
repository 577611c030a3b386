/*
 * Pins the edge cases of small helpers for text, rounding, bits, callbacks, pairs and keyed
 * collections. The tests share no state, so their order doesn't matter. Where one rule has many
 * inputs, a local Case struct is unpacked row by row, and the input is streamed into the
 * expectation because the line number alone wouldn't tell which row failed.
 */
#include <gtest/gtest.h>

#include "core/bits.h"
#include "core/dispatch.h"
#include "core/lists/bidictionary.h"
#include "core/older/duplicatekeycomparer.h"
#include "core/pair.h"
#include "core/rounding.h"
#include "core/text/stringextension.h"

using namespace ZephEngine;

TEST(StringExtension, CutsAtTheFirstSeparator) {
    using namespace StringExtensionMethods;
    struct Case {
        const char *text, *before, *after;
    };
    for (auto [text, left, right] : {Case{"a:b:c", "a", "b:c"}, Case{"abc", "abc", ""},
                                     Case{"abc:", "abc", ""}, Case{":", "", ""}, Case{"", "", ""}}) {
        EXPECT_EQ(before(text, ':'), left) << text;
        EXPECT_EQ(after(text, ":"), right) << text;
    }
    // An empty separator is found at position zero, so the whole text comes after it.
    EXPECT_EQ(after("abc", ""), "abc");
}

TEST(StringExtension, JoinsAlsoWhatIsAbsent) {
    using namespace StringExtensionMethods;
    // An absent entry adds no text but keeps its separator, so two absent entries give one comma.
    EXPECT_EQ(join(List<std::optional<std::string>>{"x", std::nullopt, "y"}, ","), "x,,y");
    EXPECT_EQ(join(List<std::optional<std::string>>{std::nullopt, std::nullopt}, ","), ",");
    EXPECT_EQ(join(List<std::string>{}, ","), "");
    EXPECT_EQ(joinString(
                  List<int>{1, 2}, [](int i) { return toText(i * i); }, ", "),
              "1, 4");
}

TEST(Rounding, Rules) {
    struct Case {
        double value;
        int floor;
    };
    // A value a hair below an integer counts as that integer: 2.99999999999 gives 3, while 2.9999
    // is too far off and gives 2. Values outside the int range stop at its ends.
    for (auto [value, expected] : {Case{2.99999999999, 3}, Case{2.9999, 2}, Case{3.00000000001, 3},
                                   Case{-0.5, -1}, Case{7, 7}, Case{1e300, INT_MAX}, Case{-1e300, INT_MIN}})
        EXPECT_EQ(MathExtension::floorToInt(value), expected) << value;

    EXPECT_EQ(ZephMath::roundUpDivide(7, 2), 4);
    EXPECT_EQ(ZephMath::roundUpDivide(6, 2), 3);
    // Adding divisor - 1 first, in int, would overflow here. The exact half is 1073741823.5, which
    // rounds up to 2^30.
    EXPECT_EQ(ZephMath::roundUpDivide(INT_MAX, 2), 1 << 30);
    EXPECT_EQ(ZephMath::roundUpDivide(5, 0), 0);

    // In C++ -1 % 5 is -1, so 5 has to be added; -5 % 5 is 0 and must not become 5.
    EXPECT_EQ(ZephMath::ensurePositiveMod(-1, 5), 4);
    EXPECT_EQ(ZephMath::ensurePositiveMod(-5, 5), 0);
    EXPECT_EQ(ZephMath::ensurePositiveMod(3, 0), 0);
    EXPECT_THROW(ZephMath::ensurePositiveMod(3, -2), ArgumentException);
}

TEST(Bits, BytesAndFlags) {
    std::vector<std::uint8_t> bytes(7);
    BitArrayExtension::toBytes(0x12345678, bytes, 2);
    EXPECT_EQ(bytes, (std::vector<std::uint8_t>{0, 0, 0x78, 0x56, 0x34, 0x12, 0}));
    // Four bytes from index 4 would need index 7. The next check shows that nothing was written
    // before the throw.
    EXPECT_THROW(BitArrayExtension::toBytes(1, bytes, 4), IndexOutOfRangeException);
    EXPECT_EQ(bytes[4], 0x34);

    using namespace ZephEngineBridge::UnsafeEnumExtension;
    enum class Small : std::int8_t { Last = -56 };
    enum class Wide : std::uint16_t { All = 0xFFFF };
    enum class Options { None, Retry = 1, Ignore = 4, Both = 5, Other = 6 };
    // The size of the enum decides the sign, not its underlying type: one byte is read unsigned
    // (-56 + 256 = 200), two bytes signed (0xFFFF is -1).
    EXPECT_EQ(toInt64(Small::Last), 200);
    EXPECT_EQ(toInt64(Wide::All), -1);
    EXPECT_TRUE(hasFlag(Options::Both, Options::Ignore) && hasFlag(Options::Retry, Options::None));
    // 5 and 6 share bit 4, but 5 lacks bit 2, and a flag counts as present only with its full set
    // of bits.
    EXPECT_FALSE(hasFlag(Options::Both, Options::Other));
}

TEST(Dispatch, AnAbsentCallbackIsNoError) {
    int sum = 0;
    Callback<int> add;
    ActionExtension::dispatch(add, 1);
    add = [&](int i) { sum += i; };
    ActionExtension::dispatch(add, 2);
    EXPECT_EQ(sum, 2);
}

TEST(Pair, ComparesByBothMembers) {
    Pair first{1, std::string("b")}, second{2, std::string("a")}, third{2, std::string("b")};
    // The second member merely breaks ties: 1 sorts before 2 although "b" comes after "a".
    EXPECT_TRUE(first < second && second < third && !(third < third));
    EXPECT_EQ(first, (Pair{1, std::string("b")}));
    EXPECT_EQ(first.hash(), (Pair{1, std::string("b")}.hash()));
    EXPECT_EQ(toText(first), "(1, b)");
    OrderedMap<Pair<int, std::string>, int> map;
    map.add(first, 5);
    EXPECT_EQ(map.get(first), 5);
}

TEST(BiDictionary, AddsBothSidesOrNone) {
    BiDictionary<int, std::string> routes;
    routes.add(3, "shop");
    EXPECT_THROW(routes.add(3, "team"), ArgumentException);
    EXPECT_THROW(routes.add(4, "shop"), ArgumentException);
    // The refused pair (4, "shop") must leave no forward half behind, just as (3, "team") must
    // leave no backward half.
    EXPECT_THROW(routes.getForwards(4), KeyNotFoundException);
    int code = 9;
    EXPECT_FALSE(routes.tryGetBackwards("team", code));
    // A failed lookup overwrites the output with the default, so the 9 is lost.
    EXPECT_EQ(code, 0);
    EXPECT_TRUE(routes.tryGetBackwards("shop", code));
    EXPECT_EQ(routes[code], "shop");
}

TEST(DuplicateKeyComparer, NewKeysGoBeforeTheirEquals) {
    Tavik::DuplicateKeyComparer<int> comparer;
    List<std::pair<int, char>> services;
    for (auto service : {std::pair(2, 'a'), {1, 'b'}, {2, 'c'}, {INT_MAX, 'd'}, {INT_MAX, 'e'}}) {
        // The walk stops at the first entry that doesn't compare below the new key, and an equal
        // one stops it too. So c lands before a, and e before d.
        auto at = services.begin();
        while (at != services.end() && comparer.Compare(at->first, service.first) < 0) ++at;
        services.insert(at, service);
    }
    std::string order;
    for (auto [priority, name] : services) order += name;
    EXPECT_EQ(order, "bcaed");
}
