/*
 * Checks the rules for characters: the ladder of grades, the cost of levels, health and attack,
 * localized texts and sort orders. Rules that only calculate run as plain tests, while those that
 * read rows use a fixture that loads small tables anew for each test. These tables have gaps and
 * broken entries, so the same rows serve for results and for failures. Where a test checks both,
 * it asserts a silent log before it makes the call that writes to it.
 */
#include <gtest/gtest.h>

#include "data/roster/characters/characterassetconfig.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardsorter.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterpersonalinfo.h"
#include "data/roster/characters/tutorialcharacters.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

namespace {

// The order that getSortOrder gives to a record it cannot place, and also its upper limit for
// times.
constexpr int LAST = 715827882;

// The log is a member, so it exists before the constructor's body loads the tables. Loading them
// must therefore write nothing, or the tests that expect a count of 0 would fail.
struct Characters : testing::Test {
    Characters() {
        loadTable<CharacterGradeConfigInfo>(R"([{"id": 1, "upgradeTable": [
            {"grade": 20, "costGrade": 10, "costCount": 2, "needSameCard": true, "gradeAttackBase": 5,
             "gradeHealthBase": 50},
            {"grade": 41, "gradeAttackBase": 9}, {"grade": 70, "costCount": 4}]},
            {"id": 2, "upgradeTable": [{"grade": 10, "costCount": 9}]}])");
        // Level 4 has no row and level 5 has a cumulativeExp of 0. CostBetweenLevels needs both,
        // so filling either in changes its expected numbers.
        loadTable<CharacterLevelInfo>(R"([
            {"level": 1, "expToNextLevel": 10, "levelAttackBase": 3, "levelHealthBase": 30, "cumulativeExp": 10},
            {"level": 2, "expToNextLevel": 20, "cumulativeExp": 30},
            {"level": 3, "expToNextLevel": 40, "cumulativeExp": 70},
            {"level": 5, "expToNextLevel": 80, "cumulativeExp": 0},
            {"level": 6, "expToNextLevel": 90, "cumulativeExp": 240}])");
        loadTable<CharacterCardInfo>(R"([
            {"cardId": "knight", "type": "Melee", "rarity": "SuperRare", "displayName": "knight_name"},
            {"cardId": "mage", "type": "Special"}])");
        // There is no row for "lost_desc", and "broken_desc" asks for a parameter {7} that no
        // skill supplies. DescribesSkills relies on both, and NamesGrades on grade 50 having no
        // name.
        loadTable<LocalizationInfo>(R"([
            {"key": "character_item_grade_40", "extraData": {"value_en": "Epic"}},
            {"key": "knight_name", "extraData": {"value_en": "Sir Gleam"}},
            {"key": "slash_name", "extraData": {"value_en": "Slash"}},
            {"key": "slash_desc", "extraData": {"value_en": "{0} hits in {1} s"}},
            {"key": "broken_desc", "extraData": {"value_en": "{0} and {7}"}}])");
        loadTable<DynamicSkillInfo>(R"([
            {"skillId": "slash", "displayName": "slash_name", "levelInfo": [
                {"level": 1, "descriptionId": "slash_desc", "descParam": ["3", "2"]},
                {"level": 2, "descriptionId": "slash_desc", "descParam": ["5", "2"]},
                {"level": 3, "descriptionId": " "},
                {"level": 4, "descriptionId": "lost_desc", "descParam": ["5"]},
                {"level": 5, "descriptionId": "broken_desc", "descParam": ["5"]}]},
            {"skillId": "empty"}])");
    }
    runtime::LogCapture log;
};

}

