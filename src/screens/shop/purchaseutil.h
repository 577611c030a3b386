#pragma once
// How screens buy, and how they show what came of it:
//
//   VoPurchaseUtil::purchaseOnce(productId, VoPurchaseUtil::handleOutcome);
#include "mainbase/purchase/purchase.h"

namespace Tavik::VoPurchaseUtil {

using Outcome =
    ZephEngine::Validation<VoPurchase::Result>;  // a result, or what the store or an advert has thrown
using OutcomeHandler = std::function<void(const Outcome&)>;

// For a tap on a price. Does nothing while that product is being paid, or while the player is shown what he
// has just got: a double tap pays once. Without `purchase`, one is bought in the shop.
void purchaseOnce(const std::string& productId, OutcomeHandler onComplete,
                  const std::function<Future<VoPurchase::Result>()>& purchase = {});

// The rewards popup for what was paid, a message for what was refused. What was thrown is logged.
void handleOutcome(const Outcome& outcome);
void handlePurchaseResult(const VoPurchase::Result& result, bool showRewardPopUp);
void handlePurchaseSuccess(const VoPurchase::Result& result, bool showRewardPopUp);
void handlePurchaseFailure(const VoPurchase::Result& result);
void handleRewardResult(const LocalRewardDispatcher::Result& rewardResult, bool showRewardPopUp);
void logPurchase(const VoPurchase::Result& result);

void showCurrencyRefillPopup(GameConfig::CurrencyKey::Type currencyKey);  // there is none: it only logs
void goToCurrencyShop();
bool isPatrolGoldUnlocked();  // gold is sold as hours of patrol

}
