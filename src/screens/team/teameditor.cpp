/*
 * Turns taps on the editor's buttons into events, taking back the selected position first, and
 * drops the listeners when the panel may hide.
 */
#include "screens/team/teameditor.h"

namespace Tavik {

TeamCharacterFsPopup::TeamCharacterFsPopup()
    : ITeamSelectUI(static_cast<UIElement&>(*this), "imageMainCharacterStandDraw") {
    handleSortTypeChanged(RosterSorter::SortType::Grade);
    sortButton.setLeftClick(_sortButtonClickedEvent);
    mergeButton.setLeftClick([this] {
        setSelectedCharacter(-1);
        _mergeButtonClickedEvent.fire();
    });
    backButton.setLeftClick([this] {
        // Must come before hidePanel, which clears the event that carries this -1 to its
        // listeners.
        setSelectedCharacter(-1);
        hidePanel();
    });
    keepRectOf(mergeButton, mergeButtonRect);
    keepRectOf(backButton, backButtonRect);
}

void TeamCharacterFsPopup::hidePanel() {
    if (canHidePanelByBlockingArea) return;
    _sortButtonClickedEvent.clear();
    _mergeButtonClickedEvent.clear();
    _teamMemberClickedEvent.clear();
    PopupPanelElement::hidePanel();
}

}
