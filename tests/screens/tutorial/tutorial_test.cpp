// The first quarter of an hour of a new player, from his first run to the first stage.
#include <gtest/gtest.h>

#include <random>

#include "flow/gamestatemachine.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/battle/runner.h"
#include "players/pupil.h"
#include "runtime/figures/figurerenderer.h"
#include "runtime/time/time.h"
#include "screens/tutorial/teamtutorial.h"
#include "ui/panel/panel.h"

namespace Tavik {

struct MenuTutorial : testing::Test {
    // The number of marks in a run in which nothing goes wrong. The tests that disturb the
    // tutorial count from it.
    static constexpr int MARKS = 21;
    Game game;
    // Holds on to the game and therefore has to be declared after it.
    Pupil pupil{game};
    void SetUp() override { pupil.start(); }

    // Counts which of four stored steps are still to come. It falls as they are completed, and 0
    // means that the tutorial is over.
    static int stepsAhead() {
        using enum TutorialStep;
        return int(std::ranges::count_if(
            std::array{T200_FirstGacha, T300_FirstUpgradeCharacter, T400_FirstMergeCharacter, T9999_End},
            [](auto step) { return MainBaseServices::playerProgress().checkTutorial(step); }));
    }
    // Gold, number of characters and stamina as one value, so that a single comparison before and
    // after covers all three.
    static auto belongings() {
        return std::tuple(MainBaseServices::wallet().getTotalGoldCurrency(),
                          MainBaseServices::dormitory().getAllDormmates().size(),
                          MainBaseServices::energy().getEnergy(EnergyService::STAMINA));
    }
    // Tells how many marks he has pressed.
    int follow(const std::function<void()>& beforeEach = [] {}) {
        int marks = 0;
        // Stops at 63 marks, three times the usual number, so a tutorial that repeats itself fails
        // instead of running forever.
        for (; marks < 3 * MARKS && pupil.waitForMark(); ++marks) {
            // Called when a mark is there but not yet pressed, so the callback sees the screen as
            // the player does. If it removes the mark, it has to wait for another one itself.
            beforeEach();
            pupil.pressMark();
        }
        // Every test that follows the marks thereby also demands that the end is reached.
        EXPECT_EQ(stepsAhead(), 0);
        return marks;
    }
};

TEST_F(MenuTutorial, ItsMarksLeadIntoTheFirstStageAndChangeNothing) {
    auto before = belongings();
    // Looked at before each press. The gacha page is not always open, so its button is read only
    // when it is.
    auto expectNoPrice = [&] {
        EXPECT_FALSE(game.isShown("HomePage", "UIE_Button_Battle/price"));
        if (!game.isShown("GachaPage")) return;
        EXPECT_EQ(game.text("GachaPage", "gachaPurchaseButton_0"), "OPEN X1 Free");
    };
    EXPECT_EQ(follow(expectNoPrice), MARKS);
    EXPECT_EQ(belongings(), before);

    Runner run(game);
    run.waitForFight();
    run.win();
    game.pass(1);
    run.goHome();
    // Once the first stage has been won, a battle has its price again.
    EXPECT_TRUE(game.isShown("HomePage", "UIE_Button_Battle/price"));
    game.openPage("Gacha");
    EXPECT_TRUE(game.isShown("GachaPage", "gachaPurchaseButton_1"));
    game.openPage("Team");
    game.tap("UITeamPage", "editTeamMemberButton");
    // Opening the editor later must not bring back the mask of the tutorial.
    EXPECT_FALSE(game.isShown("InvertMaskPanel"));
}

TEST_F(MenuTutorial, ANewFriendStandsOnTheHillOnceSheIsInTheTeam) {
    auto isThere = [&](const std::string& place) {
        return bool(game.get<runtime::FigureImage>("HomePage", "clearing/" + place).actor.figure);
    };
    game.step(3);
    EXPECT_TRUE(isThere("leader") && isThere("left"));
    EXPECT_FALSE(isThere("right"));
    bool hasCome = false;
    follow([&] {
        // Overwritten at each mark on the home page, so what counts is the last visit, when the
        // new friend is already in the team.
        if (game.isIn(GameStateID::UI_Main_Home_Tutorial)) hasCome = isThere("right");
    });
    EXPECT_TRUE(hasCome);
}

TEST_F(MenuTutorial, ANewFriendAFirstLevelAndWhatAMergeUsesUpStandInFullLightForASecondEach) {
    double secondsInLight = 0;
    game.afterEachFrame = [&] {
        // The screen is 1280 high, so a mark of at least that height leaves nothing in the dark.
        bool isLit = game.isShown("InvertMaskPanel") && pupil.mark().height >= 1280;
        // Unscaled time, so a slowed or halted game clock does not change the sum.
        if (isLit) secondsInLight += Time::unscaledDeltaTime();
    };
    follow();
    // Three occasions of about a second each, together between 2.2 and 3.8 seconds.
    EXPECT_NEAR(secondsInLight, 3, 0.8);
}

TEST_F(MenuTutorial, TapsElsewhereAndEscapeDoNoHarm) {
    // A fixed seed, so a failure comes again with the same taps.
    std::mt19937 dice(1);
    auto anywhere = [&] { return Vec2(float(dice() % 720), float(dice() % 1280)); };
    auto before = belongings();
    int marks = 0;
    for (; marks < 3 * MARKS && pupil.waitForMark(); ++marks) {
        // Grows the mark by 20 on each side. Random taps that fall inside are left out, since they
        // might press it.
        Rect mark = Rect::around(pupil.mark().center(), pupil.mark().size() + Vec2(40, 40));
        for (int tap = 0; tap < 6; ++tap)
            if (Vec2 at = anywhere(); !mark.contains(at)) game.tapAt(at);
        if (marks % 2 == 1) game.pressKey("escape");
        // The taps and the escape key may have changed the screen, so the mark is awaited again
        // before it is pressed. The older rectangle is used for the second tap.
        if (!pupil.waitForMark()) break;
        pupil.pressMark();
        game.tapAt(mark.center());  // twice, and then at once somewhere else
        game.tapAt(anywhere());
    }
    EXPECT_EQ(stepsAhead(), 0);
    EXPECT_EQ(belongings(), before);
}

TEST_F(MenuTutorial, WhoSaysNoToTheDrawIsAskedAgain) {
    bool hasRefused = false;
    int marks = follow([&] {
        if (hasRefused || !game.isShown("ConfirmPopupUI")) return;
        PopupPanelElement::clearPopupStacks();
        // The popup is taken away under the pupil, and he needs a new mark before follow presses
        // one. The flag also sees to it that he refuses only once.
        hasRefused = pupil.waitForMark();
    });
    EXPECT_TRUE(hasRefused);
    // Being asked again costs one mark more, 22 instead of 21.
    EXPECT_EQ(marks, MARKS + 1);
}

TEST_F(MenuTutorial, WithoutAnEditButtonItSaysSoAndOpensTheEditorItself) {
    game.log.expect("delayShowInvertMaskPanel: editTeamMemberButtonRect is null");
    int marks = follow([&] {
        // The button is forgotten while the details still cover the page, before the tutorial
        // wants to point at it.
        if (game.isShown("CharacterCardInfoFSPopup"))
            MainMenuTeamUITutorialState::instance().panel().editTeamMemberButtonRect = {};
    });
    // The editor opens without a press, so one mark falls away and 20 are left.
    EXPECT_EQ(marks, MARKS - 1);
}

// From each stored step he gets one mark further than the last time, before the game starts anew.
TEST_F(MenuTutorial, ARestartAtAnyStepTakesHimBackToTheLastThatWasStored) {
    for (int marks = 1, ahead = stepsAhead(); stepsAhead() > 0; ++marks) {
        // More marks than a whole run has would mean that no further step is being stored.
        ASSERT_LE(marks, MARKS);
        for (int i = 0; i < marks && pupil.waitForMark(); ++i) pupil.pressMark();
        if (stepsAhead() == 0) break;
        GameStateMachine::instance().restartGame();
        game.waitForPage(GameStateID::UI_Main_Home_Tutorial);
        // The exchange hands out the count of the last round and keeps the new one. If it fell,
        // say from 4 to 3, a step was stored, and the loop's increment makes the next round begin
        // with one mark again.
        if (std::exchange(ahead, stepsAhead()) != stepsAhead()) marks = 0;
    }
}

}
