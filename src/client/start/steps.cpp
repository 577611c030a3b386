/*
 * Does the work of the start-up steps, each of which ends in goToNextState or hands a future to
 * goOnAfter or after, which go on when it succeeds. StartState puts the bootstrap parameters into
 * the shared data, and the later steps read them from there by param. Some failures, such as those
 * of the audio, are turned into a plain false so that the game goes on, while the others reach
 * fail. The loading panel is shared by the steps, and the one that shows it often leaves it to a
 * later one to hide it.
 */
#include "client/start/steps.h"

#include "client/catalogue.h"
#include "client/errors/errorconfirmationui.h"
#include "client/platformcontroller.h"
#include "client/start/splashscreen.h"
#include "client/start/titlescreenui.h"
#include "data/older/controllers/notificationcontroller.h"
#include "flow/options.h"
#include "flow/panelflowstate.h"
#include "gameui/loading/loadingui.h"
#include "mainbase/save/refusedsave.h"
#include "platform/assets/assetmanager.h"
#include "platform/assets/scenemanager.h"
#include "platform/assets/textfontsettings.h"
#include "platform/audio/audio.h"
#include "runtime/device/device.h"
#include "runtime/runtime.h"
#include "runtime/store/preferences.h"
#include "ui/models/studio.h"
#include "ui/text/fontmanager.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

void StartState::_onEnter() {
    for (auto [key, value] : castPtr<Param>(stateParam)->bootstrapParams) setSharedData(key, value);
    goToNextState();
}

void SplashScreenState::_onEnter() {
    if (!param<bool>("ShowSplashScreen")) return goToNextState();
    // onEnter has just passed 1. This step only waits, so it passes 0, and the onEnter of the next
    // step passes 1 again.
    runtime::Runtime::hurry(0);
    // It may not be skipped, so it runs its full time. What the future holds does not matter to
    // goOnAfter, only that it succeeds.
    goOnAfter(SplashScreenController::instance().showSplashScreen(false));
}

// The first key that is not blank wins: with a blank parameter and "de" in the options the result
// is "de". Only the language of the device is converted to a supported one; the other two are
// returned as they stand.
std::string LanguageSetupState::startUpLanguage() const {
    for (auto& key : {param<std::string>("Language"), OptionsController::instance().language()})
        if (!trimText(key).empty()) return key;
    return LanguageManager::convertToSupportedLanguage(Device::facts().language)->key;
}

// Without one of them no panel can be loaded, and the player would be told of the first of those instead.
static void demandFonts(const TextFontSettings& fonts, const std::string& language) {
    // Fonts of other languages are passed over, so one that is missing there does not stop the
    // start.
    for (auto& setting : fonts.settings)
        for (auto& pair : setting.fontPairs)
            if (setting.language == language && !Assets::get<Font>(pair.fontAsset.id))
                throw TavikAssetException("The font " + pair.fontAsset.id + " cannot be loaded.");
}

static std::string namesOfLanguages() {
    auto names = ListExtension::map(LanguageManager::getAllLanguage(), [](auto& each) { return each->key; });
    return joinText(names, ", ");
}

void LanguageSetupState::_onEnter() {
    FontManager::instance().initialize();
    auto fontSettings = then(LanguageManager::loadSettingsAsync().value(), [this](auto&) {
        // Stored under the key that startUpLanguage looks at first, so the calls further down get
        // the same answer again, even if the options should change meanwhile.
        setSharedData("Language", startUpLanguage());
        return FontManager::loadFontSettingAssetAsync().value();
    });
    goOnAfter(then(fontSettings, [this](const Ptr<TextFontSettings>& fonts) {
        // Registered before setLanguage is called below, so that the FontManager can hear of this
        // first change too. The member keeps the registration after the callback has returned.
        _fontChanges = LanguageManager::preLanguageChangeEvent().register_(FontManager::changeLanguage);
        Language language;
        if (!LanguageManager::tryGetLanguage(startUpLanguage(), language))
            LogUtil::logError(
                formatText("There is no language \"{0}\", only {1}", startUpLanguage(), namesOfLanguages()));
        demandFonts(*fonts, language->key);
        LanguageManager::setLanguage(language->key);
        return AssetManager::loadFontAsync(*language);
    }));
}

static Future<bool> loadAnimatedModelStudio() {
    // When the step is entered again, the studio that is already there is kept and no second one
    // is made.
    if (AnimatedModelStudio::instance()) return futures::sTrue();
    AnimatedModelStudio::setStudioAssetPath("LocalUI/ModelStudio");
    return AnimatedModelStudio::createStudio(AssetLoadOption::ForceLoadLocal);
}

void UILoadState::_onEnter() {
    constexpr int MEGABYTES_FOR_HD = 2000;
    auto& options = OptionsController::instance();
    // A blank quality means that none has been chosen yet. Then 1999 megabytes give "SD" and 2000
    // give "HD"; a choice already made is left as it is and only applied anew.
    if (trimText(options.quality()).empty())
        options.setQuality(Device::facts().memoryMegabytes < MEGABYTES_FOR_HD ? "SD" : "HD");
    else
        options.refreshQuality();
    goOnAfter(loadAnimatedModelStudio());
}

// The system is made known and the volumes are set before the first tune is asked for. Only a tune
// that fails to load is recovered here, and the audio system stays in use; an exception from the
// lines above it is left to the recovery in SoundLoadState.
static Future<bool> startAudio(const Ref<IAudioSystem>& system) {
    TavikAudio::initialize(system, {"BGM", "SFX", "UI", "VO"});
    OptionsController::instance().initializeVolumeOptions();
    auto tune = futures::map(system->loadOrPlaySound("BGM", "default", 0, true),
                             [system](bool) { system->play("BGM", "default"); });
    return futures::recoverWith(tune, [](auto& failure) {
        LogUtil::logException(failure);
        return futures::sFalse();
    });
}

