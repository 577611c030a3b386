/*
 * Lists the missions of one group, claims their rewards and runs a countdown for the popups built
 * on it. A subclass must set `group` before it calls showMissions(), which orders the missions,
 * adds a row for each index and lets fill() load it from the player's record and register its
 * click. A click goes through claim() to the mission service, and after a success refreshContent()
 * draws the list anew. Row clicks and countdown end in hidePanel().
 */
#include "screens/missions/missionlistpopup.h"

#include "core/datetimeutil.h"
#include "flow/gamestateid.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using enum MissionRecordState;

static MissionRecord recordIn(const MissionGroupRecord& records, const MissionInfo& mission) {
    MissionRecord record;
    // A mission without a record is treated as one with a default record, so callers need no check
    // of their own.
    return records.tryGetMissionRecord(mission.id, record) ? record : MissionRecord();
}

// It is not unlocked yet, or it is claimed and has handed over to the next.
static bool isOutOfTurn(const MissionGroupInfo& group, const MissionInfo& mission,
                        const MissionRecord& record) {
    // unlockId names the mission that has to be complete first. If B names A, a claimed A drops
    // out in favour of B; if no mission names B, a claimed B stays in the list.
    auto follows = [&](const MissionInfo& other) { return other.unlockId.value() == mission.id; };
    if (record.state == Claimed && std::ranges::any_of(group.missions, follows)) return true;
    return !mission.unlockId.isNullOrEmpty() &&
           !MainBaseServices::mission().checkMissionComplete(group.id, mission.unlockId);
}

MissionListPopup::MissionListPopup() {
    _claimAllButton.setLeftClick({this, &MissionListPopup::onClaimAllRewardClicked});
}

void MissionListPopup::hidePanel() {
    PopupPanelElement::hidePanel();
    _itemClicks.unregister();
    stopCountdown();
}

Ptr<MissionGroupRecord> MissionListPopup::recordOf(const std::string& groupId) {
    Ptr<MissionGroupRecord> record;
    MainBaseServices::mission().getOrCreateMissionGroupRecord(groupId, record);
    return record;
}

List<int> MissionListPopup::orderedMissions(Chains chains) const {
    auto records = recordOf(group->id);
    List<int> done, open, claimed;
    for (int index = 0; index < std::ssize(group->missions); ++index) {
        const MissionInfo& mission = group->missions[index];
        // This is a copy: turning Looping into Completed below moves the mission to the front here
        // and leaves the stored record as it was.
        MissionRecord record = recordIn(*records, mission);
        if (chains == Chains::CurrentLink) {
            if (isOutOfTurn(*group, mission, record)) continue;
            if (record.state == Looping && record.progress >= mission.requirement) record.state = Completed;
        }
        (record.state == Completed ? done : record.state == Claimed ? claimed : open).push_back(index);
    }
    // Inside the three parts the order of the group is kept: open, claimed, done, open at 0 to 3
    // gives 2, 0, 3, 1.
    done.insert(done.end(), open.begin(), open.end());
    done.insert(done.end(), claimed.begin(), claimed.end());
    return done;
}

void MissionListPopup::fill(IMissionListItem& item) {
    const MissionInfo& mission = group->missions[item.missionGroupInfoIndex];
    MissionRecord record = recordIn(*recordOf(group->id), mission);
    item.setBlock(record.state == Claimed);
    item.setState(record.state == Claimed ? "claimed" : "claimable");
    auto [progress, target] = MissionService::getMissionProgress(*group, mission, record);
    item.setProgress(progress, target);
    item.setMission(mission, std::uint32_t(target));
    _itemClicks += item.onClaimRewardClicked.register_({this, &MissionListPopup::onClaimRewardClicked});
}

bool MissionListPopup::claim(const Claim& ask) {
    if (isOver()) {
        hidePanel();
        showMenuMessage(LocalizationKey{"ui_mission_over"}.localized());
        return false;
    }
    auto result = ask(MainBaseServices::mission());
    // No reward popup after a refusal; false also keeps onClaimRewardClicked() from redrawing.
    if (result.hasError) return false;
    MainBaseServices::mission().updateMissionClaimable();
    RewardsConfirmPopup::showReward(MAIN_BASE, GameStateID::UI_Main_Home, result.dispatchedRewards);
    return true;
}

void MissionListPopup::onClaimRewardClicked(IMissionListItem& item) {
    int index = item.missionGroupInfoIndex;
    if (claim([&](auto& missions) { return missions.claimMissionReward(group->id, index); }))
        refreshContent();
}

void MissionListPopup::onClaimAllRewardClicked() {
    claim([&](auto& missions) { return missions.claimAllMissionRewardByMissionGroupId(group->id); });
    refreshContent();
}

void MissionListPopup::startCountdown(UIElement& shown, const char* name, const char* key, DateTime end,
                                      double interval) {
    // Holds `shown` by reference, so that element must live until the task is cancelled.
    auto write = [=, &shown] {
        // After the end the time stays at zero and does not turn negative.
        auto left = std::max(TimeSpan(), end - DateTimeUtil::nowDateTime());
        shown.setProperty(name,
                          formatText(LocalizationKey{key}.localized(), DateTimeUtil::timeRemainString(left)));
    };
    write();
    // The old task has to stop before its handle is overwritten, or it would go on writing beside
    // the new one.
    stopCountdown();
    _timerTask = DateTimeScheduler::Shared().addRepeatingTask(0, interval, write);
}

}
