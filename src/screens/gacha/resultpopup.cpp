/*
 * Runs the reveal as a chain of callbacks. showResult() clears the stage and starts the chest; its
 * end calls showCutscene(), and each confirmed hero moves the pivot on until the summary appears
 * and the finish event fires. The request kept from the draw tells what the summary's button
 * offers next. The popup pays for nothing itself: it hands the request to its listeners.
 */
#include "screens/gacha/resultpopup.h"

#include "ui/panel/registry.h"

namespace Tavik {

using Popup = GachaCharacterResultPopup;

static const GachaCostInfo* findOption(const std::string& bannerId, const std::string& optionId) {
    auto& banner = VoGachaInfo::manager().get(bannerId);
    return banner ? findRow(banner->gachaCostInfos, &GachaCostInfo::id, optionId) : nullptr;
}

Popup::GachaCharacterResultPopup() {
    clearStage();
    // A view that is loaded anew reports the end of the last opening once more.
    openGachaAnim.setFinishCallback([this] {
        // The exchange empties the member before the call, so a repeated report finds nothing to
        // run, and the callback is free to set another.
        if (auto onOpened = std::exchange(_openBoxFinishCallback, {})) onOpened();
    });
}

Popup& Popup::show(const std::string& groupName, const StateID& stateId) {
    auto& popup = UIPanelElementManager::getPopupPanel<Popup>(groupName);
    if (popup.enabled()) return popup;  // drawing again must not put it on the stack twice
    return UIPanelElementManager::showPopupPanel<Popup>(groupName, stateId);
}

void Popup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    // Showing the popup again must not double the listeners: one confirmation would then move the
    // pivot by two and skip a hero.
    regsUntilHide.unregister();
    for (auto* reveal : {&newGachaNormalCharacter, &newGachaSpecialCharacter})
        regsUntilHide += reveal->confirmCallback().register_({this, &Popup::onNewCharacterCutsceneConfirm});
    regsUntilHide += gachaPurchaseButton.onPurchaseClicked().register_({this, &Popup::onPurchaseClicked});
    // Set at each showing, since hidePanel() takes it off through gachaCharacterResult.clear().
    gachaCharacterResult.button_close.setLeftClick([this] { hidePanel(); });
}

void Popup::hidePanel() {
    PopupPanelElement::hidePanel();
    _onGachaPurchaseClicked.clear();
    gachaCharacterResult.clear();
    productCostItemDisplay.reset();
    clearStage();
}

void Popup::clearStage() {
    // Without its callback, an opening that was cut short can't start the cutscene later.
    _openBoxFinishCallback = {};
    openGachaAnim.setEnabled(false);
    newGachaNormalCharacter.hide();
    newGachaSpecialCharacter.hide();
    gachaCharacterResult.setEnabled(false);
}

// ---- the show

void Popup::showResult(const GachaService::GachaResult& result, const GachaPurchaseRequest& request) {
    clearStage();
    _heroes = result.rewards;
    // The steps below dereference the hero of each entry, so whatever heroOf() can't resolve goes.
    // Ten rewards with two pieces of gear give eight reveals; with no hero at all, the chest leads
    // straight to the summary.
    std::erase_if(_heroes, [](auto& reward) { return !heroOf(reward); });
    _characterShowPivot = 0;
    gachaCharacterResult.setResult(_heroes);

    _purchaseRequest = request;
    // Comes before setCost(), which reads the request that this may replace.
    if (isAdvert(productCost())) passOverAdvert();
    setCost(gachaInfoId(), gachaCostId(), productCost());

    foretell(_heroes);
    // Must follow clearStage(), which would wipe it, and precede the opening that uses it.
    setOpenBoxFinishCallback({this, &Popup::showCutscene});
    playOpenGachaAnime();
}

void Popup::playOpenGachaAnime() {
    openGachaAnim.setEnabled(true);
    openGachaAnim.setAnimatorState("open");
}

void Popup::showCutscene() {
    auto putChestAway = [this] { openGachaAnim.setEnabled(false); };
    // With three heroes the pivot runs through 0, 1 and 2; the third confirmation makes it 3 and
    // brings the summary.
    if (_characterShowPivot >= std::ssize(_heroes)) {
        putChestAway();
        gachaCharacterResult.setEnabled(true);
        return _cutsceneFinishEvent.fire();
    }
    auto& reward = _heroes[_characterShowPivot];
    auto hero = heroOf(reward);
    auto& reveal =
        hero->rarity == CharacterCardRarity::Rare ? newGachaNormalCharacter : newGachaSpecialCharacter;
    // The chest is put away by the reveal, not here, so it stays in sight until the portrait is
    // ready.
    reveal.setDetails(*hero, reward->getGrade(), putChestAway);
}

void Popup::onNewCharacterCutsceneConfirm() {
    ++_characterShowPivot;
    showCutscene();
}

// ---- drawing again

// The next draw is never offered for an advert, so the amount beside it must be of what is asked instead.
void Popup::passOverAdvert() {
    auto* option = findOption(gachaInfoId(), gachaCostId());
    int offered = option ? GachaService::getCostInfo(*option, /*showAds=*/false).first : -1;
    // The new request is built in full before it is assigned, so gachaInfoId(), a reference into
    // the old one, is still intact when read.
    if (offered >= 0) _purchaseRequest = {gachaInfoId(), *option, offered};
}

void Popup::setCost(const std::string& gachaInfoId, const std::string& gachaCostId,
                    const ProductCost& productCost) {
    auto* option = findOption(gachaInfoId, gachaCostId);
    gachaPurchaseButton.setGachaInfo(option ? *option : GachaCostInfo(), /*showAds=*/false);
    productCostItemDisplay.set(productCost.costType, productCost.costParam);
    productCostItemDisplay.setEnabled(!isAdvert(productCost) && !isFree(productCost));
}

void Popup::onPurchaseClicked(GachaPurchaseRequest request) {
    request.gachaInfoId = gachaInfoId();
    _onGachaPurchaseClicked.fire(request);
}

}
