// Raising heroes and gear.
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "players/riches.h"
#include "screens/gear/gearinfopopup.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/gear/gearmergepopup.h"
#include "screens/heroes/cardinfointeractor.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/router/popups.h"
#include "tour/stops.h"

namespace Tavik {

namespace {

constexpr auto CARD = "CharacterCardInfoFSPopup", HERO_PREVIEW = "CharacterInfoPopup";
constexpr auto HERO_MERGE = "CharacterMergeFSPopup", HERO_QUESTION = "CharacterMergeConfirmPopup";
constexpr auto QUICK_MERGE = "CharacterQuickMergePopup";
constexpr auto GEAR = "GearInfoPopup", GEAR_PREVIEW = "GearInfoPreviewPopup", RECYCLE = "GearRecyclePopup";
constexpr auto GEAR_MERGE = "GearMergeFSPopup", GEAR_QUESTION = "GearMergeConfirmPopup";

void openCard(int place) {
    // The place counts from 0 in the dormitory, so openCard(0) on a fresh start needs a hero that
    // the player has from the beginning.
    MainBaseUIRouter::characterCardInfo().openPanel(MainBaseServices::dormitory().getDormmate(place),
                                                    GameStateID::UI_Main_Home);
}

void openCardOfNew(const std::string& cardId, int level, int grade) {
    Cheats::addCharacters(cardId, level, grade, 1);
    // Takes the last of all heroes for the new one: if there was one before, the size is now 2 and
    // the place 1. This holds only while new heroes are put at the end.
    openCard(MainBaseServices::dormitory().getAllDormmates().size() - 1);
}

void closeResult(Tour& tour) {
    // The popup with the result gets time to appear before its button is tapped. Callers come here
    // right after a merge or a level reset.
    tour.pass(1);
    tour.tap("RewardsConfirmPopup", "btnConfirm");
}

void heroCards(Tour& tour) {
    tour.start();
    openCard(0);
    tour.look("new");
    // Only now, so that "new" shows the card of a player without riches, while the level-up below
    // can be paid.
    Riches::everything();
    openCardOfNew("character_13", 23, 41);
    tour.tap(CARD, "levelUpButton");
    tour.look("levelUp", 0.2);
    openCardOfNew("character_24", 100, 70);
    tour.tap(CARD, "skillTypeSegment/ultimate");
    tour.look("peak");
    tour.tap(CARD, "backButton");

    // The preview takes ids instead of heroes from the dormitory, so none of the three has to be
    // owned.
    showMenuPopup<CharacterInfoPopup>().show(List<std::string>{"character_9", "character_13", "character_5"});
    tour.look("preview");
    tour.tap(HERO_PREVIEW, "skillTypeSegment/ultimate");
    // Places count from 0, so this is the second of the ids given above, character_13.
    tour.tap(HERO_PREVIEW, "characterSelectionList/1");
    tour.look("previewUltimate");
}

void heroMerges(Tour& tour) {
    tour.start();
    // Added before character_9, because openCardOfNew opens whichever hero came last. The other
    // way round, the card would be that of character_5.
    Cheats::addCharacters("character_5", 12, 30, 1);
    openCardOfNew("character_9", 40, 40);
    tour.look("capped");
    // Leads from the card into HERO_MERGE, where all further taps but the one on the question and
    // those on results take place.
    tour.tap(CARD, "limitBreakButton");
    tour.look("core");
    tour.tap(HERO_MERGE, "characterList/0");
    tour.tap(HERO_MERGE, "mergeButton");
    tour.look("question");
    tour.tap(HERO_QUESTION, "confirmButton");
    tour.look("merged", 0.3);
    closeResult(tour);

    // These heroes come only after the first merge, so "core" is seen with the few from above and
    // "rich" with many.
    Riches::heroes(72);
    // The same place is tapped twice here. Coming from the card, where the hero was already given,
    // a single tap was enough before mergeButton.
    tour.tap(HERO_MERGE, "characterList/0");
    tour.tap(HERO_MERGE, "characterList/0");
    tour.look("material");
    tour.tap(HERO_MERGE, "selectedCharacterCard");
    tour.look("rich");
    tour.tap(HERO_MERGE, "quickMergeButton");
    tour.look("quick");
}

void showGear(int place) {
    // The place counts from 0 in the armoury's list and must exist; it isn't checked.
    showMenuPopup<GearInfoPopup>().showInfo(MainBaseServices::armoury().getAllGears()[place]);
}

void gearCards(Tour& tour) {
    tour.start();
    // Nothing has been added yet, so this is a piece that the player owns from the start.
    showGear(0);
    tour.look("new");
    tour.tap(GEAR, "closeButton");
    // The same popup is shown again below with another piece, so it has to have left completely
    // before that.
    tour.waitUntilGone(GEAR);

    MainBaseServices::armoury().addGear("Chip2", 14, 30, true, false);
    Riches::everything();
    // Place 1 is the Chip2 just added only as long as the player starts with a single piece and
    // new ones go to the end of the list. Another starting piece would shift it.
    showGear(1);
    tour.tap(GEAR, "lockButton");
    tour.tap(GEAR, "levelUpButton");
    tour.look("levelUp", 0.2);
    tour.tap(GEAR, "recycleButton");
    tour.look("levels");
    // The grade tab is only looked at. The way back to tab 0 is needed because gearLevelDownButton
    // is tapped there, to undo the level gained above.
    tour.tap(RECYCLE, "tabs/1");
    tour.look("grade");
    tour.tap(RECYCLE, "tabs/0");
    tour.tap(RECYCLE, "gearLevelDownButton");
    closeResult(tour);
    tour.look("undone");
    // The popup of the gear is still open below the result that was closed, and would otherwise
    // remain under the preview.
    tour.closePopups();

    showMenuPopup<GearInfoPreviewPopup>().show(List<std::string>{"Armor2", "Core2", "Shoes2"});
    tour.look("preview");
}

void gearMerges(Tour& tour) {
    tour.start();
    // With the piece after the loop this makes two Core2 and two Core1, all but the last with the
    // same numbers, so there is material of the same kind for a merge.
    for (auto* gearId : {"Core2", "Core1", "Core1"})
        MainBaseServices::armoury().addGear(gearId, 6, 40, true, false);
    MainBaseServices::armoury().addGear("Core2", 9, 41, true, false);
    Riches::items(3);
    Riches::gear(60);
    showMenuPopup<GearMergeFSPopup>();
    tour.look("rich");
    // Three taps lead to the merge: place 0, place 1, and place 0 again after the look at the
    // material. They depend on the order of the list, which follows from the gear added above.
    tour.tap(GEAR_MERGE, "gearList/0");
    tour.tap(GEAR_MERGE, "gearList/1");
    tour.look("material");
    tour.tap(GEAR_MERGE, "gearList/0");
    tour.tap(GEAR_MERGE, "mergeButton");
    tour.look("question");
    tour.tap(GEAR_QUESTION, "confirmButton");
    tour.look("merged", 0.3);
    // The result has to go before the merge popup is used again for sorting and a new choice.
    closeResult(tour);

    tour.tap(GEAR_MERGE, "sortButton");
    tour.tap(GEAR_MERGE, "gearList/0");
    tour.look("sameGear");
}

}

Stops gearStops() {
    return {{"heroCards", heroCards, {CARD, HERO_PREVIEW}},
            {"heroMerges", heroMerges, {HERO_MERGE, HERO_QUESTION, QUICK_MERGE}},
            {"gearCards", gearCards, {GEAR, GEAR_PREVIEW, RECYCLE}},
            {"gearMerges", gearMerges, {GEAR_MERGE, GEAR_QUESTION}}};
}

}
