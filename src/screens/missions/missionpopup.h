#pragma once
// The missions of the day and of the week, with the chests that their points open, and the achievements.
#include "screens/missions/chests.h"
#include "screens/missions/missionlistpopup.h"
#include "ui/choice/tabs.h"

namespace Tavik {

class MissionPopup final : public MissionListPopup {
public:
    MEMBER_ENUM(MissionTabs, int, daily, weekly, achievement);  // each is the id of its group
    MEMBER_ENUM(MissionListContentState, int, Normal, Daily);

    struct Tab : TabButtonElement {
        UIElement dotIconRed{*this, "dotIconRed"};  // one of its missions can be claimed
    };

    MissionPopup();

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void changeTab(MissionTabs tab);
    void refreshContent() override;
    void showChests();
    void missionPointRewardButtonClick(int index);

    ButtonElement _blocking{*this, "blocking"}, _closeButton{*this, "closeButton"};
    StateControlElement<MissionTabs> _headingText{*this, "headingText"};
    TabsGroupElementBase<MissionTabs, Tab> _tabs{*this, "tab"};
    StateControlElement<MissionListContentState> _content{*this, "contentState"};
    Chests _chests{_content, 5, {this, &MissionPopup::missionPointRewardButtonClick}};
    SpriteElement _pointBar{_content, "missionPointRewardProgress"};
    StaticUISequence<MissionPointRewardListItem> _pointMissions{_content, "pointRewardMissionList"};
    StaticUISequence<MissionListItemElement> _achievements{_content, "normalMissionList"};
};

struct GRUserJourneyConfig {
    static constexpr std::array ENABLED_MISSION_TABS = {MissionPopup::MissionTabs::daily,
                                                        MissionPopup::MissionTabs::weekly,
                                                        MissionPopup::MissionTabs::achievement};
};

}
