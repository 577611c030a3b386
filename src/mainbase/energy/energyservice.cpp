/*
 * Applies the rules of GameConfig::Energy to the amounts in the player's save. Reads go through
 * `refilled`, which has the save bring the record up to date under the rule from getEnergyInfo.
 * Uses and adds change the save first and then fire the changed event with the new record. The
 * stamina refills combine the two: they add stamina and take one from a daily allowance.
 */
#include "mainbase/energy/energyservice.h"

#include "mainbase/missions/achievementservice.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace EnergyRules = GameConfig::Energy;

EnergyInfo EnergyService::getEnergyInfo(int key) {
    // Half of the largest value, so that a present time can be added to it without overflow.
    constexpr std::int64_t MINUTE = 60'000, NEVER = INT64_MAX / 2;
    auto* rule = std::ranges::find(EnergyRules::ALLOWANCES, key, &EnergyRules::Allowance::key);
    if (rule == std::end(EnergyRules::ALLOWANCES)) return {EnergyType::time, 0, NEVER, 0};
    if (key == STAMINA)
        return {EnergyType::time, EnergyRules::getUpdatedMaxStaminaAmount(),
                EnergyRules::MINUTES_FOR_STAMINA * MINUTE, rule->refill};
    bool isQuickPatrol = rule->type == Kind::Quick_Patrol_Times;
    int most = isQuickPatrol ? GameConfig::Patrol::getUpdateMaxQuickPatrolCount() : rule->most;
    // A refresh time of 0 marks the daily kinds; getEnergyNextAmountRefillRemainTime tells them
    // apart by it.
    return {EnergyType::perDay, most, 0, rule->refill};
}

static EnergyRecord refilled(int id) {
    EnergyRecord record;
    // Key 0 gets a blank record, and the save is not asked.
    if (id != 0) playerSave().energy->getEnergy(id, EnergyService::getEnergyInfo(id), record);
    return record;
}

int EnergyService::getEnergy(int id) { return refilled(id).amount; }

std::int64_t EnergyService::getEnergyNextAmountRefillRemainTime(int id, std::int64_t nowUnixTimeMs) {
    if (id == 0) return 0;
    auto remaining = refilled(id).updateTime - nowUnixTimeMs;
    auto refreshTime = getEnergyInfo(id).refreshTime;
    // Stamina comes point by point, so only the rest of the current step counts: at 5 minutes a
    // point, 12 minutes remaining mean 2 until the next. The test for 0 also prevents a division
    // by zero.
    return refreshTime == 0 ? remaining : remaining % refreshTime;
}

void EnergyService::updateFreeEnergyAdAvailable() {
    _isFreeEnergyAdAvailable.setValue(getEnergy(Kind::Gacha_Character_Ad) > 0);
}

void EnergyService::onPlayerLoggedIn(const LoginRecord&, const LoginRecord&) {
    auto& energies = playerSave().energy->energies;
    // Called for its effect on the save; the amounts are not needed.
    for (int i = 0; i < energies.size(); ++i) getEnergy(energies[i].key);
}

bool EnergyService::useEnergy(int id, int cost) {
    // Asked here, since the save would let a kind that it has never seen pay anything.
    if (cost < 0 || (cost > 0 && getEnergy(id) < cost)) return false;
    // A cost of 0 gets this far too: it saves and fires the event like any other use.
    EnergyRecord record;
    playerSave().energy->useEnergy(id, cost, getEnergyInfo(id), record);
    savePlayerData();
    _energyChangedEvent.fire(record);
    if (id == EnergyRules::getEnergyKey(Kind::Gacha_Character_Ad)) updateFreeEnergyAdAvailable();
    return true;
}

void EnergyService::notEnoughEnergyAction(int energyId) {
    if (energyId == STAMINA)
        MainBaseScreens::current().showSystemMessage(VoPurchase::MessageType::OutOfStamina);
}

void EnergyService::addEnergy(int id, int amount, EnergyRecord& record, bool autoSavePlayerData) {
    playerSave().energy->addEnergy(id, amount, getEnergyInfo(id), record);
    savePlayerDataIf(autoSavePlayerData);
    _energyChangedEvent.fire(record);
}

void EnergyService::addStamina(int amount, EnergyRecord& record, bool autoSavePlayerData,
                               bool notifyAchievement) {
    // Carries the caller's choice about saving, and covers the achievement as well as the stamina.
    OneWrite write(autoSavePlayerData);
    addEnergy(STAMINA, amount, record);
    if (notifyAchievement) MainBaseServices::achievement().increment("staminaPurchaseCount", 1);
}

// --- refills

void EnergyService::refillForAdvert() { refill(EnergyRules::STAMINA_FOR_AN_ADVERT, Kind::EnergyAdRecharge); }

bool EnergyService::refillForGems() {
    // The price depends on how many refills are left today, so it is read before `refill` takes
    // one.
    int price = EnergyRules::getEnergyGemRechargeCost(getEnergy(Kind::EnergyGemRecharge));
    OneWrite write;
    if (!MainBaseServices::wallet().useDiamond(price)) return false;
    refill(EnergyRules::STAMINA_FOR_GEMS, Kind::EnergyGemRecharge);
    return true;
}

// Expects the price to be paid already, and ties the stamina and the used allowance into one
// write.
void EnergyService::refill(int stamina, Kind allowance) {
    OneWrite write;
    EnergyRecord record;
    addStamina(stamina, record);
    useEnergy(allowance, 1);
}

}
