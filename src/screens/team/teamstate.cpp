/*
 * Connects the team page, its popups and the editor with the save and the services. Changes of
 * gear reach the page through _gearUpdateReg, which is shut off while a gear's details are open
 * and caught up with afterwards. The page and the editor share one _teamSelectInteractor, so it is
 * reset and activated again at each passage between them. Edits of the team mark it dirty, and it
 * is saved when the page is left.
 */
#include "screens/team/teamstate.h"

#include "gameui/loading/loadingui.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "screens/gear/gearinfopopup.h"
#include "screens/gear/gearmergepopup.h"
#include "screens/heroes/cardinfointeractor.h"
#include "screens/heroes/mergeinteractor.h"
#include "screens/heroes/mergepopup.h"
#include "screens/team/teameditor.h"

namespace Tavik {

static void showDetailsOf(const CharacterRecord& character) {
    MainBaseUIRouter::characterCardInfo().openPanel(character, MainMenuTeamUIState::ID);
}

void MainMenuTeamUIState::pageUIOnPanelShowing(MainBaseTeamPageUI& page, const Ptr<StateParam>&) {
    page.reset();
    page.setVisible(true);
    // Comes before the panel is shown; handleViewShown follows from the event below, once there is
    // something to draw on.
    _teamSelectInteractor.activate(page, -1, /*editMode=*/false);

    auto& regs = currentStateRegs;
    regs += page.panelShownEvent().registerOnce([this] { _teamSelectInteractor.handleViewShown(); });
    regs += page.teamMemberClickedEvent().register_(
        [](int position) { showDetailsOf(MainBaseServices::playerTeam().getCharacter(position)); });
    regs += page.editTeamMemberClickEvent().register_({this, &MainMenuTeamUIState::showTeamCharacterFsPopup});
    regs += page.gearSelectEvent().register_({this, &MainMenuTeamUIState::onGearItemSelected});
    regs += page.gearMergeClickedEvent().register_({this, &MainMenuTeamUIState::onGearMergeClick});
    regs += page.gearSortingClickedEvent().register_([this] {
        panel().nextSortingType();
        // nextSortingType changes nothing but the order to use, so the list has to be built again
        // here.
        refreshGearList();
    });
    regs += page.equipmentContainer.teamGearSelectedEvent().register_(
        {this, &MainMenuTeamUIState::onTeamGearClicked});
    regs += page.equipmentContainer.gearFilterChangedEvent().register_(
        {this, &MainMenuTeamUIState::refreshGearList});
    setGearRefreshEvent(true);

    auto& inventory = playerSave().inventory;
    // Follows a replaced inventory as a whole, while the next registration follows single records
    // within it.
    regs += inventory.register_([&page](const Ptr<InventoryData>& items) { page.setItemList(*items); });
    regs += inventory->items.replaceEvent()->register_({&page, &MainBaseTeamPageUI::updateItem});
    // Draws the worn gear and the totals now, without waiting for a first change.
    onGearsChanged(MainBaseServices::playerTeam().teamGears());
}

Future<std::any> MainMenuTeamUIState::beginHidePanelAsync(const GameStateID*) {
    // The flag stays set here, because pageUIOnPanelHiding tells by it that the loading panel is
    // up and has to go.
    if (_isTeamDirty) {
        LoadingUI::instance().showPanel("Saving...", /*showLoadingBar=*/false);
        MainBaseServices::playerTeam().saveTeamData();
    }
    _popupRegistrationGroup.unregister();
    setGearRefreshEvent(false);
    endEditing();
    return futures::success();
}

void MainMenuTeamUIState::pageUIOnPanelHiding(MainBaseTeamPageUI&) {
    // Reads and clears the flag in one step, so that the next hiding saves nothing unless the
    // editor was used again.
    if (std::exchange(_isTeamDirty, false)) LoadingUI::instance().hidePanel();
}

// ---- gear

void MainMenuTeamUIState::setGearRefreshEvent(bool enable) {
    // Done when enabling too, so that enabling twice does not leave two sets of listeners.
    _gearUpdateReg.unregister();
    if (!enable) return;
    auto& armoury = playerSave().armoury;
    _gearUpdateReg += MainBaseServices::playerTeam().gearsChangedEvent().register_(
        {this, &MainMenuTeamUIState::onGearsChanged});
    _gearUpdateReg += armoury.register_([this](auto&) {
        refreshGearList();
        _teamSelectInteractor.refreshTeamStat();
    });
    // A single changed record, such as a new level, alters one icon and spares the list from being
    // built again. The totals are drawn anew because worn gear may be the one that changed.
    _gearUpdateReg += armoury->gears.replaceEvent()->register_([this](auto& change) {
        panel().updateGear(change);
        _teamSelectInteractor.refreshTeamStat();
    });
}

void MainMenuTeamUIState::onGearsChanged(const List<GearRecord>& gears) {
    panel().setTeamGear(gears);
    _teamSelectInteractor.refreshTeamStat();
}

void MainMenuTeamUIState::refreshGearList() { panel().setGearList(*playerSave().armoury); }

// The page follows the counts of those that it lists, but a refund may bring a kind of which there was none.
void MainMenuTeamUIState::refreshBlueprints() { panel().setItemList(*playerSave().inventory); }

// Who has tapped an empty place wants it filled, and no details.
void MainMenuTeamUIState::onGearItemSelected(int, SquareUIIconElement& icon) {
    _popupRegistrationGroup.unregister();
    // Read before the filter ends, since that rebuilds the list and may give this icon another
    // record.
    auto gear = gearRecordOf(icon);
    if (!gear) return;
    if (!panel().equipmentContainer.cancelIfFilerSelected()) return showGearInfoPopup(*gear);
    MainBaseServices::playerTeam().equipGear(*gear);
    // Ending the filter has already rebuilt the list, but before the gear was put on. This second
    // time brings the new gear to the front with its mark.
    refreshGearList();
}

void MainMenuTeamUIState::onTeamGearClicked(int, SquareUIIconElement& icon) {
    _popupRegistrationGroup.unregister();
    if (auto gear = gearRecordOf(icon)) showGearInfoPopup(*gear);
}

// The page rests while the popup is open, and catches up afterwards.
void MainMenuTeamUIState::showGearInfoPopup(const GearRecord& gear) {
    auto catchUp = [this] {
        // Drops both listeners of the popup, so that a confirmation followed by the hiding does
        // not catch up twice.
        _popupRegistrationGroup.unregister();
        onGearsChanged(MainBaseServices::playerTeam().teamGears());
        setGearRefreshEvent(true);
        refreshBlueprints();
    };
    auto& popup = showMenuPopup<GearInfoPopup>();
    _popupRegistrationGroup += popup.panelHidEvent().registerOnce(catchUp);
    _popupRegistrationGroup += popup.confirmButtonClickedEvent().registerOnce([catchUp, gear] {
        // Has to run before equipGear: it turns the gear listeners on again, and through them the
        // page learns of the change.
        catchUp();
        // Which goes by the key, so that levels bought meanwhile stay.
        MainBaseServices::playerTeam().equipGear(gear);
    });
    popup.showInfo(gear);
    // The label depends on whether the gear is worn, while the button makes the same equipGear
    // call under both.
    popup.setConfirmButtonMsg(LocalizationKey{
        MainBaseServices::playerTeam().checkGearIsEquipped(gear) ? "ui_common_unequip" : "ui_common_equip"});
    // From here until catchUp the page does not follow the armoury, so each way out of the popup
    // has to pass through there.
    setGearRefreshEvent(false);
}

void MainMenuTeamUIState::onGearMergeClick() {
    _popupRegistrationGroup.unregister();
    // Fetches the popup without showing it, so that it can be filled and connected first;
    // showMenuPopup comes at the end.
    auto& popup = menuPopup<GearMergeFSPopup>();
    _popupRegistrationGroup += popup.backButtonClickedEvent().registerOnce([this] {
        // Also ends the armoury listener registered below, which would otherwise go on filling the
        // popup after the player has left it.
        _popupRegistrationGroup.unregister();
        refreshGearList();
        refreshBlueprints();
    });
    popup.setArmouryData(playerSave().armoury.value());
    _popupRegistrationGroup +=
        playerSave().armoury.register_([&popup](auto& armoury) { popup.initGearList(armoury); });
    panel().adjustCanvasForFullScreenPanel(&showMenuPopup<GearMergeFSPopup>());
}

// ---- the editor

void MainMenuTeamUIState::showTeamCharacterFsPopup() {
    // Takes the interactor off the page, whose taps it would otherwise still handle beside those
    // of the editor.
    _teamSelectInteractor.reset();
    panel().setVisible(false);
    auto& editor = menuPopup<TeamCharacterFsPopup>();
    auto& list = _charListViewInteractor;
    list.activate(editor, /*editMode=*/true);
    // Has to follow the reset and come before the listeners below, because a reset clears the
    // interactor's own event as well.
    _teamSelectInteractor.activate(editor, -1, /*editMode=*/true);
    enterFullScreenPopup();

    auto& regs = _teamCharacterRegistration;
    // Registered before showMenuPopup, or a showing that happens at once would be missed and
    // neither the team nor the roster drawn.
    regs += editor.panelShownEvent().registerOnce([this] {
        _teamSelectInteractor.handleViewShown();
        _charListViewInteractor.updateWhenViewShown();
    });
    showMenuPopup<TeamCharacterFsPopup>();
    // Registered at each opening, since the editor's hidePanel clears this event and the next one.
    regs += editor.sortButtonClickedEvent().register_({&list, &CharacterListViewInteractor::nextSortType});
    regs += editor.mergeButtonClickedEvent().register_({this, &MainMenuTeamUIState::showCharacterMergePopup});
    regs += list.characterCardSelectedEvent().register_({this, &MainMenuTeamUIState::onCharacterSelected});
    regs += _teamSelectInteractor.teamMemberClickedEvent().register_(
        {&list, &CharacterListViewInteractor::handleTeamMemberSelected});
    regs += editor.panelHidEvent().register_({this, &MainMenuTeamUIState::onTeamPanelHid});
    regs += MainBaseServices::characterUpgrade().anyCharacterAbleToUpgrade().register_(
        {&editor, &TeamCharacterFsPopup::setMergeButtonDotVisible});
}

void MainMenuTeamUIState::onCharacterSelected(int index, bool isLongPress) {
    // A long press opens the details and leaves the selection alone. The index counts in the
    // roster in both cases.
    if (isLongPress)
        showDetailsOf(MainBaseServices::dormitory().getDormmate(index));
    else
        _teamSelectInteractor.handleCharacterSelected(index);
}

void MainMenuTeamUIState::showCharacterMergePopup() {
    enterFullScreenPopup();
    // Filled by openPopupAsync and used right after the call, without waiting for the future,
    // which ends with the merging.
    CharacterMergeFsPopup* popup = nullptr;
    auto onLeft = [this](bool) {
        // Tells the list that no position is selected, as a merge may have changed who is in the
        // roster.
        _charListViewInteractor.handleTeamMemberSelected(-1);
        exitFullScreenPopup();
    };
    _merging.setFuture(MainBaseUIRouter::characterMerge().openPopupAsync({}, ID, popup), onLeft,
                       [this](const std::exception_ptr&) { exitFullScreenPopup(); });
    menuPopup<TeamCharacterFsPopup>().adjustCanvasForFullScreenPanel(popup);
    panel().adjustCanvasForFullScreenPanel(popup);
}

void MainMenuTeamUIState::onTeamPanelHid() {
    // Set whether or not anything was changed, so that leaving the page after any visit to the
    // editor saves the team.
    _isTeamDirty = true;
    // Comes before activate, as it resets the interactor that the page is about to take back.
    endEditing();
    _teamSelectInteractor.activate(panel(), -1, /*editMode=*/false);
    panel().setVisible(true);
    // Called directly, because the page was merely made invisible and its panelShownEvent listener
    // has been used up.
    _teamSelectInteractor.handleViewShown();
}

void MainMenuTeamUIState::endEditing() {
    // Comes first, so that a merge still under way does not call back into an editor that is being
    // taken down.
    _merging.clear();
    _charListViewInteractor.reset();
    _teamSelectInteractor.reset();
    // Ends the panelHidEvent listener too. On leaving the page with the editor open, its later
    // hiding then does not activate the page again.
    _teamCharacterRegistration.unregister();
    exitFullScreenPopup();
}

}
