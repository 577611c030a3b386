#pragma once
// The player is on the team page. He puts gear on and takes it off there, and opens the team editor, which
// borrows the page's TeamSelectInteractor for as long as it is open.
#include "screens/lists/characterlistinteractor.h"
#include "screens/router/pagestate.h"
#include "screens/team/teampage.h"
#include "screens/team/teamselectinteractor.h"

namespace Tavik {

class MainMenuTeamUIState final : public MainBaseUIFlowState<MainMenuTeamUIState, MainBaseTeamPageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Team;
    MainMenuTeamUIState() : MainBaseUIFlowState(ID, {.showMiniLoadingUI = true, .showNavigatorBar = true}) {}

private:
    void pageUIOnPanelShowing(MainBaseTeamPageUI& page, const Ptr<StateParam>&) override;
    Future<std::any> beginHidePanelAsync(const GameStateID* next) override;
    void pageUIOnPanelHiding(MainBaseTeamPageUI&) override;

    // ---- Gear
    void setGearRefreshEvent(bool enable);
    void onGearsChanged(const List<GearRecord>& gears);
    void refreshGearList();
    void refreshBlueprints();
    void onGearItemSelected(int index, SquareUIIconElement& icon);
    void onTeamGearClicked(int slot, SquareUIIconElement& icon);
    void showGearInfoPopup(const GearRecord& gear);
    void onGearMergeClick();

    // ---- The editor
    void showTeamCharacterFsPopup();
    void onCharacterSelected(int index, bool isLongPress);
    void showCharacterMergePopup();
    void onTeamPanelHid();
    void endEditing();

    TeamSelectInteractor _teamSelectInteractor;
    CharacterListViewInteractor _charListViewInteractor;
    bool _isTeamDirty = false;  // the editor has been open during this visit
    FutureControl<bool> _merging{this};
    RegistrationGroup _teamCharacterRegistration, _popupRegistrationGroup, _gearUpdateReg;
};

}
