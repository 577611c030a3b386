#pragma once
// What conditions can ask about the player: his logins, level, currencies, purchases and month cards.

namespace Tavik {

void tellPlayerModel();  // the engine's controllers hear what the save says now

}
