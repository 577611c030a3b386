/*
 * Switches one page between the character tab and the gear tab, which share a sort button and a
 * merge button. changeView() points _shown at the chosen tab, and a click fires the event of
 * whichever tab that is. The sort type is remembered for each tab, so the label can be put right
 * on a switch.
 */
#include "screens/inventory/inventorypage.h"

namespace Tavik {

MainBaseDormmatePageUI::MainBaseDormmatePageUI() {
    tabs.setSequence({ViewType::character, ViewType::gear});
    tabs.setOnTabClick({this, &MainBaseDormmatePageUI::changeView});
    // _shown is read at the moment of the click, so the buttons need no new handlers when the tab
    // changes.
    sortButton.setLeftClick([this] { _shown->sortClicked.fire(); });
    mergeButton.setLeftClick([this] { _shown->mergeClicked.fire(); });
}

void MainBaseDormmatePageUI::onPanelShown(const Ptr<StateParam>& param, int prevState) {
    UIPanelElement::onPanelShown(param, prevState);
    // Each showing starts on the characters, whatever tab was open before.
    tabs.select(ViewType::character);
}

void MainBaseDormmatePageUI::hidePanel() {
    _characters.sortClicked.clear();
    _characters.mergeClicked.clear();
    UIPanelElement::hidePanel();
}

void MainBaseDormmatePageUI::changeView(ViewType type) {
    _shown = type == ViewType::gear ? &_gear : &_characters;
    showCharacter(type == ViewType::character);
    showGear(type == ViewType::gear);
}

void MainBaseDormmatePageUI::showCharacter(bool enable) {
    characterList.setProperty("alpha", enable ? 1.0f : 0.0f);
    // A list that is merely transparent would still take taps meant for the gear.
    characterList.setProperty("interactable", enable);
    if (enable) sortButtonText.setSortType(_characters.sortType);
}

void MainBaseDormmatePageUI::showGear(bool enable) {
    gearList.setEnabled(enable);
    if (enable) sortButtonText.setSortType(_gear.sortType);
}

void MainBaseDormmatePageUI::showSortType(Tab& tab, RosterSorter::SortType sortType) {
    tab.sortType = sortType;
    sortButtonText.setSortType(sortType);
}

}
