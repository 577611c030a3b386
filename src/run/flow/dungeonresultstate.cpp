/*
 * Stores and shows how a battle ended, offers more rewards for an advert, and leads home. The
 * result comes with the state parameter and stays in `_result` until the panel hides. The advert
 * and the way home are futures held in members, which are cleared on hiding so that neither calls
 * back into a screen that has gone.
 */
#include "run/flow/dungeonresultstate.h"

#include "gameui/loading/loadingui.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/save/playerdatagateway.h"
#include "platform/audio/audio.h"
#include "platform/services/ads.h"

namespace Tavik {

static void playOutcome(bool isVictory) {
    ViewAudio::play("BGM", "lobby");  // its first bars go with both jingles
    ViewAudio::playOneShot(isVictory ? "victory" : "defeat");
}

void DungeonResultState::onPanelShowing(const Ptr<StateParam>& param) {
    panel().changeView(DungeonResultUI::GameOverUIState::Result);
    // With any other parameter, or none, nothing is saved or played, and the advert button does
    // nothing because `_result` is none.
    if (auto* ended = dynamic_cast<const ResultStateParam*>(param.get())) {
        _result = ended->result;
        if (_result->playerDamageStatParam) setPlayerDamageStat(*_result->playerDamageStatParam);
        saveResult();
        playOutcome(_result->isVictory);
    }
    currentStateRegs += panel().goHomeButtonClicked().register_([this] { goHome(); });
    currentStateRegs += panel().showPlayerDamageStatClicked().register_([this] { showDamageStatPanel(); });
    currentStateRegs += panel().closePlayerDamageStatClicked().register_([this] { hideDamageStatPanel(); });
    currentStateRegs += panel().doubleCoinClicked().register_([this] { watchAdDoubleCoinRewardClick(); });
}

void DungeonResultState::onPanelHiding() {
    _advert.clear();
    _wayHome.clear();
    _result = {};
    panel().resetUI();
}

void DungeonResultState::saveResult() const {
    PlayerDataGateway::instance()->dungeonSaveData().setResult(_result);
    saveDungeonData();
}

void DungeonResultState::watchAdDoubleCoinRewardClick() {
    ButtonElement& button = panel().resultView.adDoubleCoinButton;
    if (!_result || !button.interactable()) return;
    // Switched off before the advert begins, so a second click is turned away above; only a
    // failure switches it on again.
    button.setInteractable(false);
    _advert.setFuture(
        TavikAds::showRewardedAds(AdsType::Mediation), [this](bool) { doubleRewards(); },
        [&button](const std::exception_ptr&) { button.setInteractable(true); });
}

void DungeonResultState::doubleRewards() {
    List<RewardRecord> extra = _result->doubleAdRewards();
    // `extra` is what the popup lists, so rewards with a count of 0 are dropped from it. The
    // result itself is saved and shown once more.
    std::erase_if(extra, [](const RewardRecord& reward) { return reward.count() == 0; });
    saveResult();
    panel().resultView.adDoubleCoinButton.setEnabled(false);
    panel().resultView.showRewards(*_result);

    RewardsConfirmPopup::showResult("MainBase", GameStateID::UI_Main_Home, extra);
}

void DungeonResultState::goHome() {
    // Clicks and a pending advert are cut off first, so that neither acts on the result while the
    // run is taken down.
    currentStateRegs.unregister();
    _advert.clear();
    LoadingUI::instance().showPanelLocalized("Loading_Landing", true);
    // The menu is entered only once the screens are unloaded. By then the battle is gone too, so
    // leaving for MainMenu needs no second teardown.
    _wayHome.setFuture(tearDownRun(), [this](const std::any&) {
        LoadingUI::instance().updateLoadingBar(1);
        goToState(GameStateID::MainMenu);
    });
}

}
