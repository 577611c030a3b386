/*
 * Runs the seven day tabs and the shared strip of chests. Two groups are in play: `group` belongs
 * to the open tab and feeds the mission list, while pointGroup() stays the same on every tab and
 * feeds the chests and the last reward. When the popup is shown, refreshTabs() unlocks the days
 * before the first one is selected. After a mission is claimed, refreshContent() updates list,
 * chests and tabs; after a chest is claimed, the chests alone are redrawn. Once isOver() is true,
 * claim() closes the popup instead of asking the service.
 */
#include "screens/missions/newbiemissionpopup.h"

#include "core/datetimeutil.h"
#include "data/records/characterrecord.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using GroupType = NewbieMissionFSPopup::NewbieMissionGroupType;

// Has to match the number of values in NewbieMissionGroupType, since 0 to 6 are cast to Newbie1 to
// Newbie7.
constexpr int DAYS = 7;

// The first day's group holds the chests of all days.
static const MissionGroupInfo& pointGroup() { return *MissionGroupInfo::manager().get("Newbie1"); }

static DailyLoginService& logins() { return MainBaseServices::getService<DailyLoginService>(); }

void NewbieMissionFSPopup::NewbieMissionTabButtonElement::setIsSelected(bool value) {
    // A locked tab also ignores being selected, so refreshTabs() must unlock it first.
    if (currentState() == NewbieMissionTabState::locked) return;
    setCurrentState(value ? NewbieMissionTabState::active : NewbieMissionTabState::inactive);
    if (value) selectElement();
}

NewbieMissionFSPopup::NewbieMissionFSPopup() {
    _backButton.setLeftClick([this] { hidePanel(); });
    _chests.onRewardClick = {this, &NewbieMissionFSPopup::missionPointRewardButtonClick};
    _lastReward.resetView();
}

void NewbieMissionFSPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    // The tabs are built at the first showing and kept for later ones; refreshTabs() brings them
    // up to date.
    if (!_tabs.tapMap) initTabs();
    refreshTabs();
    regsUntilHide += _lastReward.onSelectClicked().register_(
        [this](SquareUIIconElement&) { onLastMissionPointRewardClick(); });
    _tabs.select(GroupType::Newbie1);
    setNewbieMissionProgress();

    startCountdown(*this, "newbieMissionEndDate", "ui_common_event_end_time_format",
                   logins().newbieMissionEnd(), 0.8);
}

bool NewbieMissionFSPopup::isOver() const { return !logins().checkNewbieMissionAvailable(); }

void NewbieMissionFSPopup::initTabs() {
    auto days = makePtr<VoSeq<GroupType>>();
    for (int day = 0; day < DAYS; ++day) days->add(GroupType(day));
    _tabs.setSequence(days);
    _tabs.setOnTabClick({this, &NewbieMissionFSPopup::changeTab});
}

// "2/4": how many of the day's missions are done.
static std::string tally(const MissionGroupInfo& group, const MissionGroupRecord& records) {
    // A mission without a record does not count as done, and neither does one that is still
    // Looping.
    auto isDone = [&](const MissionInfo& mission) {
        MissionRecord record;
        return records.tryGetMissionRecord(mission.id, record) &&
               (record.state == MissionRecordState::Completed || record.state == MissionRecordState::Claimed);
    };
    return formatText("{0}/{1}", std::ranges::count_if(group.missions, isDone), group.missions.size());
}

void NewbieMissionFSPopup::refreshTabs() {
    // Days are counted from 0: a difference of 2 opens tabs 0 to 2, labelled 1 to 3, and locks
    // tabs 3 to 6.
    int today = DateTimeUtil::computeDaysDiffFromDayStart(
        DateTimeUtil::now(), MainBaseServices::playerProgress().accountCreateDate());
    for (int day = 0; day < DAYS; ++day) {
        auto& tab = *_tabs.tryGetElement(day);
        tab.setInteractable(day <= today);
        tab.setProperty("0", toText(day + 1));
        // Cleared up front because a locked day leaves the loop before its dot is worked out.
        tab.dotIconRed.setEnabled(false);
        if (day > today) {
            tab.setCurrentState(NewbieMissionTabState::locked);
            continue;
        }
        // Just a locked tab is changed here. Resetting the others too would take the active look
        // from the open tab after each claim.
        if (tab.currentState() == NewbieMissionTabState::locked)
            tab.setCurrentState(NewbieMissionTabState::inactive);
        Info<MissionGroupInfo> missions;
        // A day without a group shows "0/0" and no dot; `missions` is not read in that case.
        bool exists =
            MissionGroupInfo::manager().tryGetValue(std::string(enumName(GroupType(day))), missions);
        tab.setProperty("mission", exists ? tally(*missions, *recordOf(missions->id)) : "0/0");
        tab.dotIconRed.setEnabled(exists &&
                                  MainBaseServices::mission().checkAnyMissionClaimable(missions->id));
    }
}

void NewbieMissionFSPopup::changeTab(GroupType groupType) {
    group = MissionGroupInfo::manager().get(std::string(enumName(groupType)));
    showMissions(_missions, Chains::CurrentLink);
}

void NewbieMissionFSPopup::refreshContent() {
    showMissions(_missions, Chains::CurrentLink);
    setNewbieMissionProgress();
    refreshTabs();
}

void NewbieMissionFSPopup::setNewbieMissionProgress() {
    auto& chests = pointGroup().pointMissions;
    auto records = recordOf(pointGroup().id);
    float points = pointsOf(pointGroup());
    // The slider counts chests, not points: with 7 chests its maximum is 7.
    _chests.setSliderMaxValue(float(chests.size()));
    _chests.setMissionPointRewards(pointGroup(), *records, points);
    // back() below needs at least one chest, and that chest needs at least one reward.
    if (chests.empty()) return;

    _lastReward.setRewardInfo(*chests.back().rewards[0]);
    _lastReward.setProperty("text", toText(chests.back().requirement));
    // The last chest is drawn by hand: claimable puts the attention tag on it, claimed the cover
    // and the tick, and in any other state it has none of the three.
    auto state = stateOfChest(pointGroup(), *records, int(chests.size()) - 1, points);
    _lastReward.setAttentionTagEnable(state == MissionPointRewardState::claimable);
    _lastReward.setBlockingEnable(state == MissionPointRewardState::claimed);
    _lastReward.setTickEnable(state == MissionPointRewardState::claimed);
}

void NewbieMissionFSPopup::missionPointRewardButtonClick(int index) {
    // Takes the id of pointGroup() and not of `group`, which may be that of another day. A chest
    // changes no mission, so the list and tabs stay as they are.
    if (claim([&](auto& missions) { return missions.claimMissionGroupPointReward(pointGroup().id, index); }))
        setNewbieMissionProgress();
}

// Claims the hero once he is earned; before and after that it shows who he is.
void NewbieMissionFSPopup::onLastMissionPointRewardClick() {
    int last = int(pointGroup().pointMissions.size()) - 1;
    // With no chests `last` is -1, and there is nothing to claim or show.
    if (last < 0) return;
    auto state = stateOfChest(pointGroup(), *recordOf(pointGroup().id), last, pointsOf(pointGroup()));
    if (state == MissionPointRewardState::claimable) return missionPointRewardButtonClick(last);

    for (auto& reward : pointGroup().getPointRewards(last)) {
        // The first character among the rewards is shown; if there is none, the click does
        // nothing.
        if (reward->rewardType != ProductRewardCommandType::GiveCharacter) continue;
        showMenuPopup<CharacterInfoPopup>().show(CharacterCardInfo::manager().get(reward->getItemId()));
        return;
    }
}

}
