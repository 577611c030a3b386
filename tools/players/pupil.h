#pragma once
// A new player under the release setting, who knows nothing but the spotlight.
#include "players/game.h"

namespace Tavik {

class Pupil {
public:
    explicit Pupil(Game& game) : _game(game) {}

    // Wins the first run, where that is still to come; the home page follows. False when the save has no
    // tutorial left.
    bool start();
    // Waits for the next mark; where there is none he taps on, as through a chest's opening. False when the
    // tutorial has sent him into the first stage.
    bool waitForMark();
    Rect mark() const;
    void pressMark();

private:
    void winFirstRun();
    bool seesMark() const;
    Game& _game;
};

}
