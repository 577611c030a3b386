/*
 * Asks the back end at start-up which builds are due, then either halts for an update or makes the
 * asset bundles ready. _onEnter chains the status answer, getAssetManifest and initAssetManifest,
 * each waiting for the one before. A halt travels down that chain as a failed future. loadManifest
 * and buildIndex each decide by a BundleSetup read from the same state, so their cases have to
 * match. The restart variant replaces both steps and compares the server's builds with those kept
 * in ClientVersionController, which a first start fills in.
 */
#include "client/updates/versioncheck.h"

#include "client/errors/errorhandler.h"
#include "client/platformcontroller.h"
#include "client/start/titlescreenui.h"
#include "client/updates/appupdateconfirmationui.h"
#include "client/updates/versions.h"
#include "gameui/loading/loadingui.h"
#include "platform/download/assetmanifest.h"
#include "runtime/device/device.h"

namespace Tavik {

using enum AssetBundleLocation;

BundleSetup::BundleSetup(const StartUpStep& state)
    : loadBundle(state.param<bool>("LoadBundle")),
      isEncrypted(state.param<bool>("BundleEncrypted")),
      platform(state.param<std::string>("AssetPlatform")),
      location(state.param<AssetBundleLocation>("BundleLocation")),
      manifestType(state.param<LocalAssetBundleManifestType>("LocalBundleManifestType")) {}

// Editor bundles count as raw whatever the manifest type says. With a server in play the type is
// not looked at, so ServerAndLocal is not raw even when the type is Raw.
bool BundleSetup::isRaw() const {
    return location == Editor || (location == LocalOnly && manifestType == LocalAssetBundleManifestType::Raw);
}

std::string BundleSetup::localRoot() const {
    return location == Editor ? AssetBundleProperty::getEditorAssetBundleRoot(platform)
                              : AssetBundleProperty::localAssetBundleRoot();
}

// The game does not go on, and the player has been told why.
template <class T> static Future<T> waitForUpdate(const char* reason) {
    return futures::failure<T>(makeError(StartUpStep::Halt(reason)));
}

static void confirmHotUpdateRestart() {
    LogUtil::logWarning("Hard Restart");
    PlatformController::hardRestartGame();
}

// Does not wait for the patch: the callback acts later, when the download has ended or failed.
// Meanwhile isUpdateAvailable has already answered true, which keeps the start-up from going on.
static void forceHotUpdate(const SystemService::GameStatusData& status) {
    auto patch = PlatformController::getHotUpdateBridge().forceHotUpdate(
        status.minHotPatchBuildNo, status.hotPatchVersion, status.targetArchitecture);
    LoadingUI::instance()
        .showWith("Loading_ForceHotUpdate", patch)
        .onComplete([](const Validation<bool>& outcome) {
            // Any outcome without an exception counts as success; the flag inside it is not looked
            // at.
            if (!outcome.hasException()) return confirmHotUpdateRestart();
            LogUtil::logException(outcome.exception());
            ErrorHandler::handleError(makeError(ZephException("UPDATE_FORCE_HOT_UPDATE_DOWNLOAD_FAILED")),
                                      ErrorResolution::HardRestart)
                .onFailure([](const std::exception_ptr&) {});  // that is how a restart answers
        });
}

// True once the patch lies ready, and the game restarts for it.
static bool backgroundHotUpdate(const SystemService::GameStatusData& status) {
    auto& bridge = PlatformController::getHotUpdateBridge();
    auto progress = bridge.getBackgroundHotUpdateStatus(status.targetHotPatchBuildNo);
    if (progress == BackgroundHotUpdateStatus::Ready) confirmHotUpdateRestart();
    // None begins a download and Downloading leaves it running. Both return false, so the player
    // goes on with the present build, and a later check for the same build number can find the
    // patch Ready.
    if (progress == BackgroundHotUpdateStatus::None)
        bridge.backgroundHotUpdate(status.targetHotPatchBuildNo, status.hotPatchVersion,
                                   status.targetArchitecture);
    return progress == BackgroundHotUpdateStatus::Ready;
}

bool VersionCheckState::isUpdateAvailable(const GameStatusData& status) {
    // Comes before the returns below, so the address is taken over even when an update halts the
    // start. A blank one leaves the current address in place.
    if (!trimText(status.cdnUrl).empty()) APIEndpoint::setCurrentStageCdnUrl(status.cdnUrl);
    // The order ranks the demands: a new client, then a forced patch, then a background one. With
    // an update URL and a minimum build of 12, the panel is shown and no patch is begun.
    if (!status.clientUpdateUrl.empty()) {
        AppUpdateConfirmationUI::instance().showPanel(
            makePtr<AppUpdateConfirmationUI::Param>(status.clientUpdateUrl));
        return true;
    }
    if (status.minHotPatchBuildNo >= 1) {
        forceHotUpdate(status);
        return true;
    }
    return status.targetHotPatchBuildNo >= 1 && backgroundHotUpdate(status);
}

void VersionCheckState::_onEnter() {
    LoadingUI::instance().showPanelLocalized("Loading_VersionCheck", true);
    auto& client = PlatformController::getClientInfoBridge();
    SystemService::CheckGameStatusParam question;
    question.platform = requiredText("AssetPlatform", "Version Check State");
    question.version = ClientVersionController::version;
    question.architectures = client.getArchitectures();
    question.executableVersion = client.getExecutableVersion();

    auto status = SystemService::checkGameStatus(question, ErrorResolution::Retry);
    LoadingUI::instance().monitorProgress(status);
    auto manifest = then(status, [this](const GameStatusData& status) {
        // The state may have been left while the request ran. Without this check a late answer
        // could still set build numbers, open the update panel or restart the game.
        if (!isCurrentGameState()) return waitForUpdate<AssetManifestList>("The answer comes too late.");
        return getAssetManifest(status);
    });
    goOnAfter(then(manifest, [this](const AssetManifestList& list) { return initAssetManifest(list); }));
}

static Future<AssetManifestList> loadManifest(const BundleSetup& setup, int buildNo) {
    // An empty list here means that none is needed: buildIndex handles the same two cases before
    // it looks at the list, and indexes raw bundles from their own manifests.
    if (!setup.loadBundle || setup.isRaw()) return futures::success(AssetManifestList());
    if (setup.usesServer()) return AssetManifestDownloader::getAssetManifest(setup.platform, buildNo);
    return AssetBundleManifestHelper::loadLocalAssetManifest(
        *PlatformController::createAssetStorage(setup.localRoot()));
}

Future<AssetManifestList> VersionCheckState::getAssetManifest(const GameStatusData& status) {
    PlatformController::getClientInfoBridge().targetArchitecture = status.targetArchitecture;
    if (isUpdateAvailable(status)) return waitForUpdate<AssetManifestList>("Client Update Available");

    // Set after the update check, so a halted start leaves the old numbers.
    // RestartVersionCheckState later compares against these.
    ClientVersionController::setBuildNo(status.localGameDataBuildNo, status.assetBundleBuildNo);
    LoadingUI::instance().setVersion(Device::facts().version);
    TitleScreenUI::instance().setVersion(Device::facts().version);
    return LoadingUI::instance().showWith("Loading_GetAssetManifest",
                                          loadManifest(BundleSetup(*this), status.assetBundleBuildNo));
}

static Future<bool> indexRawBundles(const BundleSetup& setup) {
    auto loader = PlatformController::createAssetManifestLoader();
    auto read = loader->initialize(PlatformController::createAssetStorage(setup.localRoot()), setup.platform,
                                   setup.localRoot());
    return futures::tryMap(read,
                           [loader](bool) { AssetBundleLoader::instance().initLocalAssetManifest(*loader); });
}

// A list that cannot be read counts as empty: the server has all bundles too.
static Future<BundleManifestList> packagedBundles(const BundleSetup& setup) {
    if (setup.location == ServerOnly) return futures::success(BundleManifestList());
    auto storage = PlatformController::createAssetStorage(setup.localRoot());
    return futures::recoverWith(AssetBundleManifestHelper::loadLocalBundleManifest(*storage),
                                [](auto& failure) {
                                    LogUtil::logException(failure);
                                    return futures::success(BundleManifestList());
                                });
}

static Future<bool> buildIndex(const BundleSetup& setup, const AssetManifestList& manifest) {
    if (!setup.loadBundle) return futures::sFalse();
    if (setup.isRaw()) return indexRawBundles(setup);
    if (!setup.usesServer()) {
        AssetBundleLoader::instance().initLocalAssetManifest(manifest);
        return futures::sTrue();
    }
    // The list is captured by value, because the referenced one may be gone by the time the
    // packaged bundles have been read.
    return futures::tryMap(packagedBundles(setup), [manifest](const BundleManifestList& packaged) {
        AssetBundleLoader::instance().initAssetManifest(manifest, packaged);
        return true;
    });
}

Future<bool> VersionCheckState::initAssetManifest(const AssetManifestList& manifest) {
    return LoadingUI::instance().showWith("Loading_InitAssetManifest",
                                          buildIndex(BundleSetup(*this), manifest));
}

// Loads no list, unlike a first start: equal builds leave the bundle index untouched, and
// different ones end in a restart. Running 120 and 340 against an answer of 120 and 341 restarts,
// as one difference is enough.
Future<AssetManifestList> RestartVersionCheckState::getAssetManifest(const GameStatusData& status) {
    if (isUpdateAvailable(status)) return waitForUpdate<AssetManifestList>("Client Update Available");
    // A start without a login has asked no server, so whatever this one names is what runs.
    if (ClientVersionController::localGameDataBuildNo == 0 &&
        ClientVersionController::assetBundleBuildNo == 0)
        ClientVersionController::setBuildNo(status.localGameDataBuildNo, status.assetBundleBuildNo);
    // Where the zero case above has just stored the server's numbers, both pairs are equal and the
    // start goes on. The empty list is ignored by this class's initAssetManifest.
    if (!ClientVersionController::isWebAssetsUpdated(status.localGameDataBuildNo, status.assetBundleBuildNo))
        return futures::success(AssetManifestList());

    LogUtil::logWarning("Restarting for Asset Update");
    PlatformController::hardRestartGame();
    return waitForUpdate<AssetManifestList>("Asset Update Available");
}

}
