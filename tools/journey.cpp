// Plays a new player's first evening from end to end (players/journey/journey.h). The tests do the same under
// the sanitizers; this is for the build that players get.
#include "players/journey/journey.h"

#include <cstdio>

#include "players/sitting.h"

int main() {
    auto folder = Tavik::makeSittingFolder();
    try {
        Tavik::makeJourney(folder);
    } catch (const Tavik::DriverError& error) {
        std::fprintf(stderr, "%s\nSee %s\n", error.what(), folder.c_str());
        return 1;
    }
    std::filesystem::remove_all(folder);
    std::puts("The journey has come to its end.");
}
