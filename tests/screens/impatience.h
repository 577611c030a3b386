#pragma once
// For the tests of all that pays or grants.
#include "players/game.h"

namespace Tavik {

// Taps twice in one frame, and once more in the next.
inline void tapImpatiently(Game& game, const char* panel, const std::string& path) {
    using runtime::PointerHandler;
    game.waitFor([&] { return game.canTap(panel, path); });
    Vec2 middle = game.rect(panel, path).center();
    auto button = controlFor(game.at(panel, path), PointerHandler::CLICK);
    for (int tap = 0; tap < 2; ++tap)
        PointerHandler::tellAll(button, [](PointerHandler& handler) { handler.onPointerClicked({}); });
    game.tapAt(middle);
}

}
