#include "screens/patrol/patrolpopups.h"

#include "core/datetimeutil.h"
#include "data/config/gameconfig.h"
#include "flow/gamestateid.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "screens/router/popups.h"

namespace Tavik {

constexpr int QUICK_PATROLS = 1000;  // the energy that counts them

// Counts a patrol that has paid, and shows what in the popup that it returns. Null when it has not paid.
static RewardsConfirmPopup* celebrate(const RewardService::Result& patrol, const std::string& counter) {
    if (patrol.hasError) return nullptr;
    MainBaseServices::achievement().increment(counter, 1);
    auto& popup = RewardsConfirmPopup::show(MAIN_BASE, GameStateID::UI_Main_Home);
    popup.setHeaderType(RewardsConfirmPopup::HeaderType::Result);
    popup.setRewards(patrol.dispatchedRewards);
    return &popup;
}

PatrolPopup::PatrolPopup() {
    _closeButton.setLeftClick([this] { hidePanel(); });
    _blocking.setLeftClick([this] { hidePanel(); });
    _claimButton.setLeftClick({this, &PatrolPopup::onClaimPatrolRewardsClick});
    _quickEarningButton.setLeftClick([] { showMenuPopup<QuickPatrolRewardPopup>(); });
}

void PatrolPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    if (auto* stage = MainBaseServices::adventure().getLatestPatrolStage()) {
        setProperty("goldPerHour", toText(stage->patrolGold));
        setProperty("essencePerHour", toText(stage->patrolEssence));
    }
    refreshRewards();
}

void PatrolPopup::refreshRewards() {
    auto& adventure = MainBaseServices::adventure();
    std::int64_t now = DateTimeUtil::now();
    adventure.refreshPatrolRewardStack(now, true);
    TimeSpan time = adventure.getPatrolRewardTimeAndRewardStack(now).time;
    auto gathered = adventure.getPatrolRewardTimeAndRewardStackRewardRecord(now, false);

    bool isFull = time >= TimeSpan::fromHours(24);
    setProperty("patrolTime",
                isFull ? LocalizationKey{"ui_patrol_full"}.localized() : DateTimeUtil::toHHMM(time));
    _rewards.setRewards(gathered);
    _nothingYet.setEnabled(gathered.empty());
    _claimButton.setInteractable(!gathered.empty());
}

void PatrolPopup::onClaimPatrolRewardsClick() {
    OneWrite write;
    if (celebrate(MainBaseServices::reward().redeemPatrolReward(), "patrolCollectionCount")) refreshRewards();
}

QuickPatrolRewardPopup::QuickPatrolRewardPopup() {
    _closeButton.setLeftClick([this] { hidePanel(); });
    _blocking.setLeftClick([this] { hidePanel(); });
    _staminaButton.setLeftClick({this, &QuickPatrolRewardPopup::onStaminaClick});
    _staminaButton.setProperty("price", toText(STAMINA));
}

void QuickPatrolRewardPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    _isCelebrating = false;
    refreshRewards();
}

void QuickPatrolRewardPopup::refreshRewards() {
    _rewards.setRewards(MainBaseServices::adventure().getPatrolRewardsByTime(HOURS, false));
    setProperty("charges", toText(MainBaseServices::energy().getEnergy(QUICK_PATROLS)));
}

void QuickPatrolRewardPopup::onStaminaClick() {
    using enum VoPurchase::MessageType;
    if (_isCelebrating) return;  // a second tap, before the rewards cover the button
    auto& energy = MainBaseServices::energy();
    if (energy.getEnergy(QUICK_PATROLS) < 1) return showMenuMessage(Patrol_Quick_InSufficient_Times);
    if (energy.getEnergy(EnergyService::STAMINA) < STAMINA) return showMenuMessage(OutOfStamina);

    OneWrite write;
    energy.useEnergy(QUICK_PATROLS, 1);
    energy.useEnergy(EnergyService::STAMINA, STAMINA);
    auto* rewards =
        celebrate(MainBaseServices::reward().redeemPatrolRewardByHours(HOURS), "quickPatrolCount");
    if (!rewards) return;
    _isCelebrating = true;
    regsUntilHide += rewards->panelHidEvent().registerOnce([this] { _isCelebrating = false; });
    refreshRewards();
}

}
