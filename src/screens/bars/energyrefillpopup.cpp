/*
 * Runs the popup that offers energy for watching an advert or for gems. Both offers are filled by
 * refresh from the energy service, when the panel is shown and again after a refill, so the popup
 * keeps no counts of its own. Closing it runs the close callback once.
 */
#include "screens/bars/energyrefillpopup.h"

#include "mainbase/energy/energyservice.h"
#include "platform/services/ads.h"
#include "screens/router/popups.h"

namespace Tavik {

// With no refills left the button is switched off but still shows its amount and price.
static void showOffer(ButtonElement& button, int stamina, int refillsLeft, const std::string& price) {
    button.setInteractable(refillsLeft > 0);
    button.setProperty("stamina", toText(stamina));
    button.setProperty("refillCharge", toText(refillsLeft));
    button.setProperty("buttonText", price);
}

EnergyRefillPopup::EnergyRefillPopup() {
    _adRechargeButton.setBusyLeftClick({this, &EnergyRefillPopup::onAdRewardClick});
    _gemRechargeButton.setBusyLeftClick({this, &EnergyRefillPopup::onGemClick});
    for (auto* button : {&_closeButton, &_blocking}) button->setLeftClick([this] { hidePanel(); });
}

void EnergyRefillPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    refresh();
}

void EnergyRefillPopup::hidePanel() {
    PopupPanelElement::hidePanel();
    // The callback is emptied before it runs, so it cannot run twice and may itself set a new one.
    if (auto callback = std::exchange(onCloseCallback, {})) callback();
}

void EnergyRefillPopup::refresh() {
    using namespace GameConfig::Energy;
    auto& energy = MainBaseServices::energy();
    showOffer(_adRechargeButton, STAMINA_FOR_AN_ADVERT,
              energy.getEnergy(EnergyService::Kind::EnergyAdRecharge),
              LocalizationKey{"freePrice"}.localized());
    // The cost depends on how many refills are left and is asked for only while there are some; at
    // 0 a dash stands in.
    int left = energy.getEnergy(EnergyService::Kind::EnergyGemRecharge);
    showOffer(_gemRechargeButton, STAMINA_FOR_GEMS, left,
              left > 0 ? toText(getEnergyGemRechargeCost(left)) : "--");
}

void EnergyRefillPopup::onAdRewardClick() {
    TavikAds::showRewardedAds(AdsType::Mediation).onComplete([this](const Validation<bool>& watched) {
        if (watched.hasException()) return;
        MainBaseServices::energy().refillForAdvert();
        refresh();
    });
}

void EnergyRefillPopup::onGemClick() {
    // Checked again at the click, so an exhausted offer does not end in the message about missing
    // gems.
    if (MainBaseServices::energy().getEnergy(EnergyService::Kind::EnergyGemRecharge) == 0) return;
    if (!MainBaseServices::energy().refillForGems())
        return showMenuMessage(VoPurchase::MessageType::InSufficient_HardCurrency);
    refresh();
}

}
