/*
 * Runs a chain of choices: picking a category rebuilds the carousel with its available banners,
 * and focusing a banner passes it to setGachaInfo, which updates all that is told of it. Taps on
 * the draw buttons and the advert button meet in onPurchaseClicked, which adds the focused
 * banner's id and fires the view's own event. Three registration groups follow three lifetimes:
 * the view being shown, the category buttons and the cards.
 */
#include "screens/gacha/characterview.h"

#include "screens/gacha/ratespopup.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using CategoryButton = CharacterGachaView::CategoryButton;

CategoryButton::CharacterGachaCategoryButtonElement(int index) : index(index) {
    setLeftClick([this] { onSelect.fire(*this); });
}

void CategoryButton::set(const std::string& category, const std::string& gachaTabIconName) {
    gachaCategory = category;
    for (auto* label : {"inactiveLabel", "activeLabel"}) setProperty(label, LocalizationKey{category});
    inactiveBannerImage.setSpriteName(gachaTabIconName + "-inactive");
    activeBannerImage.setSpriteName(gachaTabIconName + "-active");
}

void CategoryButton::setIsSelected(bool value) {
    setCurrentState(value ? ActiveInactiveState::active : ActiveInactiveState::inactive);
    if (value) selectElement();
}

// ---- coming and going

CharacterGachaView::CharacterGachaView(Parent parent, std::string_view path, GachaBackground& background)
    : UIElement(parent, path), _gachaBackground(background) {
    gachaCurrencyList.initSequence(4);
    characterGachaItemList.setSelectionFocusedCallback(
        [this](const Ptr<CharacterGachaItem>& item) { setGachaInfo(*item->gachaInfo()); });
    btnPrevGacha.setLeftClick([this] { changeToGachaIndex(selectedGachaIndex() - 1); });
    btnNextGacha.setLeftClick([this] { changeToGachaIndex(selectedGachaIndex() + 1); });
    adButton.setLeftClick([this] {
        if (_advertDraw) onPurchaseClicked(*_advertDraw);
    });
}

void CharacterGachaView::show() {
    setEnabled(true);
    // Calling show twice would otherwise leave two listeners on each button, and one tap would be
    // reported twice.
    _registrationGroup.unregister();
    for (auto* button : {&gachaPurchaseButton_0, &gachaPurchaseButton_1})
        _registrationGroup +=
            button->onPurchaseClicked().register_({this, &CharacterGachaView::onPurchaseClicked});
}

void CharacterGachaView::hide() {
    setEnabled(false);
    _registrationGroup.unregister();
    gachaPurchaseButton_0.clear();
    gachaPurchaseButton_1.clear();
}

void CharacterGachaView::removeRegisteredEvent() {
    _registrationGroup.unregister();
    _categoryButtonRegistrationGroup.unregister();
    _gachaDisplayRegistrationGroup.unregister();
    // Drops the listeners that others have put on _onGachaPurchaseClicked, which was created with
    // this bag; they have to register again for the next visit.
    _clearEvents.invokeClear();
    unregisterCurrencyDisplay();
}

void CharacterGachaView::unregisterCurrencyDisplay() {
    for (auto& amount : gachaCurrencyList) amount.reset();
}

void CharacterGachaView::onPurchaseClicked(GachaPurchaseRequest request) {
    auto* banner = selectedBanner();
    if (!banner) return;
    request.gachaInfoId = banner->gachaId;
    _onGachaPurchaseClicked.fire(request);
}

// ---- which banner

void CharacterGachaView::getCharacterCategoryList(const List<Category>& categoryList) {
    _categoryButtonRegistrationGroup.unregister();
    // This points into the list that is about to be cleared. Left as it was, the next
    // onGachaCategoryClick would deselect a button that may no longer exist.
    _curSelectedCategoryButton = nullptr;
    gachaCategoryList.clearSequence();
    for (auto& [category, picture] : categoryList) {
        auto button = makePtr<CategoryButton>(gachaCategoryList.size());
        button->set(category, picture);
        button->setIsSelected(false);
        _categoryButtonRegistrationGroup +=
            button->onSelect.register_({this, &CharacterGachaView::onGachaCategoryClick});
        gachaCategoryList.addElement(button);
    }
    if (gachaCategoryList.empty()) return offerNothing();
    onGachaCategoryClick(gachaCategoryList[0]);
}

void CharacterGachaView::onGachaCategoryClick(CategoryButton& categoryButton) {
    // The old button is deselected before the new one is selected, so a click on the one already
    // chosen leaves it selected. Such a click still rebuilds the list and returns to the first
    // banner.
    if (_curSelectedCategoryButton) _curSelectedCategoryButton->setIsSelected(false);
    _curSelectedCategoryButton = &categoryButton;
    categoryButton.setIsSelected(true);
    setCharacterGachaList(categoryButton.gachaCategory);
}

void CharacterGachaView::setCharacterGachaList(const std::string& category) {
    _gachaDisplayRegistrationGroup.unregister();
    characterGachaItemList.sequence->clear();
    for (auto& banner : VoGachaInfo::manager().getGachaListByDisplayGroup(category))
        if (banner->isAvailable()) addBanner(banner);
    if (maxGachaCount() == 0) return offerNothing();
    for (auto* arrow : {&btnPrevGacha, &btnNextGacha}) arrow->setEnabled(maxGachaCount() > 1);
    changeToGachaIndex(0);
}

