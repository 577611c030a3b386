/*
 * Tests how writeOutKin puts the members of named kin in the place of a row's "like" and applies
 * "without", "with" and "times". The helper writtenOut sets the row under test before a fixed list
 * of kin and returns either the resulting JSON or the message of the FormatException, so good and
 * bad cases are both compared as text. Stage and Wave give the function the field types it works
 * from.
 */
#include "data/table/compiler/kin.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "basics/names.h"

namespace Tavik {

namespace {

struct Wave {
    std::string id, enemy;
    std::int32_t hp = 0;
    float speed = 0;
    void fields(runtime::FieldList& f) { f("id", id)("enemy", enemy)("hp", hp)("speed", speed); }
};
struct Stage {
    std::string id, map;
    List<Wave> waves;
    void fields(runtime::FieldList& f) { f("id", id)("map", map)("waves", waves); }
};

// The kin themselves do not appear in the result. hen and egg are like each other, which is an
// error only once a row uses one of them. Quotes are removed to keep the expected texts readable.
std::string writtenOut(const std::string& row) {
    constexpr auto KIN = R"({"kin": "marsh", "map": "marsh", "waves": [{"id": "a", "like": "bat", "hp": 10},
                                                                       {"id": "b", "enemy": "rat", "hp": 1}]},
                            {"kin": "bat", "enemy": "bat", "speed": 2},
                            {"kin": "night", "map": "night", "times": {"hp": 2}},
                            {"kin": "twice", "times": {"hp": 2}},
                            {"kin": "torn", "waves": [{"id": "a"}, {}, 5, null]},
                            {"kin": "hen", "like": "egg"}, {"kin": "egg", "like": "hen"})";
    auto rows = runtime::parseJson(formatText("[{0}, {1}]", row, KIN), "rows");
    try {
        std::string text = writeOutKin(runtime::typeOf<List<Ptr<Stage>>>(), rows, "Stages").dump();
        std::erase(text, '"');
        return text;
    } catch (const FormatException& e) {
        return e.message();
    }
}

}

TEST(Kin, GiveARowAllThatItDoesNotSayItself) {
    // In the second case wave b is matched by its id: hp 7 replaces 1 and the rat stays, while the
    // new c goes to the end. In the third the later kin, night, wins the map, and its factor 2 is
    // multiplied with the row's 0.13: hp 10 becomes 2.6 and is written as 3, hp 1 becomes 0.26 and
    // is written as 1, not 0.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"id": "s", "like": "marsh"})",
         "[{id:s,map:marsh,waves:[{id:a,enemy:bat,speed:2,hp:10},{id:b,enemy:rat,hp:1}]}]"},
        {R"({"id": "s", "like": "marsh", "without": ["a"], "waves": [{"id": "c"}, {"id": "b", "hp": 7}]})",
         "[{id:s,map:marsh,waves:[{id:b,enemy:rat,hp:7},{id:c}]}]"},
        {R"({"id": "s", "like": ["marsh", "night"], "with": {"bat": "owl"}, "times": {"hp": "0.13", "speed": 1.1}})",
         "[{id:s,map:night,waves:[{id:a,enemy:owl,speed:2.2,hp:3},{id:b,enemy:rat,hp:1}]}]"},
    };
    for (auto [row, expected] : cases) EXPECT_EQ(writtenOut(row), expected);
}

TEST(Kin, LeaveWhatMakesNoSenseForTheReaderOfTheRowToRefuse) {
    // A list with an element that has no id cannot be matched, so it replaces the list of the kin
    // whole. In the last case hp 1 times 1e30 is far beyond the 32 bits of the field and is still
    // written out.
    const std::pair<const char*, const char*> cases[] = {
        {"null", "[null]"},
        {R"({"like": "marsh", "waves": [{"id": "c"}, {}, {"id": "d"}]})", "waves:[{id:c},{},{id:d}]"},
        {R"({"like": ["torn", "marsh"], "waves": 7})", "waves:7"},
        {R"({"like": "marsh", "times": {"hp": 1e30}})", "hp:1e+30"},
    };
    for (auto [row, expected] : cases) EXPECT_THAT(writtenOut(row), testing::HasSubstr(expected));
}

TEST(Kin, TellWhatIsWrong) {
    // twice consists of nothing but "times", and that is enough to bar it from a wave; bat has
    // none, so wave a of marsh may be like it. Only a part of each message is compared.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"id": "s", "like": "moor"})", R"(Stages: "moor": no kin has this name)"},
        {R"({"id": "s", "like": "hen"})", "it is like itself"},
        {R"({"kin": "bat"})", "two kin have this name"},
        {R"({"id": "s", "times": {"hp": "much"}})", "a number for each name expected"},
        {R"({"id": "s", "waves": [{"id": "a", "like": "night"}]})", "only a whole row"},
        {R"({"id": "s", "waves": [{"like": "twice"}]})", "only a whole row"},
        {R"({"id": "s", "like": "marsh", "times": {"hp": -2}})", "numbers above 0 expected"},
        {R"({"id": "s", "like": "marsh", "times": {"hq": 2}})", R"("hq": the row has no such number)"},
        {R"({"id": "s", "like": "marsh", "without": ["a", "z"]})", R"("z": there is nothing of this name)"},
        {R"({"id": "s", "like": "marsh", "with": ["bat", "owl"]})", "a text for each text expected"},
        {R"({"id": "s", "like": "marsh", "with": {"bat": ["bat"]}})", "a text for each text expected"},
        {R"({"id": "s", "like": [["marsh"], null]})", "no kin has this name"},
    };
    for (auto [row, expected] : cases) EXPECT_THAT(writtenOut(row), testing::HasSubstr(expected));
}

}
