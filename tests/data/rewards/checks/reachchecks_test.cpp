/*
 * Checks that goals set in the tables can be reached with what other tables offer. Each test loads
 * small tables, runs the whole check through one helper and matches the end of each fault text in
 * order. Tables loaded earlier in a test stay in force for its later checks, so a case builds on
 * the rows before it.
 */
#include "data/rewards/checks/reachchecks.h"

#include <gmock/gmock.h>

#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/loadtable.h"

namespace Tavik {

using testing::ElementsAre, testing::EndsWith, testing::IsEmpty;

static List<std::string> faults() {
    // A fresh report for each run, so faults of an earlier case do not leak into the next one.
    TableReport report;
    checkAllIsInReach(report);
    return report.faults;
}

TEST(InReach, NoMissionAsksForMoreThanThereIs) {
    // A range such as "1 .. 2" stands for one row per number. Two chapters of three stages each
    // give the 6 first clears expected below.
    loadTable<ChapterInfo>(R"([{"chapterId": "1 .. 2", "stages": [{"n": "1 .. 3", "stageId": "s"}]}])");
    // The kill count of 115 comes from here. The BossWall at 60 ends the counting of waves: the
    // first one runs from 10 to 60 at 0.5 and gives 100, the second would start at 90 and gives
    // none. The swarm adds 5 times 3, which is 15. The 70 spawns of the wall are not counted.
    loadTable<StageInfo>(
        R"([{"stageId": "s", "waveInfos": [{"startTime": 10, "endTime": 300, "interval": 0.5},
                                            {"startTime": 90, "endTime": 300, "interval": 1}],
        "eventInfos": [{"eventType": "MonsterSwarm", "totalSpawn": 5, "repeat": 3},
                       {"eventType": "BossWall", "startTime": 60, "totalSpawn": 70}]}])");
    loadTable<PlayerProgressInfo>(R"([{"level": "1 .. 4"}])");
    // Five levels with two stats each make the 10 talents expected below. The delimiter json is
    // needed because the text contains a bracket followed by a quote, which would end a plain raw
    // string.
    loadTable<TalentInfo>(R"json([{"level": "0 .. 4", "stat": ["atk(1)", "hp(5)"]}])json");
    loadTable<CharacterGradeConfigInfo>(R"([{"id": 1, "upgradeTable": [{"grade": 10}, {"grade": 20}]}])");
    loadTable<GearGradeInfo>(R"([{"grade": "10, 20 .. 30"}])");

    const std::pair<const char*, int> tops[] = {
        {"mainStageFirstClearCount", 6}, {"chapterClearCount", 2}, {"accLevel", 4},
        {"talentTreeCount", 10},         {"characterGrade", 20},   {"gearGrade", 30},
        {"highestDungeonKillCount", 115}};
    for (auto [counter, top] : tops) {
        // The requirement range expands into two missions, one exactly at the top and one above
        // it. Just the second, missions[1], may be faulted, which proves that the limit itself is
        // allowed. Doubled braces are literal ones for formatText.
        loadTable<MissionGroupInfo>(formatText(
            R"([{{"id": "g", "missions": [{{"id": "m", "objectiveKey": "{0}", "requirement": "{1} .. {2}"}}]}}])",
            counter, top, top + 1));
        EXPECT_THAT(
            faults(),
            ElementsAre(EndsWith(formatText("missions[1].requirement: the tables hold only {0}", top))));
    }
    // The two missions unlock each other. Since an unlocking mission must stand earlier in the
    // list, only the first is faulted; the second points back correctly.
    loadTable<MissionGroupInfo>(
        R"([{"id": "g", "missions": [{"id": "a", "unlockId": "b"}, {"id": "b", "unlockId": "a"}]}])");
    EXPECT_THAT(faults(), ElementsAre(EndsWith("missions[0].unlockId: it must stand before this one")));
}

