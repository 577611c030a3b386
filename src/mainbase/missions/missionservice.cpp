/*
 * Moves missions on from counters and pays them out. A counter change reaches updateMissions,
 * which runs through the groups and stores a new record for each unlocked mission that follows the
 * counter; the badges are worked out again from those records. Ordinary missions go from
 * InProgress to Completed to Claimed, while loops stay Looping and pay whenever their progress
 * reaches the requirement. Claims change the record first and then ask the reward service to pay.
 * The helper Group joins the table row of a group with its saved records, and nearly all the work
 * goes through it.
 */
#include "mainbase/missions/missionservice.h"

#include "core/datetimeutil.h"
#include "core/extensions.h"
#include "data/rewards/missiongroupinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using enum MissionRecordState;
using Grant = LocalRewardDispatcher::Result;

namespace {

// A group of missions: its row, and what the save keeps of it. One that is in no table has no missions.
struct Group {
    Info<MissionGroupInfo> info;
    Ptr<MissionGroupRecord> saved;

    explicit Group(const std::string& id) {
        // One empty row is shared by all unknown ids and kept for the whole run.
        static const auto* const none = new Info<MissionGroupInfo>(makePtr<MissionGroupInfo>());
        if (MissionGroupInfo::manager().tryGetValue(id, info)) {
            // Building a Group for a known id can therefore add an empty group record to the save.
            playerSave().mission->getOrCreateMissionGroupRecord(id, saved);
        } else {
            info = *none;
            // This record belongs to no save: what is stored in it is gone with the last pointer
            // to it.
            saved = makePtr<MissionGroupRecord>(id);
        }
    }

    const MissionInfo* mission(const std::string& id) const {
        return findRow(info->missions, &MissionInfo::id, id);
    }
    const MissionRecord* record(const std::string& id) const {
        return findRow(saved->missions, &MissionRecord::key, id);
    }
    void store(MissionRecord record) const { storeRow(saved->missions, std::move(record)); }

    bool isIn(MissionRecordState state, const std::string& id) const {
        auto* found = record(id);
        return found && found->state == state;
    }
    bool isClaimable(const MissionRecord& record) const {
        // A loop does not become Completed, so its progress is compared with the row's
        // requirement. A looping record whose mission has left the table cannot be claimed.
        auto* row = record.state == Looping ? mission(record.key) : nullptr;
        return record.state == Completed || (row && record.progress >= row->requirement);
    }
    bool isUnlocked(const MissionInfo& mission) const {
        // A completed mission opens the next one before it is claimed, except for a Loop, which
        // waits for the claim because startLoopAfter then hands it the surplus.
        return mission.unlockId.isNullOrEmpty() || isIn(Claimed, mission.unlockId) ||
               (isIn(Completed, mission.unlockId) && mission.type != MissionType::Loop);
    }
    std::uint64_t points() const {
        int currency = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(info->pointKey);
        // A negative balance counts as 0; as an unsigned number it would be huge and reach every
        // requirement.
        return std::max<std::int64_t>(MainBaseServices::wallet().getTotalCurrencyOf(currency, 0), 0);
    }
};

std::uint64_t surplus(std::uint64_t progress, std::uint64_t requirement) {
    // Guards the unsigned subtraction: 12 of 10 leaves 2, and 8 of 10 leaves 0 instead of wrapping
    // round.
    return progress > requirement ? progress - requirement : 0;
}

// What the mission before this one has asked for.
std::uint32_t requirementBefore(const MissionGroupInfo& group, const MissionInfo& mission) {
    auto* before = findRow(group.missions, &MissionInfo::id, mission.unlockId.value());
    return before ? before->requirement : 0;
}

MissionRecord firstRecord(const Group& group, const MissionInfo& mission, std::uint64_t total) {
    if (!mission.loops()) return {mission.id, InProgress, total};
    // A loop leaves out what the mission before it used up: with a total of 130 and 100 asked for
    // before, it starts at 30.
    return {mission.id, Looping, surplus(total, requirementBefore(*group.info, mission))};
}

MissionRecord advanced(MissionRecord record, const MissionInfo& mission, std::uint64_t total,
                       std::uint32_t step) {
    // Once completed or claimed, such a mission keeps its progress and its time of update.
    if (mission.type == MissionType::CountAfterUnlock && record.state != InProgress) return record;
    if (mission.type == MissionType::Highest && total <= record.progress) return record;
    bool countsSteps = mission.loops() || mission.type == MissionType::CountAfterUnlock;
    // Loops and CountAfterUnlock add the step, the others take over the counter's total. With a
    // progress of 4, a step of 3 and a total of 50, the first kind comes to 7 and the second to
    // 50.
    record.progress = countsSteps ? record.progress + step : total;
    record.lastUpdated = DateTimeUtil::nowDateTime().ticks();
    return record;
}

void updateMission(const Group& group, const MissionInfo& mission, std::uint64_t total, std::uint32_t step) {
    if (!group.isUnlocked(mission)) return;
    auto* saved = group.record(mission.id);
    auto record = saved ? advanced(*saved, mission, total, step) : firstRecord(group, mission, total);
    // Only InProgress can become Completed, so later counts do not reopen a claimed mission. A new
    // record that already meets the requirement is completed at once.
    if (record.state == InProgress && record.progress >= mission.requirement) record.state = Completed;
    group.store(record);
}

// The loop that follows a claimed mission starts with what that one had too much.
void startLoopAfter(const Group& group, const MissionInfo& claimed, std::uint64_t progress) {
    auto& missions = group.info->missions;
    auto loop = std::ranges::find_if(missions, [&](auto& mission) {
        return mission.type == MissionType::Loop && mission.unlockId.value() == claimed.id;
    });
    // A claim at 13 of 10 starts the loop at 3. A loop that already has a record keeps it, or its
    // own progress would be lost.
    if (loop != missions.end() && !group.record(loop->id))
        group.store({loop->id, Looping, surplus(progress, claimed.requirement)});
}

Grant alreadyClaimed() {
    LogUtil::logError("Reward already claimed");
    return Grant::failure("Reward already claimed");
}

Grant claim(const Group& group, const MissionInfo& mission) {
    MissionRecord record;
    if (!group.saved->tryGetMissionRecord(mission.id, record)) return Grant::failure("no record");
    if (record.state == Claimed) return alreadyClaimed();
    record.state = mission.loops() ? Looping : Claimed;
    // A claim pays one round and keeps the rest: 25 of 10 becomes 15 with one more completion, and
    // can be claimed again.
    if (mission.loops()) {
        ++record.completeCount;
        record.progress = surplus(record.progress, mission.requirement);
    }
    startLoopAfter(group, mission, record.progress);
    // The record above is a copy, so the change counts only from here. It is stored before the
    // reward is asked for.
    group.store(record);
    return MainBaseServices::reward().redeemMissionReward(mission.rewards);
}

void addGranted(List<RewardRecord>& all, const Grant& more) {
    all = LocalRewardDispatcher::dispatchedReward_List_Merge(all, more.dispatchedRewards);
}

}

