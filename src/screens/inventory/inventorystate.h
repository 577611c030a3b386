/*
 * Describes the state of the player being on the inventory page, with one interactor for each of
 * the two lists. The base class supplies the page and calls the two hooks, between which the
 * interactors are active. Registrations that must be renewed or dropped on their own have their
 * own fields.
 */
#pragma once
// The player is on the inventory page. From there he reaches the details of all he owns, and both merge
// screens.
#include "screens/inventory/gearlistinteractor.h"
#include "screens/inventory/inventorypage.h"
#include "screens/lists/characterlistinteractor.h"
#include "screens/router/pagestate.h"

namespace Tavik {

class MainMenuDormmateUIState final
    : public MainBaseUIFlowState<MainMenuDormmateUIState, MainBaseDormmatePageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Dormitory;
    MainMenuDormmateUIState()
        : MainBaseUIFlowState(ID, {.showMiniLoadingUI = true, .showTopBar = true, .showNavigatorBar = true}) {
    }

private:
    void pageUIOnPanelShowing(MainBaseDormmatePageUI& page, const Ptr<StateParam>&) override;
    void pageUIOnPanelHiding(MainBaseDormmatePageUI&) override;

    void activeListView();
    // The flag is not used: outside edit mode the interactor sends true for a tap and a long press
    // alike.
    void handleCharacterCardSelected(int index, bool wantsDetails);
    void showCharacterMergePopup();
    void showGearMergePopup();

    CharacterListViewInteractor _listViewInteractor;
    GearListInteractor _gearListViewInteractor;
    // Shared by the details and the character merge.
    FutureControl<bool> _openPopup{this};
    Registration _cardChoices, _gearMergeEnd;
};

}
