/*
 * Pins down the small language of table cells: commands such as Rect(2,4), and the numbers,
 * percents and enumerator names in them. InfoUtil throws on a malformed command, while the
 * tryParse functions give an empty result and log the reason, which is why their tests start with
 * a LogCapture.
 */
#include <gtest/gtest.h>

#include "data/table/commandstringutil.h"
#include "data/table/infoutil.h"

namespace Tavik {

using ZephGameEngine::InfoUtil;

namespace {
enum class Area { None, Circle, Rect };
// The parameter has no name because only its type matters: it picks the overload.
constexpr auto namesOf(Area) {
    return runtime::nameTable<Area>({{"None", Area::None}, {"Circle", Area::Circle}, {"Rect", Area::Rect}});
}
}

TEST(CommandString, SplitsTypeAndArguments) {
    struct Case {
        const char *command, *type;
        List<std::string> variables;
    };
    // Commas split only at the outer bracket level, so DayOfWeek(0,6) stays one argument. With
    // brackets, blanks are dropped even inside the name, the wide U+3000 included; without them
    // the text comes back untouched. Reading ends where the first bracket is closed, so the open
    // Rect(1 behind Circle(3) does no harm.
    for (auto& [command, type, variables] : {
             Case{"SoftCurrency(100)", "SoftCurrency", {"100"}},
             Case{" Re ct( 2.5 ,\u3000 4 )", "Rect", {"2.5", "4"}},
             Case{"AND(DayOfWeek(0,6),NOT(VipEquals(0)))", "AND", {"DayOfWeek(0,6)", "NOT(VipEquals(0))"}},
             Case{"Circle(3)Rect(1", "Circle", {"3"}},
             Case{"Item()", "Item", {""}},
             Case{"Item(gem,,5)", "Item", {"gem", "", "5"}},
             Case{"a,b(c)", "a,b", {"c"}},
             Case{" currency ", " currency ", {}},
             Case{"", "", {}},
         }) {
        auto parsed = InfoUtil::parseCommand(command);
        EXPECT_EQ(parsed.type, type) << command;
        EXPECT_EQ(parsed.variables, variables) << command;
    }
    EXPECT_EQ(InfoUtil::buildCommandString("Item", {"gem", "5"}), "Item(gem,5)");
    // An empty list does not survive the way back: Item() is parsed as one empty argument.
    EXPECT_EQ(InfoUtil::buildCommandString("Item", {}), "Item()");
    // The part a_ contains the separator itself, so two parts go in and three come out.
    EXPECT_EQ(InfoUtil::splitKey(InfoUtil::genKey("a_", "b")), (List<std::string>{"a", "", "b"}));
}

TEST(CommandString, RefusesWhatIsNeverClosed) {
    // The second closes only its inner bracket, and the third closes one that was not opened.
    for (auto command : {"Rect(2", "Rect(2,(3)", "a)"})
        EXPECT_THROW(InfoUtil::parseCommand(command), ArgumentException) << command;
    EXPECT_EQ(InfoUtil::parseCommand<Area>("circle(3)").type, Area::Circle);
    EXPECT_THROW(InfoUtil::parseCommand<Area>("Cone(3)"), ArgumentException);
}

TEST(CommandString, ReadsNumbersAsDesignersWriteThem) {
    runtime::LogCapture log;
    struct Case {
        const char* text;
        std::optional<int> value;
    };
    // Thousands commas, a trailing minus and a fraction of zeros are accepted. A real fraction, an
    // exponent or a blank after the sign gives no value, and neither does 99999999999, which does
    // not fit into 32 bits.
    for (auto [text, value] : {Case{" 12 ", 12},
                               {"1,000", 1000},
                               {"12.0", 12},
                               {"5-", -5},
                               {"+7", 7},
                               {"12.5", {}},
                               {"1e3", {}},
                               {"", {}},
                               {".", {}},
                               {"- 5", {}},
                               {"99999999999", {}}})
        EXPECT_EQ(CommandStringUtil::tryParseInt(text), value) << text;
    EXPECT_TRUE(log.has("Int parse failed from 12.5"));

    EXPECT_EQ(CommandStringUtil::tryParseFloat("2.5"), 2.5f);
    EXPECT_EQ(CommandStringUtil::tryParseDecimal("50.0")->toText(), "50.0");
    EXPECT_EQ(CommandStringUtil::tryParsePercent("12.5%"), 0.125f);
    // Without a percent sign nothing is divided: 50 stays 50 and does not become 0.5.
    EXPECT_EQ(CommandStringUtil::tryParsePercent("50"), 50.0f);
    EXPECT_FALSE(CommandStringUtil::tryParsePercent("1e2%"));
    // The sign is cut off before the number is read, so the log shows 1e2 without it.
    EXPECT_TRUE(log.has("Percent parse failed from 1e2"));
}

TEST(CommandString, NamesEnumeratorsAndLogsWhatIsNone) {
    runtime::LogCapture log;
    EXPECT_EQ(CommandStringUtil::tryParseEnum<Area>("rect", "s1"), Area::Rect);
    // A number counts as a name if an enumerator has that value: Rect is 2, and none is 7.
    EXPECT_EQ(CommandStringUtil::tryParseEnum<Area>("2", "s1"), Area::Rect);
    EXPECT_FALSE(CommandStringUtil::tryParseEnum<Area>("7", "s1"));
    EXPECT_TRUE(log.has("Enum Area parse failed from 7 - traceId: s1"));
    EXPECT_EQ(EnumStringUtil::get(Area::Rect), "Rect");
    EXPECT_EQ(EnumStringUtil::get(Area(7)), "7");
    EXPECT_TRUE(log.has("EnumStringUtil.get<T>: Area does not contain value 7"));
    EXPECT_FALSE(CommandStringUtil::checkParam({"3"}, 2, Area::Rect, "s1"));
    EXPECT_TRUE(log.has("Area: Rect param is not valid, expected 2 params | input: 3 , traceId: s1"));
}

}
