#pragma once
// Keys for new records. They do not come from the game's random source, whose seed can be set: the same seed
// must not give the key of something that the player owns already.
#include <string>

namespace Tavik::NewKeys {

std::string guid();  // "0f8fad5b-d9cb-469f-a165-70867728950e"
std::string lettersAndDigits(int length);
int below(int limit);

}
