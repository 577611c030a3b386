// Lets the monkey loose on the real game, on one save after another (players/monkey/rampage.h). A fault is
// told with its seed and the last events, and the folder with the save, the diary and a picture is kept.
//
//   build/play/monkey --events 1000000
//   build/test/monkey --seed 412          once more what that seed has found, under the sanitizers
#include <cstdio>

#include "players/monkey/rampage.h"
#include "players/sitting.h"
#include "players/tooloptions.h"

using namespace Tavik;

namespace {

constexpr int EVENTS_OF_A_SAVE = 5000;

const ToolOption OPTIONS[] = {
    {"--events", toText(EVENTS_OF_A_SAVE), "how many in all"},
    {"--seed", "1", "of the first save; each further one takes the next"},
    {"--diary", "", "print every event", true},
};

Rampage playAndTell(unsigned seed, int events, bool tellsAll) {
    auto folder = makeSittingFolder();
    auto rampage = Rampage::play(seed, events, folder);
    if (tellsAll) std::puts(joinText(rampage.diary, "\n").c_str());
    std::puts(rampage.report().c_str());
    if (rampage.fault.empty())
        std::filesystem::remove_all(folder);
    else
        std::printf("See %s\n\n", folder.c_str());
    return rampage;
}

void play(const ToolOptions& options) {
    const int wanted = options.number<int>("--events");
    int events = 0, eventsInRuns = 0, restarts = 0, faults = 0;
    for (auto seed = options.number<unsigned>("--seed"); events < wanted; ++seed) {
        auto rampage = playAndTell(seed, std::min(wanted - events, EVENTS_OF_A_SAVE), options.has("--diary"));
        events += rampage.events();
        eventsInRuns += rampage.eventsInRuns();
        restarts += rampage.restarts();
        faults += !rampage.fault.empty();
        if (rampage.events() == 0) break;  // the game does not even start
    }
    std::printf("%d events, %d in runs, %d restarts\n", events, eventsInRuns, restarts);
    if (faults > 0) throw Exception(formatText("{0} of the saves ended in a fault.", faults));
}

}

int main(int count, char** words) {
    return runTool("Plays the game at random, and minds that it stays sound.", OPTIONS,
                   {words, words + count}, play);
}
