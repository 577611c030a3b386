#pragma once
// The end of a life and the end of a run: one panel, which shows one of its three views at a time.
#include "run/screens/result/respawnview.h"
#include "run/screens/result/resultview.h"
#include "run/screens/stats/playerstatview.h"
#include "ui/panel/panel.h"

namespace Tavik {

struct ResultStateParam : StateParam {
    explicit ResultStateParam(Ptr<DungeonResult> result) : result(std::move(result)) {}
    Ptr<DungeonResult> result;
};

class DungeonResultUI : public UIPanelElement {
public:
    enum class GameOverUIState { Result, Respawn, PlayerStat };

    DungeonRespawnView respawnView{*this, "respawnView"};
    DungeonResultView resultView{*this, "resultView"};
    DungeonPlayerStatViewUI playerStatView{*this, "playerStatView"};

    IVoEvent<>& goHomeButtonClicked() { return resultView.goHomeButtonClicked; }
    IVoEvent<>& showPlayerDamageStatClicked() { return resultView.showPlayerDamageStatClicked; }
    IVoEvent<>& doubleCoinClicked() { return resultView.doubleCoinClicked; }
    IVoEvent<RespawnType>& respawnButtonClicked() { return respawnView.respawnButtonClicked; }
    IVoEvent<>& gameOverButtonClicked() { return respawnView.gameOverButtonClicked; }
    IVoEvent<>& closePlayerDamageStatClicked() { return playerStatView.closeClicked; }

    void initialize();
    void changeView(GameOverUIState state);
    void OnShowRespawnView();  // sets the prices, and starts the countdown
    void OnShowResultView() {}
    void resetUI() {}
    void setPlayerDungeonAttackDamageStat(const DungeonPlayerStatParam& param) {
        playerStatView.setupStat(param);
    }

protected:
    // Shows the result of a ResultStateParam.
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override;
};

}
