/*
 * Runs missions from counter to claim on a small table of its own. Counters are raised through
 * AchievementService, the mission records follow them, and claims through MissionService pay into
 * the wallet. The tests cover unlocking, loops, daily resets, chests for points and the groups for
 * newcomers. Claims go by the place of a mission or chest in the table, so the order there is part
 * of each test.
 */
#include "data/rewards/missiongroupinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/economy.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using namespace Currency;

struct Missions : Economy {
    Missions() {
        // The essence rewards are powers of ten, so a sum tells what was paid: 111 is one each of
        // "ten", "twenty" and "again". Claims use the places 0 to 4 in this list.
        loadTable<MissionGroupInfo>(R"json([
          {"id": "achievement", "missions": [
            {"id": "ten", "objectiveKey": "kills", "requirement": 10, "rewards": ["GiveCurrency(Essence, quantity=1)"]},
            {"id": "twenty", "objectiveKey": "kills", "requirement": 20, "unlockId": "ten",
             "rewards": ["GiveCurrency(Essence, quantity=10)"]},
            {"id": "again", "objectiveKey": "kills", "requirement": 10, "unlockId": "twenty", "type": "Loop",
             "rewards": ["GiveCurrency(Essence, quantity=100)"]},
            {"id": "summed", "objectiveKey": "kills", "requirement": 50, "unlockId": "ten", "type": "AccLoop",
             "rewards": ["GiveCurrency(Essence, quantity=1000)"]},
            {"id": "record", "objectiveKey": "best", "requirement": 9, "type": "Highest"}]},
          {"id": "daily", "type": "Daily", "pointKey": "DailyPoint",
           "missions": [{"id": "five", "objectiveKey": "wins", "requirement": 5, "type": "CountAfterUnlock"}],
           "pointMissions": [
            {"id": "p1", "requirement": 10, "rewards": ["GiveCurrency(Essence, quantity=1)"]},
            {"id": "p2", "requirement": 20, "rewards": ["GiveCurrency(Essence, quantity=10)"]},
            {"id": "p3", "requirement": 30, "rewards": ["GiveCurrency(Essence, quantity=100)"]}]},
          {"id": "Newbie1", "type": "Newbee", "pointKey": "NewbieMissionPoint",
           "pointMissions": [{"id": "n1", "requirement": 10, "rewards": ["GiveCurrency(Essence, quantity=1)"]}]},
          {"id": "Newbie3", "type": "Newbee", "missions": [{"id": "third", "objectiveKey": "x", "requirement": 1}]}
        ])json");
        enterMainMenu();
    }

    MissionService& missions = MainBaseServices::mission();
    AchievementService& counters = MainBaseServices::achievement();

    // Creates the group's record if there is none. For a mission without a record, found keeps its
    // default values.
    MissionRecord record(const std::string& groupId, const std::string& id) {
        Ptr<MissionGroupRecord> group;
        missions.getOrCreateMissionGroupRecord(groupId, group);
        MissionRecord found;
        group->tryGetMissionRecord(id, found);
        return found;
    }
    std::string state(const std::string& id, const std::string& groupId = "achievement") {
        return formatText("{0} {1}", record(groupId, id).state, record(groupId, id).progress);
    }
};

TEST_F(Missions, FollowTheirCountersOnceTheyAreUnlocked) {
    counters.increment("kills", 7);
    EXPECT_EQ(state("ten"), "InProgress 7");
    EXPECT_EQ(state("twenty"), "NotStarted 0");
    EXPECT_FALSE(missions.anyMissionClaimable().value());
    // This one step completes "ten" and also "twenty", which it unlocks. "summed" counts from the
    // 10 kills at which it was unlocked, so 45 kills make 35.
    counters.increment("kills", 38);
    EXPECT_EQ(state("twenty"), "Completed 45");
    EXPECT_EQ(state("again"), "NotStarted 0") << "a loop waits for the claim";
    EXPECT_EQ(state("summed"), "Looping 35");
    EXPECT_TRUE(missions.anyMissionClaimable().value());

    counters.raiseTo("best", 8);
    writes = 0;
    // A value below the record of 8 changes nothing, so nothing is written either.
    counters.raiseTo("best", 3);
    EXPECT_EQ(state("record"), "InProgress 8");
    EXPECT_EQ(writes, 0);
}

