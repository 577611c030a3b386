#pragma once
// What must hold whatever a player has done. Each throws a DriverError that says what does not.
#include "players/game.h"

namespace Tavik::Soundness {

void checkAmounts();     // of the save in memory: none is below 0
void checkStoredSave();  // it loads, with nothing lost, and the same holds for its amounts
// Goes there by taps and keys, as a player who has had enough. Only the first run, which has no way out, is
// won for him.
void checkWayHome(Game& game);

}
