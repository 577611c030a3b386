#pragma once
// The game is in a battle, and shows its heads-up display. Entered with a DungeonPrepareParam it builds that
// battle; without one it comes back from a pause.
#include "run/flow/dungeonflowstate.h"
#include "run/screens/hud/dungeonmainui.h"

namespace Tavik {

struct DungeonResult;

class DungeonCombatState final : public DungeonUIFlowState<DungeonCombatState, DungeonMainUI> {
public:
    static constexpr const GameStateID& StateId = GameStateID::Dungeon_Combat;
    const GameStateID& stateId() const override { return StateId; }

    UnitEntity characterEntity;  // of the lead

    void pauseGame();  // nothing while the player has a choice to make
    void endGame(const Ptr<DungeonResult>& result);

    void showWarning(const std::string& text) { panel().showWarning(text); }
    void showBossDisplay() { panel().showBossDisplay(); }
    void showBossDisplay(UnitEntity entity) { panel().showBossWave(entity); }
    void onBossEnd() { panel().hideBossHpDisplay(); }

private:
    Future<std::any> beginShowPanelAsync() override;
    void onPanelShowing(const Ptr<StateParam>& param) override;
    void onPanelHiding() override { _characterDisplaySub = {}; }

    Registration _characterDisplaySub;
};

}
