// Team, heroes and inventory.
#include "mainbase/roster/armouryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "players/riches.h"
#include "tour/stops.h"

namespace Tavik {

constexpr auto TEAM = "UITeamPage", EDITOR = "TeamCharacterFsPopup", INVENTORY = "DormmatePage";

static void team(Tour& tour) {
    tour.start();
    tour.openPage("Team");
    tour.look("new");
    tour.tap(TEAM, "editTeamMemberButton");
    tour.look("editNew");
    tour.tap(EDITOR, "backButton");

    tour.openPage("Home");
    Riches::everything();
    for (int piece : {21, 13, 5})
        MainBaseServices::getService<PlayerTeamService>().equipGear(
            MainBaseServices::armoury().getAllGears()[piece]);
    tour.openPage("Team");
    tour.tap(TEAM, "editTeamMemberButton");
    tour.tap(EDITOR, "third");
    tour.tap(EDITOR, "characterList/content/6");
    tour.tap(EDITOR, "first");
    tour.look("editRich");
    tour.tap(EDITOR, "backButton");
    tour.look("rich");
    tour.tap(TEAM, "nextTeamPageButton");
    tour.tap(TEAM, "teamGearFilterButtons/Shoes");
    tour.look("filter");
}

static void inventory(Tour& tour) {
    auto lookAtBothTabs = [&](const std::string& player) {
        tour.openPage("Inventory");
        tour.look("heroes" + player);
        tour.tap(INVENTORY, "CommonUITabBar/gear");
        tour.look("gear" + player);
    };
    tour.start();
    lookAtBothTabs("New");
    tour.openPage("Home");
    Riches::everything();
    lookAtBothTabs("Rich");
}

Stops teamStops() { return {{"team", team, {TEAM, EDITOR}}, {"inventory", inventory, {INVENTORY}}}; }

}
