// A short visit of the monkey. tools/monkey.cpp lets him stay.
#include <gmock/gmock.h>

#include "mainbase/save/playersavedata.h"
#include "players/monkey/rampage.h"
#include "players/monkey/soundness.h"
#include "players/sitting.h"
#include "support/testfolder.h"

namespace Tavik {

using testing::HasSubstr, testing::ThrowsMessage;

struct MonkeyOnEachSave : testing::TestWithParam<unsigned> {};

// The parameter is the seed. The seeds run from 0 to KINDS - 1.
TEST_P(MonkeyOnEachSave, BreaksNothing) {
    constexpr int EVENTS = 500;
    // The temporary folder lives until the end of this statement, so it is there for the whole run
    // and gone before the report is read.
    auto rampage = Rampage::play(GetParam(), EVENTS, TestFolder().path);
    EXPECT_EQ(rampage.fault, "") << rampage.report();
    // Without this a run that stopped early, but without a fault, would pass.
    EXPECT_EQ(rampage.events(), EVENTS);
}

INSTANTIATE_TEST_SUITE_P(All, MonkeyOnEachSave, testing::Range(0u, Rampage::KINDS));

TEST(Monkey, DoesTheSameWithTheSameSeed) {
    // Each call has a new folder, so the diary must not depend on the folder's name.
    auto diary = [] { return Rampage::play(/*seed=*/7, /*events=*/200, TestFolder().path).diary; };
    EXPECT_EQ(diary(), diary());
}

TEST(Monkey, MindsADebtAndAHomePageThatStaysCovered) {
    Game game;
    game.start();
    playerSave().wallet->setCurrencyRecord({/*key=*/1, /*amount=*/-3});
    EXPECT_THAT(Soundness::checkAmounts, ThrowsMessage<DriverError>(HasSubstr("is at -3")));
    // The first check reads the save in memory and the second the stored one, so the debt has to
    // be stored in between.
    savePlayerData();
    EXPECT_THAT(Soundness::checkStoredSave, ThrowsMessage<DriverError>(HasSubstr("is at -3")));

    game.at("HomePage", "UIE_Button_Battle").setActive(false);
    EXPECT_THAT([&] { Soundness::checkWayHome(game); },
                ThrowsMessage<DriverError>(HasSubstr("No way leads")));
}

TEST(Sitting, TellsOfAnErrorInTheLogAndOfACrash) {
    TestFolder folder;
    auto endOf = [&](void (*mishap)()) {
        // `mishap` is copied, because the returned function is called after this parameter is
        // gone. The folder outlives both.
        return [&, mishap] { playSitting(folder.path, [&](Game&) { return mishap(), ""; }); };
    };
    EXPECT_THAT(endOf([] { LogUtil::logError("Torn"); }), ThrowsMessage<DriverError>(HasSubstr("Torn")));
    // abort ends the process it is called in. The test can go on only because the sitting runs in
    // another one.
    EXPECT_THAT(endOf(std::abort), ThrowsMessage<DriverError>(HasSubstr("crashed")));
}

}
