/*
 * Checks each group of missions by itself, then asks for a fixed list of groups by id. What a
 * group must pay depends on its id: daily, weekly and the newcomers' groups have to hand out
 * points in the currency that pointKey names. Missions and point missions share one set of ids,
 * and the missions are walked first, so a clash between the two is told at the point mission.
 */
#include "data/rewards/checks/missionchecks.h"

#include <algorithm>

#include "basics/names.h"
#include "data/rewards/checks/rewardrules.h"
#include "data/rewards/missiongroupinfo.h"

namespace Tavik::RewardChecks {

namespace {

using enum ProductRewardCommandType;

// The counters that missions can follow.
constexpr std::string_view OBJECTIVES[] = {"loginDays",
                                           "accLevel",
                                           "talentTreeCount",
                                           "goldReceiveCount",
                                           "gemReceiveCount",
                                           "goldUsedAmountCount",
                                           "gemUsedAmountCount",
                                           "staminaPurchaseCount",
                                           "gachaCount",
                                           "mainStageEntryCount",
                                           "characterReceiveCount",
                                           "characterGrade",
                                           "characterLevelUpCount",
                                           "characterMergeCount",
                                           "gearReceiveCount",
                                           "gearGrade",
                                           "gearMergeCount",
                                           "gearLevelUpCount",
                                           "level100GearCount",
                                           "chapterUnlockCount",
                                           "chapterClearCount",
                                           "mainStageFirstClearCount",
                                           "dungeonKillCount",
                                           "bossKillCount",
                                           "highestDungeonKillCount",
                                           "dungeonLevelUpCount",
                                           "dungeonWinCount",
                                           "purchaseTimeCount",
                                           "iapPurchaseCount",
                                           "patrolCollectionCount",
                                           "quickPatrolCount"};

void checkMissionGroup(const MissionGroupInfo& group, const Place& at) {
    at("type").require(enumDefined(group.type), "there is no such type");
    // Ids are compared with regard to capitals: "daily" and "Newbie3" match, while "Daily" would
    // be a group without these duties.
    bool hasPoints = group.id == "daily" || group.id == "weekly", isNewbie = group.id.starts_with("Newbie");
    // Other groups may leave the key empty, but a key that is given must still be a currency.
    if (hasPoints || isNewbie || !group.pointKey.empty()) isCurrency(group.pointKey, at("pointKey"));

    bool isRenewed = group.type == MissionGroupType::Daily || group.type == MissionGroupType::Weekly;
    std::set<std::string> ids;
    at("missions").each(group.missions, [&](const MissionInfo& mission, const Place& at) {
        // The second value of insert tells whether the id was new, so the first mission with an id
        // passes and each later one is at fault.
        at("id").require(ids.insert(mission.id).second, "it stands twice");
        at("objectiveKey")
            .require(std::ranges::count(OBJECTIVES, mission.objectiveKey) > 0,
                     "no counter \"" + mission.objectiveKey + "\"");
        at("requirement").require(mission.requirement > 0, ABOVE_0);
        // This goes by the type of the group, not by its id, so a group called "daily" that has
        // another type is not held to it.
        at("type").require(
            !isRenewed || (mission.type != MissionType::Normal && mission.type != MissionType::Highest),
            "it would count the whole life of the account; CountAfterUnlock expected");
        // Any mission of the group will do here, even a later one; checkMissionsCanEnd is what
        // asks for an earlier one.
        at("unlockId")
            .require(
                mission.unlockId.isNullOrEmpty() ||
                    ListExtension::any(group.missions,
                                       [&](auto& other) { return mission.unlockId.value() == other.id; }),
                "no mission \"" + mission.unlockId.value() + "\" in this group");
        requireRewards(mission.rewards, at("rewards"));
        // The test for an empty list comes first, because the first reward is read right after it.
        // Only that reward is handed to gives, so points in second place do not count for daily
        // and weekly groups.
        bool isPaidFirst =
            !mission.rewards.empty() && gives({mission.rewards[0]}, GiveCurrency, group.pointKey);
        at("rewards").require(!hasPoints || isPaidFirst, "the group's points must come first");
        // For newcomers the points may stand anywhere among the rewards.
        at("rewards").require(!isNewbie || gives(mission.rewards, GiveCurrency, group.pointKey),
                              "the group's points are missing");
    });

    at("pointMissions").each(group.pointMissions, [&](const PointMission& mission, const Place& at) {
        at("id").require(ids.insert(mission.id).second, "a mission has the same id");
        at("requirement").require(mission.requirement > 0, ABOVE_0);
        requireRewards(mission.rewards, at("rewards"));
    });
    auto count = group.pointMissions.size();
    at("pointMissions").require(!hasPoints || (count >= 2 && count <= 5), "two to five expected");
    if (group.id != "Newbie1") return;
    at("pointMissions").require(count >= 1 && count <= 8, "one to eight expected");
    // The call of back() needs an entry, so a count of 0 passes here and is told by the check
    // above. The empty id lets any character do.
    at("pointMissions")
        .require(count == 0 || gives(group.pointMissions.back().rewards, GiveCharacter, ""),
                 "the last one must give a character");
}

}

void checkMissions(TableReport& report) {
    eachRow<MissionGroupInfo>(report, checkMissionGroup);
    // The walk over the rows sees only those that exist, so a group that is gone has to be asked
    // for by name.
    requireRows<MissionGroupInfo>(report, {"daily", "weekly", "achievement", "Newbie1", "Newbie2", "Newbie3",
                                           "Newbie4", "Newbie5", "Newbie6", "Newbie7"});
}

}
