#pragma once
// A new player's first evening, under the release setting and by taps and keys alone: the first run, the
// spotlight, the first stage won, a round through every page and popup with a purchase, draws and merges,
// and on to the anvil of the third stage. Then he closes the game and starts it again, and all that he had is
// still there.
#include <filesystem>

namespace Tavik {

// In an empty folder, and from a process without a Game (sitting.h). Throws a DriverError where he gets
// stuck, misses a panel or has lost something.
void makeJourney(const std::filesystem::path& folder);

}
