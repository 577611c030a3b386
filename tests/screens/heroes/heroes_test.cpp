/*
 * Drives the hero screens: the card with its level and limit-break buttons, the merge screen, the
 * quick merge and the previews. The fixture starts a game, keeps the new player's team and pins
 * three rows of the upgrade ladder, and the tests append heroes behind that team. Screens are
 * reached by tapping or through the router, whose futures tell when a screen has been left. What
 * they show is compared with the dormitory, the wallet and the counters. One test calls the merge
 * interactor directly to put two actions into one frame.
 */
#include <gmock/gmock.h>

#include "core/text/numberextension.h"
#include "gameui/icons/squareiconutil.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/canvas/label.h"
#include "screens/heroes/cardinfointeractor.h"
#include "screens/heroes/cardpopup.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/heroes/mergeinteractor.h"
#include "screens/heroes/mergepopup.h"
#include "screens/heroes/quickmergepopup.h"
#include "screens/pinned.h"
#include "screens/router/popups.h"

namespace Tavik {

using testing::ElementsAre;
using testing::HasSubstr;

struct Heroes : testing::Test {
    static constexpr auto CARD = "CharacterCardInfoFSPopup", MERGE = "CharacterMergeFSPopup",
                          QUESTION = "CharacterMergeConfirmPopup", QUICK = "CharacterQuickMergePopup",
                          RESULT = "RewardsConfirmPopup", BAG = "DormmatePage";
    static constexpr int TEAM = 3;  // of a new player; they come first in the dormitory
    Game game;
    Heroes() {
        game.start();
        // Grade 20 takes two more of the same card at grade 10. Grades 40 and 41 take one hero of
        // grade 30, whatever the card, as when character_5 serves character_9.
        pinStep({.grade = 20, .costGrade = 10, .costCount = 2, .needSameCard = true});
        pinStep({.grade = 40, .costGrade = 30, .costCount = 1});
        pinStep({.grade = 41, .costGrade = 30, .costCount = 1});
    }
    // Replaces the whole row, so fields that the caller does not name fall back to their defaults.
    // The grade must already have a row, since the result of the search is written through
    // directly.
    static void pinStep(const CharacterUpgradeConfig& step) {
        auto& ladder = pinned(CharacterGradeConfigInfo::manager().values()[0]).upgradeTable;
        *std::ranges::find(ladder, step.grade, &CharacterUpgradeConfig::grade) = step;
    }
    // Gold and essence are both charged this amount, which is why the tests use one number for the
    // two.
    static int costOf(int level) { return CharacterLevelInfo::manager().get(level)->expToNextLevel; }

    static auto& all() { return MainBaseServices::dormitory().getAllDormmates(); }
    static auto gold() { return MainBaseServices::wallet().getTotalGoldCurrency(); }
    static auto essence() { return MainBaseServices::wallet().getTotalEssence(); }
    static auto counter(const char* name) { return MainBaseServices::achievement().getRecordProgress(name); }

    // The cheat fills the save, and notifyChanged then tells those who watch the dormitory.
    // Returned is the last record, so with a larger amount it is the last of the new heroes.
    static CharacterRecord add(const std::string& cardId, int level, int grade, int amount = 1) {
        Cheats::addCharacters(cardId, level, grade, amount);
        playerSave().dormitory.notifyChanged();
        return all()[all().size() - 1];
    }
    // Leaves out the team, so an expected list names just the heroes that a test has added, in the
    // order of the dormitory.
    static List<std::string> beyondTheTeam() {
        List<std::string> roster;
        for (auto& hero : all())
            if (!hero.inTeam())
                roster.push_back(formatText("{0} G{1} L{2}", hero.cardId, hero.grade, hero.level));
        return roster;
    }

