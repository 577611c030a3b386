/*
 * Switches one popup between three mission groups. changeTab() picks the group, the content state
 * and the countdown, then calls refreshContent(), which reads that state to choose the list:
 * achievements alone, or point missions with their chests and the bar. A claimed chest comes back
 * through missionPointRewardButtonClick() and draws the same content again.
 */
#include "screens/missions/missionpopup.h"

#include "core/datetimeutil.h"

namespace Tavik {

MissionPopup::MissionPopup() {
    _blocking.setLeftClick([this] { hidePanel(); });
    _closeButton.setLeftClick([this] { hidePanel(); });
    auto& tabs = GRUserJourneyConfig::ENABLED_MISSION_TABS;
    _tabs.setSequence(makePtr<VoSeq<MissionTabs>>(List<MissionTabs>(tabs.begin(), tabs.end())));
    _tabs.setOnTabClick({this, &MissionPopup::changeTab});
    for (auto [tab, button] : *_tabs.tapMap)
        button->setProperty("text", LocalizationKey{"ui_mission_tab_" + std::string(enumName(tab))});
}

void MissionPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    _tabs.select(MissionTabs::daily);
}

void MissionPopup::changeTab(MissionTabs tab) {
    _headingText.setCurrentState(tab);
    group = MissionGroupInfo::manager().get(std::string(enumName(tab)));
    if (tab == MissionTabs::achievement) {
        // Achievements have no reset time, so the countdown of the tab before must not run on.
        stopCountdown();
        _content.setCurrentState(MissionListContentState::Normal);
    } else {
        // The state has to be set before refreshContent(), which would otherwise fill the list of
        // the previous tab.
        _content.setCurrentState(MissionListContentState::Daily);
        DateTime reset = tab == MissionTabs::daily ? DateTimeUtil::getDayEndDateTime(DateTimeUtil::now())
                                                   : DateTimeUtil::getNextWeekday(DateTimeUtil::nowDateTime(),
                                                                                  DayOfWeek::Monday, true);
        startCountdown(_content, "refreshTime", "ui_common_refresh_time_format", reset, 1);
    }
    refreshContent();
}

void MissionPopup::refreshContent() {
    // The dots of all tabs are asked for anew, not just that of the open one.
    for (auto [tab, button] : *_tabs.tapMap)
        button->dotIconRed.setEnabled(
            MainBaseServices::mission().checkAnyMissionClaimable(std::string(enumName(tab))));
    if (_content.currentState() == MissionListContentState::Normal)
        return showMissions(_achievements, Chains::CurrentLink);
    showMissions(_pointMissions, Chains::Whole);
    showChests();
}

// The bar runs from the first chest to the last.
void MissionPopup::showChests() {
    auto& missions = group->pointMissions;
    // Limited by both sides: 7 point missions and 5 chests show 5, while 3 point missions show 3.
    int shown = std::min(int(missions.size()), _chests.size());
    float points = pointsOf(*group);
    _chests.show(*group, *recordOf(group->id), shown, points);
    _content.setProperty("curMissionPoint", toText(points));
    // Without this, missions[0] below would read from an empty list.
    if (shown == 0) return;

    float first = float(missions[0].requirement);
    float last = float(
        std::ranges::max(std::span(missions.data(), shown), {}, &PointMission::requirement).requirement);
    // With chests from 20 to 100, 60 points give (60 - 20) / (100 - 20) = 0.5. The highest
    // requirement is sought among the shown chests, so one that is left out does not stretch the
    // bar.
    _pointBar.setFill((points - first) / (last - first));
}

void MissionPopup::missionPointRewardButtonClick(int index) {
    if (claim([&](auto& missions) { return missions.claimMissionGroupPointReward_All(group->id, index); }))
        refreshContent();
}

}
