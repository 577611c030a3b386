/*
 * Connects the inventory page to its two list interactors and to the popups that open from it.
 * While the page shows, sort clicks go to the interactors and merge clicks open the merge screens.
 * The character list is switched off during a merge and activated afresh afterwards, whereas the
 * gear list stays active and is reloaded from the save. Hiding the page lets go of a pending popup
 * before it resets both interactors.
 */
#include "screens/inventory/inventorystate.h"

#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "screens/gear/gearmergepopup.h"
#include "screens/heroes/cardinfointeractor.h"
#include "screens/heroes/mergeinteractor.h"
#include "screens/heroes/mergepopup.h"

namespace Tavik {

void MainMenuDormmateUIState::pageUIOnPanelShowing(MainBaseDormmatePageUI& page, const Ptr<StateParam>&) {
    // The canvas may still be off from handleCharacterCardSelected() when the page is shown again.
    page.setCanvasEnable(true);
    currentStateRegs += page.mergeButtonClickedEvent().register_([this] { showCharacterMergePopup(); });
    currentStateRegs +=
        page.sortButtonClickedEvent().register_([this] { _listViewInteractor.nextSortType(); });
    currentStateRegs += MainBaseServices::characterUpgrade().anyCharacterAbleToUpgrade().register_(
        {&page, &MainBaseDormmatePageUI::setMergeButtonDotVisible});
    activeListView();

    currentStateRegs += page.mergeGearButtonClickedEvent().register_([this] { showGearMergePopup(); });
    currentStateRegs +=
        page.sortGearButtonClickedEvent().register_([this] { _gearListViewInteractor.nextSortType(); });
    _gearListViewInteractor.activate(page);
}

void MainMenuDormmateUIState::pageUIOnPanelHiding(MainBaseDormmatePageUI&) {
    // This comes before the resets because the end of a character merge calls activeListView(),
    // which would wake a list that has just been put to rest.
    _openPopup.clear();
    _gearMergeEnd = {};
    _listViewInteractor.reset();
    _gearListViewInteractor.reset();
}

void MainMenuDormmateUIState::activeListView() {
    _listViewInteractor.activate(panel(), /*editMode=*/false);
    // Without a view this call returns at once, so it has to follow activate().
    _listViewInteractor.updateWhenViewShown();
    // The interactor's reset() clears this event, so the listener has to be registered again after
    // each activation and not just once for the page.
    _cardChoices = _listViewInteractor.characterCardSelectedEvent().register_(
        {this, &MainMenuDormmateUIState::handleCharacterCardSelected});
}

void MainMenuDormmateUIState::handleCharacterCardSelected(int index, bool) {
    auto character = MainBaseServices::dormitory().getDormmate(index);
    // An index that names no valid record is ignored before the canvas is touched.
    if (!character.isValid()) return;
    panel().setCanvasEnable(false);
    // Success and failure both lead here, else a failed opening would leave the page with its
    // canvas off. The generic parameter lets one function take the result as well as the error.
    auto comeBack = [this](const auto&) {
        panel().showCharacter(true);
        panel().setCanvasEnable(true);
    };
    _openPopup.setFuture(MainBaseUIRouter::characterCardInfo().openPanel(character, ID), comeBack, comeBack);
}

// The list rests meanwhile: each merge would have it filled anew.
void MainMenuDormmateUIState::showCharacterMergePopup() {
    _listViewInteractor.reset();
    panel().showCharacter(false);
    // openPopupAsync() fills this in, and the canvas is fitted to the popup while the merge itself
    // is still pending.
    CharacterMergeFsPopup* popup = nullptr;
    auto merging = MainBaseUIRouter::characterMerge().openPopupAsync({}, ID, popup);
    panel().adjustCanvasForFullScreenPanel(popup);
    auto comeBack = [this](bool) {
        panel().showCharacter(true);
        activeListView();
    };
    // A failed merge is logged and then ends like any other, so that the list is activated again.
    _openPopup.setFuture(merging, comeBack, [comeBack](const std::exception_ptr& error) {
        LogUtil::logException(error);
        comeBack(false);
    });
}

void MainMenuDormmateUIState::showGearMergePopup() {
    auto& popup = menuPopup<GearMergeFSPopup>();
    panel().adjustCanvasForFullScreenPanel(&popup);
    // The popup gets its armoury before it is shown.
    popup.setArmouryData(playerSave().armoury.value());
    showMenuPopup<GearMergeFSPopup>();
    _gearMergeEnd =
        popup.backButtonClickedEvent().registerOnce([this] { _gearListViewInteractor.updateGears(); });
}

}
