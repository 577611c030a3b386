#pragma once
// One sitting of a player: the game from its start to its end, in a process of its own, on the files in a
// folder. The next sitting knows nothing but these files, and its clock goes on where this one has ended.
//
//   playSitting(folder, [](Game& game) { game.start(); Riches::gold(5); quitGame(game); return ""; });
//   auto gold = playSitting(folder, [](Game& game) { game.start(); return game.text("TopBar", "coin"); });
//
// The process that asks must not have a Game itself.
#include <filesystem>

#include "players/game.h"

namespace Tavik {

// Gives what `play` returns. Throws a DriverError with what it has thrown, and leaves a picture of that
// moment in the folder; also for a crash, and for a frame that never ends.
std::string playSitting(const std::filesystem::path& folder, const std::function<std::string(Game&)>& play);
constexpr auto PICTURE_OF_A_FAILURE = "stuck.png";

// As when the window is closed. A sitting that ends without it is killed.
void quitGame(Game& game);

// A new, empty folder among the temporary files. Who asks for it removes it.
std::filesystem::path makeSittingFolder();

}
