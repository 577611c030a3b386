#pragma once
// Gives the player of a started Game what he would else have to earn. screens/debug/cheats.h has more.
//
//   game.start();
//   Riches::gold(5000);
#include "screens/debug/cheats.h"

namespace Tavik::Riches {

void gold(int amount);
void gems(int amount);
void essence(int amount);
void items(int ofEach);
// So many more, of every card or kind in turn, in the three lowest grades.
void heroes(int count);
void gear(int count);
void leader(const std::string& cardId);        // as good as the one before
void fullTeam(int level = 1, int grade = 10);  // opens all its places, and fills them with such heroes

// Plenty of all that, account level 14, and the first chapter won. The home page shows it from its next visit
// on.
void everything();
// The end of the game: the last chapter open, a full team and its gear at their peak, amounts of nine digits.
void ofAVeteran();

}
