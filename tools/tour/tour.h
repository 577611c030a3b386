#pragma once
// The tour visits every panel of the real game. A stop brings it to some typical states, and looks at each:
//
//   static void settings(Tour& tour) {
//       tour.start();
//       tour.tap("TopBar", "settings");
//       tour.look("open");
//   }
//   Stops sharedStops() { return {{"settings", settings, {"SettingPopupUI"}}}; }
//
// Each stop is made once in every language, in a process of its own. tools/tour.cpp keeps a picture of each
// look; the tests only mind what the looks find (bothsides.h, appearance.h).
#include <filesystem>
#include <set>

#include "players/game.h"
#include "tour/bothsides.h"

namespace Tavik {

class Tour;

struct Stop {
    std::string name;  // letters and digits
    std::function<void(Tour&)> visit;
    // Those that it answers for, as the driver names them. It must show them, in states enough for all that
    // their logic sets to be seen.
    std::vector<std::string> panels;
};
using Stops = std::vector<Stop>;

class Tour : public Game {
public:
    // The keys of all that the game offers.
    static std::vector<std::string> languages();

    // Makes a stop and tells what is wrong there, a line for each flaw. Without a folder it saves no
    // pictures.
    static std::vector<std::string> visit(const Stop& stop, const std::string& language,
                                          const std::filesystem::path& folder = {});

    // Lets what moves come to rest, then checks all that is shown. The picture is "STOP-NAME.LANGUAGE.png",
    // and that of a wide window "STOP-NAME.LANGUAGE.wide.png".
    void look(const std::string& name, double secondsToRest = 0.6);

    // Starts the game as far as its tables, fonts and built-in panels, and leaves the screen empty.
    void startBare();
    // Passes over the flaws that have this text in them: for those that the stop itself brings in, such as a
    // made-up message. What a panel does on purpose belongs into its file, see ui/view/onpurpose.h.
    void excuse(std::string part) { _excused.push_back(std::move(part)); }

private:
    Tour(const Stop& stop, const std::string& language, std::filesystem::path folder);
    void lookAtWideWindow(const std::string& picture);
    std::vector<std::string> flaws() const;

    const Stop& _stop;
    std::filesystem::path _folder;
    BothSides _bothSides;
    std::set<std::string> _flaws, _seenPanels;
    std::vector<std::string> _excused;
};

}
