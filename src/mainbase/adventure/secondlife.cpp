/*
 * Limits and charges further lives in a run through the energy and wallet services, and keeps no
 * state of its own. Taking a life and paying for it are separate calls.
 */
#include "mainbase/adventure/secondlife.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

int SecondLife::countForNextRun() {
    // With a limit of 3 and 5 left the run allows 3; with 1 left it allows 1.
    int left = MainBaseServices::energy().getEnergy(EnergyService::Kind::Dungeon_Revive_Time);
    return std::min(GameConfig::Dungeon::MOST_RESPAWNS, left);
}

// The result is dropped: with none left, useEnergy takes nothing.
void SecondLife::take() { MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Time, 1); }

bool SecondLife::payTokens(int paidAlike) {
    return MainBaseServices::wallet().useCurrency(GameConfig::Dungeon::getRespawnTokenCost(paidAlike),
                                                  Currency::REVIVE_TOKENS, 0, /*autoSaveAfterUse=*/true);
}

// They are counted with the run's result.
bool SecondLife::payGems(int paidAlike) {
    return MainBaseServices::wallet().useDiamond(GameConfig::Dungeon::getRespawnGemCost(paidAlike),
                                                 /*autoSaveAfterUse=*/true, /*notifyAchievement=*/false);
}

bool SecondLife::isAdvertLeft() {
    return MainBaseServices::energy().getEnergy(EnergyService::Kind::Dungeon_Revive_Ad) > 0;
}

// Ask isAdvertLeft first, since a refusal is not reported here.
void SecondLife::payAdvert() {
    MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Ad, 1);
}

}
