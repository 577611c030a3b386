/*
 * Switches between the respawn, result and statistics views: the result arrives as the parameter
 * with which the panel is shown, and changeView enables the one view asked for.
 */
#include "run/screens/result/dungeonresultui.h"

#include "mainbase/adventure/dungeonresult.h"

namespace Tavik {

void DungeonResultUI::initialize() {
    respawnView.initialize();
    resultView.initialize();
    playerStatView.initialize();
}

void DungeonResultUI::onPanelShown(const Ptr<StateParam>& param, int prevState) {
    UIPanelElement::onPanelShown(param, prevState);
    // Null or a parameter of another type fails the cast and leaves the result view as it was.
    if (auto* ended = dynamic_cast<const ResultStateParam*>(param.get()))
        resultView.setResult(*ended->result);
}

void DungeonResultUI::changeView(GameOverUIState state) {
    // Prices and countdown are set first, so the view does not come up with those of an earlier
    // death.
    if (state == GameOverUIState::Respawn) OnShowRespawnView();
    respawnView.setEnabled(state == GameOverUIState::Respawn);
    resultView.setEnabled(state == GameOverUIState::Result);
    playerStatView.setEnabled(state == GameOverUIState::PlayerStat);
}

void DungeonResultUI::OnShowRespawnView() {
    respawnView.setButtons();
    respawnView.startCountDown();
}

}