void CharacterGachaView::addBanner(const Info<VoGachaInfo>& banner) {
    auto item = makePtr<CharacterGachaItem>();
    item->setGachaDisplayInfo(banner);
    _gachaDisplayRegistrationGroup += item->onInfoClick().register_(
        [banner](GachaItemBase&) { showMenuPopup<GachaDetailPopup>().setGahcaDropInfo(banner); });
    _gachaDisplayRegistrationGroup += item->onGachItemInfoClicked().register_(
        [banner](GachaItemBase&) { showMenuPopup<CharacterInfoPopup>().show(banner->pickupsId); });
    characterGachaItemList.sequence->add(item);
}

// A banner without heroes, costs or guarantees hides all that would tell of them.
void CharacterGachaView::offerNothing() {
    // Needed when there are no categories: the carousel may still hold the last list, and
    // selectedBanner would go on finding one of its banners.
    characterGachaItemList.sequence->clear();
    for (auto* arrow : {&btnPrevGacha, &btnNextGacha}) arrow->setEnabled(false);
    setGachaInfo({});
}

void CharacterGachaView::changeToGachaIndex(int index) {
    // std::clamp needs an upper bound that is not below the lower, and with no banners it would be
    // -1. With three banners, -1 from the left arrow becomes 0, and 3 from the right one becomes
    // 2.
    if (maxGachaCount() == 0) return;
    characterGachaItemList.setSelectionToIndex(std::clamp(index, 0, maxGachaCount() - 1));
    setGachaInfo(*selectedBanner());
}

const VoGachaInfo* CharacterGachaView::selectedBanner() const {
    // The pointer leads to the focused card's banner, so use it at once and don't keep it past a
    // change of list.
    return maxGachaCount() > 0 ? &*characterGachaItemList.selectedElement->gachaInfo() : nullptr;
}

// ---- what it tells of that one

void CharacterGachaView::setGachaInfo(const VoGachaInfo& info) {
    bool isEveryday = info.displayGroup.value() == "gacha_normalCharacter";
    // The state goes first, because setCharacterIcon chooses the icon by the state the background
    // is in.
    _gachaBackground.setCurrentState(isEveryday ? GachaBackGroundState::CharacterPickUp_Two
                                                : GachaBackGroundState::CharacterPickUp_One);
    _gachaBackground.setCharacterIcon(info.pickupsId);
    std::unique_ptr<ZephGameEngine::DateTimeCondition> period;
    bool ends = info.tryGetDateTimeCondition(period);
    setGachaEndDateLabel(ends, period.get());
    setGachaButtons(info);
    setGachaGuaranteeCount(info);
}

void CharacterGachaView::setGachaEndDateLabel(bool show,
                                              const ZephGameEngine::DateTimeCondition* dateTimeCondition) {
    gachaEndDate.setEnabled(show);
    gachaEndDate.setProperty("label", dateTimeCondition ? endDateOf(*dateTimeCondition) : "");
}

void CharacterGachaView::setGachaButtons(const VoGachaInfo& info) {
    offerAdvert(info);
    // The advert has a button of its own here, so these two are told not to show it, unlike those
    // on the cards.
    offerDraw(gachaPurchaseButton_0, info, 0, /*showAds=*/false);
    offerDraw(gachaPurchaseButton_1, info, 1, /*showAds=*/false);
    gachaPruchaseLayout.refreshLayout();
    setGachaCurrencyDisplay(info.gachaCostInfos);
}

static std::optional<GachaPurchaseRequest> findAdvertDraw(const VoGachaInfo& banner) {
    for (auto& option : banner.gachaCostInfos) {
        auto& costs = option.gachaProductCostInfos();
        // The request needs the advert's place among the costs of its option: an advert that is
        // the second cost of the second option gives that option and index 1.
        if (auto advert = std::ranges::find_if(costs, isAdvert); advert != costs.end())
            return GachaPurchaseRequest{banner.gachaId, option, int(advert - costs.begin())};
    }
    return std::nullopt;
}

void CharacterGachaView::offerAdvert(const VoGachaInfo& info) {
    _advertDraw = findAdvertDraw(info);
    adButton.setEnabled(_advertDraw.has_value());
    if (!_advertDraw) return;
    AdvertCharges adverts(_advertDraw->getCostProduct());
    adButton.setAdInfo(adverts.left, adverts.max);
    // With 0 of 3 left the button stays visible, but can't be pressed and has no red dot. Only a
    // banner without an advert hides it.
    adButton.setInteractable(adverts.left > 0);
    adButtonRedDot.setEnabled(adverts.left > 0);
}

// Each amount stands below the button that spends it, so it is that of the cost which the button offers.
void CharacterGachaView::setGachaCurrencyDisplay(const List<GachaCostInfo>& gachaCostInfos) {
    for (int i = 0; i < gachaCurrencyList.size(); ++i) {
        auto option = i < std::ssize(gachaCostInfos) ? gachaCostInfos[i] : GachaCostInfo();
        // showAds must match the value in setGachaButtons, or the amount could be that of another
        // cost than the button's. Rows beyond the banner's options ask with an empty
        // GachaCostInfo. A negative offered counts as no cost and hides the row, as does a free
        // cost.
        auto [offered, cost] = GachaService::getCostInfo(option, /*showAds=*/false);
        gachaCurrencyList[i].setEnabled(offered >= 0 && !isFree(cost));
        if (offered >= 0) gachaCurrencyList[i].set(cost.costType, cost.costParam);
    }
}

void CharacterGachaView::refreshDisplay() {
    auto* banner = selectedBanner();
    if (!banner) return;
    // The banner in focus, its background and its end date stay as they are.
    setGachaGuaranteeCount(*banner);
    setGachaButtons(*banner);
}

}
