#pragma once
// The screen on which the player makes up the team: the members above, the whole roster below.
#include "screens/lists/characterlist.h"
#include "screens/lists/listviews.h"
#include "screens/parts/buttons.h"
#include "screens/team/teamselectui.h"
#include "ui/panel/panel.h"

namespace Tavik {

class TeamCharacterFsPopup final : public PopupPanelElement,
                                   public ITeamSelectUI,
                                   public ICharacterCardListUI {
public:
    TeamCharacterFsPopup();
    PanelType panelType() const override { return PanelType::FullScreen; }
    // Refuses while a tutorial holds it open. Ends the listeners of all its events but that of paging.
    void hidePanel() override;

    IVoEvent<>& sortButtonClickedEvent() { return _sortButtonClickedEvent; }
    IVoEvent<>& mergeButtonClickedEvent() { return _mergeButtonClickedEvent; }

    CharacterListElement& characterListView() override { return characterList; }
    void handleSortTypeChanged(RosterSorter::SortType sortType) override {
        sortButtonText.setSortType(sortType);
    }
    void setVisible(bool isVisible) { characterList.setEnabled(isVisible); }
    void setMergeButtonDotVisible(bool isVisible) { mergeButton.setRedDotEnable(isVisible); }
    // As if it were tapped; -1 for none.
    void setSelectedCharacter(int pos) { _teamMemberClickedEvent.fire(pos); }

    CharacterListElement characterList{*this, "characterList"};
    RedDotButton mergeButton{*this, "mergeButton"};
    ButtonElement sortButton{*this, "sortButton"}, backButton{*this, "backButton"};
    SortLabel sortButtonText{*this, "sortButton"};
    Ref<RectTransform> mergeButtonRect, backButtonRect;

private:
    VoEvent<> _sortButtonClickedEvent, _mergeButtonClickedEvent;
};

}
