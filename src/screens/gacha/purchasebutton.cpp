/*
 * Turns a way to draw into a button. GachaService picks the cost to offer, and a tap sends its
 * index together with the stored option. A negative index stands for no offer.
 */
#include "screens/gacha/purchasebutton.h"

#include "mainbase/energy/energyservice.h"
#include "screens/parts/buttons.h"

namespace Tavik {

AdvertCharges::AdvertCharges(const ProductCost& cost)
    : key(GameConfig::Energy::convertEnergyNameToEnergyKey(cost.costParam.value())) {
    // An unknown kind keeps left and max at 0, so its button reads 0/0.
    if (key == 0) return;
    left = MainBaseServices::energy().getEnergy(key);
    max = EnergyService::getEnergyInfo(key).max;
}

GachaPurchaseButton::GachaPurchaseButton(Parent parent, std::string_view path) : ButtonElement(parent, path) {
    keepRectOf(*this, rectHandle);
    setLeftClick([this] {
        if (index >= 0) _onPurchaseClicked.fire({"", _gachaCostInfo, index});
    });
}

void GachaPurchaseButton::setGachaInfo(const GachaCostInfo& costInfo, bool showAds) {
    // The tap sends this copy. setCostInfo() alone changes what is offered but not the copy, so a
    // new option has to come in through here.
    _gachaCostInfo = costInfo;
    setDrawCount(costInfo.dropCount);
    setCostInfo(costInfo, showAds);
}

void GachaPurchaseButton::setDrawCount(int count) {
    setProperty("purchaseCount",
                count < 1 ? "" : formatText(LocalizationKey{"ui_gacha_open"}.localized(), count));
}

void GachaPurchaseButton::setCostInfo(const GachaCostInfo& costInfo, bool showAds) {
    auto [offered, cost] = GachaService::getCostInfo(costInfo, showAds);
    index = offered;
    setEnabled(index >= 0);
    if (index >= 0) setCost(cost, itemIcon);
}

void GachaPurchaseButton::setCost(const ProductCost& cost, ItemIconImage& iconElement) {
    using enum VoProduct::CostType;
    iconElement.setIcon(cost.costType, cost.costParam);
    iconElement.setEnabled(!isFree(cost));
    // A free draw gets a word and no icon. An advert with 2 of 5 left reads 2/5. A price of 1
    // shows the icon without a number, since setCostAmountText(int) blanks what is below 2.
    if (isFree(cost)) {
        setCostAmountText(LocalizationKey{"freePrice"}.localized());
    } else if (cost.costType == Ads) {
        AdvertCharges adverts(cost);
        setCostAmountText(formatText("{0}/{1}", adverts.left, adverts.max));
    } else if (cost.costType == SoftCurrency || cost.costType == HardCurrency || cost.costType == Item) {
        setCostAmountText(cost.priceAsInt());
    }
}

void GachaPurchaseButton::clear() {
    rectHandle = {};
    _onPurchaseClicked.clear();
}

}
