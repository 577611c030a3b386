// The bars and the home page.
#include "mainbase/energy/energyservice.h"
#include "players/riches.h"
#include "screens/router/router.h"
#include "tour/stops.h"

namespace Tavik {

static void chapters(Tour& tour) {
    // Begins and ends on the home page, so that home can carry on there.
    constexpr auto PICKER = "ChapterSelectionFSPopUp";
    tour.tap("HomePage", "UIE_Button_Chapter");
    tour.look("chapters");
    tour.tap(PICKER, "UIE_Button_NextChapter");
    tour.tap(PICKER, "UIE_Button_DifficultySwitch");
    tour.look("lockedChapter");
    tour.tap(PICKER, "backButton");
}

static void refill(Tour& tour) {
    // Spends some stamina first, so that the popup is seen with an amount that is no longer what
    // the player had.
    MainBaseServices::energy().useEnergy(EnergyService::STAMINA, 7);
    tour.tap("TopBar", "energy");
    tour.look("refill");
    // Three refills bring the button to the state looked at next. They are paid in gems, so refill
    // has to come after Riches::everything.
    for (int i = 0; i < 3; ++i) tour.tap("RechargePopupUI", "gemRechargeButton");
    tour.look("refillUsedUp");
    tour.tap("RechargePopupUI", "closeButton");
}

static void home(Tour& tour) {
    tour.start();
    tour.look("new");
    chapters(tour);

    Riches::everything();
    MainBaseUIRouter::route(GameStateID::UI_Main_Debug);
    // Both excuses have to be known before the look at the page that shows these ids as captions.
    tour.excuse("/caption: \"character_22\"");  // who develops chooses by id
    tour.excuse("/caption: \"blueprint_chip\"");
    tour.look("debug");
    // The debug page took the place of the home page, whose buttons are needed again below.
    tour.openPage("Home");
    tour.look("rich");
    refill(tour);
    tour.tap("HomePage", "menuButton");
    tour.look("menu");
}

Stops homeStops() {
    return {
        {"home",
         home,
         {"HomePage", "TopBar", "NavigationBar", "ChapterSelectionFSPopUp", "RechargePopupUI", "DebugPage"}}};
}

}