    static Future<bool> openCard(const CharacterRecord& hero) {
        return MainBaseUIRouter::characterCardInfo().openPanel(hero, GameStateID::UI_Main_Home);
    }
    // The default record stands for no hero, and the screen then opens without a core. The future
    // completes when the screen is left.
    Future<bool> openMerge(const CharacterRecord& core = {}) {
        return MainBaseUIRouter::characterMerge().openPopupAsync(core, GameStateID::UI_Main_Home, _popup);
    }
    // The places of the heroes as the list has them; a blocked one in brackets, a ticked one with a star.
    static std::string order() {
        std::string line;
        // The number is the hero's index in the dormitory, not the place in the list, so the line
        // shows how the list was sorted. Being blocked goes before being ticked, and an entry ends
        // in a space, as in "5* 6* 7 [4] ".
        for (auto& card : menuPopup<CharacterMergeFsPopup>().characterList) {
            bool isTicked = card->mergeState.currentState() == "selected";
            line += formatText(card->isBlocked() ? "[{0}] " : isTicked ? "{0}* " : "{0} ", card->index);
        }
        return line;
    }
    void closeResult() {
        game.pass(1);
        game.tap(RESULT, "btnConfirm");
        game.waitUntilGone(RESULT);
    }

private:
    // A member, so that it is still there after openMerge has returned.
    CharacterMergeFsPopup* _popup = nullptr;
};

TEST_F(Heroes, LevelToTheCapBreakTheLimitAndMergeThreeSetsAtOnce) {
    add("character_9", 1, 40);
    add("character_5", 3, 30);
    // Level 1 to 2 costs costOf(2), and the loop adds costOf(2) to costOf(39) for the way from 2
    // to 40. Row 2 is thus counted twice and row 1 not at all.
    int price = costOf(2);  // the one level that is bought by itself costs what the row of the next one says
    for (int level = 2; level < 40; ++level) price += costOf(level);
    const int refund = costOf(1) + costOf(2);  // the two levels of the material
    Riches::gold(2 * price);
    Riches::essence(2 * price);
    // Read after the gifts, so that later differences come from levelling and merging alone.
    auto goldBefore = gold(), essenceBefore = essence();

    game.openPage("Inventory");
    // Place 3 is the first after the three of the team, which is character_9. Opening its card
    // also marks it as seen.
    game.tap(BAG, "characterList/content/3");
    EXPECT_TRUE(all()[TEAM].isSeen());
    game.tap(CARD, "levelUpButton");
    EXPECT_EQ(game.text(CARD, "rank/level"), "Lv 2 / 40");
    EXPECT_EQ(gold(), goldBefore - costOf(2));
    game.tap(CARD, "levelUpToMaxButton");
    // At level 40 of 40 the level button gives way to the limit break.
    EXPECT_FALSE(game.isShown(CARD, "levelUpButton"));

    game.tap(CARD, "limitBreakButton");
    EXPECT_FALSE(game.isShown(CARD, "backButton"));
    EXPECT_FALSE(game.canTap(MERGE, "mergeButton"));
    EXPECT_THAT(game.text(MERGE, "gains/skills"), testing::StartsWith("^"));
    // The single material is character_5 at level 3. Its two levels are paid back in gold and in
    // essence, hence two equal texts in the question.
    game.tap(MERGE, "characterList/0");
    game.tap(MERGE, "mergeButton");
    EXPECT_THAT(game.texts(QUESTION, "refundPart/icons"),
                ElementsAre("x" + toText(refund), "x" + toText(refund)));
    game.tap(QUESTION, "confirmButton");
    closeResult();
    // The merged hero stays chosen as core and now has grade 41, which raises the cap on the card
    // to 50.
    EXPECT_EQ(MainBaseUIRouter::characterMerge().getSelected().grade, 41);

    for (auto* cardId : {"character_1", "character_2", "character_13", "character_5"}) add(cardId, 1, 10, 3);
    game.tap(MERGE, "quickMergeButton");
    game.pass(0.3);
    auto& rows = menuPopup<CharacterQuickMergePopup>().detailListSeq;
    ASSERT_EQ(rows.size(), 4);
    // Rows start out ticked, so this tap leaves out the first set, character_1. Its three heroes
    // must still be there at the end.
    game.tap(QUICK, "detailList/0/toggle");
    game.turnWheel(QUICK, "detailList", -20);
    game.pass(0.5);
    game.tap(QUICK, "confirmButton");
    closeResult();
    // Leaves the merge screen, and the card beneath it has to show the new grade and cap without
    // being opened again.
    game.pressKey("escape");

    EXPECT_EQ(game.text(CARD, "rank/level"), "Lv 40 / 50");
    EXPECT_EQ(game.text(CARD, "UIE_Text_SubGrade"), "+1");
    EXPECT_TRUE(game.canTap(CARD, "levelUpButton"));
    game.pressKey("escape");
    EXPECT_EQ(game.count(BAG, "characterList/content"), all().size());
    EXPECT_TRUE(game.canTap(BAG, "characterList/content/3"));
    EXPECT_THAT(PopupPanelElement::popupUIStack(), testing::IsEmpty());

    EXPECT_THAT(beyondTheTeam(), ElementsAre("character_9 G41 L40", "character_1 G10 L1",
                                             "character_1 G10 L1", "character_1 G10 L1", "character_2 G20 L1",
                                             "character_13 G20 L1", "character_5 G20 L1"));
    EXPECT_EQ(gold(), goldBefore - price + refund);
    EXPECT_EQ(essence(), essenceBefore - price + refund);
    // One level by itself and 38 at once make 39. The limit break and three confirmed sets make
    // four merges.
    EXPECT_EQ(counter("characterLevelUpCount"), 39);
    EXPECT_EQ(counter("characterMergeCount"), 4);
}

TEST_F(Heroes, TheCardTellsWhatIsMissingAndASecondOpeningBuysOneLevelATap) {
    auto hero = add("character_9", 19, 20);
    // Spends the gold to zero, so gold is what the card must report as missing, and the later gift
    // is exactly what the coin bar shows.
    MainBaseServices::wallet().useGold(gold(), true, false);
    // The hero is at level 19, and a single level is priced by the row of the next one, 20.
    const int cost = costOf(20), plenty = cost + costOf(all()[0].level + 1) * 2;
    const auto shownCost = NumberExtension::toDisplayString(cost);
    Riches::essence(plenty);
    auto first = openCard(hero);
    game.step();
    EXPECT_FALSE(game.canTap(CARD, "levelUpToMaxButton"));
    // Reads the label itself because the colour tag matters: the gold price is red, while the
    // essence price below it has none.
    EXPECT_THAT(game.get<runtime::Label>(CARD, "levelUpButton/cost").text(),
                HasSubstr(formatText("<color=red>{0}</color>\n<sprite name=\"icon_exp\">{0}\n", shownCost)));
    Riches::gold(plenty);
    game.step();
    EXPECT_EQ(game.text(CARD, "coinBar"), NumberExtension::toDisplayString(plenty));

    int level = all()[0].level;
    // Opening a second hero while the card is open completes the first future. One tap must then
    // buy one level for the new hero, not one per opening.
    openCard(all()[0]);
    EXPECT_TRUE(first.isCompleted());
    game.tap(CARD, "levelUpButton");
    EXPECT_EQ(all()[0].level, level + 1);

    auto& card = menuPopup<CharacterCardInfoFsPopup>();
    EXPECT_TRUE(card.levelUpButtonRect() && card.backButtonRect());
    // With this flag set, the back button leaves the card open.
    card.canHidePanelByBlockingArea = true;
    game.tap(CARD, "backButton");
    EXPECT_TRUE(game.isShown(CARD));
}

TEST_F(Heroes, TheCardOfAHeroWhoWasMergedAwayCloses) {
    add("character_5", 1, 40);
    auto closed = openCard(add("character_9", 30, 30));
    // The limit break brings character_9 in as core. Tapping the chosen card takes it out again,
    // so that character_5 can be the core and character_9 its material.
    game.tap(CARD, "limitBreakButton");
    game.tap(MERGE, "selectedCharacterCard");
    game.tap(MERGE, "characterList/3");
    game.tap(MERGE, "characterList/0");
    game.tap(MERGE, "mergeButton");
    game.tap(QUESTION, "confirmButton");
    closeResult();
    // The first tap gives up the chosen core and the second leaves the screen. The card beneath
    // belongs to a hero who is gone, so it must close and complete its future.
    game.tap(MERGE, "backButton");
    game.tap(MERGE, "backButton");
    EXPECT_THAT(beyondTheTeam(), ElementsAre("character_5 G41 L1"));
    EXPECT_TRUE(closed.isCompleted());
    EXPECT_FALSE(game.isShown(CARD));
}

TEST_F(Heroes, TheListPutsFirstWhatCanBePicked) {
    add("character_5", 1, 70);     // 3
    add("character_9", 1, 10, 4);  // 4 to 7
    add("character_1", 1, 20);     // 8
    auto left = openMerge();
    // The order within the team is left open by the pattern. Hero 3 has the highest grade added
    // here, yet comes last because it is blocked.
    EXPECT_THAT(order(), testing::MatchesRegex("[012] [012] [012] 8 4 5 6 7 \\[3\\] "));
    // Place 8 is the last of nine and holds the blocked hero 3, so nothing is chosen.
    game.tap(MERGE, "characterList/8");
    EXPECT_FALSE(game.isShown(MERGE, "selectedCharacterCard"));

    // Place 4 holds hero 4. As core it is blocked itself, and the three others of its card move to
    // the front as materials.
    game.tap(MERGE, "characterList/4");
    EXPECT_THAT(order(), testing::MatchesRegex("5 6 7 \\[4\\] (\\[[0123]\\] ){4}\\[8\\] "));
    // There are two slots, so the third tap ticks nothing.
    for (auto* card : {"characterList/0", "characterList/1", "characterList/2"}) game.tap(MERGE, card);
    EXPECT_THAT(order(), testing::StartsWith("5* 6* 7 "));
    // Empties the first slot, which held hero 5. Hero 7 then takes that slot, so the materials
    // read 7, 6 and not 6, 7.
    game.tap(MERGE, "materialCardIconsForTwo/0");
    EXPECT_FALSE(game.canTap(MERGE, "mergeButton"));
    game.tap(MERGE, "characterList/2");
    EXPECT_THAT(MainBaseUIRouter::characterMerge().selectedMaterials(), ElementsAre(all()[7], all()[6]));

    game.tap(MERGE, "mergeButton");
    // The materials are of level 1, so there is nothing to pay back and that part of the question
    // is hidden.
    EXPECT_FALSE(game.isShown(QUESTION, "refundPart"));
    game.tap(QUESTION, "cancelButton");
    EXPECT_THAT(order(), testing::StartsWith("5 6* 7* "));
    game.tap(MERGE, "backButton");
    EXPECT_FALSE(left.isCompleted());
    game.tap(MERGE, "backButton");
    EXPECT_TRUE(left.isCompleted());
    EXPECT_EQ(all().size(), 9);
}

TEST_F(Heroes, AQuickMergeThatIsClosedOrConfirmedTwiceWithinAFrameDoesNoHarm) {
    auto& merging = MainBaseUIRouter::characterMerge();
    openMerge();
    game.tap(MERGE, "quickMergeButton");
    EXPECT_EQ(game.text("CompactMessagePopup"), "Nothing to merge");

    add("character_9", 1, 10, 3);
    game.tap(MERGE, "quickMergeButton");
    // The popup is hidden before a frame has passed since the confirmation, and no hero may be
    // merged then.
    merging.handleConfirmQuickMergeButtonClicked();
    menuPopup<CharacterQuickMergePopup>().hidePanel();
    game.pass(0.5);
    EXPECT_EQ(all().size(), TEAM + 3);

    game.tap(MERGE, "quickMergeButton");
    // Both confirmations come without a step between them. Three heroes must give one merge, and
    // the loading sign must not be left standing.
    merging.handleConfirmQuickMergeButtonClicked();
    merging.handleConfirmQuickMergeButtonClicked();
    closeResult();
    EXPECT_THAT(beyondTheTeam(), ElementsAre("character_9 G20 L1"));
    EXPECT_FALSE(game.isShown("MiniLoadingUI"));
}

TEST_F(Heroes, TheCoreStaysChosenWhileALongListIsFilledAnew) {
    OneWrite write;
    add("character_5", 1, 30, 520);
    auto core = add("character_9", 1, 30);
    // The core is handed over on opening, so the first tap in the list already picks a material.
    openMerge(core);
    game.waitUntilGone("MiniLoadingUI");
    game.tap(MERGE, "characterList/0");
    game.tap(MERGE, "mergeButton");
    game.tap(QUESTION, "confirmButton");
    closeResult();
    // The record was copied at grade 30 while the chosen hero now has grade 40, so the two must
    // count as equal despite the change.
    EXPECT_EQ(MainBaseUIRouter::characterMerge().getSelected(), core);
    EXPECT_EQ(MainBaseUIRouter::characterMerge().getSelected().grade, 40);
}

TEST_F(Heroes, PreviewsShowHeroesThatThePlayerDoesNotOwn) {
    constexpr auto PREVIEW = "CharacterInfoPopup";
    auto nameOf = [](const char* cardId) {
        return CharacterCardInfo::manager().get(cardId)->getLocalizedName();
    };
    auto& preview = showMenuPopup<CharacterInfoPopup>();
    // An empty list must leave the popup usable for the next call.
    preview.show(List<std::string>{});
    preview.show(List<std::string>{"character_9", "character_13"});
    game.pass(0.3);
    EXPECT_EQ(game.text(PREVIEW, "title"), nameOf("character_9"));
    game.tap(PREVIEW, "characterSelectionList/1");
    EXPECT_EQ(game.text(PREVIEW, "title"), nameOf("character_13"));
    // One card alone needs no selection, so the list from the previous call has to disappear.
    preview.show(CharacterCardInfo::manager().get("character_5"));
    EXPECT_FALSE(game.isShown(PREVIEW, "characterSelectionList"));
    game.pressKey("escape");

    // A promised hero appears on the same panel as an owned one, but without the coin bar and the
    // level button.
    RewardPreviews::current().showCharacter({"Preview", "character_5", 0, 1, 30});
    game.pass(0.3);
    EXPECT_EQ(game.text(CARD, "title"), nameOf("character_5"));
    EXPECT_FALSE(game.isShown(CARD, "coinBar") || game.isShown(CARD, "levelUpButton"));
}

}
