/*
 * Feeds small JSON tables to the battle data classes and checks their answers about levels, texts,
 * icons, stages and multipliers. A typical test loads its rows with loadTable, fetches records by
 * id through a manager or getInfo and then asks for things the rows hold as well as things they
 * lack; where no table is needed, the record is built by hand. Tables and number marks are reached
 * through global calls, so rows and texts must be loaded before the first question. LogCapture
 * tells the wrong requests that are reported from those that pass in silence.
 */
#include <gtest/gtest.h>

#include "data/battle/attackskillinfo.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"
#include "support/germannumbers.h"

namespace Tavik {

namespace {

void loadTexts() {
    loadTable<SystemLocalizationInfo>("[]");
    // The text "hurt" has two holes, so a skill can fill both or give one value too few.
    loadTable<LocalizationInfo>(R"([
        {"key": "bow", "extraData": {"value_en": "Bow"}},
        {"key": "bow_desc", "extraData": {"value_en": "Shoots arrows"}},
        {"key": "bow_2", "extraData": {"value_en": "Two arrows"}},
        {"key": "boots", "extraData": {"value_en": "Boots"}},
        {"key": "hurt", "extraData": {"value_en": "{0} hits hurt {1}"}},
        {"key": "ui_gold_result", "extraData": {"value_en": "{0} gold"}}])");
}

// Both final forms of the bow carry index 5 and the second has no icon, while the sword has no
// final form at all. The equipment test needs these gaps to see what loading fills in and what
// falls back.
constexpr const char* WEAPONS = R"([
    {"weaponId": "bow", "displayName": "bow", "iconPath": "icon_bow",
     "levelInfos": [{"level": 1, "attackSkills": ["arrow;1"]}, {"level": 2, "levelDesc": "bow_2"}],
     "finalForm": [{"index": 5, "iconPath": "icon_gold", "displayDescription": "bow_desc"}, {"index": 5}]},
    {"weaponId": "sword", "iconPath": "icon_sword", "levelInfos": [{"level": 1}]}])";

}

TEST(Levels, GiveTheNearestRecord) {
    loadTable<AttackSkillInfo>(
        R"([{"skillId": "arrow", "levelInfo": [{"level": 1}, {"level": 2}, {"level": 3}]},
                                   {"skillId": "empty"}])");
    auto arrow = AttackSkillInfo::manager().get("arrow");
    EXPECT_EQ(arrow->getMaxLevel(), 3);
    // Levels count from 1 and are clamped to the list: 8 gives level 3, and 0 or -3 gives level 1.
    // INT32_MIN is asked because taking 1 from it overflows, so the clamp has to come before the
    // step from level to list position.
    for (auto [asked, given] : {std::pair(1, 1), {3, 3}, {8, 3}, {0, 1}, {-3, 1}, {INT32_MIN, 1}})
        EXPECT_EQ(arrow->getLevelInfo(asked).level, given) << asked;
    EXPECT_EQ(&arrow->getLevelInfo(2), &arrow->levelInfo[1]);  // no copy on the way to a shot
    // Clamping needs at least one record, so a skill without levels throws instead of giving a
    // default one.
    EXPECT_THROW(AttackSkillInfo::manager().get("empty")->getLevelInfo(1), IndexOutOfRangeException);
}

TEST(AttackSkills, CastOthersAtTheirMoments) {
    AttackSkillLevelInfo level;
    level.subEmitter_OnEmit = SkillLevelPair("emit;2");
    level.subEmitter_OnExpire = SkillLevelPair("expire");
    level.subEmitter_OnHit = SkillLevelPair("hit");
    EXPECT_EQ(level.getSubEmitterByType(SubDeployerType::OnEmit).level, 2);
    EXPECT_EQ(level.getSubEmitterByType(SubDeployerType::OnExpire).id, "expire");
    EXPECT_EQ(level.getSubEmitterByType(SubDeployerType::OnHit).id, "hit");
    // Neither number is one of the three moments above. Such a value must throw, not give an empty
    // pair that looks like "no skill to cast".
    for (int type : {0, 4})
        EXPECT_THROW(level.getSubEmitterByType(SubDeployerType(type)), ArgumentOutOfRangeException);
}

