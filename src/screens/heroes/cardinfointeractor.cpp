/*
 * Stands between the hero's card and the services. Opening stores a copy of the record, fills the
 * view and registers for its buttons and the wallet. Each button goes to a service or to the merge
 * popup, after which the view is filled again from the copy. When the panel hides, the
 * registrations and the view pointer are dropped and the waiting future resolves.
 */
#include "screens/heroes/cardinfointeractor.h"

#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/heroes/cardpopup.h"
#include "screens/heroes/mergeinteractor.h"
#include "screens/heroes/mergepopup.h"
#include "screens/router/router.h"

namespace Tavik {

// Only the address of currentState is kept, and handleLimitBreak reads it later, so it must
// outlive the open card. A card that is already open is reused and filled with the new hero.
Future<bool> CharacterCardInfoInteractor::openPanel(const CharacterRecord& cardRecord,
                                                    const GameStateID& currentState) {
    if (!cardRecord.isValid()) return futures::success(false);
    using enum CharacterCardInfoFsPopup::LayoutOption;
    if (!_view) _view = &CharacterCardInfoFsPopup::show(ShowCurrencies | ShowLevelUpArea, currentState);
    _currentState = &currentState;
    _characterRecord = cardRecord;
    activate();
    // The dormitory saves the flag under the hero's key. The copy held here was taken earlier, so
    // it gets the flag too.
    if (!_characterRecord.isSeen()) {
        MainBaseServices::dormitory().setDormmateSeen(_characterRecord.key, true);
        _characterRecord.setFlag(CharacterRecord::StatusFlag::Seen, true);
    }
    return future();
}

void CharacterCardInfoInteractor::activate() {
    _registrations.unregister();  // of an opening before, or one tap would buy two levels
    // The fresh promise is in place before the old one resolves, so a listener that calls future()
    // from its callback gets the new opening.
    std::exchange(_closed, {}).resolve(false);

    auto& wallet = MainBaseServices::wallet();
    _view->setGoldCoin(wallet.getTotalGoldCurrency());
    _view->setEssence(wallet.getTotalEssence());
    setRecordToView();

    _registrations +=
        wallet.currencyChangedEvent().register_([this](auto& record) { handleCurrencyChanged(record); });
    _registrations += _view->levelUpEvent().register_([this] { handleLevelUp(); });
    _registrations += _view->levelUpToMaxEvent().register_([this] { handleLevelUpToMax(); });
    _registrations += _view->limitBreakEvent().register_([this] { handleLimitBreak(); });
    _registrations += _view->panelHidEvent().registerOnce([this] { reset(); });
}

void CharacterCardInfoInteractor::reset() {
    _registrations.unregister();
    _view = nullptr;
    std::exchange(_closed, {}).resolve(false);
}

void CharacterCardInfoInteractor::setRecordToView() {
    _view->setInfo(_characterRecord);
    // At the level cap a hero of grade 60 is offered the limit break, while one of grade 70 has
    // nowhere to go and gets "disabled".
    if (!MainBaseServices::characterUpgrade().isLevelMax(_characterRecord, /*isShowMessage=*/false))
        _view->setLevelUpState("enabled");
    else
        _view->setLevelUpState(_characterRecord.grade < TOP_CHARACTER_GRADE ? "limitBreak" : "disabled");

    // The service fills these in, essence first, while the view takes gold first. Both are ints,
    // so the compiler would not notice a swap.
    int essence = 0, gold = 0;
    auto [hasEssence, hasGold] =
        MainBaseServices::characterUpgrade().checkEnoughResources(_characterRecord, essence, gold);
    _view->setLevelUpButtonState(gold, hasGold, essence, hasEssence);
}

void CharacterCardInfoInteractor::handleCurrencyChanged(const CurrencyRecord& data) {
    // Plain and paid gold are shown as one sum, so a change of either asks the wallet for the
    // total. The record alone would give just its own part.
    if (data.key == Currency::GOLD || data.key == Currency::PAID_GOLD)
        _view->setGoldCoin(MainBaseServices::wallet().getTotalGoldCurrency());
    else if (data.key == Currency::ESSENCE)
        _view->setEssence(data.amount());
}

void CharacterCardInfoInteractor::handleLevelUp() {
    if (MainBaseServices::characterUpgrade().tryLevelUpAndSave(_characterRecord)) setRecordToView();
    _view->reactToCharacterLevelUp();
}

void CharacterCardInfoInteractor::handleLevelUpToMax() {
    if (MainBaseServices::characterUpgrade().tryLevelUpToMaxAndSave(_characterRecord)) setRecordToView();
    _view->reactToCharacterLevelUp();
}

void CharacterCardInfoInteractor::handleLimitBreak() {
    CharacterMergeFsPopup* mergePopup = nullptr;
    auto left =
        MainBaseUIRouter::characterMerge().openPopupAsync(_characterRecord, *_currentState, mergePopup);
    _view->adjustCanvasForFullScreenPanel(mergePopup);
    left.onComplete([this](auto&) { comeBackFromMerging(); });
    _view->reactToCharacterLimitBreak();
}

// The player may have chosen another core there, and merged this hero away.
void CharacterCardInfoInteractor::comeBackFromMerging() {
    // The card may have been closed while the player was merging, and reset has then cleared the
    // view.
    if (!_view) return;
    // The copy dates from before the merge, so the hero is fetched again by his key.
    _characterRecord = MainBaseServices::dormitory().getDormmate(_characterRecord.key);
    if (_characterRecord.isValid())
        setRecordToView();
    else
        _view->hidePanel();
}

}
