/*
 * Brings the game up from one component and tears it down again. When the component is created it
 * sets up logging, services, assets, the world clock and a shared time value in that order, then
 * hands the states to the state machine and starts it a frame later. The setting flags and the
 * login method are settled early in this sequence, because the start-up parameters are built from
 * them at the end. Quality changes arrive through a listener that is registered along with the
 * assets.
 */
#include "client/clientmain.h"

#include "client/backend/requestclient.h"
#include "client/catalogue.h"
#include "client/errors/errorhandler.h"
#include "data/table/configdataloader.h"
#include "data/table/localizationinfo.h"
#include "data/worldtimefetcher.h"
#include "flow/options.h"
#include "flow/settings.h"
#include "gameui/loading/loadingui.h"
#include "gameui/standins/standins.h"
#include "mainbase/services/mainbaseservices.h"
#include "platform/assets/assetmanager.h"
#include "platform/assets/spriteatlassystem.h"
#include "platform/audio/audio.h"
#include "platform/services/analytics.h"
#include "platform/services/gamingservices.h"
#include "platform/services/mediationbridge.h"
#include "platform/services/socialplatform.h"
#include "platform/tavikdebug.h"
#include "runtime/device/device.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/material.h"
#include "runtime/draw/output/screen.h"
#include "runtime/scene.h"
#include "runtime/store/preferences.h"
#include "runtime/time/time.h"
#include "ui/fitting/safeframeui.h"
#include "ui/fitting/screenaspectfitter.h"
#include "ui/graphics/spritebinder.h"

