#include <gtest/gtest.h>

#include "data/battle/dynamicskillinfo.h"
#include "data/records/gearrecord.h"
#include "data/roster/gearrules.h"
#include "data/roster/gearskillchartinfo.h"
#include "data/roster/gearsorter.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

using GameConfig::Gear;

namespace {

struct GearTest : testing::Test {
    GearTest() {
        // Two pieces are chips with another kind between them, there are no gloves, and the skill
        // "lost" has no row. KnowsTheGearOfAKind and DescribesItsSkill depend on this.
        loadTable<GearInfo>(R"([
            {"gearId": "Chip2", "type": "Chip", "rarity": "Good", "skillListId": "spark"},
            {"gearId": "Core1", "type": "Core", "skillListId": "lost"}, {"gearId": "Chip1", "type": "Chip"},
            {"gearId": "Shoes1", "type": "Shoes"}])");
    }
    // Grades alone, as a table.
    void loadGrades(std::initializer_list<int> grades) {
        std::string rows;
        // Doubled braces stand for single ones in the format. The grades 10 and 20 become
        // {"grade": 10}, {"grade": 20}, and the brackets are added on loading.
        for (int grade : grades) rows += formatText("{0}{{\"grade\": {1}}}", rows.empty() ? "" : ", ", grade);
        loadTable<GearGradeInfo>("[" + rows + "]");
    }
    runtime::LogCapture log;
};

}

TEST_F(GearTest, EveryStepOfTheLadder) {
    loadGrades({10, 11, 12, 20, 21, 30});
    struct Step {
        int grade, next, previous, levelCap;
    };
    for (auto [grade, next, previous, levelCap] :
         {Step{10, 11, 10, 100}, Step{11, 12, 10, 110}, Step{12, 20, 11, 120}, Step{20, 21, 12, 200},
          Step{21, 30, 20, 210}, Step{30, 30, 21, 300}}) {
        Info<GearGradeInfo> row;
        // At the highest grade the answer is false, but the row is still filled with that grade's
        // own: 30 gives the row of 30. The lowest grade is likewise its own predecessor. The level
        // cap is ten times the grade.
        EXPECT_EQ(Gear::tryGetNextGrade(grade, row), grade != 30) << grade;
        EXPECT_EQ(row->grade, next) << grade;
        EXPECT_EQ(row->gradeLevel(), next / 10 * 10);
        EXPECT_EQ(Gear::tryGetPrevGrade(grade), previous) << grade;
        EXPECT_EQ(Gear::getGradeLevelMaxCap(grade), levelCap);
    }
    EXPECT_EQ(log.count(), 0);
}

TEST_F(GearTest, StepsOverGradesThatAreNotThere) {
    loadGrades({10, 20});
    // The predecessor is the highest grade in the table below the given one, which needs no row
    // itself: 15 gives 10. With nothing below, as for 3, it is the lowest grade.
    EXPECT_EQ(Gear::tryGetPrevGrade(30), 20);
    EXPECT_EQ(Gear::tryGetPrevGrade(15), 10);
    EXPECT_EQ(Gear::tryGetPrevGrade(3), 10);
    Info<GearGradeInfo> row;
    EXPECT_FALSE(Gear::tryGetNextGrade(50, row));
    // A grade without a row leaves the row empty, unlike the highest grade, so a caller may not
    // use it on false without a check.
    EXPECT_FALSE(row);
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: 50"));
}

TEST_F(GearTest, StandInsForMergedGear) {
    struct Case {
        int type, grade;
        const char* id;
    };
    // The id is made of the type plus one and the grade cut to a full ten: type 2 with grade 37
    // gives merge_gear_3_30. Types outside 0 to 4 give an empty id.
    for (auto [type, grade, id] : {Case{0, 23, "merge_gear_1_20"}, Case{1, 10, "merge_gear_2_10"},
                                   Case{2, 37, "merge_gear_3_30"}, Case{3, 40, "merge_gear_4_40"},
                                   Case{4, 70, "merge_gear_5_70"}, Case{5, 20, ""}, Case{-1, 20, ""}}) {
        EXPECT_EQ(Gear::getSpecialMergeGearItemIdByGearType(GearType(type), grade), id);
        EXPECT_EQ(Gear::getRefundSpecialMergeGearItemIdByGearType(GearType(type), grade), id);
    }
}

TEST_F(GearTest, KnowsTheGearOfAKind) {
    auto& ids = GearInfo::manager().gearIdByType;
    EXPECT_EQ(ids.size(), 3);
    // Ids keep the order of the table, so Chip2 comes before Chip1. A kind without gear has no
    // entry at all, not an empty list.
    EXPECT_EQ(ids.get(GearType::Chip), (List<std::string>{"Chip2", "Chip1"}));
    EXPECT_FALSE(ids.contains(GearType::Gloves));

    const char* LETTERS[] = {"R", "S", "S", "S", "S", "S"};
    for (int rarity = 0; rarity < 6; ++rarity) {
        GearInfo gear;
        gear.rarity = GearRarity(rarity);
        EXPECT_EQ(gear.rarityAsKey(), LETTERS[rarity]);
        // This name differs from rarityAsKey above: only rarity 1 is an S here, while there
        // everything from 1 to 5 is.
        EXPECT_EQ(ItemUtil::getGearRarityName(rarity), rarity == 1 ? "S" : "R");
    }
    for (int type = -1; type <= 5; ++type)
        EXPECT_EQ(GearInfo::getGearStatTextSprite(GearType(type)), type < 0 || type > 4 ? ""
                                                                   : type < 2 ? "<sprite name=\"icon_atk\">"
                                                                              : "<sprite name=\"icon_hp\">");
}

