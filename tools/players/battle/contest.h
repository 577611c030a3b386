#pragma once
// Heroes and supplies beside each other, in whole runs: the same person plays the same stage with the same
// two helpers, all at equal attack, and only the leader changes, or what the team has from the start.
//
//   Contest({.stage = "stage_12", .attack = 160}).compareLeaders();
#include "players/autoplayer.h"

namespace Tavik {

class Contest {
public:
    struct Plan {
        std::string stage;
        float attack;  // about where every second run is won
        int runs = 20, processes = 3;
        unsigned seed = 1;
        AutoPlayer::Style style = AutoPlayer::Style::average;
    };
    explicit Contest(Plan plan) : _plan(std::move(plan)) {}

    // Both look for the attack with which the usual team wins half of its runs, and print how all others fare
    // there.
    void compareLeaders() const;
    void compareSupplies() const;

private:
    struct Entry {
        std::string lead, supply;
        float attack;
    };
    struct Outcome {
        float shareWon, bossSeconds;
    };
    std::vector<Outcome> play(const std::vector<Entry>& entries) const;
    float fairAttack() const;
    void compare(std::vector<Entry> entries) const;

    Plan _plan;
};

}
