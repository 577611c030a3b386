#pragma once
// Another life for a hero who has fallen in battle. Each is paid, and takes one of the few that the player
// has for some days: put a OneWrite around both. GameConfig::Dungeon has the prices.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

struct SecondLives {
    static int countForNextRun();  // how many the next run allows
    static void take();            // one of the player's

    // False, and nothing changes, when he cannot pay. `paidAlike` counts those of this run that were paid in
    // the same way: each costs more than the one before.
    static bool payTokens(int paidAlike);
    static bool payGems(int paidAlike);
    static bool isAdvertLeft();  // today
    static void payAdvert();     // one of today's
};

}
