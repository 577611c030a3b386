/*
 * Mission groups are loaded into their table and read back, to see what loading fills in and how
 * rewards and the list of groups answer. Before the first load there is nothing to list, and a
 * second load replaces the groups.
 */
#include "data/rewards/missiongroupinfo.h"

#include "data/table/loadtable.h"

namespace Tavik {

TEST(MissionGroupInfo, CompletesItsMissionsAndListsEveryGroup) {
    auto& groups = MissionGroupInfo::manager();
    List<Info<MissionGroupInfo>> active;
    EXPECT_FALSE(groups.getAllActiveMissionGroupRecord(active));

    loadTable<MissionGroupInfo>(R"json([
        {"id": "daily", "type": "Daily", "hidden": true, "unlockTime": "2001-01-01", "pointKey": "DailyPoint",
         "missions": [{"id": "login", "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}],
         "pointMissions": [{"id": "p", "pointKey": "x", "rewards": ["GiveAccountExp(quantity=5)"]}]},
        {"id": "achievement"}])json");
    auto& daily = *groups.get("daily");
    EXPECT_EQ(daily.missions[0].groupId, "daily");
    // The key of the group replaces the x that the mission itself has.
    EXPECT_EQ(daily.pointMissions[0].pointKey, "DailyPoint");
    EXPECT_EQ(daily.getRewards(0)[0]->getItemId(), "DailyPoint");
    EXPECT_EQ(daily.getPointRewards(0)[0]->getQuantity(), 5);
    EXPECT_THROW(daily.getPointRewards(1), IndexOutOfRangeException);
    // A group without point missions gives an empty list even for index 3, while an index past
    // existing ones throws.
    EXPECT_TRUE(groups.get("achievement")->getPointRewards(3).empty());
    EXPECT_TRUE(groups.getAllActiveMissionGroupRecord(active));
    EXPECT_EQ(active, groups.values());

    loadTable<MissionGroupInfo>(R"([{"id": "daily"}, {"id": "strange", "type": 6}])");
    // The unknown type 6 gets through loading and throws only when the groups are listed.
    EXPECT_THROW(groups.getAllActiveMissionGroupRecord(active), ArgumentOutOfRangeException);
}

}
