#pragma once
// Another life for a hero who has fallen in battle. Each is paid, and takes one of the few that the player
// has for some days. GameConfig::Dungeon has the prices.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

struct SecondLife {
    static int countForNextRun();  // how many the next run allows

    // False, and nothing changes, when the player cannot pay. `paidAlike` counts those of this run that were
    // paid in the same way: each costs more than the one before.
    static bool buyForTokens(int paidAlike);
    static bool buyForGems(int paidAlike);
    static void buyForAdvert();  // one that was watched

private:
    static void consumeDungeonRespawnTimes();
};

}
