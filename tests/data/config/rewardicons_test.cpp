/*
 * Loads small tables of boxes and groups and checks that a group shows the icon and colour of its
 * first box, or an empty icon without a colour if there is none.
 */
#include <gtest/gtest.h>

#include "data/rewards/rewardboxinfo.h"
#include "data/table/loadtable.h"

namespace Tavik {

using namespace GameConfig::CommonIcon;
using GameStyle::ColorState;

TEST(RewardIcons, ComeFromTheFirstBox) {
    loadTable<RewardBoxInfo>(
        R"([{"boxId": "a", "iconPath": "chest", "colorState": "Purple"}, {"boxId": "b"}])");
    loadTable<RewardGroupInfo>(R"([{"groupId": "both", "rewardBoxes": [{"boxId": "a"}, {"boxId": "b"}]},
        {"groupId": "none"}, {"groupId": "broken", "rewardBoxes": [{"boxId": "c"}, {"boxId": "a"}]}])");
    runtime::LogCapture log;
    const RewardIcon CHEST{"chest", ColorState::Purple}, NOTHING{"", ColorState::None};
    EXPECT_EQ(getRewardBoxIconAndColorState("a"), CHEST);
    EXPECT_EQ(getRewardGroupIconAndColorState("both"), CHEST);
    EXPECT_EQ(getRewardGroupIconAndColorState("none"), NOTHING);
    // A group without boxes is a normal case and logs nothing.
    EXPECT_EQ(log.count(), 0);
    // Its first box, c, does not exist. Box a behind it is no substitute.
    EXPECT_EQ(getRewardGroupIconAndColorState("broken"), NOTHING);
    EXPECT_EQ(log.count("RewardBoxInfo [c] not found"), 1);
    EXPECT_EQ(getRewardGroupIconAndColorState("lost"), NOTHING);
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: lost"));
}

}
