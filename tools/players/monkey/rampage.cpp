/*
 * Plays a seeded monkey over a chain of sittings, each a child process that shares only the folder
 * with the next. The save is filled first, then the events are dealt out to sittings, and within
 * these to stretches that end in soundness checks. What happens is written to a diary file, since
 * the memory of a child is gone when it ends; the parent reads it back for the counts and the
 * report. The first DriverError stops the chain and becomes the fault.
 */
#include "players/monkey/rampage.h"

#include <fstream>

#include "mainbase/account/playerprogressservice.h"
#include "players/monkey/monkey.h"
#include "players/monkey/soundness.h"
#include "players/riches.h"
#include "players/sitting.h"
#include "runtime/random.h"

namespace Tavik {

namespace {

constexpr auto DIARY = "diary.txt";
constexpr int SHORT_SITTING = 300, LONG_SITTING = 6000, LONGEST_STRETCH = 400;  // in events

constexpr struct Save {
    const char* name;
    void (*fill)();
} SAVES[] = {{"new", nullptr}, {"rich", Riches::everything}, {"veteran", Riches::ofAVeteran}};

// Seed 7 gives 7 % 3 = 1, the rich save; it is odd, so develop; and 7 % 5 = 2, so English.
const Save& saveOf(unsigned seed) { return SAVES[seed % std::size(SAVES)]; }
bool isDevelop(unsigned seed) { return seed % 2 == 1; }
const char* languageOf(unsigned seed) { return seed % 5 == 4 ? "German" : "English"; }

void prepare(const Save& save, unsigned seed, const std::filesystem::path& folder) {
    // The new save has nothing to fill, so the first sitting finds the folder as it was.
    if (!save.fill) return;
    playSitting(folder, [&](Game& game) {
        runtime::Random::seed(seed);
        game.start();
        save.fill();
        MainBaseServices::playerProgress().setTutorialStep(TutorialStep::T9999_End, /*force=*/true,
                                                           /*sendAnalytics=*/false);
        savePlayerData();
        return "";
    });
}

void playStretches(Game& game, Dice& dice, int events, std::ofstream& diary) {
    // std::endl flushes each line, so the diary still holds the last event when the process
    // crashes.
    Monkey monkey(game, dice.bits(), [&](const std::string& event) { diary << event << std::endl; });
    for (int stretch = 1 + dice.below(LONGEST_STRETCH); events > 0; --events) {
        monkey.act();
        Soundness::checkAmounts();
        // With 3 left in a stretch, two events go on from here and the third leads home.
        if (--stretch > 0) continue;

        diary << "-- he goes home" << std::endl;
        monkey.letGo();
        Soundness::checkStoredSave();
        Soundness::checkWayHome(game);
        stretch = 1 + dice.below(LONGEST_STRETCH);
    }
    Soundness::checkStoredSave();
}

void playSittings(unsigned seed, int events, const std::filesystem::path& folder) {
    Dice plan(seed);
    while (events > 0) {
        int eventsNow = std::min(events, 1 + plan.below(plan.oneIn(3) ? SHORT_SITTING : LONG_SITTING));
        // Taken off before the fork, so the child of the last sitting sees 0 below and checks the
        // way home.
        events -= eventsNow;
        // The child draws from its own copy of these dice. The plan is drawn from in the parent
        // alone, so it does not depend on how a sitting went.
        Dice dice(plan.bits());
        playSitting(folder, [&](Game& game) {
            std::ofstream diary(folder / DIARY, std::ios::app);
            diary << "-- the game starts" << std::endl;
            game.settings.develop = isDevelop(seed);
            game.settings.language = languageOf(seed);
            runtime::Random::seed(dice.bits());
            game.launch();
            playStretches(game, dice, eventsNow, diary);

            if (events == 0) Soundness::checkWayHome(game);
            if (dice.oneIn(2)) {
                diary << "-- the window is closed" << std::endl;
                quitGame(game);
            }
            return "";
        });
    }
}

}

Rampage Rampage::play(unsigned seed, int events, const std::filesystem::path& folder) {
    Rampage rampage;
    rampage.seed = seed;
    try {
        prepare(saveOf(seed), seed, folder);
        playSittings(seed, events, folder);
    } catch (const DriverError& error) {
        rampage.fault = error.what();
    }
    std::ifstream diary(folder / DIARY);
    for (std::string line; std::getline(diary, line);) rampage.diary.push_back(line);
    return rampage;
}

int Rampage::count(std::string_view beginning) const {
    return int(std::ranges::count_if(diary, [&](auto& line) { return line.starts_with(beginning); }));
}

std::string Rampage::report() const {
    constexpr std::size_t LAST_EVENTS = 20;
    std::string text =
        formatText("Seed {0} ({1} save, {2}): {3} events, {4} in runs, {5} restarts", seed, saveOf(seed).name,
                   isDevelop(seed) ? "develop" : "release", events(), eventsInRuns(), restarts());
    if (fault.empty()) return text;
    text += ". The last ones:\n";
    // The smaller of the two keeps a diary of fewer than 20 lines from starting before its
    // beginning.
    for (auto line = diary.end() - std::min(diary.size(), LAST_EVENTS); line != diary.end(); ++line)
        text += "    " + *line + "\n";
    return text + "FAULT: " + fault;
}

}