TEST(InReach, AStageWithoutEndOfMonstersAllowsAnyRecord) {
    // Sixty seconds divided by 1e-30 and two billion times two billion go far beyond 32 bits, the
    // first even beyond 64. The count must not wrap round to a small or negative number, or the
    // requirement of a million would be faulted.
    loadTable<StageInfo>(
        R"([{"stageId": "s", "waveInfos": [{"endTime": 60, "interval": 1e-30}], "eventInfos": [
        {"eventType": "MonsterSwarm", "startTime": 60, "totalSpawn": 2000000000, "repeat": 2000000000}]}])");
    loadTable<MissionGroupInfo>(R"([{"id": "g", "missions": [
        {"id": "m", "objectiveKey": "highestDungeonKillCount", "requirement": 1000000}]}])");
    EXPECT_THAT(faults(), IsEmpty());
}

TEST(InReach, NoChestAsksForMorePointsThanAllMissionsPay) {
    // Points are summed over both groups because they share the key DailyPoint: 10 and 20 make 30,
    // and Essence does not count. The requirement of 30 passes and 31, the second of the range,
    // fails.
    loadTable<MissionGroupInfo>(R"json([
        {"id": "first", "pointKey": "DailyPoint", "pointMissions": [{"id": "c", "requirement": "30 .. 31"}],
         "missions": [{"id": "a", "rewards": ["GiveCurrency(DailyPoint, quantity=10)", "GiveCurrency(Essence, quantity=5)"]}]},
        {"id": "second", "pointKey": "DailyPoint",
         "missions": [{"id": "b", "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}]}])json");
    EXPECT_THAT(faults(), ElementsAre(EndsWith("pointMissions[1].requirement: the missions pay only 30")));
}

TEST(InReach, EachLevelOfTheAccountOpensTalentsThatGiveSomething) {
    loadTable<PlayerProgressInfo>(R"([{"level": "1 .. 3"}])");
    // Account level 3 finds no talent row, and talent level 4 no account level. In between, the
    // list {1, 0, 1} gives one value to each of the levels 0 to 2, so level 1 gives nothing.
    // Talent level 0 needs no account level.
    loadTable<TalentInfo>(
        R"json([{"level": "0 .. 2", "stat": ["atk({1, 0, 1})"]}, {"level": 4, "stat": ["hp(1)"]}])json");
    EXPECT_THAT(faults(),
                ElementsAre(EndsWith(R"(TalentInfo has no row "3")"), EndsWith("stat[0]: it gives nothing"),
                            EndsWith(R"(PlayerProgressInfo has no row "4")")));
}

TEST(InReach, HeroesAndGearComeFromABannerAndProductsFromAShelf) {
    // A hero counts as obtainable through the chain from banner to reward group to box. The box
    // "other" hangs on no group, so pip, added further down, is faulted although a box gives him.
    loadTable<VoGachaInfo>(
        R"([{"gachaId": "b", "category": "character", "displayGroup": "b", "rewardGroupId": "g"}])");
    loadTable<RewardGroupInfo>(R"([{"groupId": "g", "rewardBoxes": [{"boxId": "box", "weight": 1}]}])");
    loadTable<RewardBoxInfo>(R"json([{"boxId": "box", "rewardInfos": ["GiveCharacter(wren, quantity=1)"]},
                                     {"boxId": "other", "rewardInfos": ["GiveCharacter(pip, quantity=1)"]}])json");
    loadTable<CharacterCardInfo>(R"([{"cardId": "wren"}])");
    EXPECT_THAT(faults(), IsEmpty());

    loadTable<CharacterCardInfo>(R"([{"cardId": "wren"}, {"cardId": "pip"}])");
    loadTable<GearInfo>(R"([{"gearId": "Hat"}])");
    loadTable<VoProductInfo>(
        R"([{"productId": "gold", "category": "SoftCurrency"}, {"productId": "fund", "category": "GrowthFund"}])");
    loadTable<VoDailyShopSlotInfo>(
        R"([{"slotIndex": 1, "productPool": [{"productId": "a", "cost": ["Ads"]}]}])");
    EXPECT_THAT(faults(), ElementsAre(EndsWith(R"(["pip"]: no banner gives it)"),
                                      EndsWith(R"(["Hat"]: no banner gives it)"),
                                      EndsWith(R"(["fund"].category: no page shows it)"),
                                      EndsWith("productPool[0].poolWeight: it is never drawn")));
}

}
