/*
 * Checks the home page of a running game: the chosen chapter and stage, the chapter picker, the
 * team's figures, the start of a run and the change of day. Several tests alter the save or a
 * service and then leave the page and return, so that it is shown with the new state. A choice
 * made in the picker must afterwards be reported by both the page and the adventure service. Runs
 * are paid in stamina, which is compared around taps on the battle button. Some taps go straight
 * to the input so that they fall into one frame.
 */
#include <gmock/gmock.h>

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/canvas/canvas.h"
#include "runtime/figures/figurerenderer.h"
#include "runtime/input/input.h"
#include "screens/home/homestate.h"
#include "screens/pinned.h"

namespace Tavik {

using testing::ElementsAre;

struct Home : testing::Test {
    static constexpr auto PAGE = "HomePage", PICKER = "ChapterSelectionFSPopUp",
                          MESSAGES = "CompactMessagePopup";
    Game game;
    Home() { game.start(); }

    // Goes by way of another page, so that home is really entered again. Popups are closed before
    // the way back, since a new day may have put some over the page.
    void comeBack() {
        MainBaseUIRouter::route(GameStateID::UI_Main_Debug);
        game.waitForPage(GameStateID::UI_Main_Debug);
        game.closePopups();  // of a new day
        game.openPage("Home");
    }
    static const ChapterInfo& chapter(int id) { return *ChapterInfo::manager().get(id); }
    static std::string coverOf(int id) { return chapter(id).coverPath; }
    // Asks the service and not the screen, so a test can tell a changed choice from a changed
    // picture.
    static std::string chosenStage() {
        return MainBaseServices::adventure().getRecentAdventureInfo().stageId;
    }
};

TEST_F(Home, ShowsANewPlayerTheFirstStageAndRefusesTheOthers) {
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterHeader"), chapter(1).nameLocalizationKey.localized());
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Stage not tried yet");
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), coverOf(1));
    EXPECT_FALSE(game.isShown(PAGE, "UIE_Button_Patrol"));
    EXPECT_TRUE(MainMenuHomeUIState::instance().panel().battleStartButtonRect);

    // The node =2 is the second stage, just as =3 belongs to stages[2] further down. It is locked,
    // so the tap brings a message and the choice stays at stage_1.
    game.tap(PAGE, "UIE_List_StageNodes/=2");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_StageLocked"}.localized());
    EXPECT_EQ(chosenStage(), "stage_1");
}

TEST_F(Home, TellsHowFarThePlayerHasComeOnAStage) {
    StagePlayRecord record("stage_1");
    record.totalPlayCount = 1;
    // Shown as minutes and whole seconds: 125.7 is two minutes and 5.7 seconds, and the fraction
    // is dropped, not rounded, giving 2:05.
    record.bestResult.surviveTime = 125.7f;
    playerSave().adventure->setStageRecord(record, true);
    comeBack();
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Held out for 2:05");

    Riches::everything();
    // Puts the choice back to the first stage, so that the later change to the third can come from
    // the tap alone.
    playerSave().adventure->setSelectedChapter(1, true);
    playerSave().adventure->setSelectedStage("stage_1", true);
    comeBack();
    game.tap(PAGE, "UIE_List_StageNodes/=3");
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Stage cleared");
    EXPECT_EQ(chosenStage(), toText(chapter(1).stages[2].stageId));
    EXPECT_TRUE(game.isShown(PAGE, "UIE_Button_Patrol"));
    EXPECT_TRUE(game.isShown(PAGE, "UIE_Button_talentTree/dotIconRed"));
}

TEST_F(Home, ALockedChapterCannotBePicked) {
    game.tap(PAGE, "UIE_Button_Chapter");
    EXPECT_FALSE(game.isShown(PAGE));
    game.tap(PICKER, "UIE_Button_PrevChapter");  // there is none
    // A locked chapter can be looked at, but the button to select it is missing and the condition
    // is told instead.
    game.tap(PICKER, "UIE_Button_NextChapter");
    EXPECT_EQ(game.text(PICKER, "UIE_Text_LockStatement"), "Clear chapter 1 first");
    EXPECT_FALSE(game.isShown(PICKER, "UIE_Button_SelectStage"));
    game.tap(PICKER, "UIE_Button_EventMissionMode");
    EXPECT_EQ(game.text(MESSAGES), "Event Mode is not available yet");

    // Leaving without a selection keeps chapter 1 on the page.
    game.pressKey("escape");
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), coverOf(1));
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());
}