// Walks the ladder from grade 10 and checks each grade's successor, level cap and skill levels.
// The rows after the tenth are grades that are no step of it: they get a cap of 100, and their
// next grade is the next full ten, as 25 leads to 30, but never more than 70.
TEST(CharacterGrades, EveryStepOfTheLadder) {
    using Unlocked = CharacterCardUtil::UnlockedSkillDesc;
    // A locked slot has no level at all, which is not the same as level 0.
    constexpr auto LOCKED = std::nullopt;
    struct Step {
        int grade, next, levelCap;
        // Slot levels below 70 belong to exact grades: 61 gives 3 and 3, while 65 gives none. The
        // flag at the end is a threshold instead, true from 60 on, so 65 and 69 have it without
        // any slot.
        Unlocked skills;
    };
    const Step LADDER[] = {
        {10, 20, 10, {LOCKED, LOCKED, LOCKED, false}},
        {20, 30, 20, {LOCKED, LOCKED, LOCKED, false}},
        {30, 40, 30, {LOCKED, LOCKED, LOCKED, false}},
        {40, 41, 40, {1, LOCKED, LOCKED, false}},
        {41, 50, 50, {2, LOCKED, LOCKED, false}},
        {50, 51, 60, {2, 1, LOCKED, false}},
        {51, 60, 70, {2, 2, LOCKED, false}},
        {60, 61, 80, {2, 2, LOCKED, true}},
        {61, 70, 90, {3, 3, LOCKED, true}},
        {70, 70, 100, {3, 3, 1, true}},
        // Beside the ladder.
        {0, 10, 100, {LOCKED, LOCKED, LOCKED, false}},
        {25, 30, 100, {LOCKED, LOCKED, LOCKED, false}},
        {35, 40, 100, {LOCKED, LOCKED, LOCKED, false}},
        {45, 50, 100, {LOCKED, LOCKED, LOCKED, false}},
        {59, 60, 100, {LOCKED, LOCKED, LOCKED, false}},
        {65, 70, 100, {LOCKED, LOCKED, LOCKED, true}},
        {69, 70, 100, {LOCKED, LOCKED, LOCKED, true}},
        {75, 70, 100, {3, 3, 1, true}},
    };
    int grade = 10;
    for (auto& step : LADDER) {
        // Only the first ten rows form the ladder, so a new step must change this number too. The
        // loop takes rows by reference because a copy would have an address outside the array.
        // Each result of getNextGrade is fed back in, so a skipped step shows up in the next row;
        // 70 leads to itself.
        if (&step < LADDER + 10) {
            EXPECT_EQ(grade, step.grade);
            grade = CharacterCardUtil::getNextGrade(grade);
        }
        EXPECT_EQ(CharacterCardUtil::getNextGrade(step.grade), step.next) << step.grade;
        EXPECT_EQ(CharacterCardUtil::getGradeLevelMaxCap(step.grade), step.levelCap) << step.grade;
        EXPECT_EQ(CharacterCardUtil::getUnlockedSkillDescByGrade(step.grade), step.skills) << step.grade;
    }
    // A slot opens at the grade that first gives it a level.
    for (auto [slot, unlock] : {std::pair(0, 40), {1, 50}, {2, 70}}) {
        EXPECT_EQ(CharacterCardUtil::getSkillUnlockGradeBySkillSlot(slot), unlock);
        EXPECT_EQ(CharacterCardUtil::getUnlockedSkillDescByGrade(unlock).getSkillLevelBySlot(slot), 1);
    }
    // Slots run from 0 to 2. Outside them the two lookups differ: the unlock grade falls back to
    // 70, while the level is empty.
    EXPECT_EQ(CharacterCardUtil::getSkillUnlockGradeBySkillSlot(-1), 70);
    EXPECT_EQ(CharacterCardUtil::getUnlockedSkillDescByGrade(70).getSkillLevelBySlot(3), std::nullopt);
}

TEST(CharacterGrades, Parts) {
    // The flag decides whether the first number is divided by ten: 41 gives 4 or 40, each with the
    // rest 1. Below 10 the divided form returns the grade itself, so 7 gives 7 and not 0.
    EXPECT_EQ(CharacterCardUtil::getGradePair(41, true), std::pair(4, 1));
    EXPECT_EQ(CharacterCardUtil::getGradePair(41, false), std::pair(40, 1));
    EXPECT_EQ(CharacterCardUtil::getGradePair(7, true), std::pair(7, 7));
    EXPECT_EQ(CharacterCardUtil::getGradePair(7, false), std::pair(0, 7));
}

TEST_F(Characters, FindsTheStepOfAGrade) {
    auto step = CharacterGradeConfigInfo::getUpgradeConfig(20);
    EXPECT_TRUE(step.valid() && step.needSameCard);
    EXPECT_EQ(step.gradeHealthBase, 50);
    // Reads the step after the given grade: 40 leads to the row of 41 with its attack of 9, and 61
    // to the row of 70 with its costCount of 4.
    EXPECT_EQ(CharacterGradeConfigInfo::getNextGradeConfig(40).gradeAttackBase, 9);
    EXPECT_EQ(CharacterGradeConfigInfo::getNextGradeConfig(61).costCount, 4);
    // Grades off either end of the ladder are refused without a message, and so is the step after
    // 70. Grade 45 lies within it but has no row, which is logged; hence the count is checked
    // before that call.
    for (int outside : {9, 71, -1}) EXPECT_FALSE(CharacterGradeConfigInfo::getUpgradeConfig(outside).valid());
    EXPECT_FALSE(CharacterGradeConfigInfo::getNextGradeConfig(70).valid());
    EXPECT_EQ(log.count(), 0);
    EXPECT_FALSE(CharacterGradeConfigInfo::getUpgradeConfig(45).valid());
    EXPECT_TRUE(log.has("Cannot find upgrade table item for grade 45"));
    resetTable<CharacterGradeConfigInfo>();
    EXPECT_FALSE(CharacterGradeConfigInfo::getUpgradeConfig(20).valid());
}

