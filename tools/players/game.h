#pragma once
// The real game under the driver's hands, for tests and tools. One a process: what the start sets up stays.
//
//   Game game;
//   game.settings.language = "German";
//   game.start();
//   game.tap("HomePage", "UIE_Button_Battle");
//
// The player's files are kept in memory, no server or world clock has an address, and the tutorials are off
// until `settings.develop` is set to false.
#include "driver/driver.h"
#include "flow/gamestateid.h"
#include "flow/settings.h"

namespace Tavik {

class Game : public Driver {
public:
    Game();
    ~Game();

    GameSettings& settings = GameSettings::current();
    std::vector<std::string> deviceRequests;  // "relaunch", "open https://...", in place of their doing

    void launch();  // makes the entry; the start then runs with the frames
    void start();   // launches, and runs until the start is through

    bool isIn(const GameStateID& state) const;
    void waitForState(const GameStateID& state, double limit = 20);
    // The names of the states that were entered since the last call.
    std::vector<std::string> takeVisitedStates() { return std::exchange(_visited, {}); }

private:
    void noteChange(const GameStateID* from, const GameStateID* to);
    std::vector<std::string> _visited;
};

}
