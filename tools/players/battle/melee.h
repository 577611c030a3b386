#pragma once
// The battle at its thickest, for benchmarks and tests: 13 heroes with their weapons in the final form walk
// in a circle, and monsters of all kinds press in on them. Who dies is replaced from out of view.
//
//   Melee melee({.monsters = 1000});
//   for (int i = 0; i < 600; ++i) melee.frame(1.0 / 120);
#include "players/battle/horde.h"

namespace Tavik {

class Melee {
public:
    struct Setup {
        int monsters = 1000, health = 3000;
        std::uint64_t seed = 1;
    };
    explicit Melee(const Setup& setup);

    // Replaces the dead, heals and steers the lead, and runs one frame of the game.
    void frame(double seconds);
    // From now on the lead stands still, and no input comes.
    void halt();
    static int kills();

    Battlefield field;
    Horde horde{field};

private:
    void addMonster(float distance);

    List<Horde::Kind> _kinds;  // in turn
    int _added = 0, _replaced = 0;
    float _heading = 0;
    double _untilTurn = 0;
};

}