TEST(DynamicSkills, DescribeThemselves) {
    loadTexts();
    // The levels of "thorns" stand in the order 1, 3, 2 on purpose: it shows which lookups go by
    // position in the list and which read the level field.
    loadTable<DynamicSkillInfo>(R"([
        {"skillId": "thorns", "levelInfo": [
            {"level": 1, "descriptionId": "hurt", "descParam": ["Two", "much"]},
            {"level": 3, "descriptionId": "hurt", "descParam": ["Two"]},
            {"level": 2, "descriptionId": "no such text"}]},
        {"skillId": "herbs", "levelInfo": [{"level": 1, "descriptionId": "hurt", "descParam": ["0.3%", "2"]}]},
        {"skillId": "none"}])");
    runtime::LogCapture log;
    auto thorns = DynamicSkillInfo::manager().get("thorns"), none = DynamicSkillInfo::manager().get("none");

    EXPECT_EQ(thorns->getLevelInfo(1)->getDescLocalization(), "Two hits hurt much");
    EXPECT_FALSE(log.has("descriptionId"));
    // Position 2 holds the record whose level field is 3. It has one value for two holes, so the
    // text comes back with its holes unfilled.
    EXPECT_EQ(thorns->getLevelInfo(2)->getDescLocalization(), "{0} hits hurt {1}");
    EXPECT_EQ(log.count("[descriptionId: hurt] [localized: {0} hits hurt {1}] [Param: Two)"), 1);
    // 7 is past the end, so the last record answers, the one with level field 2. The prefix still
    // shows the level asked for, and a key without a text is shown as it is.
    EXPECT_EQ(thorns->getDescLocalizationByLevel(7), "Lv.7 - no such text");

    // The rows were loaded before the marks change, so numbers are rewritten when the text is
    // asked for, not at loading. "0.3%" gets a comma and a no-break space before the percent sign;
    // "2" has nothing to change.
    numberMarks() = GERMAN_NUMBERS;
    EXPECT_EQ(DynamicSkillInfo::manager().get("herbs")->getLevelInfo(1)->getDescLocalization(),
              "0,3\u00a0% hits hurt 2");

    // Unlike an attack skill, a dynamic skill without levels gives null and an empty text, so
    // callers must check the pointer.
    EXPECT_EQ(none->getLevelInfo(1), nullptr);
    EXPECT_EQ(none->getDescLocalizationByLevel(1), "");

    // This lookup compares the level field and includes the limit: from 1, 3, 2 it keeps 1 and 2,
    // though 2 stands last in the list.
    auto levels = thorns->getAllLevelInfoUnderLevel(2);
    ASSERT_EQ(levels.size(), 2u);
    EXPECT_EQ(levels[0]->level, 1);
    EXPECT_EQ(levels[1]->level, 2);
}

TEST(DynamicSkills, PairConditionsWithActions) {
    DynamicSkillLevelInfo level;
    level.condition = {{DynamicSkillCondition::Type::DefaultOnce, {}}, {}};
    level.action = {{DynamicSkillAction::Type::AddModifier, {}}, {}};
    auto pairs = level.getConditionalActionEnumerable();
    ASSERT_EQ(pairs.size(), 2u);
    // The pairs refer to the level's own entries, so they are usable only while the level lives
    // and its lists stay unchanged.
    EXPECT_EQ(&pairs[0].first, &level.condition[0]);
    EXPECT_EQ(&pairs[0].second, &level.action[0]);

    runtime::LogCapture log;
    // With 2 conditions and 3 actions nothing is paired, not even the first two; the result is
    // empty and the lengths are logged.
    level.action.push_back({});
    EXPECT_TRUE(level.getConditionalActionEnumerable().empty());
    EXPECT_TRUE(log.has("[DynamicSkillLevelInfo] condition and action length mismatch: 2 != 3"));
}

TEST(Equipment, KnowsItsOwnerAndItsTexts) {
    loadTexts();
    loadTable<WeaponInfo>(WEAPONS);
    loadTable<SupplyInfo>(
        R"([{"supplyId": "boots", "iconPath": "icon_boots", "levelInfos": [{"level": 1}]}])");
    auto bow = IEquipmentInfo::getInfo(EquipmentType::Weapon, "bow");
    auto boots = IEquipmentInfo::getInfo(EquipmentType::Supply, "boots");

    EXPECT_EQ(bow->displayName(), "Bow");
    EXPECT_EQ(bow->displayDesc(), "Shoots arrows");
    EXPECT_EQ(boots->displayName(), "Boots");
    EXPECT_EQ(bow->maxLevel(), 2);
    // The rows name no owner inside their levels; loading writes the weapon or supply id into each
    // one.
    EXPECT_EQ(bow->getLevelInfo(1).equipmentId, "bow");
    EXPECT_EQ(bow->getLevelInfo(1).skills[0].id, "arrow");
    EXPECT_EQ(bow->getLevelInfo(9).desc(), "Two arrows");
    EXPECT_EQ(boots->getLevelInfo(1).equipmentId, "boots");
    // The level of the boots has no levelDesc, and a missing key shows as the word NULL instead of
    // an empty text.
    EXPECT_EQ(boots->getLevelInfo(1).desc(), "NULL");

    auto& forms = WeaponInfo::manager().get("bow")->finalForm;
    // Both rows say index 5, yet the forms come out as 0 and 1: the position in the list replaces
    // the index that was read.
    for (int i : {0, 1}) {
        EXPECT_EQ(forms[i].index, i);
        EXPECT_EQ(forms[i].equipmentId, "bow");
        EXPECT_EQ(forms[i].level, EVO_LEVEL);
    }
    EXPECT_EQ(forms[0].desc(), "Shoots arrows");
    // An ordinary level shows the weapon's own icon and EVO_LEVEL that of the first final form.
    // The sword has no such form and keeps its own icon.
    EXPECT_EQ(bow->getIconPathByLevel(2), "icon_bow");
    EXPECT_EQ(bow->getIconPathByLevel(EVO_LEVEL), "icon_gold");
    EXPECT_EQ(WeaponInfo::manager().get("sword")->getIconPathByLevel(EVO_LEVEL), "icon_sword");

    runtime::LogCapture log;
    // Type None means no equipment and is answered with null in silence. A known type with an id
    // missing from its table also gives null, but logs once.
    EXPECT_FALSE(IEquipmentInfo::getInfo(EquipmentType::None, "bow"));
    EXPECT_EQ(log.count(), 0);
    EXPECT_FALSE(IEquipmentInfo::getInfo(EquipmentType::Supply, "bow"));
    EXPECT_EQ(log.count(), 1);

    StageEquipmentPoolInfo pool;
    // The entry "main_weapon" is replaced by the weapon passed in, here the sword. "axe" has no
    // row and adds no icon, and "main_weapon" among the supplies adds none either. Both calls
    // append, so the icons of the weapons stay in front.
    pool.weaponIds = {{"main_weapon", 1}, {"axe", 1}, {"bow", 1}};
    pool.supplyIds = {{"boots", 1}, {"main_weapon", 1}};
    List<std::string> icons;
    pool.appendAllWeaponIconNames(icons, "sword");
    pool.appendAllSupplyIconNames(icons);
    EXPECT_EQ(icons, (List<std::string>{"icon_sword", "icon_bow", "icon_boots"}));
}

