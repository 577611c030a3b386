/*
 * Moves the main menu from page to page and out into a dungeon, with one shared record of the
 * state machine, the registered pages and whether the menu is closed. A change of page is checked
 * at once but carried out some frames later, followed by the bars. The way into a dungeon closes
 * the menu, removes its views and only then changes the state. Both ways remember the count of
 * closings and don't change the state if it has moved on meanwhile. Pages have to be registered
 * and the router initialized before a route can lead anywhere.
 */
#include "screens/router/router.h"

#include "flow/gamestatemachine.h"
#include "gameui/loading/loadingui.h"
#include "gameui/loading/miniloadingui.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/login/dailyloginservice.h"
#include "runtime/time/time.h"
#include "screens/bars/navigationbar.h"
#include "screens/bars/topbar.h"
#include "screens/heroes/cardinfointeractor.h"
#include "screens/heroes/mergeinteractor.h"
#include "screens/router/popups.h"
#include "screens/settings/languagesetting.h"

namespace Tavik {

namespace {

struct Router {
    GameStateMachine* machine = nullptr;
    bool isClosed = false;
    int closings = 0;  // a way that was begun before the last one leads nowhere
    // Keyed by the value of the state id; the pages are pointed to, not owned.
    OrderedMap<int, const IMainBaseUIFlowState*> pages;
    VoEvent<const GameStateID*, Ptr<StateParam>> panelShown;
    LanguageSettingInteractor languageSetting;
    CharacterCardInfoInteractor characterCardInfo;
    CharacterMergeInteractor characterMerge;
};
Router& router() {
    // Created on first use and never deleted, so that it can still be used while other static
    // objects are destroyed at exit.
    static auto& all = *new Router;
    return all;
}

const IMainBaseUIFlowState* findPage(const GameStateID& stateId) {
    auto* page = router().pages.find(stateId.value);
    return page ? *page : nullptr;
}

bool mayGoTo(const GameStateID& target) {
    auto& current = MainBaseUIRouter::currentState();
    if (!router().machine || router().isClosed || !findPage(target) || target == current) return false;
    // A current state without a page blocks nothing. The block list is compared by address, so it
    // must point to the very GameStateID objects that callers pass to the route.
    auto* page = findPage(current);
    return !page || std::ranges::count(page->blockStateIds, &target) == 0;
}

template <class Bar> void toggleBar(bool isShown, const GameStateID& stateId, const Ptr<StateParam>& param) {
    if (isShown)
        UIPanelElementManager::showBarPanel<Bar>(param, stateId);
    else
        UIPanelElementManager::hideBarPanel<Bar>();
}

void hideBars() {
    UIPanelElementManager::hideBarPanel<TopBarUIElement>();
    UIPanelElementManager::hideBarPanel<NavigationBarElement>();
}

// The page is left only after its view has gone, so that the run loads into the room that this frees. Until the
// menu comes back no other way leads anywhere: a second finger may have begun one in the same frame.
void leaveFor(const GameStateID& preload, Ptr<StateParam> param) {
    if (router().isClosed) return;
    // Closing comes before the count is copied below. If it raises the count to 3, the step that
    // enters the run holds 3 and goes ahead, unless another closing makes it 4 in the meantime.
    MainBaseUIRouter::close();
    LoadingUI::instance().showPanelLocalized("Loading_Initialization_LoadGameScene", true);
    auto enter = [&preload, param, closings = router().closings] {
        if (closings == router().closings) GameStateMachine::instance().goToState(preload, param);
    };
    UIPanelElementManager::removeUIPanelElementByGroup(MAIN_BASE).onComplete([enter](auto&) {
        LoadingUI::instance().updateLoadingBar(1);
        NextFrame::execute(enter, 1);
    });
}

}

void MainBaseUIRouter::initialize(GameStateMachine& gsm) {
    router().machine = &gsm;
    // Opens the routes again, but leaves the count of closings as it is, so that a change begun
    // before the last closing stays void.
    router().isClosed = false;
    hideBars();  // where the menu is entered anew from one of its pages, they are up and listening
}

void MainBaseUIRouter::close() {
    router().isClosed = true;
    // The flag alone would not do: once the menu is initialized again it is false, and an old
    // change that is still waiting would pass for a new one.
    ++router().closings;
    hideBars();
}

void MainBaseUIRouter::register_(const GameStateID& stateId, const IMainBaseUIFlowState& page) {
    router().pages.add(stateId.value, &page);
}

const GameStateID& MainBaseUIRouter::currentState() {
    auto* machine = router().machine;
    // The home page also stands in while the machine is set but has not started.
    return machine && machine->hasStarted() ? machine->currentState() : GameStateID::UI_Main_Home;
}

void MainBaseUIRouter::route(const GameStateID& stateId, Ptr<StateParam> param) {
    if (!mayGoTo(stateId)) return;
    // The check above has made sure that the target has a page.
    auto& page = *findPage(stateId);
    if (page.showMiniLoadingUI) MiniLoadingUI::instance().showPanel(false);  // the page hides it
    auto change = [&stateId, &page, param, closings = router().closings] {
        if (closings != router().closings) {
            // A change that is given up must take the sign away itself, since the page that would
            // have done so is never shown.
            if (page.showMiniLoadingUI) MiniLoadingUI::instance().hidePanel();
            return;
        }
        // First, so that the page shows what the day has brought.
        if (!page.isTutorial) MainBaseServices::getService<DailyLoginService>().welcomeOnNewDay();
        router().machine->goToState(stateId, param);
        if (!page.isTutorial) applyBars(stateId, param);
    };
    // At a target of 60 frames a second, a page with the sign of waiting changes after 60 / 6 = 10
    // frames, and any other after one.
    NextFrame::execute(change, page.showMiniLoadingUI ? Time::targetFrameRate() / 6 : 1);
}

void MainBaseUIRouter::applyBars(const GameStateID& stateId, const Ptr<StateParam>& param) {
    auto* page = findPage(stateId);
    // For a state without a page the bars stay as they are.
    if (!page) return;
    toggleBar<TopBarUIElement>(page->showTopBar, stateId, param);
    toggleBar<NavigationBarElement>(page->showNavigatorBar, stateId, param);
}

void MainBaseUIRouter::routeToDungeon(Ptr<DungeonPrepareParam> dungeonPrepareParam) {
    leaveFor(GameStateID::Dungeon_Preload, std::move(dungeonPrepareParam));
}

void MainBaseUIRouter::routeToTutorialDungeon() { leaveFor(GameStateID::Dungeon_Preload_Tutorial, {}); }

IVoEvent<const GameStateID*, Ptr<StateParam>>& MainBaseUIRouter::onPanelShownEvent() {
    return router().panelShown;
}

void MainBaseUIRouter::onPanelShown(const GameStateID& stateId, const Ptr<StateParam>& stateParam) {
    router().panelShown.fire(&stateId, stateParam);
}

LanguageSettingInteractor& MainBaseUIRouter::languageSetting() { return router().languageSetting; }
CharacterCardInfoInteractor& MainBaseUIRouter::characterCardInfo() { return router().characterCardInfo; }
CharacterMergeInteractor& MainBaseUIRouter::characterMerge() { return router().characterMerge; }

}
