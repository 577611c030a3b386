#pragma once
// The screen on which heroes are merged: above, the core, what he will become, and slots for those who go
// into him; below, all heroes. It has no rules of its own, see CharacterMergeInteractor.
#include "screens/lists/characterlist.h"
#include "screens/lists/listviews.h"
#include "screens/parts/buttons.h"
#include "screens/parts/celebration.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class CharacterMergeFsPopup final : public PopupPanelElement {
public:
    CharacterMergeFsPopup();
    void hidePanel() override;  // not while `canHidePanelByBlockingArea` is set
    PanelType panelType() const override { return PanelType::FullScreen; }

    // The listeners of all but the first end with the next hide.
    IVoEvent<>& backButtonClickedEvent() { return _backClicked; }
    IVoEvent<>& sortButtonClickedEvent() { return _sortClicked; }
    IVoEvent<>& mergeButtonClickedEvent() { return _mergeClicked; }
    IVoEvent<>& quickMergeButtonClickedEvent() { return _quickMergeClicked; }
    IVoEvent<int>& coreCardClickedEvent() { return _coreCardClicked; }
    IVoEvent<int>& coreCardSetEvent() { return _coreCardSet; }              // never fires
    IVoEvent<int>& materialCardClickedEvent() { return _materialClicked; }  // the slot, where it is filled
    // The index of a card that is not blocked, and whether he is in the team.
    IVoEvent<int, bool>& characterListCardSelectedEvent() { return _listCardSelected; }

    // ---- Above

    void resetView();
    void applySelectedCharacter(const CharacterRecord& character);  // an empty record resets the view
    void setupMaterialSlot(const CharacterRecord& selected);        // as many as his next step takes, empty
    // The merge button can be pressed when there is a record for each slot.
    void applyMaterialCharacters(const CharacterRecord& selectedCard,
                                 const List<CharacterRecord>& characters);

    // ---- Below

    Future<bool> setCharacterListAsync(List<CharacterRecord> list);
    void updateInTeamCharacter(const List<int>& characterIndices);
    void setSortButtonText(RosterSorter::SortType sortType) { _sortButtonText.setSortType(sortType); }
    void setMergeButtonInteractable(bool value);
    void setQuickMergeButtonDotVisible(bool value) { _quickMergeButton.setRedDotEnable(value); }

    ScrollRectElement characterListScroll{*this, "characterListScroll"};
    CharacterListElement characterList{characterListScroll, "characterList"};
    UIElement topPartView{*this, "topPartView"};
    CharacterListCardUI selectedCharacterCard{topPartView, "selectedCharacterCard"};
    CharacterListCardUI upgradeToCharacterIcon{topPartView, "upgradeToCharacterIcon"};
    Celebration celebration{*this};
    Ref<RectTransform> mergeButtonRect, backButtonRect;  // where tutorials point

private:
    using Slots = StaticUISequence<CharacterListCardUI>;

    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    Slots& shownSlots();

    StateControlElement<std::string> _cardSelectState{topPartView, ""};
    UIElement _requirement{topPartView, "containerRequiresText"};
    SpriteElement _gradeImage{topPartView, "gradeImage"};
    StateControlElement<std::string> _slotLayout{topPartView, "upgradeMaterialState"};
    Slots _oneSlot{_slotLayout, "materialCardIconForOne"}, _twoSlots{_slotLayout, "materialCardIconsForTwo"};

    ButtonElement _sortButton{*this, "sortButton"}, _backButton{*this, "backButton"};
    SortLabel _sortButtonText{*this, "sortButton"};
    StateButtonElement<ActiveInactiveState> _mergeButton{*this, "mergeButton"};
    RedDotButton _quickMergeButton{*this, "quickMergeButton"};

    VoEvent<> _backClicked, _sortClicked, _mergeClicked, _quickMergeClicked;
    VoEvent<int> _coreCardClicked, _coreCardSet, _materialClicked;
    VoEvent<int, bool> _listCardSelected;
    Registration _listTaps;
};

}
