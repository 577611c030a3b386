#pragma once
// The one way from page to page of the main menu, and out of it into a run.
//
//   MainBaseUIRouter::route(GameStateID::UI_Main_Shop);
#include "flow/gamestateid.h"
#include "reactive/event.h"

namespace Tavik {

class CharacterCardInfoInteractor;
class CharacterMergeInteractor;
class GameStateMachine;
class LanguageSettingInteractor;
struct DungeonPrepareParam;

// How a page wants to be presented.
struct IMainBaseUIFlowState {
    bool showMiniLoadingUI = false;  // it takes a moment to fill, and comes behind the sign of waiting
    bool isTutorial = false;         // it sees to the bars itself
    bool showTopBar = false, showNavigatorBar = false;
    List<const GameStateID*> blockStateIds = {};  // where the player may not go from here
};

class MainBaseUIRouter {
public:
    static void initialize(GameStateMachine& gsm);
    // For a restart or a run: takes the bars down, ends the ways that were begun, and begins none until
    // `initialize`.
    static void close();
    // The page must live for the whole run. Throws for a second one with that id.
    static void register_(const GameStateID& stateId, const IMainBaseUIFlowState& page);

    static const GameStateID& currentState();  // the home page until there is one

    // Changes the page some frames later. Ignored for one that is unknown, current or blocked.
    static void route(const GameStateID& stateId, Ptr<StateParam> param = {});
    // Both put up the loading screen and destroy the views of the main menu.
    static void routeToDungeon(Ptr<DungeonPrepareParam> dungeonPrepareParam);
    static void routeToTutorialDungeon();

    // A page announces that it is ready.
    static IVoEvent<const GameStateID*, Ptr<StateParam>>& onPanelShownEvent();
    static void onPanelShown(const GameStateID& stateId, const Ptr<StateParam>& stateParam);
    // Shows and hides the two bars as the page asks.
    static void applyBars(const GameStateID& stateId, const Ptr<StateParam>& param = {});

    // What several pages share.
    static LanguageSettingInteractor& languageSetting();
    static CharacterCardInfoInteractor& characterCardInfo();
    static CharacterMergeInteractor& characterMerge();
};

}
