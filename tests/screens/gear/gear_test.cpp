/*
 * Plays through the gear screens by tapping named buttons, then checks the texts on screen against
 * the records in the services. The fixture starts a game, empties the armoury and pins three merge
 * steps, so a test decides which pieces exist and what a merge costs. Pieces, gold and items are
 * put in through services and cheats, and the popups for info, recycling, merging and preview are
 * then driven by panel name. The helpers that merge or undo start from the open bag and come back
 * to it, which lets a test chain them.
 */
#include <gmock/gmock.h>

#include "core/text/numberextension.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/input/input.h"
#include "screens/gear/gearinfopopup.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/gear/gearmergepopup.h"
#include "screens/gear/gearrecyclepopup.h"
#include "screens/pinned.h"
#include "screens/router/popups.h"

namespace Tavik {

using testing::ElementsAre;

// The tests write out list positions and indices into all(), which hold because the armoury starts
// empty and pieces are added in a known order.
struct GearScreens : testing::Test {
    static constexpr auto INFO = "GearInfoPopup", RECYCLE = "GearRecyclePopup", MERGE = "GearMergeFSPopup",
                          QUESTION = "GearMergeConfirmPopup", RESULT = "RewardsConfirmPopup",
                          BAG = "DormmatePage";
    Game game;
    GearScreens() {
        // The game must be running before its services are used. The loop takes away the first
        // piece until none is left, and it hands over a copy because all()[0] belongs to the
        // collection being changed.
        game.start();
        while (all().size() > 0) MainBaseServices::armoury().removeGear(GearRecord(all()[0]), true);
        // With these steps a merge takes two materials besides the base: three Chip1 of grade 10
        // become one of grade 20. Step 40 also accepts pieces with another id, as when Core1 goes
        // into Core2.
        pinStep(20, /*costTier=*/10, /*needSameKey=*/true);
        pinStep(30, /*costTier=*/20, /*needSameKey=*/true);
        pinStep(40, /*costTier=*/30, /*needSameKey=*/false);
    }
    // Writes through the reference that pinned returns; without the & a copy would change and the
    // merge would keep the old numbers. Fields not set here stay as they were.
    static void pinStep(int grade, int costTier, bool needSameKey) {
        auto& step = pinned(GearGradeInfo::manager().get(grade));
        step.costTier = costTier;
        step.costCount = 2;
        step.needSameKey = needSameKey;
    }

    struct Cost {
        int gold = 0, blueprints = 0;
    };
    // Both ends are included. The row of a level holds the price of reaching it, so going from 1
    // to 4 costs rows 2, 3 and 4. If first is above last, the cost is zero.
    static Cost costOfLevels(int first, int last) {
        Cost cost;
        for (int level = first; level <= last; ++level) {
            cost.gold += GearLevelInfo::manager().get(level)->costGold;
            cost.blueprints += GearLevelInfo::manager().get(level)->costBlueprints;
        }
        return cost;
    }

    // This is a reference and not a snapshot: after a merge the same index may mean another piece,
    // so a test that needs a record later copies it.
    static IReadOnlyReactiveCollection<GearRecord>& all() {
        return MainBaseServices::armoury().getAllGears();
    }
    static auto gold() { return MainBaseServices::wallet().getTotalGoldCurrency(); }
    static int owned(const char* itemId) { return MainBaseServices::inventory().getItemRecord(itemId).count; }
    static void add(const char* gearId, int level, int grade, int amount = 1) {
        for (int i = 0; i < amount; ++i)
            MainBaseServices::armoury().addGear(gearId, level, grade, true, false);
    }
    // Writes a piece as "Chip1 G20 L1", in the order of the collection and not of the screen.
    // Locks do not appear, so they need a check of their own.
    static List<std::string> armoury() {
        List<std::string> pieces;
        for (auto& gear : all())
            pieces.push_back(formatText("{0} G{1} L{2}", gear.gearId, gear.grade, gear.level));
        return pieces;
    }

