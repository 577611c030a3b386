/*
 * Carries a draw from tap to result. Taps from both views and from the result popup arrive at
 * onGachaPurchaseClicked, which refuses them while a draw is under way, asks for confirmation
 * unless an advert pays, and then starts the draw. The result is shown or its failure handled, and
 * after that the open tab is refreshed. _question and _draw hold the steps still pending.
 */
#include "screens/gacha/gachastate.h"

#include "core/datetimeutil.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "screens/gacha/resultpopup.h"
#include "screens/parts/everysecond.h"
#include "screens/shop/purchaseutil.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

void MainMenuGachaUIState::pageUIOnPanelShowing(MainMenuGachaPageUI& page, const Ptr<StateParam>&) {
    for (auto* tapped :
         {&page.gearGachaView.onGachaPurchaseClick(), &page.characterGachaView.onGachaPurchaseClick()})
        currentStateRegs += tapped->register_({this, &MainMenuGachaUIState::onGachaPurchaseClicked});

    // Midnight brings new adverts.
    currentStateRegs += everySecond([&page, shownAt = DateTimeUtil::now()]() mutable {
        // shownAt moves on with each tick, so a new day is noticed once: 23:59:59 against 00:00:00
        // refreshes, 00:00:00 against 00:00:01 does not.
        auto now = DateTimeUtil::now();
        if (!DateTimeUtil::isSameDay(std::exchange(shownAt, now), now)) page.refreshContent();
    });
}

void MainMenuGachaUIState::pageUIOnPanelHiding(MainMenuGachaPageUI&) {
    currentStateRegs.unregister();
    _popupRegistrationGroup.unregister();
    ConfirmPopupPanelUI::instance().isBlockingBackEvent = false;  // else it would outlast a restart
}

// ---- paying

// The second half of a double tap falls on the question's background, and is not meant as a no.
static Future<bool> askIfSure() {
    constexpr float DOUBLE_TAP = 0.3f;  // seconds
    auto& question = ConfirmPopupPanelUI::instance();
    question.isBlockingBackEvent = true;
    UnscaledFrameTimeScheduler::Shared().addTask(DOUBLE_TAP,
                                                 [&question] { question.isBlockingBackEvent = false; });
    return question.inquire();
}

bool MainMenuGachaUIState::isDrawUnderWay() const {
    // Covers the stretches of a draw in turn: the open question, the request to the service and
    // the reveal in the popup. A future not yet assigned is not asked whether it has completed.
    return (_question && !_question.isCompleted()) || (_draw && !_draw.isCompleted()) ||
           menuPopup<GachaCharacterResultPopup>().isRevealing();
}

void MainMenuGachaUIState::onGachaPurchaseClicked(const GachaPurchaseRequest& request) {
    if (isDrawUnderWay()) return;
    if (isAdvert(request.getCostProduct())) return processGacha(request);
    _question = askIfSure();
    // The request is copied, since the caller's reference need not last until the answer. A no
    // starts nothing, and the completed question lets the next tap through.
    _question.onSuccess([this, request](bool isSure) {
        if (isSure) processGacha(request);
    });
}

void MainMenuGachaUIState::processGacha(const GachaPurchaseRequest& request) {
    _draw = onGachaPurchase(request);
    _draw.onComplete([this](auto&) {
        // A draw can outlast the visit, and then the page is left alone.
        if (isCurrentGameState()) panel().refreshContent();
    });
}

Future<MainMenuGachaUIState::GachaResult> MainMenuGachaUIState::onGachaPurchase(
    const GachaPurchaseRequest& request) {
    auto draw = MainBaseServices::getService<GachaService>().draw(request);
    // Showing the result is part of the mapped future, so it happens before _draw completes and
    // processGacha refreshes the page.
    return draw.map([this, request](const GachaResult& result) {
        onGachaPurchasedResult(result, request);
        return result;
    });
}

// ---- showing what came

void MainMenuGachaUIState::onGachaPurchasedResult(const GachaResult& result,
                                                  const GachaPurchaseRequest& request) {
    if (result.result != GachaResult::State::Success)
        return VoPurchaseUtil::handlePurchaseFailure(result.purchaseResult);

    if (VoGachaInfo::manager().get(request.gachaInfoId)->category == "character")
        showCharacterGachaResult(result, request);
    else
        showGearGachaResult(result.rewards);

    // Made for either kind of banner, and once however many heroes came.
    if (std::ranges::any_of(result.rewards, [](auto& reward) { return bool(heroOf(reward)); }))
        MainBaseServices::characterUpgrade().handleDormitoryChanged();
}

void MainMenuGachaUIState::showCharacterGachaResult(const GachaResult& result,
                                                    const GachaPurchaseRequest& request) {
    auto& popup = GachaCharacterResultPopup::show(MAIN_BASE, ID);
    popup.showResult(result, request);
    // Draws made from the popup lead back here, and without this each round would add one more
    // listener to it.
    _popupRegistrationGroup.unregister();
    _popupRegistrationGroup +=
        popup.onGachaPurchaseClick().register_({this, &MainMenuGachaUIState::onGachaPurchaseClicked});
    panel().adjustCanvasForFullScreenPanel(&popup);
}

void MainMenuGachaUIState::showGearGachaResult(const Rewards& rewards) {
    auto& popup = GachaCharacterResultPopup::show(MAIN_BASE, ID);
    popup.foretell(rewards);
    // The callback is in place before the animation starts, so its end can't be missed. It holds
    // its own copy of the rewards, as the caller's need not exist by then.
    popup.setOpenBoxFinishCallback([&popup, rewards] {
        popup.hidePanel();
        RewardsConfirmPopup::showResult(MAIN_BASE, ID, rewards);
    });
    popup.playOpenGachaAnime();
    panel().adjustCanvasForFullScreenPanel(&popup);
}

}
