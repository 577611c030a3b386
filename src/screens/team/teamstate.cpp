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

using Self = MainMenuTeamUIState;

static PlayerTeamService& team() { return MainBaseServices::getService<PlayerTeamService>(); }

static void showDetailsOf(const CharacterRecord& character) {
    MainBaseUIRouter::characterCardInfo().openPanel(character, Self::ID);
}

void Self::pageUIOnPanelShowing(MainBaseTeamPageUI& page, const Ptr<StateParam>&) {
    page.reset();
    page.setVisible(true);
    _teamSelectInteractor.activate(page, -1, /*editMode=*/false);

    auto& regs = currentStateRegs;
    regs += page.panelShownEvent().registerOnce([this] { _teamSelectInteractor.handleViewShown(); });
    regs += page.teamMemberClickedEvent().register_(
        [](int position) { showDetailsOf(team().getCharacter(position)); });
    regs += page.editTeamMemberClickEvent().register_({this, &Self::showTeamCharacterFsPopup});
    regs += page.gearSelectEvent().register_({this, &Self::onGearItemSelected});
    regs += page.gearMergeClickedEvent().register_({this, &Self::onGearMergeClick});
    regs += page.gearSortingClickedEvent().register_([this] {
        panel().nextSortingType();
        refreshGearList();
    });
    regs += page.equipmentContainer.teamGearSelectedEvent().register_({this, &Self::onTeamGearClicked});
    regs += page.equipmentContainer.gearFilterChangedEvent().register_({this, &Self::refreshGearList});
    setGearRefreshEvent(true);

    auto& inventory = playerSave().inventory;
    regs += inventory.register_([&page](const Ptr<InventoryData>& items) { page.setItemList(*items); });
    regs += inventory->items.replaceEvent()->register_({&page, &MainBaseTeamPageUI::updateItem});
    onGearsChanged(team().teamGears());
}

Future<std::any> Self::beginHidePanelAsync(const GameStateID*) {
    if (_isTeamDirty) {
        LoadingUI::instance().showPanel("Saving...", /*showLoadingBar=*/false);
        team().saveTeamData();
    }
    _popupRegistrationGroup.unregister();
    setGearRefreshEvent(false);
    endEditing();
    return futures::success();
}

void Self::pageUIOnPanelHiding(MainBaseTeamPageUI&) {
    if (std::exchange(_isTeamDirty, false)) LoadingUI::instance().hidePanel();
}

// ---- gear

void Self::setGearRefreshEvent(bool enable) {
    _gearUpdateReg.unregister();
    if (!enable) return;
    auto& armoury = playerSave().armoury;
    _gearUpdateReg += team().gearsChangedEvent().register_({this, &Self::onGearsChanged});
    _gearUpdateReg += armoury.register_([this](auto&) {
        refreshGearList();
        _teamSelectInteractor.refreshTeamStat();
    });
    _gearUpdateReg += armoury->gears.replaceEvent()->register_([this](auto& change) {
        panel().updateGear(change);
        _teamSelectInteractor.refreshTeamStat();
    });
}

void Self::onGearsChanged(const List<GearRecord>& gears) {
    panel().setTeamGear(gears);
    _teamSelectInteractor.refreshTeamStat();
}

void Self::refreshGearList() { panel().setGearList(*playerSave().armoury); }

// The page follows the counts of those that it lists, but a refund may bring a kind of which there was none.
void Self::refreshBlueprints() { panel().setItemList(*playerSave().inventory); }

// Who has tapped an empty place wants it filled, and no details.
void Self::onGearItemSelected(int, SquareUIIconElement& icon) {
    _popupRegistrationGroup.unregister();
    auto gear = gearRecordOf(icon);
    if (!gear) return;
    if (!panel().equipmentContainer.cancelIfFilerSelected()) return showGearInfoPopup(*gear);
    team().equipGear(*gear);
    refreshGearList();
}

void Self::onTeamGearClicked(int, SquareUIIconElement& icon) {
    _popupRegistrationGroup.unregister();
    if (auto gear = gearRecordOf(icon)) showGearInfoPopup(*gear);
}

