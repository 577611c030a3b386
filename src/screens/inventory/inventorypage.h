/*
 * Lays two lists and their shared buttons on one panel and offers them to the outside through two
 * list interfaces and four click events. The page holds no records and does no sorting: it reports
 * clicks, and is told the resulting sort type through the two handlers. Which tab a click belongs
 * to is decided inside, so a listener for gear hears nothing while the characters are shown.
 */
#pragma once
// All that the player owns, on two tabs: characters and gear. The buttons for sorting and merging serve both.
#include "screens/lists/characterlist.h"
#include "screens/lists/gearlist.h"
#include "screens/lists/listviews.h"
#include "screens/parts/buttons.h"
#include "ui/choice/tabs.h"
#include "ui/panel/panel.h"

namespace Tavik {

// Each interface is what one list interactor needs to see, so both can drive this page at once
// without knowing about its tabs.
class MainBaseDormmatePageUI final : public UIPanelElement, public ICharacterCardListUI, public IGearListUI {
public:
    MEMBER_ENUM(ViewType, std::int32_t, character, gear);
    MainBaseDormmatePageUI();
    void hidePanel() override;  // the two events of characters lose their listeners

    IVoEvent<>& sortButtonClickedEvent() { return _characters.sortClicked; }
    IVoEvent<>& mergeButtonClickedEvent() { return _characters.mergeClicked; }
    IVoEvent<>& sortGearButtonClickedEvent() { return _gear.sortClicked; }
    IVoEvent<>& mergeGearButtonClickedEvent() { return _gear.mergeClicked; }

    CharacterListElement& characterListView() override { return characterList; }
    NewGearListElement& gearListView() override { return gearList; }
    void handleSortTypeChanged(RosterSorter::SortType sortType) override {
        showSortType(_characters, sortType);
    }
    // The type is stored with the gear tab as well as written on the label, because the label is
    // shared and showGear() has to restore it.
    void handleGearSortTypeChanged(RosterSorter::SortType sortType) override {
        showSortType(_gear, sortType);
    }
    void setMergeButtonDotVisible(bool isVisible) { mergeButton.setRedDotEnable(isVisible); }

    void changeView(ViewType type);
    void showCharacter(bool enable);  // the list stays enabled, and keeps its cards
    void showGear(bool enable);

    CharacterListElement characterList{*this, "characterList"};
    NewGearListElement gearList{*this, "gearList"};
    ButtonElement sortButton{*this, "sortButton"};
    // Bound to the same path as the button above: one handles the click, the other the text.
    SortLabel sortButtonText{*this, "sortButton"};
    RedDotButton mergeButton{*this, "mergeButton"};
    TabsGroupElement<ViewType> tabs{*this, "CommonUITabBar"};

private:
    // What differs between the tabs behind the shared buttons. Grade is what the label says until
    // a sorter reports something else.
    struct Tab {
        VoEvent<> sortClicked, mergeClicked;
        RosterSorter::SortType sortType = RosterSorter::SortType::Grade;
    };
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override;
    void showSortType(Tab& tab, RosterSorter::SortType sortType);

    Tab _characters, _gear;
    // Points at one of the two tabs above and is never null, so a click before the first change of
    // tab has a target too.
    Tab* _shown = &_characters;
};

}