// --- badges

void MissionService::unregister() {
    for (auto* badge : {&_anyMissionClaimable, &_anyNewbieMissionClaimable}) {
        (*badge)->clear();
        // Making the property anew gives later listeners a fresh one at the same place. It reads
        // false until the badges are next worked out.
        badge->emplace(false);
    }
}

void MissionService::updateMissionClaimable() {
    _anyMissionClaimable->setValue(checkAnyMissionClaimable("daily") || checkAnyMissionClaimable("weekly") ||
                                   checkAnyMissionClaimable("achievement"));
    _anyNewbieMissionClaimable->setValue(updateNewbieMissionClaimable());
}

bool MissionService::checkAnyMissionClaimable(const std::string& missionGroupId) {
    Group group(missionGroupId);
    return std::ranges::any_of(group.saved->missions,
                               [&](auto& record) { return group.isClaimable(record); });
}

// A newcomer's first week opens one group a day. The first one holds the rewards for the points of all.
bool MissionService::updateNewbieMissionClaimable() {
    // On the day of creation, with 0 days passed, one group is open; from 6 days on it is all
    // seven.
    int openGroups = std::min(MainBaseServices::playerProgress().getTotalDaysSinceAccountCreated() + 1, 7);
    for (int day = 1; day <= openGroups; ++day)
        if (checkAnyMissionClaimable("Newbie" + toText(day))) return true;

    Group first("Newbie1");
    // The first unclaimed reward alone decides, so the table has to list the point missions by
    // rising requirement. With 15 points and the next reward at 20, the answer is false.
    for (auto& mission : first.info->pointMissions)
        if (!first.isIn(Claimed, mission.id)) return first.points() >= mission.requirement;
    return false;
}

// --- progress

bool MissionService::getOrCreateMissionGroupRecord(const std::string& groupId,
                                                   Ptr<MissionGroupRecord>& record) {
    return playerSave().mission->getOrCreateMissionGroupRecord(groupId, record);
}

