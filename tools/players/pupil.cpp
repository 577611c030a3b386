/*
 * Leads a new player through the tutorial by its spotlight alone. After start() has brought him to
 * the tutorial's home page, waitForMark() and pressMark() take turns until he is sent into a
 * stage.
 */
#include "players/pupil.h"

#include "players/battle/runner.h"
#include "run/stage/stage.h"

namespace Tavik {

constexpr auto SPOTLIGHT = "InvertMaskPanel";

bool Pupil::start() {
    _game.settings.develop = false;
    _game.start();
    if (_game.isIn(GameStateID::UI_Main_Home)) return false;
    // A save that is already at the tutorial's home page has the first run behind it.
    if (!_game.isIn(GameStateID::UI_Main_Home_Tutorial)) winFirstRun();
    _game.waitForPage(GameStateID::UI_Main_Home_Tutorial);
    return true;
}

void Pupil::winFirstRun() {
    Runner run(_game);
    _game.waitFor([this] { return _game.isShown(Runner::HUD); }, 20, "the first run");
    _game.pass(1);
    run.stage().stageClear();
    _game.waitFor([this] { return _game.canTap(Runner::RESULT, "goHomeButton"); }, 20, "its result");
    _game.tap(Runner::RESULT, "goHomeButton");
}

bool Pupil::seesMark() const {
    return _game.isShown(SPOTLIGHT) && !_game.at(SPOTLIGHT, "lid").isActive() &&
           !_game.isShown("MiniLoadingUI");
}

Rect Pupil::mark() const { return _game.rect(SPOTLIGHT, "hole"); }

// Gives up after 60 passes of 0.6, which is 36 of game time. The stage is looked for before the
// mark, so a spotlight inside it is not taken for the next one.
bool Pupil::waitForMark() {
    for (int tries = 0; tries < 60; ++tries) {
        _game.pass(0.6, 1.0 / 20);
        if (_game.isIn(GameStateID::Dungeon_Preload) || _game.isIn(GameStateID::Dungeon_Combat)) return false;
        if (seesMark()) return true;
        _game.tapAt({360, 120});
    }
    throw DriverError("The tutorial marks nothing. Shown are: " + joinText(_game.shownPanels(), ", "));
}

void Pupil::pressMark() { _game.tapAt(mark().center()); }

}
