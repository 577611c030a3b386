/*
 * Tests how writeOutLadders turns one row with a range such as 1 .. 3 into a row for each step,
 * with values that follow rules. A number field holds the rule itself, a text holds rules in
 * braces. The helper writtenOut prints one JSON row to a line and lets a FormatException through
 * to the tests that look at its message.
 */
#include "data/table/compiler/ladders.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/names.h"

namespace Tavik {

namespace {

struct Effect {
    std::int32_t level = 0;
    std::string text;
    void fields(runtime::FieldList& f) { f("level", level)("text", text); }
};
struct Step {
    std::int32_t level = 0, cost = 0, total = 0;
    float speed = 0;
    std::string text;
    List<Effect> effects;
    void fields(runtime::FieldList& f) {
        f("level", level)("cost", cost)("total", total)("speed", speed)("text", text)("effects", effects);
    }
};

std::string writtenOut(const char* rows) {
    auto& type = runtime::typeOf<List<Ptr<Step>>>();
    std::string lines;
    for (auto& row : writeOutLadders(type, runtime::parseJson(rows, "rows"), "Steps"))
        lines += row.dump() + "\n";
    return lines;
}

}

TEST(Ladders, TakeAWordForEachRow) {
    // The first braces hold two words for two rows, the first of them empty. The second hold
    // three, which does not fit, so they stay as they are.
    EXPECT_EQ(writtenOut(R"([{"level": "1 .. 2", "text": "Bow{ | Final} {a | b | c}"}])"),
              R"({"level":1,"text":"Bow {a | b | c}"})"
              "\n"
              R"({"level":2,"text":"BowFinal {a | b | c}"})"
              "\n");
}

TEST(Ladders, KeepTheDecimalCommaOfAText) {
    // {1,2} is a list of two values for the two rows, while in {0,5, 2} the comma before the blank
    // separates and the other one is decimal. 0,85 + 0,15 is written as a plain 1.
    EXPECT_EQ(writtenOut(R"([{"level": "1 .. 2", "text": "{0,85 +0,15} {1,2} {0,5, 2} {0.5 +1}"}])"),
              R"({"level":1,"text":"0,85 1 0,5 0.5"})"
              "\n"
              R"({"level":2,"text":"1 2 2 1.5"})"
              "\n");
}

TEST(Ladders, GrowByTheirRules) {
    // The running total also counts the plain row before the ladder: 5 + 10 = 15, then 15 + 15 =
    // 30, then 30 + 20 = 50.
    EXPECT_EQ(writtenOut(R"([{"level": 1, "cost": 5},
                             {"level": "2 .. 4", "cost": "10 +5", "total": "total cost", "speed": "1 -0.1"}])"),
              R"({"level":1,"cost":5})"
              "\n"
              R"({"level":2,"cost":10,"total":15,"speed":1.0})"
              "\n"
              R"({"level":3,"cost":15,"total":30,"speed":0.9})"
              "\n"
              R"({"level":4,"cost":20,"total":50,"speed":0.8})"
              "\n");
    // The first two levels set the distance, 10, up to the end at 30. The cost is multiplied from
    // row to row: 100, 150, 225.
    EXPECT_EQ(writtenOut(R"([{"level": "10, 20 .. 30", "cost": "100 *1.5", "speed": "2, 1.5, 1"}])"),
              R"({"level":10,"cost":100,"speed":2.0})"
              "\n"
              R"({"level":20,"cost":150,"speed":1.5})"
              "\n"
              R"({"level":30,"cost":225,"speed":1.0})"
              "\n");
}

TEST(Ladders, FillTextsAlsoInsideOfLists) {
    // n is no field of Step: it drives the ladder and is gone from the rows. The inner ladder is
    // written out within each outer row, where {level} is its own and {n} that of the outer row.
    // {0} is left alone.
    EXPECT_EQ(
        writtenOut(R"([{"n": "1 .. 2", "text": "step {n} of {0}: {5 +5}%",
                              "effects": [{"level": "1 .. 2", "text": "{level}"}, {"text": "{n}"}]}])"),
        R"({"text":"step 1 of {0}: 5%","effects":[{"level":1,"text":"1"},{"level":2,"text":"2"},{"text":"1"}]})"
        "\n"
        R"({"text":"step 2 of {0}: 10%","effects":[{"level":1,"text":"1"},{"level":2,"text":"2"},{"text":"2"}]})"
        "\n");
}

// A comma is a decimal one, so this would grow from 1.
TEST(Ladders, RefuseACommaBetweenThousands) {
    // 0,125 with its leading 0 passes. The index in Steps[1] counts the rows as they were written,
    // not the three that the first one grows into.
    try {
        writtenOut(
            R"([{"n": "1 .. 3", "text": "{0,5 +0,125} s"}, {"n": "1 .. 3", "text": "{1,000 +500} coins"}])");
        ADD_FAILURE();
    } catch (const FormatException& e) {
        EXPECT_EQ(e.message(),
                  "Steps[1]: \"1,000 +500\" has a comma before three digits; write thousands without one");
    }
}

TEST(Ladders, TellWhatIsNoRule) {
    // The second rule has three values for two rows, the third names no member to sum, and the
    // last names one that the row does not set.
    for (auto rule : {"much", "1, 2, 3", "total", "total speed"}) {
        // Doubled braces come out of formatText as single ones, and {0} takes the rule.
        auto rows = formatText(R"([{{"level": "1 .. 2", "cost": "{0}"}}])", rule);
        try {
            writtenOut(rows.c_str());
            ADD_FAILURE() << rule;
        } catch (const FormatException& e) {
            EXPECT_EQ(e.message(), formatText("Steps[0].cost: \"{0}\" is no rule for 2 rows", rule));
        }
    }
}

}
