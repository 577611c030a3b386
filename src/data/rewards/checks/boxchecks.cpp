/*
 * Looks through the reward boxes and groups and writes what is wrong with them into the report.
 * Each row is judged by itself, then the two login calendars are held against their number of
 * days. A loop of boxes is found by following the ids from box to box and through groups.
 */
#include "data/rewards/checks/boxchecks.h"

#include <algorithm>

#include "basics/names.h"
#include "data/config/gameconfig.h"
#include "data/rewards/checks/rewardrules.h"
#include "data/rewards/rewardboxinfo.h"

namespace Tavik::RewardChecks {

namespace {

using enum ProductRewardCommandType;

// Whether one of the rewards opens that box, itself or through the boxes that it opens.
bool opens(const Rewards& rewards, const std::string& boxId, std::set<std::string>& seen) {
    // The target is compared before the id goes into seen, and a box seen before is not opened
    // again. So a loop that leaves out the target still ends: from A, the boxes B and C that hold
    // each other are entered once each and give false.
    auto leadsThere = [&](const std::string& id) {
        Info<RewardBoxInfo> box;
        return id == boxId || (seen.insert(id).second && RewardBoxInfo::manager().tryGetValue(id, box) &&
                               opens(box->rewardInfos, boxId, seen));
    };
    return std::ranges::any_of(rewards, [&](auto& reward) {
        auto type = reward ? reward->rewardType : Unknown;
        if (type == GiveRandomRewardBox || type == GiveAllRewardBox) return leadsThere(reward->getItemId());
        Info<RewardGroupInfo> group;
        return type == GiveRandomRewardGroup &&
               RewardGroupInfo::manager().tryGetValue(reward->getItemId(), group) &&
               std::ranges::any_of(group->rewardBoxes, leadsThere, &RewardGroup::boxId);
    });
}

void checkBox(const RewardBoxInfo& box, const Place& at) {
    std::set<std::string> seen;
    at("rewardInfos").require(!opens(box.rewardInfos, box.boxId, seen), "they lead back to this box");
    checkRewards(box.rewardInfos, at("rewardInfos"));
    at("rewardInfos").each(box.rewardInfos, [](auto& reward, const Place& at) {
        // A weight of 0 may stand in a box that is not drawn from; requireDraws is what asks for
        // more. An empty entry is left to checkRewards.
        at.require(!reward || reward->getWeight() >= 0, "a weight below 0");
    });
}

void checkGroup(const RewardGroupInfo& group, const Place& at) {
    at("rewardBoxes").require(!group.rewardBoxes.empty(), "a box is needed");
    at("rewardBoxes").each(group.rewardBoxes, [](const RewardGroup& box, const Place& at) {
        // It is not enough that the box exists: it must hold rewards, and each of them must have a
        // weight.
        requireDraws(box.boxId, at("boxId"));
        at("weight").require(box.weight > 0, ABOVE_0);
    });
}

// Calendars show a reward for each day.
void checkCalendars(TableReport& report) {
    using namespace GameConfig::Login;
    requireRows<RewardBoxInfo>(report, {DAILY.rewardBoxId, NEWBIE.rewardBoxId, "GearsBox_G10"});
    for (auto& [id, days] : {DAILY, NEWBIE}) {
        Info<RewardBoxInfo> box;
        if (RewardBoxInfo::manager().tryGetValue(id, box))
            Place{report, formatText("{0}[\"{1}\"].rewardInfos", RewardBoxInfo::DATA_PREFIX, id)}.require(
                std::ssize(box->rewardInfos) == days, formatText("{0} rewards expected", days));
    }
}

}

void checkBoxes(TableReport& report) {
    eachRow<RewardBoxInfo>(report, checkBox);
    eachRow<RewardGroupInfo>(report, checkGroup);
    checkCalendars(report);
}

}
