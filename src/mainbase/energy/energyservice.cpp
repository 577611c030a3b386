#include "mainbase/energy/energyservice.h"

#include "data/config/gameconfig.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/services/mainbasescreens.h"

namespace Tavik {

using Kind = GameConfig::Energy::EnergyType;
using GameConfig::Energy::getEnergyKey;

EnergyInfo EnergyService::getEnergyInfo(int key) {
    constexpr std::int64_t TWENTY_MINUTES = 20 * 60'000, NEVER = INT64_MAX / 2;
    if (key == STAMINA)
        return {EnergyType::time, GameConfig::Energy::getUpdatedMaxStaminaAmount(), TWENTY_MINUTES, 1};

    struct Daily {
        Kind kind;
        int max, perDay;
    };
    const Daily dailies[] = {
        {Kind::EnergyAdRecharge, 3, 99},
        {Kind::EnergyGemRecharge, 3, 99},
        {Kind::Dungeon_Revive_Ad, 3, 1},
        {Kind::Dungeon_Revive_Time, 9, 3},
        {Kind::Gacha_Character_Ad, 3, 3},
        {Kind::Gacha_Gear_Ad, 3, 3},
        {Kind::Quick_Patrol_Times, GameConfig::Patrol::getUpdateMaxQuickPatrolCount(), 99},
    };
    for (auto& daily : dailies)
        if (key == getEnergyKey(daily.kind)) return {EnergyType::perDay, daily.max, 0, daily.perDay};
    return {EnergyType::time, 0, NEVER, 0};
}

static EnergyRecord refilled(int id) {
    EnergyRecord record;
    if (id != 0) playerSave().energy->getEnergy(id, EnergyService::getEnergyInfo(id), record);
    return record;
}

int EnergyService::getEnergy(int id) { return refilled(id).amount; }

std::int64_t EnergyService::getEnergyNextAmountRefillRemainTime(int id, std::int64_t nowUnixTimeMs) {
    if (id == 0) return 0;
    auto remaining = refilled(id).updateTime - nowUnixTimeMs;
    auto refreshTime = getEnergyInfo(id).refreshTime;
    return refreshTime == 0 ? remaining : remaining % refreshTime;
}

void EnergyService::updateFreeEnergyAdAvailable() {
    _isFreeEnergyAdAvailable.setValue(getEnergy(getEnergyKey(Kind::Gacha_Character_Ad)) > 0);
}

void EnergyService::onPlayerLoggedIn(const LoginRecord&, const LoginRecord&) {
    auto& energies = playerSave().energy->energies;
    for (int i = 0; i < energies.size(); ++i) getEnergy(energies[i].key);
}

bool EnergyService::useEnergy(int id, int cost) {
    // Asked here, since the save would let a kind that it has never seen pay anything.
    if (cost < 0 || (cost > 0 && getEnergy(id) < cost)) return false;
    EnergyRecord record;
    playerSave().energy->useEnergy(id, cost, getEnergyInfo(id), record);
    savePlayerData();
    _energyChangedEvent.fire(record);
    if (id == getEnergyKey(Kind::Gacha_Character_Ad)) updateFreeEnergyAdAvailable();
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
    addEnergy(STAMINA, amount, record, autoSavePlayerData);
    if (notifyAchievement)
        MainBaseServices::achievement().increment("staminaPurchaseCount", 1, /*skipSave=*/autoSavePlayerData);
}

}
