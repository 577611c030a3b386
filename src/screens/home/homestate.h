#pragma once
// The page on which the main menu opens. It ties the home page to the choice of a stage, the offers and the
// settings, and keeps its red dots in step with the services.
#include "screens/home/adventurechoice.h"
#include "screens/router/pagestate.h"

namespace Tavik {

class MainMenuHomeUIState final : public MainBaseUIFlowState<MainMenuHomeUIState, MainMenuHomePageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Home;
    MainMenuHomeUIState() : MainBaseUIFlowState(ID, {.showTopBar = true, .showNavigatorBar = true}) {}

private:
    void pageUIOnPanelShowing(MainMenuHomePageUI& page, const Ptr<StateParam>&) override;
    void followProgress(MainMenuHomePageUI& page);
    void followOffers(MainMenuHomePageUI& page);

    AdventureChoice _choice;
};

}
