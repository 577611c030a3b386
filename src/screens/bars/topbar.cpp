/*
 * Shows the account's level, experience, stamina, gold and gems, and keeps them current while the
 * bar is shown. Gold, gems and stamina arrive through events of their services; level, experience
 * and the stamina limit are polled each second and drawn only when they differ from _shown. Each
 * kind of sparks holds the last amount it saw, which onPanelShown must set before anything is
 * drawn. The stamina countdown runs on two scheduled tasks that renew themselves through
 * refreshStaminaDisplay() and end in hidePanel().
 */
#include "screens/bars/topbar.h"

#include "core/datetimeutil.h"
#include "core/text/numberextension.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/playerprogressinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/bars/energyrefillpopup.h"
#include "screens/parts/everysecond.h"
#include "screens/router/popups.h"
#include "screens/shop/purchaseutil.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

static void onGoldClick() {
    // Until patrol gold is unlocked the tap only explains why; gems have no such condition.
    if (!VoPurchaseUtil::isPatrolGoldUnlocked())
        return showMenuMessage(VoPurchase::MessageType::Patrol_Unlock);
    VoPurchaseUtil::goToCurrencyShop();
}

TopBarUIElement::TopBarUIElement() {
    _energyButton.setLeftClick(
        [this] { showMenuPopup<EnergyRefillPopup>().onCloseCallback = [this] { refreshStaminaDisplay(); }; });
    _goldButton.setBusyLeftClick(onGoldClick);
    _gemButton.setBusyLeftClick(VoPurchaseUtil::goToCurrencyShop);
}

void TopBarUIElement::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    UIPanelElement::onPanelShown(stateParam, prevState);
    auto& wallet = MainBaseServices::wallet();
    auto& energy = MainBaseServices::energy();
    // Forgets what was drawn before, so that showAccount() finds a difference and draws again.
    // This also restarts the countdown that hidePanel() stopped.
    _shown = {};
    showAccount();
    // The present amounts become the base line before the handlers below run. Otherwise whatever
    // was earned while the bar was hidden would set off sparks as it opens.
    _energySparks.lastAmount = energy.getEnergy(EnergyService::STAMINA);
    _coinSparks.lastAmount = wallet.getTotalGoldCurrency();
    _gemSparks.lastAmount = wallet.getTotalDiamondCurrency();

    // Now, and again with the marks of each language that is picked in the settings.
    regsUntilHide += LanguageManager::follow([this](const Language&) {
        handleCurrencyChanged(Currency::GOLD);
        handleCurrencyChanged(Currency::GEMS);
    });
    regsUntilHide += everySecond([this] { showAccount(); });
    regsUntilHide += MainBaseServices::playerTeam().mainCharacterChangedObservable().register_(
        {this, &TopBarUIElement::showLeader});
    regsUntilHide += wallet.currencyChangedEvent().register_(
        [this](const CurrencyRecord& record) { handleCurrencyChanged(record.key); });
    regsUntilHide += energy.energyChangedEvent().register_([this](const EnergyRecord& record) {
        // The event also carries other kinds of energy, which have no place in this bar.
        if (record.key != EnergyService::STAMINA) return;
        refreshStaminaDisplay();
        _energySparks.see(record.amount);
    });
}

void TopBarUIElement::hidePanel() {
    UIPanelElement::hidePanel();
    stopCountdown();
}

// ---- gold and gems

void TopBarUIElement::Sparks::see(std::int64_t amount) {
    // Stores the new amount in either case and compares with the old one. From 100 to 120 emits,
    // from 120 to 90 does not, and from 90 to 100 emits again.
    if (amount > std::exchange(lastAmount, amount)) emit();
}

void TopBarUIElement::handleCurrencyChanged(int key) {
    auto& wallet = MainBaseServices::wallet();
    // The free and the paid part share one display, so a change in either shows the total of both.
    if (key == Currency::GOLD || key == Currency::PAID_GOLD) {
        setGoldText(wallet.getTotalGoldCurrency());
        _coinSparks.see(wallet.getTotalGoldCurrency());
    } else if (key == Currency::GEMS || key == Currency::PAID_GEMS) {
        setGemText(wallet.getTotalDiamondCurrency());
        _gemSparks.see(wallet.getTotalDiamondCurrency());
    }
}

void TopBarUIElement::setGoldText(std::int64_t value) {
    _goldText.setText(NumberExtension::toDisplayString(value));
}
void TopBarUIElement::setGemText(std::int64_t value) {
    _gemText.setText(NumberExtension::toDisplayString(value));
}

// ---- the account

// No service tells when these change: a patrol brings experience, and a month card raises the most stamina.
void TopBarUIElement::showAccount() {
    auto [level, exp] = MainBaseServices::playerProgress().getPlayerLevelAndExp();
    Account now{level, exp, GameConfig::Energy::getUpdatedMaxStaminaAmount()};
    // Stores the new values and compares them with the old ones in one step. If only the
    // experience goes from 40 to 55, everything below is drawn anew; if nothing changed, the
    // countdown is left alone.
    if (std::exchange(_shown, now) == now) return;
    setPlayerLevel(level);
    setPlayerExp(level, exp);
    refreshStaminaDisplay();
}

void TopBarUIElement::showLeader(const CharacterRecord& leader) {
    if (Info<CharacterCardInfo> card; CharacterCardInfo::manager().tryGetValue(leader.cardId, card))
        _portrait.setSpriteFuture(card->getCardIconAsync());
}

void TopBarUIElement::setPlayerLevel(int level) {
    _player.setProperty("playerLevel", formatText("{0:00}", level));
}

void TopBarUIElement::setPlayerExp(int level, std::uint32_t exp) {
    Info<PlayerProgressInfo> row;
    // A level without a row fills the bar. Otherwise 30 of 120 points give 0.25; the casts keep
    // the division from being cut down to 0.
    _player.setFill(PlayerProgressInfo::manager().tryGetValue(level, row) ? float(exp) / float(row->nextLvExp)
                                                                          : 1);
}

// ---- stamina

void TopBarUIElement::setEnergyText(int value) {
    _energyText.setText(formatText("{0}/{1}", value, GameConfig::Energy::getUpdatedMaxStaminaAmount()));
}

void TopBarUIElement::refreshStaminaDisplay() {
    auto& energy = MainBaseServices::energy();
    int stamina = energy.getEnergy(EnergyService::STAMINA);
    setEnergyText(stamina);
    // The old tasks go first, since this is called from several places and two countdowns must not
    // run side by side.
    stopCountdown();
    if (stamina >= GameConfig::Energy::getUpdatedMaxStaminaAmount()) return _refillTimer.setEnabled(false);

    auto remaining = TimeSpan::fromMilliseconds(
        double(energy.getEnergyNextAmountRefillRemainTime(EnergyService::STAMINA, DateTimeUtil::now())));
    _refillTimer.setRemainTime(remaining, DateTimeUtil::toMMSS, "");
    auto& clock = DateTimeScheduler::Shared();
    _tick = clock.addRepeatingTask(0, 1, [this] { _refillTimer.tickTimePerSecond(); });
    // Half a second after the point is due, so that the service has counted it by then: with 90
    // seconds left this runs after 90.5. The call draws the new amount and plans the next point,
    // until the stamina is full.
    _nextPoint = clock.addTask(float(remaining.totalSeconds()) + 0.5f, [this] { refreshStaminaDisplay(); });
}

void TopBarUIElement::stopCountdown() {
    _tick.dispatch();
    _nextPoint.dispatch();
}

}