TEST_F(Characters, CostBetweenLevels) {
    struct Case {
        int from, to, total, sum;
    };
    // The second number adds expToNextLevel from the first level up to the one before the last,
    // skipping levels without a row: 4 to 7 is 80 + 90 = 170. The first number is looked up in
    // cumulativeExp where there is more than one step: 1 to 4 gives the 70 of level 3. A single
    // step takes its own cost, so 5 to 6 is 80 although the cumulativeExp of level 5 is 0.
    for (auto [from, to, total, sum] :
         {Case{1, 2, 10, 10}, Case{1, 3, 30, 30}, Case{1, 4, 70, 70}, Case{2, 4, 70, 60}, Case{5, 5, 0, 0},
          Case{6, 5, 0, 0}, Case{4, 5, 0, 0}, Case{1, 5, 10, 70} /* level 4 has no row */,
          Case{4, 7, 0, 170} /* nor has the first */, Case{5, 7, 0, 170} /* the first total is 0 */,
          Case{5, 6, 80, 80}, Case{7, 9, 0, 0}})
        EXPECT_EQ(CharacterLevelInfo::getCostBetweenLevel(from, to), std::pair(total, sum))
            << from << " to " << to;
}

TEST_F(Characters, AddsUpLevelAndGrade) {
    // Health comes first in the pair: 30 of the level and 50 of the grade make 80, and 3 + 5 make
    // the attack of 8. A part without a row counts as 0, so level 99 leaves just what the grade
    // gives.
    EXPECT_EQ(CharacterCardUtil::getCharacterTotalHpAndAtk(1, 20), std::pair(80.f, 8.f));
    EXPECT_EQ(CharacterCardUtil::getCharacterTotalHpAndAtk(1, 41), std::pair(30.f, 12.f));
    EXPECT_EQ(log.count(), 0);
    EXPECT_EQ(CharacterCardUtil::getCharacterTotalHpAndAtk(99, 20), std::pair(50.f, 5.f));
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: 99"));
}

TEST_F(Characters, NamesGrades) {
    EXPECT_EQ(CharacterCardUtil::getGradeLocalizedName(40), "Epic");
    EXPECT_EQ(CharacterCardUtil::getGradeLocalizedName(41), "Epic+1");
    // Grade 51 is named after 50, which has no text here, so only the suffix is left.
    EXPECT_EQ(CharacterCardUtil::getGradeLocalizedName(51), "+1");
    EXPECT_EQ(CharacterCardInfo::manager().get("knight")->getLocalizedName(), "Sir Gleam");
    EXPECT_EQ(CharacterCardInfo::manager().get("knight")->getRarityAsKey(), "S");
    EXPECT_EQ(CharacterCardInfo::manager().get("mage")->getRarityAsKey(), "R");
}

TEST_F(Characters, DescribesSkills) {
    auto& slash = DynamicSkillInfo::manager().get("slash");
    struct Case {
        Info<DynamicSkillInfo> skill;
        std::optional<int> level;
        const char *text, *error;
    };
    // Without a level the text of level 1 is used. A blank descriptionId counts as none, and a
    // text that asks for a parameter it does not get comes back unformatted, with its key in the
    // log. An empty error means that nothing is checked in the log.
    for (auto& [skill, level, text, error] :
         {Case{slash, std::nullopt, "3 hits in 2 s", ""}, Case{slash, 2, "5 hits in 2 s", ""},
          Case{slash, 3, "ERROR: slash : Lv3 : descriptionId", ""}, Case{slash, 4, "ERR: lost_desc", ""},
          Case{slash, 5, "{0} and {7}", "broken_desc"}, Case{nullptr, 1, "", "SkillInfo is null"},
          Case{DynamicSkillInfo::manager().get("empty"), 2, "", "empty : lv2 Info is missing"}}) {
        // The text before the call must survive, as the method appends, even where it finds
        // nothing to add.
        std::string all = "- ";
        CharacterCardUtil::appendLocalizedSkillDescString(skill, level, all, 1);
        EXPECT_EQ(all, std::string("- ") + text);
        EXPECT_TRUE(log.has(error) || !*error) << error;
    }
}

