#pragma once
// What a player who pays nothing does on each visit to the main menu, to get all that there is to get. Each
// chore begins and ends on the home page.
#include "players/game.h"

namespace Tavik::Chores {

void claimMissions();
void collectPatrols(Game& game, int staminaToKeep);  // and quick ones, for the stamina that is left over
enum class Purse { open, closed };
// Takes what is free, and with an open purse buys chests of chapters and tokens that are reduced.
void shop(Game& game, Purse purse = Purse::open);
enum class Patience { saves, draws };
// For adverts and tokens, and heroes for gems: who saves draws ten at a time.
void draw(Game& game, Patience patience = Patience::saves);

void comeBackLater(Game& game);  // at noon or in the evening, whichever is next

}
