#pragma once
// Fills the debug page from the tables, and ties its buttons to the cheats.
#include "screens/debug/debugpage.h"
#include "screens/router/pagestate.h"

namespace Tavik {

class MainMenuDebugUIState final : public MainBaseUIFlowState<MainMenuDebugUIState, MainMenuDebugPageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Debug;
    MainMenuDebugUIState() : MainBaseUIFlowState(ID, {.showNavigatorBar = true}) {}

private:
    void pageUIOnPanelShowing(MainMenuDebugPageUI& page, const Ptr<StateParam>&) override;
};

}
