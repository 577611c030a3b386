/*
 * Leads the player from the start or a finished run to the next place: the tutorial battle, a
 * stage named on the command line, or the home page. onEnter opens the save, enter brings up the
 * services and starts the atlases, and once these are there the way divides. On the way home the
 * panels of the main group are preloaded and bound, and then the run is paid and the login
 * counted. Later steps run in callbacks of futures, so each is wrapped in orGiveUp or has giveUp
 * as its failure handler.
 */
#include "client/start/mainmenu.h"

#include "client/errors/errorconfirmationui.h"
#include "client/start/earlyloads.h"
#include "client/start/startupflowstate.h"
#include "data/battle/stages/chapterinfo.h"
#include "flow/input/inputsystemmanager.h"
#include "flow/options.h"
#include "flow/panelflowstate.h"
#include "flow/settings.h"
#include "gameui/loading/loadingui.h"
#include "gameui/settings/ratingpopup.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/purchase/storemanager.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/services/serviceevent.h"
#include "platform/assets/assetmanager.h"
#include "platform/audio/audio.h"
#include "run/dungeonscenemanager.h"
#include "run/flow/preloadstates.h"
#include "runtime/device/device.h"
#include "runtime/runtime.h"
#include "runtime/store/preferences.h"
#include "runtime/time/time.h"
#include "screens/router/popups.h"
#include "ui/text/fontchanger.h"
#include "ui/text/fontmanager.h"
#include "ui/text/languagemanager.h"
#include "ui/view/scope.h"