TEST_F(GearTest, StatsGrowWithLevels) {
    loadTable<GearStatInfo>(R"([
        {"grade": 10, "gearType": 2, "baseStat": 100, "growthStat": 7},
        {"grade": 20, "gearType": 2, "baseStat": 300, "growthStat": 9},
        {"grade": 10, "gearType": 0, "baseStat": 1}])");
    auto& stats = GearStatInfo::manager();
    struct Case {
        int type, grade, level, value;
    };
    // The value is baseStat plus growthStat for each level: 100 + 7 * 5 = 135. Growth left out of
    // the row counts as 0, and a grade or type without a row gives 0 without a message.
    for (auto [type, grade, level, value] : {Case{2, 10, 5, 135}, Case{2, 10, 0, 100}, Case{2, 20, 200, 2100},
                                             Case{0, 10, 100, 1}, Case{2, 30, 5, 0}, Case{4, 10, 5, 0}})
        EXPECT_EQ(stats.getGearStatValue(type, grade, level), value) << type << " " << grade;
    // The key is the grade followed by the type: 10 and 2 make "102".
    EXPECT_EQ(stats.get("102")->baseStat, 100);
    EXPECT_EQ(log.count(), 0);
}

TEST_F(GearTest, DescribesItsSkill) {
    loadTable<LocalizationInfo>(R"([{"key": "spark_desc", "extraData": {"value_en": "{0} sparks"}}])");
    loadTable<DynamicSkillInfo>(R"([{"skillId": "spark", "levelInfo": [
        {"level": 1, "descriptionId": "spark_desc", "descParam": ["2"]},
        {"level": 2, "descriptionId": "spark_desc", "descParam": ["4"]}]}])");
    auto& gear = GearInfo::manager();
    EXPECT_EQ(gear.get("Chip2")->getGearDynamicSkillDesc(),
              (List<std::pair<int, std::string>>{{1, "2 sparks"}, {2, "4 sparks"}}));
    EXPECT_TRUE(gear.get("Core1")->getGearDynamicSkillDesc().empty());
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: lost"));
}

TEST_F(GearTest, IndexesSkillCharts) {
    loadTable<GearSkillChartInfo>(R"([{"skillChartId": "a", "skills": ["spark;1", "-;0", "spark;2"]}])");
    // A copy, so that the pair added below does not reach the table. The entry "-;0" leaves no key
    // behind.
    auto chart = *GearSkillChartInfo::manager().get("a");
    EXPECT_EQ(chart.skillInfos().keys(), (std::vector{GearGrade(0), GearGrade::Normal}));
    chart.addSkillLevelPair(GearGrade::Normal, SkillLevelPair("spark;9"));
    EXPECT_TRUE(log.has("Duplicate grade: Normal"));
    // The first pair of a grade wins: the 9 is refused and logged, and the 2 stays.
    EXPECT_EQ(chart.skillInfos().get(GearGrade::Normal).level, 2);
}

TEST_F(GearTest, SortsByEveryMode) {
    auto gear = [](const char* key, const char* id, int grade, int level, std::int64_t time) {
        GearRecord record;
        record.key = key, record.gearId = id, record.grade = grade, record.level = level,
        record.getTime = time;
        return record;
    };
    // Pieces a and c share a grade, b and d a level, which shows that ties keep the order of the
    // list. The time of a does not fit into 32 bits: cut to them it would be 0 and a would come
    // first in mode 6. Piece d has an id without a row.
    List<GearRecord> all = {gear("a", "Core1", 20, 1, 1LL << 40), gear("b", "Chip1", 30, 5, 7),
                            gear("c", "Shoes1", 20, 9, 8), gear("d", "Nothing", 10, 5, 9)};
    // Modes 1 to 8 come in pairs, falling and rising, by grade, level, time and type. The unknown
    // piece d is last in mode 7 and first in mode 8. Modes 0 and 9 leave the list as it was.
    const char* ORDERS[] = {"abcd", "bacd", "dacb", "cbda", "abdc", "adcb", "bcda", "cabd", "dbac", "abcd"};
    for (int mode = 0; mode <= 9; ++mode) {
        GearSorter sorter;
        sorter.sortType = GearSorter::SortType(mode);
        std::string order;
        for (auto& record : sorter.sortGear(all)) order += record.key;
        EXPECT_EQ(order, ORDERS[mode]) << mode;
    }
}

TEST(GearRecord, KeepsFlagsApart) {
    GearRecord record;
    record.setStatusFlag(GearRecord::RecordStatus::Locked, true);
    record.setStatusFlag(GearRecord::RecordStatus::Equip, true);
    EXPECT_TRUE(record.isLocked() && record.isEquipped());
    record.setStatusFlag(GearRecord::RecordStatus::Locked, false);
    // Clearing one flag must leave the other, so only the bit of Equip remains.
    EXPECT_EQ(record.status, 1);
    // All bits of the flag must be set: 1 holds only one of the two in 3. A flag of 0 asks for
    // none and is therefore met.
    EXPECT_FALSE(ItemUtil::recordStatusHasFlag(1, 3));
    EXPECT_TRUE(ItemUtil::recordStatusHasFlag(1, 0));
}

}
