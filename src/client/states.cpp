/*
 * Builds the list of states for the game's flow, each paired with the name of its group. A state's
 * place in the list and its group are separate matters: the landing state and the pages of the
 * main menu share "MainBase" though the dungeon stands between them. The order counts because
 * UIInitializationState walks through the states and sets up their panels one after the other.
 */
#include "client/catalogue.h"
#include "client/start/mainmenu.h"
#include "client/start/restart.h"
#include "client/updates/downloadcheck.h"
#include "run/flow/dungeoncombatstate.h"
#include "run/flow/dungeonpausestate.h"
#include "run/flow/dungeonresultstate.h"
#include "run/flow/preloadstates.h"
#include "screens/debug/debugstate.h"
#include "screens/gacha/gachastate.h"
#include "screens/home/homestate.h"
#include "screens/inventory/inventorystate.h"
#include "screens/shop/shopstate.h"
#include "screens/team/teamstate.h"
#include "screens/tutorial/gachatutorial.h"
#include "screens/tutorial/hometutorial.h"
#include "screens/tutorial/teamtutorial.h"

namespace Tavik {

// The fold over the comma runs from left to right, so the states are appended just as the type
// arguments are written. Each must have a constructor without arguments.
template <class... State> static void add(List<GameStateMachine::Member>& states, const char* group) {
    (states.push_back({makePtr<State>(), group}), ...);
}

// States with a panel set up their screens in this order.
List<GameStateMachine::Member> makeGameStates() {
    List<GameStateMachine::Member> states;
    add<LandingState, MainMenuGameFlowState>(states, "MainBase");

    add<DungeonStartState, TutorialDungeonPreloadState, DungeonCombatState, DungeonPauseState,
        DungeonResultState>(states, "Dungeon");

    // ---- The pages of the main menu
    add<MainMenuDebugUIState, MainMenuDormmateUIState, MainMenuGachaUIState, MainMenuGachaUITutorialState,
        MainMenuHomeUIState, MainMenuHomeUITutorialState, MainMenuShopUIState, MainMenuTeamUIState,
        MainMenuTeamUITutorialState>(states, "MainBase");

    // ---- The start
    add<StartState, SplashScreenState, LanguageSetupState, BootstrappingState, InfoLoadState, UILoadState,
        SoundLoadState, InitializationState, Click2StartState, SoundDelayLoadState, UIInitializationState>(
        states, "Bootstrapping");
    // Restarting shares the group of the first start.
    add<RestartGameState, RestartVersionCheckState, RestartExternalLoginState, RestartBackEndLoginState,
        RestartInitializationState>(states, "Bootstrapping");
    // The chain of next states from Start to MainMenu does not lead through these two.
    add<VersionCheckState, AllowDownloadCheckState>(states, "Bootstrapping");
    return states;
}

}
