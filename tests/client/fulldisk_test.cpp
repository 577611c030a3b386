// The whole game on a device that does not take its save for a while.
#include <gtest/gtest.h>

#include "flow/gamestatemachine.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/wallet/walletservice.h"
#include "players/battle/runner.h"
#include "players/pupil.h"
#include "players/riches.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "support/testfolder.h"

namespace Tavik {

using runtime::Preferences, runtime::pretendFullDisk;

namespace {

// Fixture for a game whose preferences lie in a folder of its own, with a switch that makes writes
// fail. The same popup serves for purchases and for the failed save, so the tests tell them apart
// by the text.
struct FullDisk : testing::Test {
    static constexpr auto QUESTION = "ConfirmPopupUI", TRY_AGAIN = "confirmButton", GO_ON = "cancelButton";
    // Declared before game, so that the folder is removed only after the game is gone.
    TestFolder disk;
    Game game;
    Runner run{game};

    FullDisk() {
        game.log.allow("No space left on device");
        Preferences::get().open(disk.path / "preferences");
    }

    bool isAsked() const {
        // The popup alone proves nothing, as a purchase asks with it too; only the question about
        // the save names the folder.
        return game.isShown(QUESTION) && game.text(QUESTION).find(disk.path.string()) != std::string::npos;
    }
    void answer(const char* button) {
        game.waitUntilShown(QUESTION, button);
        EXPECT_TRUE(isAsked());
        game.tap(QUESTION, button);
        // Gives the game a second to try again, so a repeated question is up before the caller
        // looks.
        game.pass(1);
    }

    // Of what lies on the disk.
    std::string stored(std::string_view entry) const {
        // A second store reads the file afresh. The shared one would answer from memory, which
        // holds the changes even when the disk took none.
        Preferences onDisk;
        onDisk.open(disk.path / "preferences");
        return onDisk.text(entry);
    }
    static std::string current(std::string_view entry) { return Preferences::get().text(entry); }
    void expectAllStored() const {
        for (auto entry : {LocalPlayerDataGateway::PLAYER_KEY, LocalPlayerDataGateway::DUNGEON_KEY})
            EXPECT_EQ(stored(entry), current(entry));
    }
};

}

TEST_F(FullDisk, TakesNeitherTheHomePageNorADrawNorARun) {
    game.start();
    Riches::gems(5000);
    // The disk fills only after the start, so the first failed write falls into the draw.
    pretendFullDisk(true);

    game.openPage("Gacha");
    game.tap("GachaPage", "gachaPurchaseButton_1");
    game.waitUntilShown(QUESTION, "confirmButton");
    // This confirms the purchase; the answer after it goes to the question about the save.
    game.tap(QUESTION, "confirmButton");
    answer(GO_ON);
    game.waitUntilShown("GachaCharacterResultPopup");
    game.closePopups();
    // The drawn character counts in memory although nothing could be stored.
    EXPECT_EQ(playerSave().dormitory->characters().size(), 13);

    run.enter();
    run.win();
    game.pass(1);
    EXPECT_FALSE(game.isShown(QUESTION)) << "he was told once";
    run.goHome();
    EXPECT_EQ(MainBaseServices::adventure().getStageRecord("stage_1")->totalClearCount, 1);

    pretendFullDisk(false);
    game.openPage("Team");
    // With room again, a new change and a save must bring the file level with memory, including
    // all that was refused before.
    Riches::gold(1);
    savePlayerData();
    expectAllStored();
}

TEST_F(FullDisk, GivesTheSecondLifeThatWasPaidAndAsksAfterTheRun) {
    run.start();
    MainBaseServices::wallet().addCurrency(Currency::REVIVE_TOKENS, 1, true);
    pretendFullDisk(true);
    run.fall();
    game.tap(Runner::RESULT, "respawnItemButton");
    run.waitForFight();
    game.pass(1);
    // The token is spent while the disk is full, but the question must not interrupt the fight; it
    // waits for the end of the run.
    EXPECT_FALSE(game.isShown(QUESTION));

    run.win();
    answer(TRY_AGAIN);  // and again, since there still is no room
    pretendFullDisk(false);
    answer(TRY_AGAIN);
    EXPECT_FALSE(game.isShown(QUESTION));
    expectAllStored();
    EXPECT_EQ(MainBaseServices::wallet().getTotalReviveToken(), 0);
}

// Neither where the question comes under the spotlight, nor where it has been there first.
TEST_F(FullDisk, LeavesNobodyBehindTheSpotlightOfATutorial) {
    Pupil pupil(game);
    pupil.start();
    pretendFullDisk(true);
    // Plays the tutorial mark by mark until the question appears. The bound of ten ends the test
    // if it never does.
    for (int marks = 0; !isAsked(); ++marks) {
        ASSERT_LT(marks, 10);
        ASSERT_TRUE(pupil.waitForMark());
        pupil.pressMark();
    }
    // The spotlight has to move on to the question, or its buttons could not be reached.
    ASSERT_TRUE(pupil.waitForMark());
    answer(GO_ON);

    // One save goes through and the disk fills again, so the restarted tutorial meets a fresh
    // failure and the question is asked anew.
    pretendFullDisk(false);
    savePlayerData();
    pretendFullDisk(true);
    GameStateMachine::instance().restartGame();
    game.waitForPage(GameStateID::UI_Main_Home_Tutorial);
    ASSERT_TRUE(pupil.waitForMark());
    answer(GO_ON);
    pupil.pressMark();
    game.waitForPage(GameStateID::UI_Main_Team_Tutorial);
}

TEST_F(FullDisk, LetsANewPlayerBeginAndTheEndOfTheGameStoresHim) {
    pretendFullDisk(true);
    game.launch();
    answer(GO_ON);
    game.waitForPage(GameStateID::UI_Main_Home);
    pretendFullDisk(false);
    // The player was told to go on without a save; the flush alone must now write what memory
    // holds.
    Preferences::get().flush();
    expectAllStored();
}

}
