/*
 * Checks that checkRosterTables finds what would stop a roster from growing. The fixture first
 * loads a small set of tables without faults, then a test replaces some of them with damaged ones
 * and compares the report. Replacing works because loading a table again discards its earlier
 * rows. Faults are compared as a whole list, so their number, wording and order all count.
 */
#include "data/roster/rosterchecks.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/characters/characterpersonalinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/loadtable.h"

namespace Tavik {

namespace {

using runtime::Json;

// Writes a table as a test needs it: all rows from a number to another, made from one.
template <class TRow> void loadRows(int first, int last, const std::function<void(Json& row, int i)>& make) {
    Json rows = Json::array();
    // The row refers to an object inside the array, so what make assigns lands there directly. The
    // reference holds only until the next row is added, so make must not keep it.
    for (int i = first; i <= last; ++i) make(rows.emplace_back(Json::object()), i);
    loadTable<TRow>(rows.dump());
}

// Built anew on each call, so a test may damage its copy freely. Tests address the steps by index:
// 1 is grade 20, 4 is grade 41 and 8 is grade 61.
Json upgradeSteps() {
    return runtime::parseJson(R"([
        {"grade": 10}, {"grade": 20, "costGrade": 10, "costCount": 2, "needSameCard": true},
        {"grade": 30, "costGrade": 20, "costCount": 2}, {"grade": 40, "costGrade": 30, "costCount": 2},
        {"grade": 41, "costGrade": 40, "costCount": 1}, {"grade": 50, "costGrade": 40, "costCount": 1},
        {"grade": 51, "costGrade": 50, "costCount": 1}, {"grade": 60, "costGrade": 50, "costCount": 1},
        {"grade": 61, "costGrade": 60, "costCount": 1}, {"grade": 70, "costGrade": 60, "costCount": 4}])",
                              "steps");
}

// The smallest roster that passes: each test breaks one thing.
struct RosterChecks : testing::Test {
    RosterChecks() {
        loadTable<DynamicSkillInfo>(R"([{"skillId": "rage"}])");
        loadTable<WeaponInfo>(R"([{"weaponId": "sword", "finalForm": [{}]}])");
        loadRows<CharacterPersonalInfo>(1, 26, [](Json& row, int i) { row["key"] = std::to_string(i); });
        loadCards([](Json&, int) {});
        loadSteps(upgradeSteps());
        loadLevels(100);
        loadRows<GearInfo>(1, 1, [](Json& row, int) {
            row = {{"gearId", "Gloves1"}, {"type", "Gloves"}, {"skillListId", "rage"}};
        });
        loadTable<GearGradeInfo>(R"([{"grade": 10}, {"grade": 20, "costTier": 10, "costCount": 2}])");
        // Five types for each of the two grades: row 7 gets grade 20 and type 2.
        loadRows<GearStatInfo>(0, 9, [](Json& row, int i) {
            row = {{"grade", 10 + i / 5 * 10}, {"gearType", i % 5}};
        });
        loadRows<GearLevelInfo>(2, 100, [](Json& row, int i) { row = {{"level", i}, {"costGold", 1}}; });
        loadRows<ItemInfo>(0, 14, [](Json& row, int i) {
            constexpr const char* BLUEPRINTS[] = {"chip", "gloves", "armor", "core", "shoes"};
            row["itemId"] = i < 5 ? formatText("blueprint_{0}", BLUEPRINTS[i])
                                  : formatText("merge_gear_{0}_{1}", i % 5 + 1, i / 5 * 10);
            row["type"] = i < 5 ? "Blueprint" : "Material";
            row["iconPath"] = "icon";
        });
        // The text contains a bracket followed by a quote, which would end a plain raw string
        // after "hp(3"; hence the delimiter.
        loadTable<TalentInfo>(
            R"json([{"cost": 1, "stat": [{"rawValue": "hp(3)", "statType": "hp", "statValue": 3}]}])json");
        loadTable<PlayerProgressInfo>(R"([{"level": 1, "nextLvExp": 5}])");
    }
    static void loadCards(const std::function<void(Json& row, int i)>& change) {
        loadRows<CharacterCardInfo>(1, 26, [&](Json& row, int i) {
            row = {{"cardId", formatText("character_{0}", i)},
                   {"personalId", std::to_string(i)},
                   {"characterConfigPath", "x"},
                   {"speedBase", 9},
                   {"mainWeaponId", "sword"},
                   {"ultimateSkillId", "rage"},
                   {"ultGaugeBase", 60},
                   {"characterSkills", {"rage", "rage", "rage"}}};
            // Runs after the row is filled, so a test overrides single values and keeps the rest
            // intact.
            change(row, i);
        });
    }
    static void loadSteps(const Json& steps) {
        loadRows<CharacterGradeConfigInfo>(1, 1, [&](Json& row, int) {
            row = {{"id", 1}, {"upgradeTable", steps}};
        });
    }
    static void loadLevels(int last) {
        loadRows<CharacterLevelInfo>(1, last, [](Json& row, int i) {
            // Each level costs 10, so the running total is ten times the level and the two columns
            // agree.
            row = {{"level", i}, {"expToNextLevel", 10}, {"cumulativeExp", 10 * i}};
        });
    }
    static void expectFaults(const List<std::string>& faults) {
        TableReport report;
        checkRosterTables(report);
        EXPECT_EQ(report.faults, faults);
    }
};
}

