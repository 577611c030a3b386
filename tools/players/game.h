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
    // Launches, and runs until the home page is there, or the run or tutorial that comes in its place.
    enum class LoginPopups { Close, Keep };
    void start(LoginPopups popups = LoginPopups::Close);
    void closePopups();  // all that are open, and those that wait behind them

    // Taps "Team", "Inventory", "Home", "Gacha" or "Shop" on the navigation bar, and waits for that page.
    void openPage(std::string_view name);
    void waitForPage(const GameStateID& page);  // and until nothing loads in front of it

    void waitForStore();  // it connects a moment after the start; until then nothing has a price in money
    void takeRewards();   // waits for the rewards popup, and taps it away

    bool isIn(const GameStateID& state) const;
    void waitForState(const GameStateID& state, double limit = 20);
    // The names of the states that were entered since the last call.
    std::vector<std::string> takeVisitedStates() { return std::exchange(_visited, {}); }

private:
    void noteChange(const GameStateID* from, const GameStateID* to);
    std::vector<std::string> _visited;
};

}
