/*
 * Completes the mission groups once their table has loaded and hands out their point rewards and
 * the list of groups.
 */
#include "data/rewards/missiongroupinfo.h"

namespace Tavik {

const Rewards& MissionGroupInfo::getPointRewards(int index) const {
    static const Rewards none;
    return pointMissions.empty() ? none : pointMissions[index].rewards;
}

void MissionGroupInfo::Manager::onLoadComplete() {
    finishInfos([](MissionGroupInfo& group) {
        // Neither field is read from the table, so each mission gets its group's value here.
        for (auto& mission : group.missions) mission.groupId = group.id;
        for (auto& mission : group.pointMissions) mission.pointKey = group.pointKey;
    });
}

bool MissionGroupInfo::Manager::getAllActiveMissionGroupRecord(
    List<Info<MissionGroupInfo>>& groupInfoList) const {
    groupInfoList = values();
    // The caller's list is already filled when this throws.
    for (auto& group : groupInfoList)
        if (!enumDefined(group->type)) throw ArgumentOutOfRangeException("type");
    return !groupInfoList.empty();
}

}
