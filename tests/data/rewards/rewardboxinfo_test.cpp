/*
 * Rewards are drawn from weighted boxes, and from groups that first choose a box by weight, to see
 * that the results agree with the rates the same objects report. The fixture seeds the random
 * numbers and loads boxes and groups anew for each test. Many draws are compared with a chance,
 * while the rate tables are compared as text. Boxes that are empty, weightless or not in the table
 * have a test of their own.
 */
#include "data/rewards/rewardboxinfo.h"

#include <cmath>

#include "data/table/loadtable.h"

namespace Tavik {

namespace {

constexpr int DRAWS = 100'000;

// Whether so many of all draws are what a chance gives, within five standard deviations.
testing::AssertionResult isExpected(int count, double chance) {
    // For a chance of 0.125, 12500 draws are expected and the deviation is about 105, so the count
    // may be off by about 523. A chance of 0 or 1 has no deviation and needs the exact count.
    double expected = DRAWS * chance, deviation = std::sqrt(DRAWS * chance * (1 - chance));
    if (std::abs(count - expected) <= 5 * deviation) return testing::AssertionSuccess();
    return testing::AssertionFailure() << count << " draws in place of " << expected;
}

// The rate table as text: "30: b 0.125; 20: a 0.75, c 0.125".
std::string toText(const List<RewardGroupInfo::GachaRateGroup>& groups) {
    std::string text;
    for (auto& group : groups) {
        // The rate after the grade is that of the whole group, and the last group ends in "; "
        // too.
        text += formatText("{0} {1}:", group.grade, group.groupRate);
        for (auto [id, rate] : group.name_Rate_Dict) text += formatText(" {0} {1}", id, rate.rate);
        text += "; ";
    }
    return text;
}

struct RewardBoxes : testing::Test {
    RewardBoxes() {
        // A fixed seed gives the same draws in each run, so that no test fails by chance.
        runtime::Random::seed(7);
        loadTable<RewardBoxInfo>(R"json([
            {"boxId": "common", "rewardInfos": ["GiveGear(cap, grade=20, weight=7)"]
    },
            {"boxId": "rare", "rewardInfos": [
                "GiveGear(boots, grade=20, weight=1)", "GiveGear(crown, grade=30, weight=1)",
                "GiveGear(never, grade=30)"]},
            {"boxId": "mixed", "rewardInfos": [
                "GiveGear(a, grade=10, weight=1)", "GiveGear(b, grade=30, weight=2)",
                "GiveGear(a, grade=10, weight=4)", "GiveGear(a, grade=20, weight=1)"]},
            {"boxId": "weightless", "rewardInfos": ["GiveGear(cap)", "GiveGear(boots)"]},
            {"boxId": "empty"}])json");
        loadTable<RewardGroupInfo>(R"json([
            {"groupId": "gear", "rewardBoxes": [{"boxId": "common", "weight": 3}, {"boxId": "rare", "weight": 1}]},
            {"groupId": "lost", "rewardBoxes": [{"boxId": "nowhere", "weight": 1}]},
            {"groupId": "twice", "rewardBoxes": [{"boxId": "common", "weight": 1}, {"boxId": "common", "weight": 1}]},
            {"groupId": "empty"}])json");
    }
    static const RewardBoxInfo& box(const char* id) { return *RewardBoxInfo::manager().get(id); }
    static const RewardGroupInfo& group(const char* id) { return *RewardGroupInfo::manager().get(id); }
};

}

TEST_F(RewardBoxes, GiveWhatTheRateTableTells) {
    OrderedMap<std::string, int> drawn;
    for (auto& reward : group("gear").getRewards(DRAWS)) ++drawn.obtain(reward->getItemId());

    for (auto& grade : group("gear").getRewardItemDropRateGroupByGrade())
        for (auto [id, rate] : grade.name_Rate_Dict) {
            int count = drawn.contains(id) ? drawn.get(id) : 0;
            EXPECT_TRUE(isExpected(count, rate.rate)) << id;
            // What the table lists is taken out, so a name left at the end was drawn without being
            // listed. This needs names that occur in one grade only.
            drawn.remove(id);
        }
    EXPECT_TRUE(drawn.empty()) << "the table does not list " << drawn.keys()[0];
}

TEST_F(RewardBoxes, ListRatesByGrade) {
    // The box rare has a quarter of the group's weight and crown half of that box, which makes 1/4
    // * 1/2 = 0.125. These weights give exact binary fractions, so the text has no rounding in it.
    EXPECT_EQ(toText(group("gear").getRewardItemDropRateGroupByGrade()),
              "30 0.125: crown 0.125 never 0; 20 0.875: cap 0.75 boots 0.125; ");
    EXPECT_EQ(toText(group("twice").getRewardItemDropRateGroupByGrade()), "20 1: cap 1; ");
    // Entries with the same name and grade are joined, here (1 + 4) / 8 = 0.625, but a itself
    // stays apart in grades 10 and 20. Unlike those of a group, the grades are not sorted.
    EXPECT_EQ(toText(box("mixed").getDropRateGroups()),
              "10 0.625: a 0.625; 30 0.25: b 0.25; 20 0.125: a 0.125; ");
    EXPECT_EQ(toText(box("weightless").getDropRateGroups()), "0 0: cap 0 boots 0; ");
}

TEST_F(RewardBoxes, GiveNothingWhenThereIsNothing) {
    // Each of the three draws keeps its place in the list, as an empty reward.
    EXPECT_EQ(box("weightless").getRewards(3), Rewards(3));
    EXPECT_EQ(box("common").getRewards(0), Rewards());
    EXPECT_FALSE(box("empty").getReward());
    EXPECT_FALSE(group("empty").getReward());

    runtime::LogCapture log;
    EXPECT_FALSE(group("lost").getReward());
    EXPECT_EQ(group("lost").getAllRewardBoxInfos(), List<Info<RewardBoxInfo>>(1));
    EXPECT_EQ(log.count("Key not found in ConfigInfoManager`2: nowhere"), 2);
}

TEST_F(RewardBoxes, TurnChancesIntoDrops) {
    for (float rate : {0.25f, 0.9f, 2.5f}) {
        int whole = int(rate), extra = 0;
        // A rate of 2.5 gives 2 or 3 drops, and `extra` counts how often it was 3, about half of
        // the time.
        for (int i = 0; i < DRAWS; ++i) extra += RewardBoxInfo::getDropCountByDropRate(rate) - whole;
        EXPECT_TRUE(isExpected(extra, rate - whole)) << rate;
    }
    // The first number after the seed is noted, so that the same seed shows later whether a call
    // in between used one up.
    runtime::Random::seed(1);
    auto next = runtime::Random::bits();
    runtime::Random::seed(1);
    for (int rate : {-1, 0, 1, 2}) EXPECT_EQ(RewardBoxInfo::getDropCountByDropRate(rate), std::max(rate, 0));
    EXPECT_EQ(runtime::Random::bits(), next) << "whole rates must not draw";
}
}