TEST_F(Home, APickedChapterBeginsAtItsFirstStageAndIsRemembered) {
    Cheats::unlockChapter(2);
    game.tap(PAGE, "UIE_Button_Chapter");
    // A swipe to the left brings the next card, chapter 2.
    game.swipe(PICKER, "UIE_ListView_ChapterCardList", {-200, 0});
    game.tap(PICKER, "UIE_Button_DifficultySwitch");
    // The button names what a tap would do next, so "Switch to Normal" means that the hard mode is
    // on.
    EXPECT_EQ(game.text(PICKER, "UIE_Button_DifficultySwitch"), "Switch to Normal");
    game.tap(PICKER, "UIE_Button_SelectStage");
    EXPECT_TRUE(game.isShown(PAGE, "UIE_List_StageNodes/0/Selected_Hard"));
    EXPECT_EQ(chosenStage(), toText(chapter(2).stages[0].stageId));

    comeBack();
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), coverOf(2));
    game.tap(PAGE, "UIE_Button_Chapter");
    game.pass(0.5);
    // The picker opens at the remembered chapter: card 1, counted from 0, rests in the middle,
    // give or take two units.
    EXPECT_NEAR(game.rect(PICKER, "UIE_ListView_ChapterCardList/content/1").center().x, 360, 2);
}

TEST_F(Home, ThePickerEndsAtTheLastChapterAndOpensThereAgain) {
    Riches::ofAVeteran();
    auto chapters = ChapterDisplayUtil::toChapterDisplay(ChapterInfo::manager().values());
    game.tap(PAGE, "UIE_Button_Chapter");
    // As many taps as there are chapters is at least one more than needed, even from the first, so
    // the picker must stop at the end and not wrap around.
    for (std::size_t taps = 0; taps < chapters.size(); ++taps) game.tap(PICKER, "UIE_Button_NextChapter");
    game.tap(PICKER, "UIE_Button_SelectStage");
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterHeader"), chapters.back().name);

    game.tap(PAGE, "UIE_Button_Chapter");
    game.pass(0.5);
    const std::string cards = "UIE_ListView_ChapterCardList/content";  // only those nearby have a view
    // The index comes from the views that exist and not from the number of chapters; the last view
    // belongs to the last chapter.
    EXPECT_NEAR(game.rect(PICKER, cards + "/" + toText(game.count(PICKER, cards) - 1)).center().x, 360, 2);
    EXPECT_THAT(game.texts(PICKER),
                testing::Contains(formatText("{0}.{1}", chapters.back().id, chapters.back().name)));
    EXPECT_EQ(game.text(PICKER, "about/story"),
              ChapterInfo::manager().get(chapters.back().id)->descLocalizationKey.localized());
}

TEST_F(Home, AChapterWithoutStagesShowsNoneAndBeginsNoRun) {
    Cheats::unlockChapter(2);
    // The stages are removed before the picker opens, so the selection already meets an empty
    // chapter.
    pinned(ChapterInfo::manager().get(2)).stages.clear();
    game.tap(PAGE, "UIE_Button_Chapter");
    game.tap(PICKER, "UIE_Button_NextChapter");
    game.tap(PICKER, "UIE_Button_SelectStage");
    int stamina = MainBaseServices::energy().getEnergy(EnergyService::STAMINA);

    // The second round repeats the checks after coming back, when the page has to deal with the
    // same empty chapter from the remembered choice.
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), coverOf(2));
        EXPECT_EQ(game.count(PAGE, "UIE_List_StageNodes"), 0);
        EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "");
        // The message is announced before the tap that causes it.
        game.log.expect("StageId is null");
        game.tap(PAGE, "UIE_Button_Battle");
        game.waitUntilShown("QuickShowMessagePopupUI");
        EXPECT_THAT(game.text("QuickShowMessagePopupUI"), testing::HasSubstr("does not know this stage"));
        comeBack();
    }
    // Two refused runs must not have cost stamina.
    EXPECT_EQ(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), stamina);
}

TEST_F(Home, ThePlayersOwnTeamWaitsOnTheHill) {
    auto figureAt = [&](const std::string& place) {
        return game.get<runtime::FigureImage>(PAGE, "clearing/" + place).actor.figure;
    };
    auto& team = MainBaseServices::playerTeam();
    // The figures are given a few steps to appear before they are compared.
    game.step(3);
    const auto leader = figureAt("leader"), second = figureAt("right");
    const auto portrait = game.sprite("TopBar", "portrait");
    ASSERT_TRUE(leader && second && leader != second);

    // Putting a hero where he already stands takes him out, which empties slot 1. The next call
    // moves the hero of slot 2 to the front and the leader into his place.
    team.changeCharacter(1, team.getCharacter(1));  // who leaves
    team.changeCharacter(0, team.getCharacter(2));  // who swap
    comeBack();
    game.step(3);
    // The hero who stood at the right now leads. The old leader sits in slot 2 but stands at the
    // left, because the figures close up over the empty slot 1, and the right place stays free.
    EXPECT_TRUE(figureAt("leader") == second);
    EXPECT_TRUE(figureAt("left") == leader);
    EXPECT_FALSE(figureAt("right"));
    EXPECT_THAT(game.sprite("TopBar", "portrait"),
                testing::AllOf(testing::Ne(portrait), testing::HasSubstr(team.getMainCharacter().cardId)));
}

