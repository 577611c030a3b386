#include "mainbase/adventure/secondlife.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

int SecondLife::countForNextRun() {
    int left = MainBaseServices::energy().getEnergy(EnergyService::Kind::Dungeon_Revive_Time);
    return std::min(GameConfig::Dungeon::MOST_RESPAWNS, left);
}

void SecondLife::consumeDungeonRespawnTimes() {
    MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Time, 1);
}

bool SecondLife::buyForTokens(int paidAlike) {
    OneWrite write;
    int tokens = GameConfig::Dungeon::getRespawnTokenCost(paidAlike);
    if (!MainBaseServices::wallet().useCurrency(tokens, Currency::REVIVE_TOKENS, 0,
                                                /*autoSaveAfterUse=*/true))
        return false;
    consumeDungeonRespawnTimes();
    return true;
}

// The gems are counted when the run pays.
bool SecondLife::buyForGems(int paidAlike) {
    OneWrite write;
    int gems = GameConfig::Dungeon::getRespawnGemCost(paidAlike);
    if (!MainBaseServices::wallet().useDiamond(gems, /*autoSaveAfterUse=*/true, /*notifyAchievement=*/false))
        return false;
    consumeDungeonRespawnTimes();
    return true;
}

void SecondLife::buyForAdvert() {
    OneWrite write;
    MainBaseServices::energy().useEnergy(EnergyService::Kind::Dungeon_Revive_Ad, 1);
    consumeDungeonRespawnTimes();
}

}
