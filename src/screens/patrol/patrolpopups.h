/*
 * Declares two popups that draw their rewards from the services each time they are shown, the
 * first of which can open the second.
 */
#pragma once
// What the patrol has gathered while the player was away, and the quick patrol that brings some hours at
// once.
#include "gameui/icons/rewardicons.h"
#include "ui/panel/panel.h"

namespace Tavik {

class PatrolPopup final : public PopupPanelElement {
public:
    PatrolPopup();

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    // Redraws the time, the list and the claim button together, so that they agree after a claim
    // too.
    void refreshRewards();
    void onClaimPatrolRewardsClick();

    ButtonElement _closeButton{*this, "closeButton"}, _blocking{*this, "blocking"};
    ButtonElement _claimButton{*this, "UI_button_claim"},
        _quickEarningButton{*this, "UI_button_quick_earnings"};
    RewardSquareIconElementListNew _rewards{*this, "rewardList"};
    // Enabled exactly while the reward list is empty, when the claim button can't be used.
    UIElement _nothingYet{*this, "empty"};
};

class QuickPatrolRewardPopup final : public PopupPanelElement {
public:
    QuickPatrolRewardPopup();

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void refreshRewards();
    void onStaminaClick();

    ButtonElement _closeButton{*this, "closeButton"}, _blocking{*this, "blocking"};
    // In this view the element named for claiming is the one that is paid for with stamina.
    ButtonElement _staminaButton{*this, "UI_button_claim"}, _adButton{*this, "UI_button_quick_earnings"};
    RewardSquareIconElementListNew _rewards{*this, "gridLayout"};
};

}