TEST(Pickups, SortWhatGivesExperience) {
    loadTexts();
    loadTable<PickupsInfo>(R"([
        {"pickupId": "A", "type": "Exp", "value": 1}, {"pickupId": "B", "type": "Exp", "value": 10},
        {"pickupId": "coin", "type": "Gold", "value": 25},
        {"pickupId": "C", "type": "Exp", "value": 5}, {"pickupId": "D", "type": "Exp", "value": 10}])");
    std::string order;
    for (auto& info : PickupsInfo::manager().cacheExpInfos) order += info->pickupId;
    // Highest value first, and equal values keep their row order: B and D with 10, then C with 5,
    // then A with 1. The coin is no Exp pickup and stays out.
    EXPECT_EQ(order, "BDCA");
    EXPECT_EQ(PickupsInfo::manager().get("coin")->desc(), "25 gold");
    EXPECT_EQ(PickupsInfo::manager().get("A")->desc(), "");
}

TEST(Chapters, FindTheirStages) {
    // The stage id occurs twice in chapter 1; the first entry must win, which its essence of 1
    // shows.
    loadTable<ChapterInfo>(R"([
        {"chapterId": 1, "stages": [{"stageId": "stage_1", "essence": 1}, {"stageId": "stage_1"}]},
        {"chapterId": -1}])");
    using Manager = ChapterInfo::Manager;
    runtime::LogCapture log;
    EXPECT_EQ(Manager::tryGetStageByChapterIdAndStageId(1, "stage_1")->essence, 1);
    // Ids are compared with case. A wrong stage, a chapter without stages and an unknown chapter
    // all give null without a log line.
    EXPECT_FALSE(Manager::tryGetStageByChapterIdAndStageId(1, "Stage_1"));
    EXPECT_FALSE(Manager::tryGetStageByChapterIdAndStageId(-1, "stage_1"));
    EXPECT_FALSE(Manager::tryGetStageByChapterIdAndStageId(2, "stage_1"));
    EXPECT_EQ(log.count(), 0);

    // Only -1 marks a development chapter; 0 and -2 are neither valid nor for development.
    struct {
        int id;
        bool isValid, isDev;
    } const cases[] = {{1, true, false}, {0, false, false}, {-1, false, true}, {-2, false, false}};
    for (auto& c : cases) {
        ChapterInfo chapter;
        chapter.chapterId = c.id;
        EXPECT_EQ(chapter.isValid(), c.isValid) << c.id;
        EXPECT_EQ(chapter.isDev(), c.isDev) << c.id;
    }
}

TEST(StageStatMultipliers, NeverTakeAllStrength) {
    // A multiplier counts only when it is above zero, otherwise 1 takes its place, so 0.5 stays as
    // it is. NaN fails every comparison, so the check must ask for "above zero"; asking for "zero
    // or less" would let it through.
    struct {
        float hp, atk, safeHp, safeAtk;
    } const cases[] = {{0, 2.5f, 1, 2.5f}, {-1, 0, 1, 1}, {0.5f, NAN, 0.5f, 1}};
    for (auto& c : cases) {
        auto safe = StageStatMultiplierInfo("", c.hp, c.atk).getSafeMultiplier();
        EXPECT_EQ(safe.hp, c.safeHp);
        EXPECT_EQ(safe.atk, c.safeAtk);
    }
    EXPECT_EQ(StageStatMultiplierInfo::defaultInfo().stageId, "Default");
}

}
