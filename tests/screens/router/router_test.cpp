/*
 * Tests the router with a page of their own whose panel is registered for the purpose. The fixture
 * starts the game, adds the page's state to the state machine and counts how often the router
 * announces the page. The tests then ask for the page and check the sign of waiting, the bars and
 * the announcements, often to the frame.
 */
#include <gtest/gtest.h>

#include "players/game.h"
#include "runtime/time/time.h"
#include "screens/router/pagestate.h"

namespace Tavik {

namespace {

const GameStateID& SLOW = GameStateID::UI_Main_Character;  // which the game itself has no page for

struct SlowPage : UIPanelElement {};

// Asks for the sign of waiting and the navigation bar but not for the top bar, which is why that
// one must vanish on this page. It can be told to throw while its panel is being shown.
struct SlowState : MainBaseUIFlowState<SlowState, SlowPage> {
    SlowState() : MainBaseUIFlowState(SLOW, {.showMiniLoadingUI = true, .showNavigatorBar = true}) {}
    void pageUIOnPanelShowing(SlowPage&, const Ptr<StateParam>&) override {
        if (fails) throw Exception("The page is torn.");
    }
    void onEnterFullScreen() override { ++fullScreens; }
    bool fails = false;
    int fullScreens = 0;
};

}

struct Routing : testing::Test {
    Game game;
    Ptr<SlowState> slow = makePtr<SlowState>();
    int announcements = 0;
    // Declared after the counter that its callback changes, so the counter exists before the first
    // event can arrive.
    Registration listening = MainBaseUIRouter::onPanelShownEvent().register_(
        [this](const GameStateID* page, const Ptr<StateParam>&) { announcements += *page == SLOW; });

    Routing() {
        game.start();
        GameStateMachine::instance().initialize({{slow, MAIN_BASE}});
        // The panel must be registered before initializeUI, which sets up the state's page.
        UIPanelElementManager::register_<SlowPage>(MAIN_BASE, "UI/MainBase/Parts/Page");
        slow->initializeUI();
        // Forgets the states visited while starting, so that a test sees only its own.
        game.takeVisitedStates();
    }
};

TEST_F(Routing, ASlowPageComesBehindTheSignOfWaitingAndSetsTheBars) {
    MainBaseUIRouter::route(SLOW);
    // The page must come with the 20th frame, a sixth of a second after the request, and not with
    // the 19th.
    game.step(19);  // of 120 a second
    EXPECT_TRUE(game.isShown("MiniLoadingUI"));
    EXPECT_TRUE(game.isIn(GameStateID::UI_Main_Home));
    game.step();
    EXPECT_TRUE(game.isIn(SLOW));
    EXPECT_FALSE(game.isShown("TopBar"));
    EXPECT_TRUE(game.isShown("NavigationBar"));

    // Being in the state is not yet being shown: the announcement comes 19 frames later, at frame
    // 39.
    game.step(18);
    EXPECT_EQ(announcements, 0);
    game.step();
    EXPECT_EQ(announcements, 1);
    EXPECT_FALSE(game.isShown("MiniLoadingUI"));
    game.openPage("Home");
    EXPECT_TRUE(game.isShown("TopBar"));
}

TEST_F(Routing, UnknownCurrentAndBlockedPagesAreIgnored) {
    MainBaseUIRouter::route(GameStateID::UI_Main_Talent);
    MainBaseUIRouter::route(GameStateID::UI_Main_Home);
    game.pass(0.5);
    EXPECT_TRUE(game.takeVisitedStates().empty());

    MainBaseUIRouter::route(SLOW);
    game.waitForPage(SLOW);
    slow->blockStateIds = {&GameStateID::UI_Main_Home};
    game.tap("NavigationBar", "UIE_Button_ToSpaceShip");
    game.pass(0.5);
    EXPECT_TRUE(game.isIn(SLOW));
    // The fixture has initialized this state already, and a second time is refused.
    EXPECT_THROW(slow->initializeUI(), ArgumentException);
}

TEST_F(Routing, OnlyTheCurrentPageHearsOfFullScreenPopups) {
    slow->enterFullScreenPopup();
    EXPECT_TRUE(game.isShown("TopBar"));
    MainBaseUIRouter::route(SLOW);
    game.waitForPage(SLOW);
    // The first call, made while Home was open, must not have counted, so the total is 1.
    slow->enterFullScreenPopup();
    EXPECT_EQ(slow->fullScreens, 1);
}

TEST_F(Routing, TheSignGoesAfterAPageThatThrows) {
    slow->fails = true;
    // Expected errors are named before the route that causes them, as the driver throws at any
    // other.
    game.log.expect("Show Panel Failure");
    game.log.expect("The page is torn.");
    MainBaseUIRouter::route(SLOW);
    game.waitForPage(SLOW);
    game.openPage("Home");
}

TEST_F(Routing, TheSignGoesAfterTwoRequestsForOnePage) {
    MainBaseUIRouter::route(SLOW);
    game.step(3);
    MainBaseUIRouter::route(SLOW);
    game.waitForPage(SLOW);
    // Both requests are announced, though they lead to one page.
    EXPECT_EQ(announcements, 2);
}

TEST_F(Routing, TheSignGoesAfterARunThatEndedInAPause) {
    // Time stands still when the new run begins, and the page must still arrive.
    Time::setTimeScale(0);
    GameStateMachine::instance().goToState(GameStateID::MainMenu);
    game.waitForState(GameStateID::UI_Main_Home);
    MainBaseUIRouter::route(SLOW);
    game.waitForPage(SLOW);
}

}
