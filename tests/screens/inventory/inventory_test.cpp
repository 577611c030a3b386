/*
 * Plays the inventory page by taps, wheel and escape key, and compares what the page shows with
 * the records on its cards and in the save. The fixture builds on TeamPlayer, which supplies the
 * heroes, the gear and the count of writes. The tests follow the page through its tabs and orders,
 * its marks for new heroes and the popups that cover it and give it back. The last one drives two
 * list interactors by hand, to reset them while their work is still under way.
 */
#include "screens/inventory/inventorystate.h"
#include "screens/team/teamplayer.h"

namespace Tavik {

struct InventoryPage : TeamPlayer {
    MainBaseDormmatePageUI& page = MainMenuDormmateUIState::instance().panel();
    // Reads the record from the first card shown, not from the save, so it tells whether the list
    // was refreshed. It is a copy and stays valid when the cards are reordered, but the list
    // mustn't be empty.
    GearRecord firstGear() { return *gearRecordOf(*page.gearList[0]); }
};

TEST_F(InventoryPage, EachTabHasItsOwnOrderAndOnlyThatOfGearLasts) {
    auto fine = addHero(TOBIN, 30), plain = addHero(PIP, 10);
    auto best = addGear("Core1", 30);
    game.openPage("Inventory");
    EXPECT_TRUE(game.isShown(BAG, "characterList/content/0/=In team"));
    // The two new heroes stand behind the first three cards, so place 3 is the first at which the
    // chosen order shows.
    EXPECT_EQ(recordOn(*page.characterList[3]), fine);
    game.tap(BAG, "sortButton");
    EXPECT_EQ(recordOn(*page.characterList[3]), plain);
    game.tap(BAG, "sortButton");

    game.tap(BAG, "=Gear");
    EXPECT_EQ(firstGear(), best);
    game.tap(BAG, "=Best grade");
    EXPECT_NE(firstGear(), best);
    game.tap(BAG, "=Heroes");
    // The heroes' order began at best grade, and two taps moved it to highest level. What was
    // tapped on the gear tab in between must not have touched it.
    EXPECT_EQ(game.text(BAG, "sortButton"), "Highest level");

    game.tap(BAG, "=Gear");
    game.openPage("Home");
    game.openPage("Inventory");
    EXPECT_FALSE(game.isShown(BAG, "gearList"));
    // A new visit opens on the heroes again, with their order back at best grade. The gear tab
    // still has the lowest grade first, as it was left.
    EXPECT_EQ(game.text(BAG, "sortButton"), "Best grade");
    game.tap(BAG, "=Gear");
    EXPECT_EQ(game.text(BAG, "sortButton"), "Lowest grade");
}

TEST_F(InventoryPage, NewHeroesAreNewForOneVisitAndSavedOnceAtItsEnd) {
    auto tobin = addHero(TOBIN);
    addHero(PIP);
    // Counting starts here, so that only writes made by the visit itself are checked.
    writes = 0;
    game.openPage("Inventory");
    EXPECT_THAT(game.texts(BAG), testing::Contains("New").Times(2));
    // The record is marked as seen as soon as the page opens, while the cards keep their New label
    // until the visit is over. The write waits for the page to be left, so two new heroes cost one
    // write and not two.
    EXPECT_TRUE(MainBaseServices::dormitory().getDormmate(tobin.key).isSeen());
    EXPECT_EQ(writes, 0);
    game.openPage("Team");
    EXPECT_EQ(writes, 1);
    game.openPage("Inventory");
    EXPECT_THAT(game.texts(BAG), testing::Not(testing::Contains("New")));
}

TEST_F(InventoryPage, ItComesBackUpToDateFromAllItsPopups) {
    Cheats::addCharacters(TOBIN, 1, 10, 3);
    playerSave().dormitory.notifyChanged();
    game.openPage("Inventory");
    EXPECT_TRUE(game.isShown(BAG, "mergeButton/dotIconRed"));
    mergeAllFrom(BAG);
    // Three Tobins merge into one, who joins the three heroes of the start: 3 + 1 = 4 cards.
    EXPECT_EQ(page.characterList.Count(), 4);
    EXPECT_FALSE(game.isShown(BAG, "mergeButton/dotIconRed"));

    game.tap(BAG, "characterList/content/3");
    EXPECT_THAT(game.text(HERO_INFO), testing::HasSubstr("Tobin"));
    EXPECT_FALSE(game.isShown(BAG));
    game.tap(HERO_INFO, "backButton");

    game.tap(BAG, "=Gear");
    game.tap(BAG, "gearList/content/0");
    game.tap(GEAR_INFO, "lockButton");
    EXPECT_FALSE(game.isShown(GEAR_INFO, "confirmButton"));
    game.tap(GEAR_INFO, "closeButton");
    game.pass(0.5);
    // The lock was set in the popup, so finding it on the card proves that closing the popup
    // refreshed the list.
    EXPECT_TRUE(firstGear().isLocked());

    game.tap(BAG, "mergeButton");
    EXPECT_FALSE(game.isShown(BAG));
    // This piece arrives while the page is hidden behind the merge popup, so the page has to catch
    // up when it returns and show 2 pieces instead of 1.
    addGear("Core1", 30);
    game.tap("GearMergeFSPopup", "backButton");
    EXPECT_EQ(game.count(BAG, "gearList/content"), 2);
}

TEST_F(InventoryPage, WhoHasLookedAtAPieceOfGearFindsHisPlaceAgain) {
    // Enough pieces to make the list longer than its window, for otherwise the wheel would have
    // nothing to move.
    Riches::gear(60);
    auto lookAtOneFrom = [&](const char* page) {
        game.turnWheel(page, "gearList", -50);
        game.pass(1);
        // Read only after a second has passed, so that the list has come to rest. Closing the
        // popup must bring back exactly this position.
        auto place = game.rect(page, "gearList/content").y;
        // After scrolling, the first pieces are out of view, so the search goes up to the first
        // one that can be tapped.
        int piece = 0;
        while (!game.canTap(page, "gearList/content/" + toText(piece))) ++piece;
        game.tap(page, "gearList/content/" + toText(piece));
        game.tap(GEAR_INFO, "closeButton");
        game.pass(0.5);
        EXPECT_EQ(game.rect(page, "gearList/content").y, place) << page;
    };
    game.openPage("Team");
    lookAtOneFrom(PAGE);
    game.openPage("Inventory");
    game.tap(BAG, "=Gear");
    lookAtOneFrom(BAG);
}

TEST_F(InventoryPage, EscapeClosesOnePopupAtATime) {
    // Takes the popups from the topmost down. Each must lie on top of the stack when escape is
    // pressed and be gone before the next is looked at, and after the last the stack must be
    // empty.
    auto escapeFrom = [&](std::initializer_list<const char*> popups) {
        for (auto* popup : popups) {
            game.pass(0.4);
            EXPECT_EQ(PopupPanelElement::popupUIStack().back()->panelPath,
                      std::string("UI/MainBase/Popup/") + popup);
            game.pressKey("escape");
            game.waitUntilGone(popup);
        }
        EXPECT_THAT(PopupPanelElement::popupUIStack(), testing::IsEmpty());
    };
    Cheats::addCharacters(TOBIN, 1, 10, 3);
    for (int i = 0; i < 3; ++i) addGear("Core1", 20, 2);
    playerSave().dormitory.notifyChanged();
    game.openPage("Inventory");

    game.tap("TopBar", "energy");
    escapeFrom({"RechargePopupUI"});
    game.tap(BAG, "mergeButton");
    game.tap(MERGE, "quickMergeButton");
    escapeFrom({"CharacterQuickMergePopup", MERGE});
    game.tap(BAG, "mergeButton");
    for (auto* card : {"characterList/3", "characterList/0", "characterList/1", "mergeButton"})
        game.tap(MERGE, card);
    game.pass(0.4);
    // With a core chosen, the merge screen takes three escapes: the first closes the confirm
    // popup, the second drops the core, and the third, inside escapeFrom, closes the screen.
    game.pressKey("escape");
    EXPECT_FALSE(game.isShown("CharacterMergeConfirmPopup"));
    game.pressKey("escape");  // which drops the core
    escapeFrom({MERGE});

    game.tap(BAG, "=Gear");
    game.tap(BAG, "gearList/content/0");
    game.tap(GEAR_INFO, "recycleButton");
    escapeFrom({"GearRecyclePopup", GEAR_INFO});
    game.tap(BAG, "mergeButton");
    escapeFrom({"GearMergeFSPopup"});
    // The three heroes of the start and the three added are all still there, so no escape has
    // confirmed a merge.
    EXPECT_EQ(roster().size(), 6);
}

TEST_F(InventoryPage, WhatIsStillUnderWayDoesNothingOnceItsListIsLeft) {
    // More than the 500 cards that a list fills in one go, so part of the work is still waiting
    // when reset is called.
    Riches::heroes(510);
    CharacterListViewInteractor heroes;
    heroes.activate(page, false);
    heroes.reset();
    game.step(5);
    EXPECT_FALSE(page.characterList.enabled());
    EXPECT_FALSE(game.isShown("MiniLoadingUI"));

    GearListInteractor gear;
    gear.activate(page);
    // The popup is opened through the interactor, which is then reset. Closing the popup must no
    // longer refresh the list, so it still shows 1 piece although a second has been added.
    gear.showGearInfoPopup(gears()[0]);
    gear.reset();
    addGear("Core1", 30);
    game.tap(GEAR_INFO, "closeButton");
    game.pass(0.5);
    EXPECT_EQ(page.gearList.Count(), 1);
}

}
