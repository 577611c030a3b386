/*
 * Turns a banner's data into what a card shows: picture, end date, draw buttons and guarantee
 * lines. GachaItemBase fills the common part; the character and gear cards call it first and then
 * add their own. A tap on a draw button comes through onPurchaseClicked, which writes the banner's
 * id into the request before passing it on.
 */
#include "screens/gacha/banneritem.h"

#include "runtime/time/clock.h"

namespace Tavik {

std::string endDateOf(const ZephGameEngine::DateTimeCondition& period) {
    // The offset is asked for the end itself and not for now, since a zone's offset can change in
    // between with summer time.
    DateTime end = period.expiryTime() + runtime::DeviceClock::zoneOffset(period.expiryTime());
    // Maps 0-23 to a 12-hour dial: 21 gives 32 % 12 + 1 = 9, while 0 and 12 both give 11 + 1 = 12.
    int hourOnDial = (end.hour() + 11) % 12 + 1;
    return formatText("{0:00}/{1:00}/{2:0000} ({3}:{4:00}{5})", end.day(), end.month(), end.year(),
                      hourOnDial, end.minute(), end.hour() < 12 ? "AM" : "PM");
}

std::string endDateOf(const VoGachaInfo& banner) {
    std::unique_ptr<ZephGameEngine::DateTimeCondition> period;
    return banner.tryGetDateTimeCondition(period) ? endDateOf(*period) : "";
}

// The option counts from 0 and must not be negative.
void offerDraw(GachaPurchaseButton& button, const VoGachaInfo& banner, int option, bool showAds) {
    bool exists = option < std::ssize(banner.gachaCostInfos);
    if (exists) button.setGachaInfo(banner.gachaCostInfos[option], showAds);
    button.setEnabled(exists);
}

void GuaranteeLines::show(const VoGachaInfo& banner) {
    auto& pools = banner.guaranteePools;
    setEnabled(!pools.empty());
    if (pools.empty()) return;
    auto record = MainBaseServices::getService<GachaService>().getGachaRecord(banner.gachaId);
    // Line i tells of pool i, so with one pool the second line is hidden, and a third pool would
    // not be told of.
    for (int i = 0; i < size(); ++i) {
        UIElement& line = (*this)[i];
        line.setEnabled(i < std::ssize(pools));
        if (!line.enabled()) continue;
        int drawsLeft = pools[i].getGuaranteeTriggerStep(record, i);
        line.setProperty("label", formatText(pools[i].promptMessage.localized(), drawsLeft));
    }
}

// ---- the cards

GachaItemBase::GachaItemBase() {
    infoButton.setLeftClick([this] { _onInfoClicked.fire(*this); });
    gachaItemInfoButton.setLeftClick([this] { _onGachItemInfoClicked.fire(*this); });
    // The buttons must exist before the loop can listen to them.
    gachaPruchaseButtons.initSequence(2);
    for (auto& button : gachaPruchaseButtons)
        _registrationGroup += button.onPurchaseClicked().register_({this, &GachaItemBase::onPurchaseClicked});
}

void GachaItemBase::setGachaDisplayInfo(const Info<VoGachaInfo>& info) {
    _gachaInfo = info;
    bannerImage.setSpriteName(info->displayImage.value());
    gachaItemInfoButton.setEnabled(!info->pickupsId.empty());
    setGachaPurchaseButton(*info);
}

void GachaItemBase::setGachaPurchaseButton(const VoGachaInfo& info) {
    for (int i = 0; i < gachaPruchaseButtons.size(); ++i)
        offerDraw(gachaPruchaseButtons[i], info, i, /*showAds=*/true);
    gachaPruchaseLayout.refreshLayout();
}

void GachaItemBase::onPurchaseClicked(GachaPurchaseRequest request) {
    request.gachaInfoId = _gachaInfo->gachaId;
    _onGachaPurchaseClicked.fire(request);
}

void CharacterGachaItem::setGachaDisplayInfo(const Info<VoGachaInfo>& info) {
    GachaItemBase::setGachaDisplayInfo(info);
    setEndDate(endDateOf(*info));
}

void CharacterGachaItem::setEndDate(const std::string& desc) {
    gachaEndDate.setEnabled(!desc.empty());
    gachaEndDate.setProperty("endDateText", desc);
}

void GearGachaItem::setGachaDisplayInfo(const Info<VoGachaInfo>& info) {
    GachaItemBase::setGachaDisplayInfo(info);
    setGachaGuaranteeCount(*info);
}

}
