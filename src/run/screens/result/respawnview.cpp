/*
 * Offers second lives by advert, token or gems while ten seconds run out. setButtons fills in the
 * prices and chooses the offers; startCountDown sets the time and starts a repeating task that
 * calls countDown. At zero, or by the game-over button, onCountDownEnded stops the task and fires
 * gameOverButtonClicked. The respawn buttons only fire their event and do not stop the countdown
 * themselves.
 */
#include "run/screens/result/respawnview.h"

#include "mainbase/adventure/secondlives.h"
#include "mainbase/wallet/walletservice.h"
#include "run/screens/runningbattle.h"
#include "run/stage/stage.h"
#include "runtime/input/input.h"
#include "runtime/time/time.h"

namespace Tavik {

static constexpr float SECONDS_TO_DECIDE = 10;
static constexpr double COUNT_INTERVAL = 0.01;

void DungeonRespawnView::initialize() {
    adButton.setLeftClick([this] { respawnButtonClicked.fire(RespawnType::Ad); });
    respawnItemButton.setLeftClick([this] { respawnButtonClicked.fire(RespawnType::Item); });
    gemButton.setLeftClick([this] { respawnButtonClicked.fire(RespawnType::Gem); });
    gameOverButton.setLeftClick([this] { onCountDownEnded(); });
}

void DungeonRespawnView::setButtons() {
    // The token button must be settled first, as setGemButton reads whether it is enabled and
    // offers gems only if it is not.
    setItemRespawnButton();
    setGemButton();
}

void DungeonRespawnView::setItemRespawnButton() {
    std::int64_t owned = MainBaseServices::wallet().getTotalReviveToken();
    int cost = GameConfig::Dungeon::getRespawnTokenCost(RunningBattle::stage().tokenRespawnCount);
    UIE_Image_Icon.setSpriteName(GameConfig::CommonIcon::getCurrencyIconNameByKey(Currency::REVIVE_TOKENS));
    // The second test matters at a cost of 0, where a player without tokens would otherwise get
    // the button.
    respawnItemButton.setEnabled(owned >= cost && owned != 0);
    respawnItemButton.setProperty("text", formatText("{0}/{1}", cost, owned));
    setAdRespawnButton();
}

void DungeonRespawnView::setAdRespawnButton() { adButton.setEnabled(SecondLives::isAdvertLeft()); }

void DungeonRespawnView::setGemButton() {
    gemButton.setEnabled(!respawnItemButton.enabled());
    if (!gemButton.enabled()) return;
    std::int64_t owned = MainBaseServices::wallet().getTotalDiamondCurrency();
    int cost = GameConfig::Dungeon::getRespawnGemCost(RunningBattle::stage().gemRespawnCount);
    // With 30 owned and a cost of 50 this gives 30/50 with the 30 in red; the button stays in view
    // but cannot be pressed.
    gemButton.setProperty("text",
                          formatText(owned < cost ? "<color=red>{0}</color>/{1}" : "{0}/{1}", owned, cost));
    gemButton.setInteractable(owned >= cost);
}

void DungeonRespawnView::startCountDown() {
    RunningBattle::portray(characterModel, RunningBattle::team().leadCharacter, "dead");
    _countDownTime = SECONDS_TO_DECIDE;
    continueDungeonCountDown();
}

// Goes on from the time that is left. _lastCountTime starts anew, so a break since the last tick
// is not counted.
void DungeonRespawnView::continueDungeonCountDown() {
    dispatchSchedulerTask();
    _lastCountTime = Time::unscaledTime();
    _schedulerTask =
        UnscaledFrameTimeScheduler::Shared().addRepeatingTask(0, COUNT_INTERVAL, [this] { countDown(); });
    countDown();
}

void DungeonRespawnView::countDown() {
    // Takes the time really passed, not the interval, so slow frames do not lengthen the
    // countdown.
    double now = Time::unscaledTime(), passed = now - std::exchange(_lastCountTime, now);
    // While this input is pressed the passed time is dropped, as _lastCountTime has already moved
    // on.
    if (!runtime::Input::wasPressed("<Window>/left")) _countDownTime -= float(passed);
    if (_countDownTime <= 0) return onCountDownEnded();
    setProperty(CountDownTextLabel, formatText("{0:00}", int(std::ceil(_countDownTime))));
    // With 9.25 seconds left the text is 10 and the circle gets 0.25.
    countDownCircle.setFill(_countDownTime - std::floor(_countDownTime));
}

void DungeonRespawnView::onCountDownEnded() {
    // Stopped before the event, or the next tick, with the time still at or below zero, would fire
    // it again.
    dispatchSchedulerTask();
    gameOverButtonClicked.fire();
}

}
