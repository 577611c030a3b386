/*
 * Runs the rating dialog from the stars to the gift. Hovering or clicking lights stars, and
 * onSubmit reads the answer back from the last star, as no number is stored. Anything but a
 * confirmed full rating just closes; a full one opens the review behind the loading screen, and
 * onReviewEnded then gives the gift and closes.
 */
#include "gameui/settings/ratingpopup.h"

#include "flow/gamestateid.h"
#include "gameui/loading/loadingui.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/purchase/storemanager.h"
#include "mainbase/rewards/rewardservice.h"

namespace Tavik {

RatingPopupUIPanel::RatingPopupUIPanel() {
    confirmButton.setLeftClick([this] { onSubmit(true); });
    laterButton.setLeftClick([this] { onSubmit(false); });
    okButton.setLeftClick({this, &RatingPopupUIPanel::onClickedOk});
    starList.initSequence(STARS);
    for (int i = 0; i < STARS; ++i) {
        starList[i].setLeftClick([this, i] { setRatingStar(i); });
        starList[i].setHover([this, i](bool isOver) {
            // Leaving a star changes nothing, so the last rating stays while the pointer moves on
            // to the button.
            if (isOver) setRatingStar(i);
        });
    }
    clearRating();
}

RatingPopupUIPanel* RatingPopupUIPanel::tryShow() {
    AdventureService& adventure = MainBaseServices::adventure();
    if (!adventure.canShowRatingPopup()) return nullptr;
    adventure.setRatingPopupIsShown();
    auto& popup = UIPanelElementManager::getPopupPanel<RatingPopupUIPanel>("MainBase");
    popup.showPanel();
    return &popup;
}

void RatingPopupUIPanel::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    AnimatedPopupPanelElement::onPanelShown(stateParam, prevState);
    // A finished review leaves the state at thanks, so each showing has to set it back.
    state.setCurrentState(UIState::normal);
}

void RatingPopupUIPanel::hidePanel() {
    clearRating();
    AnimatedPopupPanelElement::hidePanel();
}

// The rating counts from 0: 2 lights three stars, and -1 lights none and disables the confirm
// button.
void RatingPopupUIPanel::setRatingStar(int rating) {
    for (int i = 0; i < STARS; ++i)
        starList[i].setCurrentState(i <= rating ? ActiveInactiveState::active
                                                : ActiveInactiveState::inactive);
    confirmButton.setInteractable(rating >= 0);
}

void RatingPopupUIPanel::onSubmit(bool confirm) {
    if (_isReviewing) return;  // keys get past the loading screen, and the gift is given once
    // Stars are lit from the first up to the rating, so the last one is lit only when all are.
    bool hasAllStars = starList[STARS - 1].currentState() == ActiveInactiveState::active;
    if (!confirm || !hasAllStars) return hidePanel();

    _isReviewing = true;
    // The qualified name calls the base class's showPanel directly and passes by any override of
    // it.
    LoadingUI::instance().UIPanelElement::showPanel();
    VoStoreManager::instance().openInAppReview().onComplete(
        [this](const Validation<bool>& review) { onReviewEnded(!review.hasException()); });
}

static void giveGift() {
    auto result = MainBaseServices::reward().redeemRatingReward();
    RewardsConfirmPopup::showResult("MainBase", GameStateID::UI_Main_Gacha, result.dispatchedRewards);
}

// Only an exception counts as not shown; the store page is opened instead, and the gift is given
// either way.
void RatingPopupUIPanel::onReviewEnded(bool wasShown) {
    _isReviewing = false;
    LoadingUI::instance().hidePanel();
    if (!wasShown) VoStoreManager::instance().openStoreReviewURL();
    giveGift();
    hidePanel();
    state.setCurrentState(UIState::thanks);
}

}
