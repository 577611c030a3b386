#pragma once
// Every button of the shops, the gacha and the home page's popups that pays or grants something.
#include "players/game.h"

namespace Tavik {

// A button within reach, and a number that one press of it changes by `once`.
struct PayingButton {
    std::string panel, path;
    std::function<std::int64_t()> tally;
    std::int64_t once = 1;
};

struct WayToButton {
    const char* name;
    std::function<PayingButton(Game&)> walk;  // from any page without a popup
    bool runsOut = false;                     // within two months
};

// For a rich player on his first day, in this order: some build on the one before.
List<WayToButton> waysToPayingButtons();

}
