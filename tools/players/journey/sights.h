#pragma once
// Notes which panels come onto the screen, so that a new one cannot be left out of the journey unnoticed.
#include <set>

#include "players/game.h"

namespace Tavik {

class Sights : public SceneComponent {
public:
    static Sights& collect(const Game& game);  // from now on

    // Throws for each panel of the game that was not shown and has no excuse, and for an excuse that is
    // stale.
    void checkAgainstCatalogue() const;

    void onFrame() override;

private:
    const Game* _game = nullptr;
    std::set<std::string> _seen;
};

}