namespace Tavik {

namespace {

struct QualityLevel {
    const char* name;
    int frameRate;
    float renderScale;
};
// The order is part of the meaning: a row's index is the level number given to runtime::Quality,
// and initAssets() hands over the names in the same order. "SD" is level 0, "HD" is level 1.
constexpr QualityLevel QUALITY_LEVELS[] = {
    {"SD", 30, 0.5f}, {"HD", 120, 1}, {"FHD", 120, 1}, {"UHD", 240, 1}};
// Stands in for a quality name that has no row, so that the frame rate and the render scale still
// get usable values.
constexpr QualityLevel UNKNOWN_QUALITY = {"", 120, 1};

// Keeps the screen black where no other camera draws.
SceneObject& createHiddenCamera() {
    SceneObject& object = runtime::createObject("HiddenCamera");
    auto& camera = object.add<Camera>();
    // An empty mask draws no objects, and the low depth puts this camera behind those with a
    // higher one. It only fills what they leave free.
    camera.cullingMask = 0;
    camera.depth = -100;
    object.keptAcrossScenes = true;
    return object;
}

// A player's log holds only errors; who develops sees every line.
void initLogging() {
    auto logger = makePtr<TavikLogger>();
    TavikDebug::setLogger(logger);
    if (GameSettings::current().develop) return;
    // Each bound function holds its own copy of the pointer, so the logger outlives this function.
    LogUtil::setLoggers(std::bind_front(&ILogger::log, logger), std::bind_front(&ILogger::warning, logger),
                        std::bind_front(&ILogger::error, logger),
                        std::bind_front(&ILogger::exception, logger));
}

void initOutsideServices() {
    auto& settings = GameSettings::current();
    bool isDebug = ClientMain::isDevelopmentMode();
    TavikPlatform::initialize({isDebug});
    TavikAnalytics::initialize({Device::facts().applicationId, isDebug, settings.attributionKey});
    TavikAnalytics::start({});
    // The bridge has to exist and hold its key before TavikAds::initialize() is called on the next
    // line.
    VoMediationBridge::createInstance()->sdkKey = settings.advertKey;
    TavikAds::initialize();
    installStandIns();
}

// The player can go on without the world's clock. A run is not interrupted for it.
void tellOfSilentClock(const std::exception_ptr& failure) {
    if (!MainBaseServices::areRegistered()) return;
    // Only these two ways are offered. Choosing the restart fails the returned future with
    // RestartGameException, which the empty handler below takes in.
    ErrorHandler::handleError(failure, ErrorResolution::SoftRestart | ErrorResolution::Ignore)
        .onFailure([](const std::exception_ptr&) {});  // that is how a restart answers
}

void initWorldClock() {
    WorldTimeFetcher::host = GameSettings::current().worldClockHost;
    WorldTimeFetcher::getJson = [](const std::string& endpoint) {
        static auto& client = *new JsonWebRequestClient;
        // Shared by all calls. It is empty until the first request, hence the test before
        // isCompleted(). While a request is pending, a second caller gets the same future, and
        // with it the one failure handler; once it has completed, the next call sends a new
        // request.
        static auto& latest = *new Future<Ptr<const runtime::Json>>;
        if (latest && !latest.isCompleted())
            return latest;  // a login asks twice, and the player is told once
        // NoHandle leaves the telling to tellOfSilentClock(), which is attached once per request
        // and not once per caller.
        latest = client.makeRequestTree(HTTPRequest::GET, endpoint, "", ErrorResolution::NoHandle);
        latest.onFailure(tellOfSilentClock);
        return latest;
    };
}

// For materials that move while the game's own time stands still.
void publishUnscaledTime() {
    // The property id is looked up once, when the task is made, and kept in the lambda for its
    // later runs.
    UnscaledFrameTimeScheduler::Shared().addRepeatingTask(
        0, 0.05f, [id = runtime::propertyId("_UnscaledTime")] {
            runtime::globalValues().set(id, float(Time::unscaledTime()));
        });
}

}

// Wider than the develop setting alone. A debug build without that setting counts as development
// here, yet initialize() still gives it the release parameters.
bool ClientMain::isDevelopmentMode() { return GameSettings::current().develop || Device::facts().debugBuild; }

// An empty stored text counts as no user. onCreated() then leaves the crash field out, and
// createStartUpParam() turns the missing id back into an empty text.
std::optional<std::string> ClientMain::getLocalUserId() {
    std::string id = runtime::Preferences::get().text(PreferenceKeys::localUserId());
    return id.empty() ? std::nullopt : std::optional(id);
}

void ClientMain::handleQualityChanged(const std::string& quality) {
    // The name must match exactly, including case. "SD" gives 30 frames at half scale, "UHD" 240
    // at full scale. An unmatched name yields the end of the table, which must not be
    // dereferenced, so the fallback row is chosen first.
    auto* found = std::ranges::find(QUALITY_LEVELS, quality, &QualityLevel::name);
    runtime::Quality::setLevel(int(found - QUALITY_LEVELS));
    const QualityLevel& level = found == std::end(QUALITY_LEVELS) ? UNKNOWN_QUALITY : *found;
    Time::setTargetFrameRate(level.frameRate);
    SpriteAtlasSystem::setQuality(quality);
    UI::BaseSpriteBinder::setQuality(quality);
    Screen::setRenderScale(level.renderScale);
}

void ClientMain::onCreated() {
    _instance = this;
    object().keptAcrossScenes = true;
    // Set ahead of initialize(), so that the fields are already there if the start itself crashes.
    Device::crashFields().set("Executable Type", "Client");
    if (auto userId = getLocalUserId()) Device::crashFields().set("Game User ID", *userId);
    _hiddenCamera = createHiddenCamera();
    MainThreadExecutor::create();
    Device::keepAwake(true);
    initialize();
}

void ClientMain::initialize() {
    initLogging();
    if (!GameSettings::current().develop) {
        // Replaces the whole flag set, so it must come before clickToStart is looked at below. The
        // other way round, SimulateWebGL would be lost again.
        initReleaseBootstrapParams();
        ScreenAspectFitter::setSafeFrame(&SafeFrameUI::instance());
    }
    if (GameSettings::current().clickToStart) setting = setting | ClientSettingFlag::SimulateWebGL;
    TavikService::initServices();
    initAssets();
    initOutsideServices();
    initWorldClock();
    publishUnscaledTime();

    GameStateMachine::instance().onInitialize(makeGameStates());
    // The states must be handed over before the start. The parameters are built inside the lambda,
    // so they show the settings as they are a frame later and not as they are now.
    NextFrame::execute(live(this, [this] { GameStateMachine::instance().start(createStartUpParam()); }), 1);
}

void ClientMain::initReleaseBootstrapParams() {
    // This is an assignment, so the development defaults go. BuildBytes is not among the new
    // flags, while the tutorials and LoadBundle now are: 158 | 32 = 190.
    setting = ClientSettingFlag::ReleaseSetting | ClientSettingFlag::UseLocalImages;
    authMethod = GameSettings::current().authenticateMethod;
}

void ClientMain::initAssets() {
    AssetManager::initialize();

    std::vector<std::string> names;
    for (auto& level : QUALITY_LEVELS) names.push_back(level.name);
    runtime::Quality::setNames(std::move(names));
    auto& options = OptionsController::instance();
    // The listener is in place before any refreshQuality() that a preload sets off below.
    listening += OptionsController::onQualityChanged().register_(handleQualityChanged);

    LocalizationInfo::manager();  // from here on keys find their texts

    // Asked anew at each call, so the loading screen sees the requests that are pending at that
    // time.
    LoadingUI::instance().pendingRequests = [] {
        return UserServerRequestClient::instance().pendingRequestFutures();
    };
    UIPanelElementManager::setLoadingScreen(&LoadingUI::instance());
    // Applies the quality again whenever panels begin to preload.
    listening += UIPanelElementManager::preloadBegins().register_([&options] { options.refreshQuality(); });
}

// Gathers the flags, the settings and the device's facts under the text keys by which the start
// state receives them. With the development defaults, 1 | 16 | 32 = 49, "BuildBytes" is true,
// while "LoadBundle" and both tutorial keys are false.
Ptr<StartState::Param> ClientMain::createStartUpParam() const {
    using enum ClientSettingFlag;
    // True only if all bits of the flag are set, which matters for combined flags such as
    // ShowAllTutorial.
    auto has = [this](ClientSettingFlag flag) { return ClientSettingFlagExtension::hasFlag(setting, flag); };
    auto& settings = GameSettings::current();
    auto audio = makePtr<EngineAudioSystemCreateParam>();
    audio->templateKey = "AudioSystem";

    // SimulateWebGL feeds two keys, "DelayLoadSound" and "ClickToStart", so the clickToStart
    // setting switches both on.
    const std::pair<const char*, SharedValue> all[] = {
        {"UserId", getLocalUserId().value_or("")},
        {"Version", Device::facts().version},
        {"Language", settings.language},
        {"ShowSplashScreen", settings.showSplashScreen},
        {"AuthenticateMethod", authMethod},
        {"BuildBytes", has(BuildBytes)},
        {"LoadBundle", has(LoadBundle)},
        {"DelayLoadSound", has(SimulateWebGL)},
        {"ShowTutorials", has(ShowTutorials)},
        {"ShowSubTutorials", has(ShowSubTutorials)},
        {"ClickToStart", has(SimulateWebGL)},
        {"ByteRoot", ByteConfigDataHelper::defaultByteRoot()},
        {"SystemByteRoot", ByteConfigDataHelper::defaultSystemByteRoot()},
        {"AudioSystemCreateParam", audio},
        {"UIRootPath", "LocalUI/UIRoot"},
        {"BattleSceneName", "Dungeon"},
        {"DummyData", has(DummyData)},
        {"AssetPlatform", settings.assetPlatform},
    };
    auto param = makePtr<StartState::Param>();
    for (auto& [key, value] : all) param->addStartUpParam(key, value);
    return param;
}

void ClientMain::onDestroyed() {
    TavikAnalytics::clear();
    AssetManager::dispose();
    // Runs after the assets are disposed of, so a callback must not count on them. It may be
    // unset.
    if (onDispose) onDispose();
    destroy(_hiddenCamera);
}

void ClientMain::onAppQuit() { TavikAnalytics::clear(); }

}
