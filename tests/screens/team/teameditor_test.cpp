/*
 * Plays the team editor, in which a character's card and one of the five places above the list are
 * tapped in either order and the second tap carries out the change. After a change the tests
 * compare three views of it: the team that the service holds, the marks on the five places, and
 * the cards of the list. The leader's place is on every page of the team, and the other four
 * places of a page stand for positions that go on from page to page. The players, their team and
 * the paths of the cards come from TeamPlayer.
 */
#include "screens/team/teameditor.h"

#include "mainbase/missions/achievementservice.h"
#include "screens/router/popups.h"
#include "screens/team/teamplayer.h"

namespace Tavik {

struct TeamEditor : TeamPlayer {
    // The list is a part of the popup, so this reference has to be declared, and thereby bound,
    // before the next one.
    TeamCharacterFsPopup& editor = menuPopup<TeamCharacterFsPopup>();
    CharacterListElement& list = editor.characterList;

    // Waits for the first card, since the tests read the list by index as soon as this returns.
    void open() {
        game.openPage("Team");
        game.tap(PAGE, "editTeamMemberButton");
        game.waitUntilShown(EDITOR, "characterList/content/0");
    }
    // Works only for a character who is in the list, as the search for the card has no other end,
    // and only while the list has not been scrolled.
    void tapCard(const CharacterRecord& character) { game.tap(EDITOR, cardOf(list, character)); }
    // Without this the fourth place is locked, and so are the places of the second page that the
    // tests use.
    static void openMorePlaces() { MainBaseServices::achievement().raiseTo("chapterClearCount", 20); }

