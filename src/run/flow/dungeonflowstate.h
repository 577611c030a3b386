#pragma once
// A run is one stretch of the game's flow:
//
//   Dungeon_Preload  ->  Dungeon_Combat  ->  Dungeon_Result  ->  MainMenu
//                          <-> Dungeon_Pause
//
// Whichever of them is left for anywhere else, as by a restart, takes the battle and its screens down.
#include "flow/panelflowstate.h"
#include "run/screens/panelgroup.h"

namespace Tavik {

// Leaves nothing of the battle, and unloads its screens.
Future<std::any> tearDownRun();
// The same, unless `next` goes on with the run or is the end of the way home.
void tearDownRunUnlessKeptFor(const GameStateID* next);

// The base of those that show a panel.
template <class TSelf, class TPanel> class DungeonUIFlowState : public UIGameFlowState<TSelf, TPanel> {
public:
    std::string panelGroup() const override { return BATTLE_PANELS; }
    void initializeUI() override { this->panel().initialize(); }

protected:
    bool allowBack(const GameStateID*) const override { return false; }
    void onExit(const GameStateID* next) override {
        PanelFlowState::onExit(next);
        tearDownRunUnlessKeptFor(next);
    }
};

}