TEST_F(Missions, ALoopTakesOverTheSurplusAndPaysAgainAndAgain) {
    counters.increment("kills", 45);
    // The claim of "twenty" unlocks "again" within the same call. Its surplus of 45 - 20 = 25 pays
    // the loop once, for 10, and leaves 15.
    auto all = missions.claimAllMissionRewardByMissionGroupId("achievement");
    ASSERT_EQ(all.dispatchedRewards.size(), 1u);
    EXPECT_EQ(all.dispatchedRewards[0].count(), 111);
    EXPECT_EQ(state("again"), "Looping 15");
    EXPECT_TRUE(missions.checkMissionComplete("achievement", "ten"));

    // This takes 10 of the 15. The 5 that remain are too few, so the next claim finds nothing, and
    // the essence is 111 + 100.
    EXPECT_FALSE(missions.claimMissionReward("achievement", 2, false).hasError);
    EXPECT_EQ(missions.claimAllMissionRewardByMissionGroupId("achievement").errorMessage, "no RewardClaimed");
    EXPECT_FALSE(missions.anyMissionClaimable().value());
    restart();
    EXPECT_EQ(amountOf(ESSENCE), 211);

    counters.increment("kills", 20);
    missions.claimMissionReward("achievement", 3, false);
    auto& group = *MissionGroupInfo::manager().get("achievement");
    // Progress is shown as the sum of all kills: 45 + 20 = 65. The first claim of "summed" was due
    // at 10 + 50 = 60 and the next is at 110.
    EXPECT_THAT(MissionService::getMissionProgress(group, group.missions[3], record("achievement", "summed")),
                testing::Pair(65u, 110u));
}

TEST_F(Missions, AWrongClaimFailsAndPaysNothing) {
    counters.increment("kills", 10);
    missions.claimMissionReward("achievement", 0, false);
    auto before = currentEntry();
    EXPECT_EQ(missions.claimMissionReward("achievement", 0, false).errorMessage, "Reward already claimed");
    // Indices -1 and 5 lie outside the list of five, and 2 is the loop that has not been unlocked.
    for (int index : {-1, 2, 5})
        EXPECT_TRUE(missions.claimMissionReward("achievement", index, false).hasError);
    EXPECT_TRUE(missions.claimMissionReward("nobody", 0, false).hasError);
    EXPECT_TRUE(missions.claimMissionGroupPointReward_All("daily", 3).hasError);
    EXPECT_EQ(currentEntry(), before);
}

TEST_F(Missions, DailyOnesCountFromTheirResetAndStopWhenTheyAreDone) {
    counters.increment("wins", 100);
    // The 100 wins from before the reset do not count; progress starts at 0 from here.
    missions.resetMissionProgress("daily", true);
    counters.increment("wins", 4);
    EXPECT_EQ(state("five", "daily"), "InProgress 4");
    counters.increment("wins", 2);
    // The mission was done with 6 of 5 wins, so these two more no longer change it.
    counters.increment("wins", 2);
    EXPECT_EQ(state("five", "daily"), "Completed 6");
}

TEST_F(Missions, PointsOpenChestsDownToTheLastOneClaimed) {
    // One point too few for the last chest, but enough for the first.
    setAmount(DAILY_POINTS, 29);
    EXPECT_EQ(missions.claimMissionGroupPointReward("daily", 2).errorMessage, "Not Enough Point");
    EXPECT_FALSE(missions.claimMissionGroupPointReward("daily", 0).hasError);
    setAmount(DAILY_POINTS, 30);
    // Takes the chests up to index 2 that are still closed: 10 + 100, without the 1 that was paid
    // before. The points are not used up, since after the reset the second chest opens without new
    // ones.
    EXPECT_EQ(missions.claimMissionGroupPointReward_All("daily", 2).dispatchedRewards[0].count(), 110);
    EXPECT_EQ(missions.claimMissionGroupPointReward("daily", 1).errorMessage, "Reward already claimed");
    missions.resetMissionProgress("daily", false);
    EXPECT_FALSE(missions.claimMissionGroupPointReward("daily", 1).hasError);
}

TEST_F(Missions, TheNewcomersBadgeKnowsTheDaysAndThePoints) {
    auto badge = [&] {
        // The badge is worked out afresh, so that it takes in the hours that have passed.
        missions.updateMissionClaimable();
        return missions.anyNewbieMissionClaimable().value();
    };
    setAmount(int(Type::NewbieMissionPoint), 10);
    EXPECT_TRUE(badge());
    missions.claimMissionGroupPointReward("Newbie1", 0);
    // This completes the mission of "Newbie3", which the badge may show only from the third day:
    // not after 47 hours, but after 48.
    counters.increment("x", 1);
    wait(47);
    EXPECT_FALSE(badge());
    wait(1);
    EXPECT_TRUE(badge());
}

TEST_F(Missions, TheFirstWeekGoesOnWhenTheClockWasAheadAtItsBeginning) {
    auto& account = MainBaseServices::playerProgress();
    account.progressLoginRecord(false);
    // The account now begins a year in the future. The days must still count 0, 1, 2 and not go
    // below zero.
    wait(-365 * 24);
    for (int day = 1; day <= 3; ++day, wait(24)) {
        EXPECT_EQ(account.getTotalDaysSinceAccountCreated(), day - 1);
        account.progressLoginRecord(false);
    }
}

}
