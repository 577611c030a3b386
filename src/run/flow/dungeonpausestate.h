#pragma once
// The game shows the pause screen. This is the side of its views and switches; what it means to the battle is
// PauseState's.
#include "run/flow/dungeonflowstate.h"
#include "run/screens/pause/dungeonpauseui.h"

namespace Tavik {

struct DungeonResult;

class DungeonPauseState final : public DungeonUIFlowState<DungeonPauseState, DungeonPauseUI> {
public:
    static constexpr const GameStateID& Id = GameStateID::Dungeon_Pause;
    const GameStateID& stateId() const override { return Id; }

    void showPlayerStat() { panel().changePauseUIState(DungeonPauseUI::PauseUIState::PlayerStat); }
    void closeDetail() { panel().changePauseUIState(DungeonPauseUI::PauseUIState::Pause); }
    void closePlayerStat() { closeDetail(); }
    void closePlayerDamageStat() { closeDetail(); }

    void toggleSoundMuted();
    void toggleVibration();

    void resumeGame() { goToState(GameStateID::Dungeon_Combat); }
    void exitDungeon(const Ptr<DungeonResult>& result);

private:
    void onPanelShowing(const Ptr<StateParam>& param) override;
    void onPanelHiding() override {}
};

}
