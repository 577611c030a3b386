/*
 * Runs a purchase from the tap to what the player sees of it. purchaseOnce starts the payment and
 * hands its outcome to the caller's handler; handleOutcome is the ready-made one, which splits it
 * into thrown, paid and refused. Paid results lead to the rewards popup, refused ones to a
 * message. Screens that need more steps pass their own handler and call handlePurchaseResult from
 * it.
 */
#include "screens/shop/purchaseutil.h"

#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/shop/shopservice.h"
#include "screens/shop/shopstate.h"

namespace Tavik::VoPurchaseUtil {

using VoPurchase::MessageType, VoPurchase::Result;
using CurrencyType = GameConfig::CurrencyKey::Type;

void purchaseOnce(const std::string& productId, OutcomeHandler onComplete,
                  const std::function<Future<Result>()>& purchase) {
    // The last payment of each product, shared by all screens. It is allocated and never freed, so
    // an answer that comes while the program shuts down can't meet a destroyed map.
    static auto& latest = *new OrderedMap<std::string, Future<Result>>;
    auto* earlier = latest.find(productId);
    // A dropped tap never reaches onComplete, so callers must not wait for it. The payment check
    // goes by product, so two different products can be paid at the same time; an open rewards
    // popup blocks them all.
    if ((earlier && !earlier->isCompleted()) || menuPopup<RewardsConfirmPopup>().enabled()) return;
    auto payment = purchase ? purchase() : MainBaseServices::shop().purchaseProduct(productId, 1);
    // Filed before the handler is attached, so a handler that runs at once already finds this
    // payment in the map. It takes the place of the product's finished one, which keeps one entry
    // for each product.
    latest.set(productId, payment);
    payment.onComplete([onComplete](const Outcome& outcome) {
        if (MainBaseServices::areRegistered())
            onComplete(outcome);  // a late answer may find the player in a run
    });
}

void handleOutcome(const Outcome& outcome) {
    if (outcome.hasException()) return LogUtil::logException(outcome.exception());
    handlePurchaseResult(outcome.value(), /*showRewardPopUp=*/true);
}

void handlePurchaseResult(const Result& result, bool showRewardPopUp) {
    result.transactionSuccess ? handlePurchaseSuccess(result, showRewardPopUp)
                              : handlePurchaseFailure(result);
}

void handlePurchaseSuccess(const Result& result, bool showRewardPopUp) {
    // A purchase can succeed without bringing a reward result, and then no popup appears.
    if (result.rewardResult) handleRewardResult(*result.rewardResult, showRewardPopUp);
}

void handlePurchaseFailure(const Result& result) {
    auto why = result.validation.messageType;
    // Each refusal gets its message; only a shortage of one of the two currencies goes on to the
    // refill step.
    showMenuMessage(why);
    if (why == MessageType::InSufficient_HardCurrency) showCurrencyRefillPopup(CurrencyType::HardCurrency);
    if (why == MessageType::InSufficient_SoftCurrency) showCurrencyRefillPopup(CurrencyType::SoftCurrency);
}

void handleRewardResult(const LocalRewardDispatcher::Result& rewardResult, bool showRewardPopUp) {
    if (showRewardPopUp)
        RewardsConfirmPopup::showReward(MAIN_BASE, GameStateID::UI_Main_Shop, rewardResult.dispatchedRewards);
}

void logPurchase(const Result& result) {
    LogUtil::logWarning(formatText("{0} {1} - Extra Message: {2}", result.originalRequest.productID,
                                   result.transactionSuccess ? "Purchased" : "Purchase Failed",
                                   result.validation.messageType));
}

void showCurrencyRefillPopup(CurrencyType currencyKey) {
    LogUtil::log(formatText("The player is short of {0}.", currencyKey));
}

void goToCurrencyShop() {
    // Inside the shop a new route is not needed: the open page jumps to the currencies itself.
    // From elsewhere the wish travels in the parameter, and the page acts on it once it is shown.
    if (MainBaseUIRouter::currentState() == GameStateID::UI_Main_Shop)
        return MainMenuShopUIState::instance().focusCurrencySaleGroup(/*doTransition=*/true);
    auto param = makePtr<ShopUIStageParam>();
    param->focusToCurrencies = true;
    MainBaseUIRouter::route(GameStateID::UI_Main_Shop, param);
}

bool isPatrolGoldUnlocked() { return MainBaseServices::adventure().getLatestPatrolStage() != nullptr; }

}
