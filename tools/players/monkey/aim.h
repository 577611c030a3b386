#pragma once
// Finds things to press, with a taste for those that it has seldom pressed. So the monkey gets deep into the
// popups, where blind taps would close each one at once.
#include <map>

#include "driver/finder.h"
#include "players/monkey/dice.h"

namespace Tavik {

class Aim {
public:
    struct Target {
        Vec2 at;
        std::string name;
    };

    explicit Aim(Dice& dice) : _dice(dice) {}

    // Something within reach that hears one of these gestures; where there is nothing, any point.
    Target atSomething(int gestures);
    Target atAnyPoint();

private:
    Dice& _dice;
    std::map<std::string, int> _uses;  // by path
};

}
