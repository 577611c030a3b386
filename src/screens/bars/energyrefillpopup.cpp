#include "screens/bars/energyrefillpopup.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/ads.h"
#include "screens/router/popups.h"

namespace Tavik {

namespace {

constexpr int AD_RECHARGES = 1212, GEM_RECHARGES = 12123;  // kinds of energy
constexpr int STAMINA_FOR_AD = 5, STAMINA_FOR_GEMS = 15;

int left(int rechargeKey) { return MainBaseServices::energy().getEnergy(rechargeKey); }
int gemPrice() { return GameConfig::Energy::getEnergyGemRechargeCost(left(GEM_RECHARGES)); }

void showOffer(ButtonElement& button, int rechargesLeft, const std::string& price) {
    button.setInteractable(rechargesLeft > 0);
    button.setProperty("refillCharge", toText(rechargesLeft));
    button.setProperty("buttonText", price);
}

}

EnergyRefillPopup::EnergyRefillPopup() {
    _adRechargeButton.setLeftClick({this, &EnergyRefillPopup::onAdRewardClick});
    _gemRechargeButton.setBusyLeftClick({this, &EnergyRefillPopup::onGemClick});
    for (auto* button : {&_closeButton, &_blocking}) button->setLeftClick([this] { hidePanel(); });
}

void EnergyRefillPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    refresh();
}

void EnergyRefillPopup::hidePanel() {
    PopupPanelElement::hidePanel();
    if (auto callback = std::exchange(onCloseCallback, {})) callback();
}

void EnergyRefillPopup::refresh() {
    showOffer(_adRechargeButton, left(AD_RECHARGES), LocalizationKey{"freePrice"}.localized());
    showOffer(_gemRechargeButton, left(GEM_RECHARGES), left(GEM_RECHARGES) > 0 ? toText(gemPrice()) : "--");
}

void EnergyRefillPopup::onAdRewardClick() {
    TavikAds::showRewardedAds(AdsType::Mediation).onComplete([this](const Validation<bool>& watched) {
        if (!watched.hasException() && watched.value()) refill(STAMINA_FOR_AD, AD_RECHARGES);
    });
}

void EnergyRefillPopup::onGemClick() {
    if (left(GEM_RECHARGES) == 0) return;
    OneWrite write;
    if (!MainBaseServices::wallet().useDiamond(gemPrice(), /*autoSaveAfterUse=*/true,
                                               /*notifyAchievement=*/true))
        return showMenuMessage(VoPurchase::MessageType::InSufficient_HardCurrency);
    refill(STAMINA_FOR_GEMS, GEM_RECHARGES);
}

void EnergyRefillPopup::refill(int stamina, int rechargeKey) {
    OneWrite write;
    EnergyRecord record;
    MainBaseServices::energy().addStamina(stamina, record, /*autoSavePlayerData=*/true,
                                          /*notifyAchievement=*/true);
    MainBaseServices::energy().useEnergy(rechargeKey, 1);
    refresh();
}

}