    // Of the five cards above: "x" is blocked, "o" selected.
    std::string marks() {
        // Being blocked wins over being selected, so a place that is both reads as "x".
        std::string all;
        for (auto& card : editor.teamCharacters.getTeamSeq())
            all += card.blocked() ? 'x' : card.selectedMark.enabled() ? 'o' : '.';
        return all;
    }
};

TEST_F(TeamEditor, ACollectorMakesUpHisTeamAndFindsItAfterARestart) {
    // With Sable and the three of the first team, these make 600.
    Riches::heroes(600 - 4);
    auto sable = addHero(SABLE, 50);
    openMorePlaces();
    open();
    ASSERT_EQ(list.Count(), 600);
    // The list knows 600 cards but builds only a few of them in the scene.
    EXPECT_LT(game.count(EDITOR, "characterList/content"), 50);
    EXPECT_EQ(recordOn(*list[0]), team().getMainCharacter());
    // The team comes first, in positions 0 to 2, and then the best grade, which is Sable's 50.
    EXPECT_EQ(recordOn(*list[3]), sable);

    game.tap(EDITOR, "nextTeamPageButton");
    game.tap(EDITOR, "first");
    EXPECT_EQ(marks(), ".o...");
    for (auto& card : list) {
        auto character = roster()[card->index];
        // Somebody outside the team whose person is already in it. A second Wren, for instance, is
        // blocked as long as Wren leads.
        bool isDouble = !character.inTeam() && members().find(character.getPersonalId()) != std::string::npos;
        ASSERT_EQ(card->isBlocked(), isDouble);
    }
    // Blocked cards are sorted to the end.
    EXPECT_TRUE(list[599]->isBlocked());
    tapCard(sable);
    // Position 0 is the leader and the first page holds 1 to 4, so "first" on the second page is
    // position 5.
    EXPECT_EQ(members(6), "wren ember bramble - - sable");

    game.tap(EDITOR, "leader");
    // Sable already has a place, so she and the leader change places and nobody drops out.
    tapCard(sable);
    EXPECT_EQ(game.text(EDITOR, "characterInfo"), "Sable Lv 1 / 60");
    game.pressKey("escape");
    game.openPage("Home");

    // Stands for a restart: the services and the gateway are dropped and made again, so the team
    // below can come only from what was saved.
    MainBaseServices::unregisterServices();
    PlayerDataGateway::setInstance({});
    MainBaseServices::initializeServices(PlayerDataGateway::getOrCreateInstance());
    EXPECT_EQ(members(6), "sable ember bramble - - wren");
}

// The order in which its two interactors hear of a change differs from one opening to the next.
TEST_F(TeamEditor, TheMarksFollowTheTeamInEveryOpening) {
    auto tobin = addHero(TOBIN);
    game.openPage("Team");
    // Each round ends with the team it began with; otherwise the next opening would not start from
    // the same state.
    for (int opening = 0; opening < 3; ++opening) {
        game.tap(PAGE, "editTeamMemberButton");
        tapCard(tobin);
        game.tap(EDITOR, "third");
        EXPECT_EQ(members(), "wren ember bramble tobin");
        EXPECT_TRUE(game.isShown(EDITOR, cardOf(list, tobin) + "/=In team"));

        tapCard(tobin);
        // A tap on the card of a member selects the place where he stands, here position 3. The
        // second tap on it takes him out.
        EXPECT_EQ(marks(), "...o.");
        EXPECT_TRUE(game.isShown(EDITOR, "characterList/content/0/=Remove"));
        tapCard(tobin);
        EXPECT_EQ(members(), "wren ember bramble -");
        EXPECT_FALSE(game.isShown(EDITOR, cardOf(list, tobin) + "/editState"));
        game.tap(EDITOR, "backButton");
    }
}

TEST_F(TeamEditor, BlocksGoByThePositionsOfThePageAndEndWithTheChoice) {
    openMorePlaces();
    // The weaker Tobin stands on the second page, out of sight when the editor opens.
    team().changeCharacter(6, addHero(TOBIN));
    auto better = addHero(TOBIN, 30);
    open();
    tapCard(better);
    // A person may be in the team once, so the better Tobin can go only where the other one
    // stands. The first page has no such place; on the second it is the middle one.
    EXPECT_EQ(marks(), "xxxxx");
    game.tap(EDITOR, "nextTeamPageButton");
    EXPECT_EQ(marks(), "xx.xx");
    game.tap(EDITOR, "second");
    EXPECT_EQ(team().getCharacter(6), better);
    EXPECT_EQ(marks(), ".....");
}

TEST_F(TeamEditor, ALockedPlaceSaysWhyAndLeavingAfterwardsSavesOnce) {
    open();
    game.tap(EDITOR, "fourth");
    EXPECT_EQ(game.text("CompactMessagePopup"), LocalizationKey{"msg_TeamSlot_NotUnlocked"}.localized());
    // The tap on a locked place must not leave it selected, or the next card would be put there.
    EXPECT_EQ(marks(), ".....");
    game.tap(EDITOR, "sortButton");
    EXPECT_EQ(game.text(EDITOR, "sortButton"), "Lowest grade");
    EXPECT_TRUE(editor.mergeButtonRect && editor.backButtonRect);

    // With this flag set, the back button leaves the editor open. It is cleared again so that the
    // editor can be left.
    editor.canHidePanelByBlockingArea = true;
    game.tap(EDITOR, "backButton");
    EXPECT_TRUE(game.isShown(EDITOR));
    editor.canHidePanelByBlockingArea = false;
    game.tap(EDITOR, "backButton");

    // Counts from here, so that earlier saves do not matter. Leaving the page writes once, and a
    // second visit without a change writes nothing.
    writes = 0;
    game.openPage("Inventory");
    EXPECT_EQ(writes, 1);
    game.openPage("Team");
    game.openPage("Inventory");
    EXPECT_EQ(writes, 1);
}

TEST_F(TeamEditor, TutorialCardsKnowTheirPlaceAfterASort) {
    addHero(TOBIN);
    list.setCharacterListAsync(List<CharacterRecord>(roster().begin(), roster().end()), false, true);
    showMenuPopup<TeamCharacterFsPopup>();
    game.pass(0.2);
    auto first = list[0]->rectHandle;
    // Turns the order round, with keys 0, -1, -2 and so on. The handle must stay with the first
    // position and not wander off with the card that stood there.
    list.setSortedOrder([](CharacterListCardUI& card) { return -card.index; });
    game.step();
    ASSERT_TRUE(first);
    EXPECT_TRUE(list[0]->rectHandle == first);
    EXPECT_TRUE(editor.teamCharacters.getTeamSeq()[0].rectHandle);
}

TEST_F(TeamEditor, HoldingACardShowsItsDetailsAndSelectsNothing) {
    auto tobin = addHero(TOBIN);
    open();
    game.hold(EDITOR, cardOf(list, tobin), 1);
    game.waitUntilShown(HERO_INFO);
    game.tap(HERO_INFO, "backButton");
    // Had the long press also chosen Tobin, this tap would put him into the empty place.
    game.tap(EDITOR, "third");
    EXPECT_EQ(members(), "wren ember bramble -");
}

struct TeamEditorMerge : TeamEditor, testing::WithParamInterface<int> {};
// Runs once with a short list and once with more than 500 further cards.
INSTANTIATE_TEST_SUITE_P(SoManyMore, TeamEditorMerge, testing::Values(0, 520));

TEST_P(TeamEditorMerge, ACardStillNamesItsCharacterAfterwards) {
    Cheats::addCharacters(TOBIN, 1, 10, 9);
    Cheats::addCharacters(PIP, 1, 70, GetParam());
    auto sable = addHero(SABLE, 70, 5);
    playerSave().dormitory.notifyChanged();
    open();
    int before = roster().size();
    mergeAllFrom(EDITOR);
    ASSERT_LT(roster().size(), before);
    // Cards that are no longer needed stay in the list but are disabled, so only the enabled ones
    // are counted and compared with the roster.
    EXPECT_EQ(std::ranges::count_if(list, [](auto& card) { return card->enabled(); }), roster().size());
    for (auto& card : list) ASSERT_TRUE(!card->enabled() || recordOn(*card) == roster()[card->index]);

    game.tap(EDITOR, "sortButton");
    // Sable is the only one at level 5 and so comes to the front. By grade she could be lost among
    // 520 others of grade 70, too far down for a tap without scrolling.
    game.tap(EDITOR, "sortButton");  // by level
    tapCard(sable);
    game.tap(EDITOR, "third");
    EXPECT_EQ(team().getCharacter(3), sable);
}

}
