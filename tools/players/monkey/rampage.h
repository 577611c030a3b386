#pragma once
// The monkey on one save, over several sittings: he plays in stretches, after each of which all must be sound
// (soundness.h), and now and then the game is closed or killed in the middle of something.
//
//   Rampage rampage = Rampage::play(/*seed=*/7, /*events=*/500, folder);
//   if (!rampage.fault.empty()) std::puts(rampage.report().c_str());
//
// The seed decides everything, also the save and the setting; six in a row bring each pair once. With the
// same seed the same happens, and with fewer events the beginning of it.
#include <filesystem>
#include <string>
#include <vector>

namespace Tavik {

struct Rampage {
    static constexpr unsigned KINDS = 6;
    // The folder must be empty. The process must not have a Game.
    static Rampage play(unsigned seed, int events, const std::filesystem::path& folder);

    unsigned seed = 0;
    std::vector<std::string>
        diary;          // a line for each event, "STATE: EVENT", and remarks that begin with "--"
    std::string fault;  // the first one ends it

    int count(std::string_view beginning) const;  // lines of the diary
    int events() const { return int(diary.size()) - count("--"); }
    int eventsInRuns() const { return count("Dungeon_"); }
    int restarts() const { return count("-- the game starts") - 1; }
    std::string report() const;  // seed, figures, and for a fault the last events
};

}