// The page rests while the popup is open, and catches up afterwards.
void Self::showGearInfoPopup(const GearRecord& gear) {
    auto catchUp = [this] {
        _popupRegistrationGroup.unregister();
        onGearsChanged(team().teamGears());
        setGearRefreshEvent(true);
        refreshBlueprints();
    };
    auto& popup = showMenuPopup<GearInfoPopup>();
    _popupRegistrationGroup += popup.panelHidEvent().registerOnce(catchUp);
    _popupRegistrationGroup += popup.confirmButtonClickedEvent().registerOnce([catchUp, gear] {
        catchUp();
        team().equipGear(gear);  // which goes by the key, so that levels bought meanwhile stay
    });
    popup.showInfo(gear);
    popup.setConfirmButtonMsg(
        LocalizationKey{team().checkGearIsEquipped(gear) ? "ui_common_unequip" : "ui_common_equip"});
    setGearRefreshEvent(false);
}

void Self::onGearMergeClick() {
    _popupRegistrationGroup.unregister();
    auto& popup = menuPopup<GearMergeFSPopup>();
    _popupRegistrationGroup += popup.backButtonClickedEvent().registerOnce([this] {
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

void Self::showTeamCharacterFsPopup() {
    _teamSelectInteractor.reset();
    panel().setVisible(false);
    auto& editor = menuPopup<TeamCharacterFsPopup>();
    auto& list = _charListViewInteractor;
    list.activate(editor, /*editMode=*/true);
    _teamSelectInteractor.activate(editor, -1, /*editMode=*/true);
    enterFullScreenPopup();

    auto& regs = _teamCharacterRegistration;
    regs += editor.panelShownEvent().registerOnce([this] {
        _teamSelectInteractor.handleViewShown();
        _charListViewInteractor.updateWhenViewShown();
    });
    showMenuPopup<TeamCharacterFsPopup>();
    regs += editor.sortButtonClickedEvent().register_({&list, &CharacterListViewInteractor::nextSortType});
    regs += editor.mergeButtonClickedEvent().register_({this, &Self::showCharacterMergePopup});
    regs += list.characterCardSelectedEvent().register_({this, &Self::onCharacterSelected});
    regs += _teamSelectInteractor.teamMemberClickedEvent().register_(
        {&list, &CharacterListViewInteractor::handleTeamMemberSelected});
    regs += editor.panelHidEvent().register_({this, &Self::onTeamPanelHid});
    regs += MainBaseServices::getService<CharacterUpgradeService>().anyCharacterAbleToUpgrade().register_(
        {&editor, &TeamCharacterFsPopup::setMergeButtonDotVisible});
}

void Self::onCharacterSelected(int index, bool isLongPress) {
    if (isLongPress)
        showDetailsOf(MainBaseServices::dormitory().getDormmate(index));
    else
        _teamSelectInteractor.handleCharacterSelected(index);
}

void Self::showCharacterMergePopup() {
    enterFullScreenPopup();
    CharacterMergeFsPopup* popup = nullptr;
    auto onLeft = [this](bool) {
        _charListViewInteractor.handleTeamMemberSelected(-1);
        exitFullScreenPopup();
    };
    _merging.setFuture(MainBaseUIRouter::characterMerge().openPopupAsync({}, ID, popup), onLeft,
                       [this](const std::exception_ptr&) { exitFullScreenPopup(); });
    menuPopup<TeamCharacterFsPopup>().adjustCanvasForFullScreenPanel(popup);
    panel().adjustCanvasForFullScreenPanel(popup);
}

void Self::onTeamPanelHid() {
    _isTeamDirty = true;
    endEditing();
    _teamSelectInteractor.activate(panel(), -1, /*editMode=*/false);
    panel().setVisible(true);
    _teamSelectInteractor.handleViewShown();
}

void Self::endEditing() {
    _merging.clear();
    _charListViewInteractor.reset();
    _teamSelectInteractor.reset();
    _teamCharacterRegistration.unregister();
    exitFullScreenPopup();
}

}