namespace Tavik {

static auto preloadAtlas() {
    OptionsController::instance().refreshQuality();
    std::vector<Future<Ptr<SpriteAtlas>>> atlases;
    for (auto* name : {"ATLAS_ChapterIcon", "ATLAS_CharacterIcon", "ATLAS_CharacterIcon_square",
                       "ATLAS_CommonIcon", "ATLAS_GearIcon", "ATLAS_GameItemBox", "ATLAS_PickUpIcon",
                       "ATLAS_MissionUI", "ATLAS_ShopProductIcon", "ATLAS_SkillIcon", "ATLAS_TeamUI"})
        atlases.push_back(AssetManager::loadAtlas(name));
    return futures::sequence(atlases);
}

// The player is told of a step that throws: he would else sit behind the loading screen for ever.
static void orGiveUp(const Callback<>& step) {
    // An exception thrown inside a future's callback would not reach onFailure of the load that
    // called it, so the steps are guarded here.
    try {
        step();
    } catch (const std::exception&) {
        giveUp(std::current_exception());
    }
}

static void bindPanels(const List<LoadedPanel>& panels) {
    for (auto& loaded : panels) {
        auto name = typeName(typeid(*loaded.panel));
        // A panel without a scope is logged and passed over, so the others are still bound.
        if (!loaded.scope) {
            LogUtil::logError(formatText("UIPanelElement {0} has no scope", name));
            continue;
        }
        LogUtil::log(formatText("Load UI: {0} {1}", name, loaded.scope->object().name));
        loaded.bind();
    }
}

// For who develops: the run that the command line asks for, once and without its price.
static bool startFirstStage() {
    // Takes the stage out of the settings while reading it. At the next visit, after that run, the
    // text is empty and the menu opens as usual.
    auto stageId = std::exchange(GameSettings::current().firstStage, {});
    if (stageId.empty()) return false;
    for (auto& chapter : ChapterInfo::manager().values()) {
        if (!chapter->getStage(stageId)) continue;
        auto& settings = GameSettings::current();
        // Has to be set before goToDungeon, which starts the run that uses it.
        DungeonSceneManager::instance()->opening = {settings.firstSecond, settings.firstSeed};
        DungeonService::goToDungeon(chapter->chapterId, stageId, DifficultyMode::Normal, MissionMode::Main);
        return true;
    }
    // Reached when no chapter knows the stage. The caller's orGiveUp catches it and tells the
    // player.
    throw ArgumentException(formatText("No chapter has the stage \"{0}\".", stageId));
}

void MainMenuGameFlowState::onEnter() {
    Time::setTimeScale(1);  // a run may have ended in a pause
    try {
        PlayerDataGateway::getOrCreateInstance();
    } catch (const std::exception&) {
        // Runs only if the player agrees to a new game. The save that could not be opened is set
        // aside first, and then onEnter starts over and can create a new one.
        auto begin = [this] {
            LocalPlayerDataGateway::setAside();
            onEnter();
        };
        auto& file = runtime::Preferences::get().file();
        return ErrorConfirmationUI::instance().offerNewGame(std::current_exception(), file, begin);
    }
    // Comes after the save is open, so the offer of a new game returns without it. onExit sets it
    // back to 0.
    runtime::Runtime::hurry(1);
    orGiveUp([this] { enter(); });
}

void MainMenuGameFlowState::onExit(const GameStateID*) {
    runtime::Runtime::hurry(0);
    loadForLater();
}

// The services come first, as the tutorial check below already asks playerProgress, and the router
// must be ready before the callbacks route anywhere.
void MainMenuGameFlowState::enter() {
    auto& gateway = *PlayerDataGateway::instance();
    PersistentServices::initializeServices(gateway);
    MainBaseServices::initializeServices(gateway);
    MainBaseUIRouter::initialize(GameStateMachine::instance());

    auto atlases = LoadingUI::instance().showWith("Loading_UILoad_SpriteAtlas", preloadAtlas());
    tryGetSharedDataAs("showTutorials", isShowTutorials);
    UIPanelController::instance().disallowBack = isShowTutorials;
    VoStoreManager::instance().init(Device::facts().applicationId);

    auto& account = MainBaseServices::playerProgress();
    // True only with the tutorials on and the step still open. If a result is waiting by then, the
    // block below closes the step and clears the flag, so the player goes on to the menu and does
    // not fight the same battle twice.
    bool isFirstBattleDue = isShowTutorials && account.checkTutorial(TutorialStep::T100_FirstBattle);
    // Where it has just been fought it pays nothing, even if the tutorials are off by now.
    if (auto result = DungeonService::waitingResult();
        result && (isFirstBattleDue || result->stageId == TutorialDungeonPreloadState::STAGE_ID)) {
        account.setTutorialStep(TutorialStep::T100_FirstBattle, /*force=*/false, /*sendAnalytics=*/true);
        // Drops the result before welcomePlayer calls payRun, which would otherwise find it and
        // pay for the tutorial battle.
        DungeonService::forgetRun();
        isFirstBattleDue = false;
    }
    atlases.onFailure(giveUp);
    // The flag is captured by value because enter has returned by the time the atlases are there.
    // The callbacks are attached this late so that the flag has its final value.
    atlases.onSuccess([this, isFirstBattleDue](auto&) {
        orGiveUp([&] {
            if (isFirstBattleDue) return MainBaseUIRouter::routeToTutorialDungeon();
            if (!startFirstStage()) loadMainMenuUI();
        });
    });
}

// Starts only after the atlases have loaded, and goes on in handleUICompleted when every panel of
// the group is there.
void MainMenuGameFlowState::loadMainMenuUI() {
    auto panels = UIPanelElementManager::preloadUIPanelElementByGroup(MAIN_BASE);
    panels.onFailure(giveUp);
    panels.onSuccess(
        [this](const List<LoadedPanel>& loaded) { orGiveUp([&] { handleUICompleted(loaded); }); });
}

// Binds the panels while the loading screen still covers them and hides it only after input, fonts
// and language are set.
void MainMenuGameFlowState::handleUICompleted(const List<LoadedPanel>& panels) {
    ViewAudio::play("BGM", "lobby");
    LoadingUI::instance().showPanelLocalized("Loading_UILoad_UI", true);
    bindPanels(panels);
    LoadingUI::instance().updateLoadingBar(1);
    InputSystemManager::instance().setInputSystemState(InputSystemState::MainMenu);
    FontManager::refreshAllFontAssetData();
    LocalizationFontChanger::instance().setLanguage(LanguageManager::currentLanguage());
    LoadingUI::instance().hidePanel();

    // With the second tutorial battle due, the way ends here: welcomePlayer is skipped, so neither
    // is a run paid nor the login counted on this visit.
    if (isShowTutorials && MainBaseServices::playerProgress().checkTutorial(TutorialStep::T500_SecondBattle))
        return MainBaseUIRouter::route(GameStateID::UI_Main_Home_Tutorial);
    welcomePlayer();
    MainBaseUIRouter::route(GameStateID::UI_Main_Home);
}

void MainMenuGameFlowState::welcomePlayer() {
    setSharedData("PlayerSaveData", &playerSave());
    // The rating popup is tried only if there was a run to pay, so not at a plain start of the
    // game.
    if (DungeonService::payRun()) RatingPopupUIPanel::tryShow();
    ServiceEvent::onMainBaseUIEnter();
    MainBaseServices::getService<DailyLoginService>().doPlayerLogin();
}

}