TEST_F(Characters, DescribesUltimates) {
    auto describe = [](const std::string& id) {
        std::string text;
        CharacterCardUtil::appendLocalizedUltimateDesc(id, text);
        return text;
    };
    EXPECT_EQ(CharacterCardUtil::getLocalizedUltimateName("slash"), "Slash");
    EXPECT_EQ(describe("slash"), "3 hits in 2 s");
    // A skill without level 1 is told in the text itself and not in the log, so the count below is
    // still 0.
    EXPECT_EQ(describe("empty"), "ERROR: Ultimate Level 1 Desc Missing");
    EXPECT_EQ(log.count(), 0);
    EXPECT_EQ(CharacterCardUtil::getLocalizedUltimateName("") + describe(""), "");
    // Both the name and the description log the problem, once each.
    EXPECT_EQ(log.count("UltimateId is missing"), 2);
    EXPECT_EQ(CharacterCardUtil::getLocalizedUltimateName("x") + describe("x"), "");
    EXPECT_EQ(log.count("Unable to find x Info"), 2);
}

TEST_F(Characters, SortsByEveryMode) {
    CharacterRecord mage("m1", "mage", 300, 7, 41);
    // One entry per mode, where the smaller number comes first. Falling modes subtract: grade 41
    // gives 70 - 41 = 29 in mode 1 and 41 in mode 2. Modes 0 and 9 lie outside the range and give
    // LAST, as do an empty key and an unknown card in every mode.
    const int ORDERS[] = {LAST, 70 - 41, 41, 100 - 7, 7, LAST - 100, 100, 2, 70 - 2, LAST};
    for (int mode = 0; mode <= 9; ++mode) {
        auto type = CharacterCardSorter::SortType(mode);
        EXPECT_EQ(CharacterCardSorter::getSortOrder(mage, type), ORDERS[mode]) << mode;
        EXPECT_EQ(CharacterCardSorter::getSortOrder(CharacterRecord("", "mage", 0, 1, 10), type), LAST);
        EXPECT_EQ(CharacterCardSorter::getSortOrder(CharacterRecord("x", "nobody", 0, 1, 10), type), LAST);
    }
    auto age = [&](std::int64_t getTime) {
        mage.getTime = getTime;
        return CharacterCardSorter::getSortOrder(mage, CharacterCardSorter::SortType::GetTimeAsc);
    };
    const std::int64_t today = 1'798'000'000;
    // A minute must still make a difference at a time of this size, so the order may not reach its
    // limit there. Negative times end at 0 and huge ones at LAST.
    EXPECT_LT(age(today - 60), age(today));
    EXPECT_EQ(age(-5), 0);
    EXPECT_EQ(age(std::int64_t{1} << 40), LAST);
    EXPECT_EQ(CharacterCardSorter().getSortOrder(mage), 70 - 41);
}

TEST(CharacterCardSorter, GoesThroughTheModesInACircle) {
    CharacterCardSorter sorter;
    std::string told;
    auto handle = sorter.sortTypeChangedEvent.register_([&](auto type) { told += toText(type) + " "; });
    for (int i = 0; i < 9; ++i) sorter.next();
    sorter.reset();
    // There are eight modes and the sorter starts at Grade, so the eighth call of next() returns
    // there and the ninth gives GradeAsc. The last word comes from reset(), which also raises the
    // event.
    EXPECT_EQ(told, "GradeAsc Level LevelAsc GetTime GetTimeAsc Type TypeAsc Grade GradeAsc Grade ");
}

TEST(TutorialCharacters, CanBeMerged) {
    auto& all = GameConfig::Tutorial::Characters();
    // Two entries hold the same card, as merging them requires.
    EXPECT_EQ(all[0].cardId, all[4].cardId);
    EXPECT_TRUE(all[0].isUpgradable && all[0].inTeam() && all[0].isSeen());
    EXPECT_EQ(int(all[1].status), 5);
    EXPECT_EQ(int(all[3].status), 1);
    EXPECT_EQ(all[2].indexOfDormitory, 0);
    EXPECT_EQ(GameConfig::Tutorial::DungeonMainCharacterRec().toText(),
              "[G10] character_22 (lv.01) : tut_01");
    EXPECT_FALSE(GameConfig::Tutorial::DungeonSupCharacterRec_2().isValid());
}

}
