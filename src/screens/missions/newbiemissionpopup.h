#pragma once
// The missions of a newcomer's first week: a tab opens on each day, and the points of all days fill one strip
// of chests, with a hero at its end.
#include "screens/missions/chests.h"
#include "screens/missions/missionlistpopup.h"
#include "ui/choice/tabs.h"

namespace Tavik {

class NewbieMissionFSPopup final : public MissionListPopup {
public:
    // Each is the id of its group.
    MEMBER_ENUM(NewbieMissionGroupType, int, Newbie1, Newbie2, Newbie3, Newbie4, Newbie5, Newbie6, Newbie7);
    MEMBER_ENUM(NewbieMissionTabState, int, active, inactive, locked);

    struct NewbieMissionTabButtonElement : StateButtonElement<NewbieMissionTabState>, ISelectableElement {
        NewbieMissionTabButtonElement() { setCurrentState(NewbieMissionTabState::inactive); }
        void setIsSelected(bool value) override;  // a locked one keeps its look

        UIElement dotIconRed{*this, "dotIconRed"};  // one of its missions can be claimed
    };

    NewbieMissionFSPopup();
    PanelType panelType() const override { return PanelType::FullScreen; }

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    bool isOver() const override;
    void initTabs();
    void refreshTabs();
    void changeTab(NewbieMissionGroupType groupType);
    void refreshContent() override;
    void setNewbieMissionProgress();
    void missionPointRewardButtonClick(int index);
    void onLastMissionPointRewardClick();

    ButtonElement _backButton{*this, "backButton"};
    TabsGroupElementBase<NewbieMissionGroupType, NewbieMissionTabButtonElement> _tabs{*this, "list"};
    StaticUISequence<MissionWithPointListItemElement> _missions{*this, "missions"};
    PointRewardMissionListElement _chests{*this, 7};
    SquareUIIconElement _lastReward{*this, "SquareUIIcon_NewbieMission"};
};

}
