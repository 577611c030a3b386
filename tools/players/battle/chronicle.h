#pragma once
// How a run felt: how full the screen was, how long the bosses took, and how long there was nothing to
// choose.
//
//   chronicle.noteFrame(run, secondsOfThisFrame);  // in each frame of the fight
//   chronicle.noteChoice();                        // when cards, a chest or an anvil come up
#include <vector>

#include "players/battle/runner.h"

namespace Tavik {

class Chronicle {
public:
    static constexpr int FEW = 5;  // foes

    float seconds = 0;         // of fight, without the choices
    float bossSeconds = 0;     // in which the stage's clock waited for somebody's end
    float emptySeconds = 0;    // with few foes on the screen, and no boss
    float foesSeconds = 0;     // the sum of those on the screen, over all seconds
    float foesBeforeBoss = 0;  // on the screen, in the mean of the minute before the last boss
    float healthLost = 0;      // in full bars
    float longestWithoutChoice = 0;
    int choices = 0;
    int secondLives = 0;

    std::vector<int> foesEachSecond;  // of the stage's clock, which stands still while a boss is there

    float foes() const { return foesSeconds / std::max(seconds, 1.0f); }

    void noteFrame(Runner& run, float frame);
    void noteChoice();

private:
    void countFoes();

    float _sinceChoice = 0, _untilCount = 0, _health = 1;
    int _foes = 0;
};

}
