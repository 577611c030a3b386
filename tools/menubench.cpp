// What the lists of the main menu cost for a collector, with 600 heroes and 2,000 pieces of gear, beside a
// player with a quarter of that. For each tap it tells the longest frame that follows, which is what the
// player waits for, and all the work that these frames do beyond resting ones. Run it in the optimised build:
// it fails where a frame takes a tenth of a second, from which on a tap feels late. The worst takes 20 ms, or
// 45 on a busy machine. How far frames grow is no measure: most take a millisecond.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <numeric>

#include "mainbase/services/mainbaseservices.h"
#include "players/game.h"
#include "players/riches.h"

using namespace Tavik;

namespace {

constexpr auto BAR = "NavigationBar", TEAM = "UITeamPage", EDITOR = "TeamCharacterFsPopup",
               INVENTORY = "DormmatePage";
constexpr int ROUNDS = 3;
constexpr int FRAMES = 100;  // a page has come by then, and the last icon
constexpr double MOST_MILLISECONDS = 100;

struct Tap {
    const char* name;  // none: it only leads on
    const char *panel, *path;
};
constexpr Tap ROUND[] = {
    {"open the team page", BAR, "UIE_Button_ToTeam"},
    {"sort its gear", TEAM, "gearSortingButton"},
    {"tap a piece of gear", TEAM, "gearList/content/2"},
    {nullptr, "GearInfoPopup", "closeButton"},
    {"open the team editor", TEAM, "editTeamMemberButton"},
    {"sort its heroes", EDITOR, "sortButton"},
    {"tap a place", EDITOR, "third"},
    {"tap a hero for it", EDITOR, "characterList/content/7"},
    {nullptr, EDITOR, "backButton"},
    {"open the inventory", BAR, "UIE_Button_ToInventory"},
    {"sort its heroes", INVENTORY, "sortButton"},
    {"tap a hero", INVENTORY, "characterList/content/7"},
    {nullptr, "CharacterCardInfoFSPopup", "backButton"},
    {nullptr, INVENTORY, "CommonUITabBar/gear"},
    {"sort its gear", INVENTORY, "sortButton"},
    {nullptr, BAR, "UIE_Button_ToSpaceShip"},
};

struct Cost {
    double longestFrame = 0, work = INFINITY;
};

// Of the processor, so that a busy machine does not count.
double millisecondsOf(const auto& action) {
    auto start = std::clock();
    action();
    return 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC;
}

Cost costOf(Game& game, const Tap& tap) {
    game.waitFor([&] { return game.canTap(tap.panel, tap.path); }, Game::PATIENCE, tap.path);
    Vec2 place = game.rect(tap.panel, tap.path).center();
    game.press(place);
    std::vector<double> frames{millisecondsOf([&] { game.release(place); })};
    while (frames.size() < FRAMES) frames.push_back(millisecondsOf([&] { game.step(); }));
    double resting = *std::min_element(frames.end() - 10, frames.end());
    double work = std::accumulate(frames.begin(), frames.end(), 0.0, [&](double sum, double frame) {
        return sum + std::max(frame - resting, 0.0);
    });
    return {std::ranges::max(frames), work};
}

// The worst round counts for the frame, since the first makes all the cards; the best for the work.
std::vector<Cost> costsWith(Game& game, int heroes, int gear) {
    Riches::heroes(heroes - playerSave().dormitory->characters().size());
    Riches::gear(gear - playerSave().armoury->gears.size());
    std::vector<Cost> costs(std::size(ROUND));
    for (int round = 0; round < ROUNDS; ++round)
        for (std::size_t i = 0; i < costs.size(); ++i) {
            Cost cost = costOf(game, ROUND[i]);
            costs[i] = {std::max(costs[i].longestFrame, cost.longestFrame),
                        std::min(costs[i].work, cost.work)};
        }
    return costs;
}

}

int main() {
    Game game;
    game.start();
    auto few = costsWith(game, 150, 500), many = costsWith(game, 600, 2000);

    bool isFine = true;
    std::printf("%-24s %26s %26s\n", "ms, with 150 and 600", "longest frame", "all its work");
    for (std::size_t i = 0; i < few.size(); ++i) {
        if (!ROUND[i].name) continue;
        bool isQuick = many[i].longestFrame < MOST_MILLISECONDS;
        std::printf("%-24s %9.1f %9.1f %5.1fx %9.1f %9.1f %5.1fx%s\n", ROUND[i].name, few[i].longestFrame,
                    many[i].longestFrame, many[i].longestFrame / few[i].longestFrame, few[i].work,
                    many[i].work, many[i].work / few[i].work, isQuick ? "" : "  TOO SLOW");
        isFine &= isQuick;
    }
    return isFine ? 0 : 1;
}