TEST_F(Home, ARunNeedsFiveStamina) {
    auto& energy = MainBaseServices::energy();
    // Uses up everything but 4, one less than the price of 5. The refused run must leave those 4
    // alone.
    energy.useEnergy(EnergyService::STAMINA, energy.getEnergy(EnergyService::STAMINA) - 4);
    EXPECT_EQ(game.text(PAGE, "UIE_Button_Battle/content/price"), "5");
    game.tap(PAGE, "UIE_Button_Battle");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_OutOfStamina"}.localized());
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 4);
    EXPECT_TRUE(game.isShown(PAGE));
}

// Two thumbs, lifted in one frame.
TEST_F(Home, ARunBegunTogetherWithAnotherPageHasNoBars) {
    using runtime::Input;
    constexpr std::pair<const char*, const char*> BUTTONS[] = {{PAGE, "UIE_Button_Battle"},
                                                               {"NavigationBar", "UIE_Button_ToShop"}};
    Vec2 thumbs[2];
    // The thumbs are lifted in the order 0, 1 in both rounds. The ^ swaps their buttons, so the
    // run is released first in round 0 and the shop first in round 1.
    for (int runThumb : {0, 1}) {
        for (int thumb : {0, 1}) {
            auto [panel, button] = BUTTONS[thumb ^ runThumb];
            thumbs[thumb] = game.rect(panel, button).center();
            game.press(thumbs[thumb], thumb);
        }
        // Input takes pixels while the rectangles are in canvas units, hence the factor. No step
        // lies between the two releases.
        for (int thumb : {0, 1}) Input::release(thumbs[thumb] * runtime::Canvas::pixelsPerUnit(), thumb);
        game.waitForState(GameStateID::Dungeon_Combat);
        game.pass(0.5);
        EXPECT_FALSE(game.isShown("TopBar") || game.isShown("NavigationBar")) << runThumb;

        // Back to the home page, so that the second round starts from the same place.
        GameStateMachine::instance().goToState(GameStateID::MainMenu);
        game.waitForPage(GameStateID::UI_Main_Home);
        game.closePopups();
    }
}

TEST_F(Home, ARunThatIsBegunTwiceInOneFrameIsPaidOnce) {
    using runtime::Input;
    Vec2 button = game.rect(PAGE, "UIE_Button_Battle").center() * runtime::Canvas::pixelsPerUnit();
    for (int tap = 0; tap < 2; ++tap) {
        Input::press(button);
        Input::release(button);
    }
    game.waitForState(GameStateID::Dungeon_Combat);
    // A run costs 5, so 25 means that 30 were paid from once. Paying twice would leave 20.
    EXPECT_EQ(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), 25);
}

TEST_F(Home, TheFirstDaysEndWithTheTwelfth) {
    // A new player starts on day 1, so eleven days later it is the twelfth, which still shows the
    // missions. One more day ends them.
    game.passDays(11);
    comeBack();
    EXPECT_TRUE(game.isShown(PAGE, "newbieMission"));
    game.passDays(1);
    comeBack();
    EXPECT_FALSE(game.isShown(PAGE, "newbieMission"));
}

TEST_F(Home, WhoStaysOverMidnightGetsHisNewDayWithTheNextPage) {
    auto logins = [] { return MainBaseServices::playerProgress().loginRecord().value().loginCount; };
    int before = logins();
    // Midnight passes while the page stays open, and the login is not counted until another page
    // is opened.
    game.passDays(1);
    game.pass(2);
    EXPECT_EQ(logins(), before) << "nothing comes over a page on which he is busy";
    game.openPage("Shop");
    EXPECT_EQ(logins(), before + 1);
    EXPECT_TRUE(game.isShown("DailyLoginPopupUI-14Days"));
    game.closePopups();
    game.openPage("Home");
    // Going on to a further page on the same day must not count the login again.
    EXPECT_EQ(logins(), before + 1);
}

}
