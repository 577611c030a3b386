/*
 * Fills one popup with what the patrol has gathered so far, and the other with what a fixed number
 * of hours would bring. Both ask the adventure service for the rewards when they are shown and
 * again after a successful claim, so no reward is kept here between two drawings. The result shown
 * after a claim is what the service reports as handed out, not the list that was drawn before.
 */
#include "screens/patrol/patrolpopups.h"

#include "core/datetimeutil.h"
#include "data/config/gameconfig.h"
#include "flow/gamestateid.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "screens/parts/celebration.h"
#include "screens/router/popups.h"

namespace Tavik {

PatrolPopup::PatrolPopup() {
    _closeButton.setLeftClick([this] { hidePanel(); });
    _blocking.setLeftClick([this] { hidePanel(); });
    _claimButton.setLeftClick({this, &PatrolPopup::onClaimPatrolRewardsClick});
    _quickEarningButton.setLeftClick([] { showMenuPopup<QuickPatrolRewardPopup>(); });
}

void PatrolPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    // The latest stage may be null, and then the two rates keep the text they had.
    if (auto* stage = MainBaseServices::adventure().getLatestPatrolStage()) {
        setProperty("goldPerHour", toText(stage->patrolGold));
        setProperty("essencePerHour", toText(stage->patrolEssence));
    }
    refreshRewards();
}

void PatrolPopup::refreshRewards() {
    auto& adventure = MainBaseServices::adventure();
    // One moment serves all the calls below, so that the time and the rewards on show belong
    // together.
    std::int64_t now = DateTimeUtil::now();
    adventure.refreshPatrolRewardStack(now);
    TimeSpan time = adventure.getPatrolRewardTimeAndRewardStack(now).time;
    auto gathered = adventure.getPatrolRewardTimeAndRewardStackRewardRecord(now, false);

    // The limit itself already counts as full: were it 8 hours, 7:59 would show as a time and 8:00
    // as the full text.
    bool isFull = time >= TimeSpan::fromHours(GameConfig::Patrol::LONGEST_HOURS);
    setProperty("patrolTime",
                isFull ? LocalizationKey{"ui_patrol_full"}.localized() : DateTimeUtil::toHHMM(time));
    _rewards.setRewards(gathered);
    _nothingYet.setEnabled(gathered.empty());
    _claimButton.setInteractable(!gathered.empty());
}

void PatrolPopup::onClaimPatrolRewardsClick() {
    auto patrol = MainBaseServices::adventure().collectPatrol();
    if (patrol.hasError) return;
    showResult(GameStateID::UI_Main_Home, patrol.dispatchedRewards);
    refreshRewards();
}

QuickPatrolRewardPopup::QuickPatrolRewardPopup() {
    _closeButton.setLeftClick([this] { hidePanel(); });
    _blocking.setLeftClick([this] { hidePanel(); });
    _staminaButton.setLeftClick({this, &QuickPatrolRewardPopup::onStaminaClick});
    _staminaButton.setProperty("price", toText(GameConfig::Patrol::QUICK_STAMINA));
    setProperty("hours", toText(GameConfig::Patrol::QUICK_HOURS));
}

void QuickPatrolRewardPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    refreshRewards();
}

void QuickPatrolRewardPopup::refreshRewards() {
    _rewards.setRewards(
        MainBaseServices::adventure().getPatrolRewardsByTime(GameConfig::Patrol::QUICK_HOURS, false));
    setProperty("charges",
                toText(MainBaseServices::energy().getEnergy(EnergyService::Kind::Quick_Patrol_Times)));
}

void QuickPatrolRewardPopup::onStaminaClick() {
    // While a result is up, a further tap sends no second patrol behind it.
    if (isResultShown()) return;
    auto& adventure = MainBaseServices::adventure();
    // The check fills in the reason, which is the message that the player gets when no quick
    // patrol can be sent.
    if (VoPurchase::MessageType why{}; !adventure.isQuickPatrolReady(why)) return showMenuMessage(why);
    auto patrol = adventure.sendQuickPatrol();
    if (patrol.hasError) return;
    showResult(GameStateID::UI_Main_Home, patrol.dispatchedRewards);
    refreshRewards();
}

}
