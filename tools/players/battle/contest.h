#pragma once
// Heroes, supplies and ways to choose beside each other, in whole runs: the same person plays the same stage
// with the same two helpers, all at equal attack, and only one thing changes.
//
//   Contest contest({.stage = "stage_12", .attack = 300});
//   contest.compareLeaders();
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
    // Looks for the attack with which the usual team wins half of its runs. All meet there, but for supplies:
    // theirs is a little lower, as each should be a help.
    explicit Contest(Plan plan);

    void compareLeaders() const;
    void compareSupplies() const;  // at its last level from the start, beside a team without one
    void compareTastes() const;    // which kind of card he takes first

private:
    struct Entry {
        std::string name = {}, lead = FIRST_LEADER, supply = {};
        Person::Taste taste = {};
        float attack = 0;
    };
    struct Outcome {
        float shareWon, bossSeconds;
    };
    static constexpr auto FIRST_LEADER = "character_22";

    std::vector<Outcome> play(const std::vector<Entry>& entries) const;
    float fairAttack() const;
    void compare(const char* what, float attack, std::vector<Entry> entries) const;

    Plan _plan;
    float _fairAttack;
};

}
