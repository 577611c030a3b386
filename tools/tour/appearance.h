#pragma once
// What a player would find wrong at a glance, in all that the canvas shows: texts that are not translated,
// not filled in or too long for their box, pictures that are missing, and buttons too small for a finger.
#include <string>
#include <vector>

namespace Tavik {

std::vector<std::string> flawsInAppearance();  // a line for each

// A wide window shows the game in its middle. Tells what fills the game from side to side, or comes from one
// of its sides, and ends there with a hard edge while the window goes on.
std::vector<std::string> picturesThatEndInMidAir();

}