void SoundLoadState::_onEnter() {
    auto how = param<Ptr<AudioSystemCreateParam>>("AudioSystemCreateParam");
    // Thrown straight out of _onEnter, so it ends in the error dialog. An audio system that cannot
    // be created is milder: it is logged below and becomes false, with which the step goes on.
    if (!how) throw Exception("Missing or Invalid AudioSystemCreateParam Params in Bootstrap State");

    auto audio =
        futures::recoverWith(then(PlatformController::createAudioSystem(how), startAudio), [](auto& failure) {
            LogUtil::logError("Failed to create Audio System");
            LogUtil::logException(failure);
            return futures::sFalse();
        });
    goOnAfter(LoadingUI::instance().showWith("Loading_SoundLoad", audio));
}

Future<bool> InitializationState::loadBattleScene() {
    auto name = param<std::string>("BattleSceneName");
    // No name is no failure: the step ignores the bool and goes on without a battle scene. A scene
    // that is named but fails to load goes to fail.
    if (trimText(name).empty()) return futures::sFalse();
    return SceneManager::loadSceneAsync(name, runtime::SceneMode::ADD);
}

void InitializationState::_onEnter() {
    after(LoadingUI::instance().showWith("Loading_Initialization_LoadGameScene", loadBattleScene()),
          [this](bool) {
              LoadingUI::instance().showPanelLocalized("Loading_Initialization_InitializeUser", false);
              onInitializeController(
                  AuthenticationResultData::of("publicToilet", std::string(37, '0'), 1675851889144));
              goToNextState();
          });
}

void Click2StartState::_onEnter() {
    if (!param<bool>("ClickToStart")) return goToNextState();
    runtime::Runtime::hurry(0);
    LoadingUI::instance().hidePanel();
    auto& title = TitleScreenUI::instance();
    title.setVersion(Device::facts().version);
    // There is no future to wait for here. The flow stands still until the button calls start.
    title.setClickStartButton([this] { start(); });
    title.showPanel();
}

void Click2StartState::start() {
    // The state stays the current one for a frame after the first click, so the state alone would
    // let a second click through. By then the panel has been hidden, and the question whether it
    // is enabled stops it.
    if (!isCurrentGameState() || !TitleScreenUI::instance().enabled()) return;
    TitleScreenUI::instance().hidePanel();
    goToNextState();
}

void SoundDelayLoadState::_onEnter() {
    // The panel is left standing, and UIInitializationState hides it when the common panels are
    // there.
    LoadingUI::instance().showPanelLocalized("Loading_SoundLoad", true);
    goToNextState();
}

void UIInitializationState::_onEnter() {
    // Set on leaving the step, so a later pass through it skips the panels of the states and only
    // loads the common group again.
    if (!_initialized) {
        LoadingUI::instance().showPanelLocalized("Loading_UIInitialization", false);
        // Goes through the states in the order in which makeGameStates lists them, and passes over
        // those without a panel.
        for (auto& member : GameStateMachine::instance().states())
            if (auto withPanel = castPtr<PanelFlowState>(member.state)) withPanel->initializeUI();
        registerGamePanels();
    }

    auto common = UIPanelElementManager::preloadUIPanelElementByGroup("Common");
    // There may be no future for the group at all. An empty list takes its place, so the rest runs
    // the same way and binds nothing.
    after(common ? common : futures::success(List<LoadedPanel>()), [this](const List<LoadedPanel>& panels) {
        for (auto& panel : panels) panel.bind();
        LoadingUI::instance().hidePanel();
        // One frame passes here and another in goToNextState, so the step is left two frames after
        // the loading panel is hidden. The Param made here is what LandingState reads.
        NextFrame::execute([this] { goToNextState(makePtr<Param>(param<bool>("ShowTutorials"))); }, 1);
    });
}

void UIInitializationState::onExit(const GameStateID*) {
    // The exchange sets the flag and gives its old value, so the notifications are initialized at
    // the first exit only.
    if (!std::exchange(_initialized, true)) ZephGameEngine::NotificationController::instance().initialize();
    if (auto& studio = AnimatedModelStudio::instance()) studio->setOpen(true);
    // Already hidden when all went well, but the step can also be left before its panels are
    // loaded.
    LoadingUI::instance().hidePanel();
}

void LandingState::_onEnter() {
    auto& store = runtime::Preferences::get();
    if (!store.isUnread()) return land();
    // Handed to the dialog and run only when that calls it; until then the step stays where it is.
    // It lands even if the file could not be set aside.
    auto begin = [this, &store] {
        try {
            store.setUnreadAside();
        } catch (const std::exception&) {  // he can play, and is told that nothing is stored
            LogUtil::logException(std::current_exception());
        }
        land();
    };
    Exception why("The file of the save cannot be read: " + store.file().string());
    ErrorConfirmationUI::instance().offerNewGame(makeError(why), store.file().parent_path(), begin);
}

void LandingState::land() {
    playOnIfRefused(storeEntries);  // better to learn it now than after the first run

    LoadingUI::instance().showPanelLocalized("Loading_Landing", false);
    // Without such a Param the shared value is left as it was. The key differs in its first letter
    // from the start-up parameter "ShowTutorials".
    if (auto told = castPtr<UIInitializationState::Param>(stateParam))
        setSharedData("showTutorials", told->showTutorials);
    goToNextState(stateParam);
}

void LandingState::onExit(const GameStateID*) { LoadingUI::instance().hidePanel(); }

}