    void openBag() {
        game.openPage("Inventory");
        game.tap(BAG, "CommonUITabBar/gear");
    }
    // Merging, undoing and levelling down end in this popup. Time passes first so that it can
    // open, and the wait keeps the next tap from coming while it is still there.
    void closeResult() {
        game.pass(1);
        game.tap(RESULT, "btnConfirm");
        game.waitUntilGone(RESULT);
    }
    // A position is looked up when its tap comes. Choosing the base takes it out of the list, so
    // in {0, 0, 1} the second 0 is a different icon from the first.
    void tapInList(std::initializer_list<int> positions) {
        for (int position : positions) game.tap(MERGE, "gearList/" + toText(position));
    }
    // From the bag: taps these icons of the list, confirms, and leaves the screen.
    void merge(std::initializer_list<int> positions) {
        game.tap(BAG, "mergeButton");
        tapInList(positions);
        game.tap(MERGE, "mergeButton");
        game.tap(QUESTION, "confirmButton");
        closeResult();
        game.tap(MERGE, "backButton");
    }
    // Of the first piece in the bag. Tells the pictures and texts of what was promised.
    List<std::string> undoMerge() {
        // Goes through the info of the piece to the recycle popup, whose tab 1 undoes merges. The
        // final wait for INFO matters because callers go on tapping in the bag.
        game.tap(BAG, "gearList/content/0");
        game.tap(INFO, "recycleButton");
        game.tap(RECYCLE, "tabs/1");
        // Read before the button is tapped, while the list still describes this undo. An entry
        // joins picture and text, such as an icon path followed by " x2".
        List<std::string> promised;
        for (int i = 0; i < game.count(RECYCLE, "refundItemList"); ++i) {
            auto icon = "refundItemList/" + toText(i);
            promised.push_back(game.sprite(RECYCLE, icon + "/itemIcon") + " " + game.text(RECYCLE, icon));
        }
        game.tap(RECYCLE, "gearGradeDownButton");
        closeResult();
        game.tap(RECYCLE, "backButton");
        game.tap(INFO, "closeButton");
        game.waitUntilGone(INFO);
        return promised;
    }
};

TEST_F(GearScreens, LevelsCostWhatIsShownAndAllOfItComesBack) {
    add("Chip1", 1, 10);
    const Cost first = costOfLevels(2, 2), three = costOfLevels(2, 4), fourth = costOfLevels(5, 5);
    // Adds just the difference, so the wallet holds exactly the price of levels 2 to 4. The
    // blueprints also cover level 5, which leaves gold as the one thing that runs out.
    Riches::gold(three.gold - int(gold()));
    MainBaseServices::inventory().addItem("blueprint_chip", three.blueprints + fourth.blueprints);
    const int blueprints = owned("blueprint_chip");
    const auto goldAtFirst = formatText("{0}/{1}", NumberExtension::toDisplayString(three.gold), first.gold);
    openBag();
    game.tap(BAG, "gearList/content/0");
    game.pass(0.3);
    EXPECT_EQ(game.text(INFO, "costs/gold"), goldAtFirst);
    // A piece of level 1 and grade 10 has neither levels nor merges to take back.
    EXPECT_FALSE(game.canTap(INFO, "recycleButton"));

    // The single tap buys level 2 and the quick one levels 3 and 4, where the gold ends. The lock
    // set in between hinders neither levelling up nor the undoing below.
    game.tap(INFO, "levelUpButton");
    game.tap(INFO, "lockButton");
    game.tap(INFO, "quickLevelUpButton");
    EXPECT_THAT(game.texts(INFO, "head/level"), testing::IsSupersetOf({"04", "05"}));
    EXPECT_EQ(game.text(INFO, "costs/blueprints"),
              formatText("{0}/{1}", blueprints - three.blueprints, fourth.blueprints));
    EXPECT_FALSE(game.canTap(INFO, "levelUpButton"));
    EXPECT_TRUE(all()[0].isLocked());

    game.tap(INFO, "recycleButton");
    game.pass(0.3);
    // The refund is the full price of levels 2 to 4, including the level that was bought by
    // itself.
    EXPECT_THAT(game.texts(RECYCLE, "refundItemList"),
                ElementsAre("x" + toText(three.gold), "x" + toText(three.blueprints)));
    game.tap(RECYCLE, "gearLevelDownButton");
    closeResult();
    EXPECT_TRUE(game.isShown(RECYCLE, "nothingToUndo"));
    EXPECT_FALSE(game.canTap(RECYCLE, "gearLevelDownButton"));
    // Closing the recycle popup uncovers the info again, which must now show the purse and prices
    // of level 1 as at the start.
    game.pressKey("escape");
    EXPECT_EQ(game.text(INFO, "costs/gold"), goldAtFirst);
    EXPECT_EQ(game.text(INFO, "costs/blueprints"), formatText("{0}/{1}", blueprints, first.blueprints));
    game.pressKey("escape");
    game.pass(0.5);

    // The level is taken from the last row of the table, so there is no next row to take a price
    // from and the texts fall back to dashes.
    add("Core1", GearLevelInfo::manager().values().back()->level, 70);
    showMenuPopup<GearInfoPopup>().showInfo(all()[1]);
    game.pass(0.3);
    EXPECT_THAT(game.texts(INFO), testing::IsSupersetOf({"MAX", "--", "-/-"}));
    EXPECT_TRUE(game.canTap(INFO, "confirmButton"));
}

TEST_F(GearScreens, MergingAndUndoingItMakesNothingOutOfNothing) {
    add("Chip1", 1, 10, 2);
    add("Chip1", 3, 10);
    const auto goldBefore = gold();
    const int blueprintsBefore = owned("blueprint_chip");
    // The piece of level 3 is used up as material, which pays back its levels 2 and 3. The undo
    // returns it at level 1, so the second round must add nothing to gold or blueprints.
    const Cost levels = costOfLevels(2, 3);  // of the material; they come back once
    openBag();
    for (int round = 0; round < 2; ++round) {
        merge({0, 0, 1});
        EXPECT_THAT(armoury(), ElementsAre("Chip1 G20 L1"));
        EXPECT_THAT(undoMerge(),
                    testing::AllOf(testing::SizeIs(3), testing::Each(testing::StartsWith("Chip1"))));
        EXPECT_THAT(armoury(), testing::AllOf(testing::SizeIs(3), testing::Each("Chip1 G10 L1")));
        EXPECT_EQ(gold(), goldBefore + levels.gold);
        EXPECT_EQ(owned("blueprint_chip"), blueprintsBefore + levels.blueprints);
    }
    // Whatever the helpers opened, they must have closed, or a popup would remain on the stack.
    EXPECT_THAT(PopupPanelElement::popupUIStack(), testing::IsEmpty());
}

TEST_F(GearScreens, StandInsComeBackAsPromisedAndFillSlotsAgain) {
    // The base is Core2 and the materials are Core1, which step 40 allows. Undoing such a merge
    // gives back the base as a piece but the two materials as items.
    add("Core2", 1, 31);
    add("Core1", 1, 30, 4);
    openBag();
    merge({0, 0, 1});
    std::string standIn = ItemInfo::manager().get("merge_gear_4_30")->iconPath;
    EXPECT_THAT(undoMerge(), ElementsAre(testing::StartsWith("Core2"), standIn + " x2"));
    EXPECT_EQ(owned("merge_gear_4_30"), 2);

    // The first tap takes Core2 as base and the next two use up both items. The two Core1 pieces
    // left from the first merge therefore stay untouched.
    merge({0, 0, 0, 0});  // the third tap on the item finds neither a slot nor an item
    EXPECT_THAT(armoury(), ElementsAre("Core2 G40 L1", "Core1 G30 L1", "Core1 G30 L1"));
    EXPECT_EQ(owned("merge_gear_4_30"), 0);
}

TEST_F(GearScreens, AMergeTakesAsManyDifferentMaterialsAsItsStepAsks) {
    add("Core2", 1, 31);
    add("Core1", 1, 30, 3);
    add("Shoes1", 1, 10);
    // Index 3 is the last of the three Core1, after Core2 at 0. The lock must keep it out of the
    // materials offered below.
    auto locked = all()[3];
    MainBaseServices::armoury().toggleGearLock(locked, true);
    MainBaseServices::inventory().addItem("merge_gear_4_30", 1);
    int timesLeft = 0;
    // timesLeft is declared before the registration that refers to it, so it outlives it.
    auto leaving = showMenuPopup<GearMergeFSPopup>().backButtonClickedEvent().register_([&] { ++timesLeft; });
    tapInList({4});
    EXPECT_FALSE(game.isShown(MERGE, "selectedGearIcon"));

    tapInList({0});
    game.step();
    EXPECT_EQ(game.count(MERGE, "gearList"), 3);  // the item, and the two that are not locked
    // Tapping the same piece twice fills one slot, not two, and sorting must not lose the tick.
    // One material is still missing.
    tapInList({1, 1});
    game.tap(MERGE, "sortButton");
    EXPECT_TRUE(game.isShown(MERGE, "gearList/1/tick"));
    EXPECT_FALSE(game.canTap(MERGE, "mergeButton"));
    // Tapping a filled slot gives the piece back, which also clears its tick in the list.
    game.tap(MERGE, "materialGearIcons/0/materialGearIcon");
    EXPECT_FALSE(game.isShown(MERGE, "gearList/1/tick"));
    // One item is owned, so the second tap on it adds nothing. The piece at position 2 then fills
    // the other slot.
    tapInList({0, 0});
    EXPECT_FALSE(game.canTap(MERGE, "mergeButton"));
    tapInList({2});

    game.tap(MERGE, "mergeButton");
    game.tap(QUESTION, "cancelButton");
    EXPECT_EQ(all().size(), 5);
    game.tap(MERGE, "mergeButton");
    game.tap(QUESTION, "confirmButton");
    closeResult();
    // Five pieces became four: one Core1 and the item were used, while the other Core1 and the
    // locked one remain.
    EXPECT_THAT(armoury(), ElementsAre("Core2 G40 L1", "Core1 G30 L1", "Core1 G30 L1", "Shoes1 G10 L1"));
    EXPECT_EQ(owned("merge_gear_4_30"), 0);

    game.tap(MERGE, "backButton");
    EXPECT_EQ(timesLeft, 1);
}

TEST_F(GearScreens, AQuickMergeTakesAllThatItCanOrSaysThatThereIsNothing) {
    showMenuPopup<GearMergeFSPopup>();
    game.tap(MERGE, "quickMergeButton");
    EXPECT_TRUE(game.isShown(MERGE, "emptyList"));
    EXPECT_EQ(game.text("CompactMessagePopup"), "Nothing to merge");

    // Two groups on different steps, 10 to 20 and 20 to 30, are merged by one tap. They are added
    // while the screen is already open.
    add("Chip1", 1, 10, 3);
    add("Armor1", 1, 20, 3);
    game.tap(MERGE, "quickMergeButton");
    closeResult();
    EXPECT_THAT(armoury(), ElementsAre("Chip1 G20 L1", "Armor1 G30 L1"));
    EXPECT_EQ(game.count(MERGE, "gearList"), 2);
}

TEST_F(GearScreens, APieceThatAMergeUsesUpIsShownNoMore) {
    add("Chip1", 1, 10, 3);
    // The info shows the last of three equal pieces, which the quick merge consumes while the
    // merge screen lies above it.
    showMenuPopup<GearInfoPopup>().showInfo(all()[2]);
    showMenuPopup<GearMergeFSPopup>();
    game.tap(MERGE, "quickMergeButton");
    closeResult();
    game.tap(MERGE, "backButton");
    game.pass(0.5);
    EXPECT_FALSE(game.isShown(INFO));
}

TEST_F(GearScreens, ASecondTapOfTheSameFrameUndoesAndMergesNothingMore) {
    auto tapTwiceAtOnce = [&](const char* panel, const char* button) {
        game.waitFor([&] { return game.canTap(panel, button); });
        Vec2 at = game.rect(panel, button).center();
        for (int i = 0; i < 2; ++i) runtime::Input::press(at), runtime::Input::release(at);
        game.step(3);
        closeResult();
    };
    add("Chip1", 1, 30);
    // Opens directly in the mode that undoes merges, so no tab has to be chosen. Grade 30 must
    // fall by one step to three pieces of grade 20 and no further.
    showMenuPopup<GearRecyclePopup>().show(all()[0], GearRecyclePopup::RecycleMode::gradeDown);
    tapTwiceAtOnce(RECYCLE, "gearGradeDownButton");
    EXPECT_THAT(armoury(), ElementsAre("Chip1 G20 L1", "Chip1 G20 L1", "Chip1 G20 L1"));
    game.tap(RECYCLE, "backButton");

    // With the three from before there are nine pieces of grade 20, and groups of three leave
    // three pieces.
    add("Chip1", 1, 20, 6);
    showMenuPopup<GearMergeFSPopup>();
    tapTwiceAtOnce(MERGE, "quickMergeButton");
    EXPECT_THAT(armoury(), testing::SizeIs(3));
}

TEST_F(GearScreens, ADotPromisesNoPieceThatIsLockedAndLeavesTheStepToBeRead) {
    // Two Core1 are exactly what step 40 takes, so the dot is due. Locking one of them leaves a
    // single material, and the dot must go.
    add("Core2", 1, 31);
    add("Core1", 1, 30, 2);
    showMenuPopup<GearMergeFSPopup>();
    const std::string icon = "gearList/0";
    game.waitUntilShown(MERGE, icon + "/attention");
    Rect dot = game.rect(MERGE, icon + "/attention"), step = game.rect(MERGE, icon + "/step");
    // Two rectangles are apart if one ends before the other begins, sideways or upwards. Touching
    // edges still count as apart.
    EXPECT_TRUE(dot.max().x <= step.x || dot.x >= step.max().x || dot.max().y <= step.y ||
                dot.y >= step.max().y);

    auto material = all()[1];
    MainBaseServices::armoury().toggleGearLock(material, true);
    game.tap(MERGE, "backButton");
    showMenuPopup<GearMergeFSPopup>();
    game.pass(0.3);
    EXPECT_FALSE(game.isShown(MERGE, icon + "/attention"));
}

TEST_F(GearScreens, ThePreviewGoesThroughSeveralPieces) {
    constexpr auto PREVIEW = "GearInfoPreviewPopup";
    auto& preview = showMenuPopup<GearInfoPreviewPopup>();
    // Showing an empty list first must not spoil the next call on the same popup.
    preview.show(List<std::string>{});
    preview.show(List<std::string>{"Chip2", "Shoes2"});
    game.tap(PREVIEW, "gearSelectionList/1");
    EXPECT_EQ(game.text(PREVIEW, "title"), LocalizationKey{"Shoes2"}.localized());
    game.pressKey("escape");

    // A single gear leaves nothing to choose between, so the selection list is hidden.
    GearInfoPreviewPopup::showGearInfo(GearInfo::manager().get("Chip2"), 40);
    game.pass(0.3);
    EXPECT_EQ(game.sprite(PREVIEW, "itemIconDisplay"), "box_Purple");
    EXPECT_FALSE(game.isShown(PREVIEW, "gearSelectionList"));
}

}
