#pragma once
// What a player who pays nothing does on each visit to the main menu, to get all that there is to get. Each
// chore begins and ends on the home page.
#include "players/game.h"

namespace Tavik::Chores {

void claimMissions();
void collectPatrols(Game& game, int staminaToKeep);  // and quick ones, for the stamina that is left over
void shop(Game& game);  // takes what is free, and buys chests of chapters and tokens that are reduced
void draw(Game& game);  // for adverts and tokens, and heroes ten at a time for gems

}
