// Team, heroes and inventory.
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "players/riches.h"
#include "screens/inventory/inventorystate.h"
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

    // The page is left before the riches arrive and opened again after them, so that the next look
    // shows the new goods.
    tour.openPage("Home");
    Riches::everything();
    // These are positions in the list of all gear, so the riches must bring at least 22 pieces.
    for (int piece : {21, 13, 5})
        MainBaseServices::playerTeam().equipGear(MainBaseServices::armoury().getAllGears()[piece]);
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
    // The suffix keeps the pictures of the two passes apart: "New" gives heroesNew and gearNew,
    // "Rich" gives heroesRich and gearRich.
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

// Where the numbers are longest.
static void veteran(Tour& tour) {
    constexpr auto CARD = "CharacterCardInfoFSPopup", MERGE = "CharacterMergeFSPopup", GEAR = "GearInfoPopup";
    tour.start();
    Riches::ofAVeteran();
    tour.openPage("Team");
    tour.look("team");
    tour.tap(TEAM, "teamGears/Armor");
    tour.look("gear");
    tour.tap(GEAR, "recycleButton");
    tour.look("recycle");
    tour.closePopups();

    // Three kinds of card are added: one of level 99, one at the level cap of grade 61, and the
    // material for the merge at level 40. The cards are later found by level alone, so these
    // levels must differ.
    const int cap = CharacterCardUtil::getGradeLevelMaxCap(61);
    Cheats::addCharacters("character_9", 99, 70, 1);
    Cheats::addCharacters("character_9", cap, 61, 1);
    // The configuration tells which grade the merge consumes and how many cards of it, so exactly
    // that many are added.
    const auto step = CharacterGradeConfigInfo::getNextGradeConfig(61);
    Cheats::addCharacters("character_9", 40, step.costGrade, step.costCount);
    tour.openPage("Inventory");
    auto& cards = MainMenuDormmateUIState::instance().panel().characterList;
    // Looks for the first card of this level, since the place of a card in the list is not known
    // beforehand. A card of that level must be there.
    auto tapCardOfLevel = [&](int level) {
        int position = 0;
        while (cards[position]->characterDisplay.record().level != level) ++position;
        tour.tap(INVENTORY, "characterList/content/" + toText(position));
    };
    tapCardOfLevel(99);
    tour.look("hero");
    tour.tap(CARD, "backButton");
    tapCardOfLevel(cap);
    tour.tap(CARD, "limitBreakButton");
    // Takes the first entries of the merge list: with a cost of 2 it taps characterList/0 and
    // characterList/1.
    for (int material = 0; material < step.costCount; ++material)
        tour.tap(MERGE, "characterList/" + toText(material));
    tour.look("merge");
    tour.tap(MERGE, "mergeButton");
    tour.look("question");
    // The question stays unanswered and is closed together with the other popups.
    tour.closePopups();

    tour.openPage("Home");
    tour.look("home");
    tour.tap("HomePage", "UIE_Button_Chapter");
    tour.look("chapters");
}

Stops teamStops() {
    return {{"team", team, {TEAM, EDITOR}}, {"inventory", inventory, {INVENTORY}}, {"veteran", veteran, {}}};
}

}
