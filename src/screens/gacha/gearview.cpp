/*
 * Builds the cards of the gear tab from the banner lists and carries their taps outwards. A tap
 * climbs from card to group to view; there a purchase leaves through the view's own event, while
 * the two info taps end in a popup. Showing the tab rebuilds the groups and cards, whereas a
 * refresh only walks those that exist. View and group each keep their own registrations, and drop
 * them before they clear the list these belong to.
 */
#include "screens/gacha/gearview.h"

#include "screens/gacha/ratespopup.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using Banners = VoGachaInfo::Manager::Banners;

// ---- a group

void GearGachaView::GachaGroupElement::setGachaDisplays(const Banners& gachaDisplayInfos) {
    // Without banners there is no date to read, and an empty date hides the timer.
    auto endDate = gachaDisplayInfos.empty() ? "" : endDateOf(*gachaDisplayInfos[0]);
    UIE_ShopProductGroup_timer.setEnabled(!endDate.empty());
    UIE_ShopProductGroup_timer.setProperty("GachaTimeText", endDate);

    _regGp.unregister();
    UIE_ListView_GachaItem.clearSequence();
    for (auto& banner : gachaDisplayInfos)
        if (banner->isAvailable()) addCard(banner);
}

void GearGachaView::GachaGroupElement::addCard(const Info<VoGachaInfo>& banner) {
    auto card = makePtr<GearGachaItem>();
    _regGp += card->onGachaPurchaseClick().register_(
        [this](const GachaPurchaseRequest& request) { onGachaPurchase.fire(request); });
    _regGp += card->onInfoClick().register_([this](GachaItemBase& item) { onInfoClick.fire(item); });
    _regGp += card->onGachItemInfoClicked().register_(
        [this](GachaItemBase& item) { onGachItemInfoClick.fire(item); });
    card->setGachaDisplayInfo(banner);
    UIE_ListView_GachaItem.addElement(card);
}

void GearGachaView::GachaGroupElement::refreshGachaItems() {
    for (auto& card : UIE_ListView_GachaItem) card.refreshItem();
}

// ---- the tab

void GearGachaView::show() {
    setEnabled(true);
    initGearGachaList();
}

void GearGachaView::hide() {
    setEnabled(false);
    // The cards stay in the list, but their taps no longer get past their group; show() builds and
    // connects new ones.
    _gachaItemRegistrationGroup.unregister();
}

void GearGachaView::initGearGachaList() {
    _gachaItemRegistrationGroup.unregister();
    gearGachaItemList.clearSequence();
    // One open banner is enough for a block. Of three banners with only the second open, the block
    // gets one card, yet its timer follows the first.
    for (auto& banners : VoGachaInfo::manager().getGearGachaList())
        if (std::ranges::any_of(banners, [](auto& banner) { return banner->isAvailable(); }))
            addGroup(banners);
}

void GearGachaView::addGroup(const Banners& banners) {
    auto group = makePtr<GachaGroupElement>();
    _gachaItemRegistrationGroup += group->onGachaPurchase.register_({this, &GearGachaView::onGachaPurchase});
    _gachaItemRegistrationGroup += group->onInfoClick.register_(onInfoClick);
    _gachaItemRegistrationGroup += group->onGachItemInfoClick.register_(onGachItemInfoClick);
    group->setGachaDisplays(banners);
    // banners[0] exists, because the any_of in initGearGachaList() finds nothing in an empty list.
    group->setHeaderText(LocalizationKey{banners[0]->displayGroup}.localized());
    gearGachaItemList.addElement(group);
}

void GearGachaView::onInfoClick(GachaItemBase& data) {
    showMenuPopup<GachaDetailPopup>().setGahcaDropInfo(data.gachaInfo());
}

void GearGachaView::onGachItemInfoClick(GachaItemBase& data) {
    showMenuPopup<GearInfoPreviewPopup>().show(data.gachaInfo()->pickupsId);
}

void GearGachaView::refreshGachaItems() {
    for (auto& group : gearGachaItemList) group.refreshGachaItems();
}

}
