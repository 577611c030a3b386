#pragma once
// The run is over. Its result is saved as soon as it is shown; the main menu pays it out.
#include "run/flow/dungeonflowstate.h"
#include "run/screens/result/dungeonresultui.h"

namespace Tavik {

class DungeonResultState final : public DungeonUIFlowState<DungeonResultState, DungeonResultUI> {
public:
    static constexpr const GameStateID& Id = GameStateID::Dungeon_Result;
    const GameStateID& stateId() const override { return Id; }

    void setPlayerDamageStat(const DungeonPlayerStatParam& stat) {
        panel().setPlayerDungeonAttackDamageStat(stat);
    }
    void showDamageStatPanel() { panel().changeView(DungeonResultUI::GameOverUIState::PlayerStat); }
    void hideDamageStatPanel() { panel().changeView(DungeonResultUI::GameOverUIState::Result); }

    void watchAdDoubleCoinRewardClick();
    void goHome();

private:
    void onPanelShowing(const Ptr<StateParam>& param) override;
    void onPanelHiding() override;
    void doubleRewards();
    void saveResult() const;

    Ptr<DungeonResult> _result;
    FutureControl<bool> _advert{this};
    FutureControl<std::any> _wayHome{this};
};

}