void MissionService::updateMissions(const std::string& key, std::uint64_t updatedValue,
                                    std::uint32_t inputValue) {
    for (auto& info : MissionGroupInfo::manager().values()) {
        Group group(info->id);
        // Goes in table order against live records: a mission that completes here can unlock one
        // further down, which then gets its first record in the same pass.
        for (auto& mission : info->missions)
            if (mission.objectiveKey == key) updateMission(group, mission, updatedValue, inputValue);
    }
    // Once, after all groups, since working out the badges goes through many records.
    updateMissionClaimable();
}

void MissionService::resetMissionProgress(const std::string& missionGroupId, bool autoSave) {
    // Through a Group, so that there is a record: without one the first count would take the lifetime total.
    if (missionGroupId == "daily" || missionGroupId == "weekly")
        playerSave().mission->resetMissionProgress(*Group(missionGroupId).info);
    savePlayerDataIf(autoSave);
}

bool MissionService::checkMissionComplete(const std::string& groupId, const std::string& missionId) {
    return Group(groupId).isIn(Claimed, missionId);
}

std::pair<std::uint64_t, std::uint64_t> MissionService::getMissionProgress(
    const MissionGroupInfo& groupInfo, const MissionInfo& info, const MissionRecord& missionRecord) {
    std::uint64_t done = 0;
    // An AccLoop is shown as one long count. With 100 asked for before it, a requirement of 50,
    // two rounds claimed and a progress of 20, the bar reads 220 of 250. Other types show just
    // their own progress and requirement.
    if (info.type == MissionType::AccLoop)
        done = std::uint64_t{info.requirement} * missionRecord.completeCount +
               requirementBefore(groupInfo, info);
    return {done + missionRecord.progress, done + info.requirement};
}

// --- claims

Grant MissionService::claimMissionReward(const std::string& missionGroupId, int index,
                                         bool skipSavePlayerData) {
    Group group(missionGroupId);
    if (!ArrayExtension::isValidIndex(group.info->missions, index)) return Grant::failure("no such mission");
    // The claimed state and the reward belong in one write, or a game that ends in between could
    // keep one without the other.
    OneWrite write;
    auto result = claim(group, group.info->missions[index]);
    savePlayerDataIf(!skipSavePlayerData);
    return result;
}

Grant MissionService::claimAllMissionRewardByMissionGroupId(const std::string& missionGroupId) {
    OneWrite write;
    Group group(missionGroupId);
    List<RewardRecord> granted;
    bool isAnyClaimed = false;
    // By place, since a claim can add records.
    for (int i = 0; i < group.saved->missions.size(); ++i) {
        auto* mission = group.mission(group.saved->missions[i].key);
        if (!mission || !group.isClaimable(group.saved->missions[i])) continue;
        addGranted(granted, claim(group, *mission));
        isAnyClaimed = true;
    }
    savePlayerData();
    updateMissionClaimable();
    return isAnyClaimed ? Grant::success(granted, /*saved=*/true) : Grant::failure("no RewardClaimed");
}

Grant MissionService::claimMissionGroupPointReward(const std::string& missionGroupId, int index) {
    Group group(missionGroupId);
    if (!ArrayExtension::isValidIndex(group.info->pointMissions, index))
        return Grant::failure("no such mission");
    auto& mission = group.info->pointMissions[index];
    MissionRecord record;
    // updateMissions does not touch point missions, so one without a record is measured by the
    // points held now. The claim itself takes no points away.
    if (!group.saved->tryGetMissionRecord(mission.id, record))
        record = {mission.id, NotStarted, group.points()};
    // A claimed record keeps the progress it was claimed with, so a second claim passes this test
    // and is stopped by the next.
    if (record.progress < mission.requirement) return Grant::failure("Not Enough Point");
    if (record.state == Claimed) return alreadyClaimed();
    record.state = Claimed;
    group.store(record);
    return MainBaseServices::reward().redeemMissionReward(mission.rewards);
}

Grant MissionService::claimMissionGroupPointReward_All(const std::string& missionGroupId, int index) {
    OneWrite write;
    auto result = claimMissionGroupPointReward(missionGroupId, index);
    // The reward asked for has to succeed first; if it fails, the earlier ones are not tried.
    if (result.hasError) return result;
    Group group(missionGroupId);
    // From place 3 this tries 2, 1 and 0, and stops at the first that is already claimed.
    while (--index >= 0 && !group.isIn(Claimed, group.info->pointMissions[index].id)) {
        auto earlier = claimMissionGroupPointReward(missionGroupId, index);
        if (earlier.hasError) break;
        addGranted(result.dispatchedRewards, earlier);
    }
    return result;
}

}