// The ground for the other tests: if the untouched tables had a fault, it would turn up in their
// lists too.
TEST_F(RosterChecks, PassWhatCanGrow) { expectFaults({}); }

TEST_F(RosterChecks, CardsNeedWhatTheyName) {
    loadCards([](Json& row, int i) {
        if (i == 3) row["mainWeaponId"] = "spoon";
        // This breaks two rules at once, the number of skills and the name of the second one, so
        // card 4 appears twice below.
        if (i == 4) row["characterSkills"] = {"rage", "sulk"};
        // Card 22 already has this person. The fault is reported at the later card only.
        if (i == 26) row["personalId"] = "22";
    });
    expectFaults({
        R"(Character/CharacterCardInfo["character_3"].mainWeaponId: WeaponInfo has no row "spoon")",
        R"(Character/CharacterCardInfo["character_4"].characterSkills: three skills are needed)",
        R"(Character/CharacterCardInfo["character_4"].characterSkills[1]: Dungeon/DynamicSkillInfo has no row "sulk")",
        R"(Character/CharacterCardInfo["character_26"].personalId: another one of the first team is the same person)",
    });
}

TEST_F(RosterChecks, TheLadderOfGradesIsWhole) {
    auto steps = upgradeSteps();
    steps[1]["costCount"] = 1;
    steps[3]["costGrade"] = 70;
    steps[4]["needSameCard"] = true;
    steps[4]["costCount"] = 3;
    // No step costs grade 61, so its removal yields a single fault. It lies behind the steps
    // changed above, so their indexes stay valid.
    steps.erase(8);
    loadSteps(steps);
    expectFaults({
        R"(Character/CharacterGradeConfigInfo["1"].upgradeTable[1]: the tutorial merges two of the same card of grade 10)",
        R"(Character/CharacterGradeConfigInfo["1"].upgradeTable[3].costGrade: a lower grade of the list expected)",
        R"(Character/CharacterGradeConfigInfo["1"].upgradeTable[4].costCount: there is room for two of one card)",
        R"(Character/CharacterGradeConfigInfo["1"].upgradeTable: grade 61 is missing)",
    });
}

TEST_F(RosterChecks, LevelsHaveNoGaps) {
    loadLevels(99);
    // The first stat lacks the statValue that its rawValue promises. The second is given as text
    // and can be read, but its type is refused.
    loadTable<TalentInfo>(
        R"json([{"level": 1, "cost": 1, "stat": [{"rawValue": "hp(3)", "statType": "hp"}, "armor(1)"]}])json");
    loadTable<PlayerProgressInfo>(R"([{"level": 1}])");
    expectFaults({
        "Character/CharacterLevelInfo: rows up to 100 are needed",
        R"(TalentInfo["1"].level: 0 expected)",
        R"(TalentInfo["1"].stat[0].rawValue: statType and statValue tell something else)",
        R"(TalentInfo["1"].stat[1].statType: atk or hp expected: no rule of the battle reads the others)",
        R"(PlayerProgressInfo["1"].nextLvExp: a number above 0 expected)",
    });
}

TEST_F(RosterChecks, GearCanBeMergedAndTakenApart) {
    // Grade 21 has no stats, since the fixture has them for 10 and 20 only. Its cost is broken as
    // well.
    loadTable<GearGradeInfo>(R"([{"grade": 10}, {"grade": 20, "costTier": 10, "costCount": 2},
                                 {"grade": 21, "costTier": 30, "needSameKey": true}])");
    loadTable<ItemInfo>(R"([{"itemId": "blueprint_chip", "type": "Ticket", "iconPath": "icon"}])");
    TableReport report;
    checkRosterTables(report);
    EXPECT_EQ(report.faults.size(),
              10u + 5 + 3 + 1 + 4);  // stand-ins, stats, costs, the type, blueprints
    EXPECT_EQ(report.faults[0], R"(Gear/GearGradeInfo["20"]: ItemInfo has no row "merge_gear_1_10")");
    // The missing key is grade 21 followed by type 0.
    EXPECT_EQ(report.faults[10], R"(Gear/GearGradeInfo["21"]: Gear/GearStatInfo has no row "210")");
}

TEST_F(RosterChecks, EmptyTablesAreLeftAlone) {
    // A table without any rows is not held to be incomplete: levels up to 99 are a fault, no
    // levels at all are none. Tables that still have rows must not complain about the empty ones
    // either.
    resetTable<CharacterCardInfo>();
    resetTable<CharacterLevelInfo>();
    resetTable<GearInfo>();
    resetTable<ItemInfo>();
    resetTable<GearGradeInfo>();
    resetTable<TalentInfo>();
    expectFaults({});
}
}
