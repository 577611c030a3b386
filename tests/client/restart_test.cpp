// The soft restart, ten times in a row, from the main menu and from a battle in turn.
#include <gmock/gmock.h>

#include "client/errors/errorhandler.h"
#include "client/server.h"
#include "flow/gamestatemachine.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/savedocument.h"
#include "players/battle/runner.h"
#include "players/riches.h"
#include "runtime/store/preferences.h"
#include "screens/listeners.h"
#include "screens/router/router.h"

namespace Tavik {

namespace {

// What is stored of the player's belongings. The other parts follow the clock or count the runs.
std::map<std::string, std::string> storedBelongings() {
    // Reads the encoded save back from the store, not the live objects, so a restart that spoils
    // the stored text is noticed.
    auto stored = SaveDocument::decode(runtime::Preferences::get().text(LocalPlayerDataGateway::PLAYER_KEY));
    std::map<std::string, std::string> parts;
    for (auto* name : {"playerId", "selectedTeam", "progress", "armoury", "dormitory", "gacha", "inventory",
                       "purchase", "wallet", "subscription"})
        parts[name] = stored.text(name);
    return parts;
}

// Restarts the game ten times and compares stored belongings and listener counts with those from
// before the first round. The caller says how to reach the main menu, because a server needs real
// time while a game without one needs only frames.
void restartTenTimes(Game& game, const std::function<void()>& waitForMainMenu) {
    Riches::gold(4321);
    // Taken once, after the gold is given. Comparing each round with this and not with the round
    // before also catches a slow drift, such as one listener left over per restart.
    const auto belongings = storedBelongings();
    const auto listeners = menuListenerCounts();

    for (int restart = 1; restart <= 10; ++restart) {
        SCOPED_TRACE(restart);
        // Rounds 2, 4, 6, 8 and 10 restart out of a battle, the odd ones out of the menu.
        if (restart % 2 == 0) Runner(game).enter();
        GameStateMachine::instance().restartGame();
        waitForMainMenu();
        game.waitForPage(GameStateID::UI_Main_Home);
        game.closePopups();

        EXPECT_FALSE(game.isShown("ErrorConfirmationUI"));
        EXPECT_EQ(storedBelongings(), belongings);
        EXPECT_EQ(menuListenerCounts(), listeners);
    }
}

using OnlineRestart = OnlineGame;

}

TEST_F(OnlineRestart, LogsInEachTimeAndLeavesAllAsItWas) {
    restartTenTimes(game, [&] { waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); }); });
    // Ten restarts make ten logins: a round that skipped its login or logged in twice would change
    // the sum.
    EXPECT_EQ(countRequests("/authenticationService/devAuth"), 10);
}

TEST_F(OnlineRestart, AnAnswerThatComesTooLateMovesNobody) {
    for (auto* path : {"/systemService/checkGameStatus", "/authenticationService/devAuth"}) {
        SCOPED_TRACE(path);
        holdBack(path);
        // The count from before shows when the held request has really reached the server.
        // Restarting sooner could leave nothing on its way that might come late.
        int before = countRequests(path);
        ErrorHandler::softRestart();
        waitInRealTime([&] { return countRequests(path) > before; });
        // The second restart overtakes the first: the server holds back one request only, so the
        // new one to the same path is answered at once.
        ErrorHandler::softRestart();
        waitInRealTime([&] { return game.isIn(GameStateID::UI_Main_Home); });
        game.closePopups();

        // Empties the record, so whatever turns up in it below was caused by the late answer.
        game.takeVisitedStates();
        letGo();
        // Three round trips to the server and half a second of play give the released answer time
        // to arrive and do its harm.
        for (int second = 0; second < 3; ++second) ended(SystemService::checkConnectivity());
        game.pass(0.5);
        EXPECT_THAT(game.takeVisitedStates(), testing::IsEmpty());
        EXPECT_TRUE(game.canTap("HomePage", "UIE_Button_Battle"));
    }
}

// The error dialog may come at any moment, and so may its button.
TEST(Restart, WinsOverWhereverTheGameWasGoing) {
    Game game;
    game.start();
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"to a page", [&] { game.tap("NavigationBar", "UIE_Button_ToShop"); }},
        {"into a run", [&] { Runner(game).depart(); }},
        {"through a restart", ErrorHandler::softRestart},
    };
    // Each of the three ways is cut short after six different numbers of frames, 18 restarts in
    // one game. With 0 the restart comes before a single frame has run.
    for (auto& [way, setOut] : ways)
        for (int frames : {0, 1, 2, 3, 5, 8}) {
            SCOPED_TRACE(formatText("{0} frames on the way {1}", frames, way));
            setOut();
            game.step(frames);
            ErrorHandler::softRestart();
            game.waitForPage(GameStateID::UI_Main_Home);
            // Long enough for an abandoned journey to show itself by leaving the home page.
            game.pass(0.5);
            EXPECT_TRUE(game.isIn(GameStateID::UI_Main_Home)) << joinText(game.takeVisitedStates(), " ");
            // An assertion, because the next round sets out from this page and could not begin
            // elsewhere.
            ASSERT_TRUE(game.canTap("HomePage", "UIE_Button_Battle"));
        }
}

TEST(Restart, NoPageCanBeOpenedWhileItLasts) {
    Game game;
    game.start();
    for (auto* page : {&GameStateID::UI_Main_Home, &GameStateID::UI_Main_Shop}) {
        ErrorHandler::softRestart();
        game.takeVisitedStates();
        // Asks for the page in every frame until the main menu is reached, so no moment of the
        // restart is left out.
        while (!game.isIn(GameStateID::MainMenu)) {
            ASSERT_FALSE(game.canTap("NavigationBar", "UIE_Button_ToSpaceShip"));
            MainBaseUIRouter::route(*page);  // as a late answer of the store does
            game.step();
        }
        game.waitForPage(GameStateID::UI_Main_Home);
        game.pass(0.5);
        // One page state in all: the home page the restart itself opens. A request that was kept
        // and carried out later would add a second.
        EXPECT_THAT(game.takeVisitedStates(), testing::Contains(testing::StartsWith("UI_Main")).Times(1));
        EXPECT_TRUE(game.canTap("HomePage", "UIE_Button_Battle"));
        EXPECT_TRUE(game.canTap("NavigationBar", "UIE_Button_ToShop"));
    }
}

TEST(Restart, NoRunCanBeBegunWhileItLasts) {
    Game game;
    game.start();
    ErrorHandler::softRestart();
    game.takeVisitedStates();
    // Called before any frame has passed since the restart was asked for. The request must be
    // dropped, not put off, so no dungeon state may follow.
    MainBaseUIRouter::routeToTutorialDungeon();  // as the menu does when its pictures arrive only now
    game.waitForPage(GameStateID::UI_Main_Home);
    EXPECT_THAT(game.takeVisitedStates(), testing::Not(testing::Contains(testing::StartsWith("Dungeon"))));
}

TEST(Restart, NeedsNoServerWhereTheStageHasNoAddress) {
    Game game;
    game.start();
    restartTenTimes(game, [&] { game.waitForState(GameStateID::MainMenu); });
}

}
