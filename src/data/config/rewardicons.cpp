/*
 * Reads the icon and frame colour of rewards from the reward tables; a group is shown by its first
 * box.
 */
#include "data/config/gameconfig.h"
#include "data/rewards/rewardboxinfo.h"

namespace Tavik::GameConfig::CommonIcon {

RewardIcon getRewardBoxIconAndColorState(const std::string& rewardBoxId) {
    Info<RewardBoxInfo> box;
    if (RewardBoxInfo::manager().tryGetValue(rewardBoxId, box)) return {box->iconPath, box->colorState};
    LogUtil::logError(formatText("RewardBoxInfo [{0}] not found", rewardBoxId));
    return {};
}

RewardIcon getRewardGroupIconAndColorState(const std::string& rewardGroupId) {
    auto& group = RewardGroupInfo::manager().get(rewardGroupId);
    // A missing or empty group gives the empty icon without a log entry, unlike an unknown box.
    return group && !group->rewardBoxes.empty() ? getRewardBoxIconAndColorState(group->rewardBoxes[0].boxId)
                                                : RewardIcon();
}

}
