/*
 * Checks talents, from their rows and written form to their texts, and two small rules for items.
 * Each test loads the tables it reads itself, as there is no fixture.
 */
#include <gtest/gtest.h>

#include "data/config/gamestrings.h"
#include "data/roster/iteminfo.h"
#include "data/roster/itemrules.h"
#include "data/roster/talentinfo.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

TEST(TalentInfo, CountsNodesThroughAllRows) {
    loadTable<TalentInfo>(R"([
        {"level": 0, "stat": [{"statType": "atk", "statValue": 1}, {"statValue": 2}, {"statValue": 3}]},
        {"level": 1, "stat": [{"statType": "hp", "statValue": 4}, {"statType": "mh", "statValue": 5}]},
        {"level": 2},
        {"level": 3, "stat": [{"statType": "armor", "statValue": 6}]}])");
    auto& talents = TalentInfo::manager();
    // Despite its name the method counts stats and not rows: 3 + 2 + 0 + 1 = 6. The stats of all
    // levels form one list in order of level, so index 4 is the second stat of level 1.
    EXPECT_EQ(talents.totalRowCount(), 6);
    EXPECT_EQ(talents.get(1)->talentCount(), 2);
    for (int i = 0; i < 6; ++i) EXPECT_EQ(talents.talentStats[i].statValue, i + 1);
    EXPECT_EQ(talents.talentStats[4].statType, TalentStatType::mh);
}

TEST(TalentStat, ReadsItsText) {
    // Case and the spaces around the number do not matter, but rawValue keeps the text as written.
    // Without brackets the value is 0.
    TalentStat stat("ARMOR( 12 )");
    EXPECT_EQ(stat.statType, TalentStatType::armor);
    EXPECT_EQ(stat.statValue, 12);
    EXPECT_EQ(stat.rawValue, "ARMOR( 12 )");
    EXPECT_EQ(TalentStat("hp").statValue, 0);
    EXPECT_THROW(TalentStat("luck(3)"), ArgumentException);
    // A value that is no number fails differently from an unknown stat or a bracket left open,
    // which both give an ArgumentException.
    EXPECT_THROW(TalentStat("atk(many)"), FormatException);
    EXPECT_THROW(TalentStat("atk(3"), ArgumentException);
}

TEST(TalentTexts, NameTheStat) {
    loadTable<LocalizationInfo>(R"([{"key": "talent_mh_name", "extraData": {"value_en": "Healing"}},
        {"key": "talent_mh_description", "extraData": {"value_en": "Heals {0} more"}}])");
    // The keys are built from the stat's name, here talent_mh_name and talent_mh_description.
    EXPECT_EQ(GameStrings::Talent::getTalentStatTypeName(TalentStatType::mh), "Healing");
    EXPECT_EQ(GameStrings::Talent::getTalentStatTypeValueDesc(TalentStatType::mh, 7), "Heals 7 more");
}

TEST(Items, NamesAndKinds) {
    loadTable<LocalizationInfo>(R"([{"key": "item_grade_30", "extraData": {"value_en": "Rare"}}])");
    EXPECT_EQ(GameConfig::Item::getGradeLocalizedName(30), "Rare");
    // Only the full ten has a text; the rest is appended, so 32 becomes the name of 30 and "+2".
    EXPECT_EQ(GameConfig::Item::getGradeLocalizedName(32), "Rare+2");
    for (auto id :
         {"blueprint_chip", "blueprint_gloves", "blueprint_armor", "blueprint_core", "blueprint_shoes"})
        EXPECT_TRUE(ItemUtil::checkItemIsBlueprint(id));
    // The check respects case, and the bare word without a part is not enough.
    for (auto id : {"Blueprint_chip", "blueprint", ""}) EXPECT_FALSE(ItemUtil::checkItemIsBlueprint(id));
}

}
