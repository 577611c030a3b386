/*
 * Asks the energy service how many lives and adverts are left, and the wallet for tokens or gems.
 * No payment calls `take`, so whoever grants a life has to do both.
 */
#include "mainbase/adventure/secondlives.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

int SecondLives::countForNextRun() {
    // What is left over several runs can be less than the limit for one, and the smaller number
    // wins.
    int left = MainBaseServices::energy().getEnergy(EnergyService::Kind::Dungeon_Revive_Time);
    return std::min(GameConfig::Dungeon::MOST_RESPAWNS, left);
}

void SecondLives::take() {
    MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Time, 1);
}

// `paidAlike` only sets the price here; the caller keeps the count.
bool SecondLives::payTokens(int paidAlike) {
    return MainBaseServices::wallet().useCurrency(GameConfig::Dungeon::getRespawnTokenCost(paidAlike),
                                                  Currency::REVIVE_TOKENS, 0);
}

// They are counted with the run's result, and not here.
bool SecondLives::payGems(int paidAlike) {
    return MainBaseServices::wallet().useCurrency(GameConfig::Dungeon::getRespawnGemCost(paidAlike),
                                                  Currency::GEMS, Currency::PAID_GEMS);
}

bool SecondLives::isAdvertLeft() {
    return MainBaseServices::energy().getEnergy(EnergyService::Kind::Dungeon_Revive_Ad) > 0;
}

// Uses up an advert but no life.
void SecondLives::payAdvert() {
    MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Ad, 1);
}

}
