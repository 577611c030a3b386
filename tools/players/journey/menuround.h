#pragma once
// The journey's way through the main menu. It knows no price and no rate: he buys gems and draws until he has
// something to merge.
#include "players/game.h"

namespace Tavik {

// Waits for it, and closes the popups that it brings.
void escapeToTheHomePage(Game& game);
// From the home page and back to it, once the first stage is won.
void makeMenuRound(Game& game);

}
