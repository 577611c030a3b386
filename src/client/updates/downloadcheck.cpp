/*
 * Sets up the AssetBundleLoader and works out which bundles are needed and how many bytes of them
 * are still to be fetched. If the setup asks for no bundles, the step goes on at once and touches
 * none of this. The loader has to be initialized first, because dependencies, cache states and
 * sizes are all asked of it. Lists of names are filled through addOnce, which keeps a shared
 * bundle from being counted twice.
 */
#include "client/updates/downloadcheck.h"

#include <numeric>

#include "client/backend/requestclient.h"
#include "client/platformcontroller.h"
#include "data/older/assetbundleinfo.h"
#include "platform/assets/assetmanager.h"
#include "ui/text/fontmanager.h"

namespace Tavik {

using ZephGameEngine::AssetBundleInfo, ZephGameEngine::AssetInfo;

// Keeps the order in which the names first came. Each call searches the whole list, which suits
// short lists.
static void addOnce(AllowDownloadCheckState::Bundles& bundles, const std::string& name) {
    if (std::ranges::count(bundles, name) == 0) bundles.push_back(name);
}

void AllowDownloadCheckState::_onEnter() {
    BundleSetup setup(*this);
    if (!setup.loadBundle) return goToNextState();
    // requiredText throws on a blank platform before the loader has been touched.
    initAssetBundleLoader(setup.location, requiredText("AssetPlatform", "Allow Download Check State"));

    Bundles needed = AssetBundleInfo::manager().getMinRequiredBundles(setup.platform);
    addMinRequiredAssetBundles(needed, "MinimumRequiredUI");
    addMinRequiredAssetBundles(needed, "AudioSetting");
    addFontAssetBundles(needed);

    auto allowed =
        then(NetworkConnectionChecker::checkConnectivity(ErrorResolution::Retry),
             [needed](bool onCarrierData) { return askForDownloadPermission(onCarrierData, needed); });
    after(allowed,
          [this](bool mayDownload) { mayDownload ? goToNextState() : PlatformController::quitGame(0); });
}

void AllowDownloadCheckState::initAssetBundleLoader(AssetBundleLocation location,
                                                    const std::string& platform) const {
    // Starts from the start-up parameters, then takes location and platform from the arguments, so
    // that the questions put to setup below are answered for these.
    BundleSetup setup(*this);
    setup.location = location;
    setup.platform = platform;

    AssetBundleLoader::InitParam index;
    if (setup.usesServer()) {
        index.serverBundleStorage = createServerBundleStorage(setup.isEncrypted);
        index.serverBundleRoots = StorageService::getAssetBundleURLs(platform);
    }
    // The server's storage and the local one do not exclude each other; a location may get both.
    // Local files of the Editor location are read as plain ones even when isEncrypted is set.
    if (location != AssetBundleLocation::ServerOnly)
        index.localBundleStorage = createLocalBundleStorage(
            setup.localRoot(), setup.isEncrypted && location != AssetBundleLocation::Editor);
    index.isRawBundle = setup.isRaw();
    index.alwaysCachedBundles = AssetBundleInfo::manager().getAlwaysCachedBundles(platform);
    AssetBundleLoader::instance().initialize(index);
}

Ptr<ICacheStorage> AllowDownloadCheckState::createServerBundleStorage(bool scrambled) {
    // Both functions must keep the same signature, since one call with the same name and numbers
    // serves either.
    auto create =
        scrambled ? PlatformController::createEncryptedCacheStorage : PlatformController::createCacheStorage;
    return create("AssetBundles", 8, 3);
}

Ptr<IAssetStorage> AllowDownloadCheckState::createLocalBundleStorage(const std::string& root,
                                                                     bool scrambled) {
    return scrambled ? PlatformController::createEncryptedAssetStorage(root)
                     : PlatformController::createAssetStorage(root);
}

// An unknown type, or one without assets, is only a warning: the list stays as it is and the
// caller is not told.
void AllowDownloadCheckState::addMinRequiredAssetBundles(Bundles& bundles, const std::string& assetType) {
    Info<AssetInfo> assets;
    if (!AssetInfo::manager().tryGetValue(assetType, assets))
        return LogUtil::logWarning("Asset type not found: " + assetType);
    if (assets->values.empty()) return LogUtil::logWarning("No asset found for asset type: " + assetType);
    for (auto& path : assets->values) addMinRequiredBundle(bundles, path);
}

void AllowDownloadCheckState::addMinRequiredBundle(Bundles& bundles, const std::string& assetPath) {
    std::string name = AssetManager::getBundleName(assetPath);
    // An asset without a bundle is logged and left out, so it adds nothing to the size of the
    // download either.
    if (name.empty()) return LogUtil::logError("Bundle not found for asset: " + assetPath);
    addOnce(bundles, name);
}

void AllowDownloadCheckState::addFontAssetBundles(Bundles&) const {
    FontManager::getFontAssetGuidOfLanguage(param<std::string>("Language"));
    throw NotImplementedException("Nothing knows which bundle holds a font.");
}

// Each name is followed by what it depends on. If A and B both need C, the result is A, C, B: the
// second C is dropped. The dependencies of an added dependency are not asked for here.
AllowDownloadCheckState::Bundles AllowDownloadCheckState::getBundlesWithDependencies(const Bundles& names) {
    Bundles all;
    for (auto& name : names) {
        addOnce(all, name);
        for (auto& dependency : AssetBundleLoader::instance().getDependencies(name)) addOnce(all, dependency);
    }
    return all;
}

// A bundle that is in the cache counts as 0, any other with its full size: of 5, 7 and 3 bytes
// with the 7 cached, 8 remain. The size is read at once and kept in the callback, while the state
// of the cache may come later.
Future<std::int64_t> AllowDownloadCheckState::getDownloadSize(const Bundles& names) {
    auto& index = AssetBundleLoader::instance();
    std::vector<Future<std::int64_t>> sizes;
    for (auto& name : getBundlesWithDependencies(names))
        sizes.push_back(
            index.checkBundleCacheStatus(name).map([size = index.getBundleSize(name)](CacheStatus status) {
                return status == CacheStatus::Available ? 0 : size;
            }));
    return futures::reduce(sizes,
                           [](const List<std::int64_t>& all) { return std::reduce(all.begin(), all.end()); });
}

Future<bool> AllowDownloadCheckState::askForDownloadPermission(bool onCarrierData, const Bundles& names) {
    // Off the carrier's network, or with nothing needed, the answer is yes and no size is worked
    // out. On it, a size of 0, when all is in the cache, is a yes as well.
    if (!onCarrierData || names.empty()) return futures::sTrue();
    return getDownloadSize(names).flatmap(
        [](std::int64_t size) { return size < 1 ? futures::sTrue() : showCarrierDataWarning(size); });
}

Future<bool> AllowDownloadCheckState::showCarrierDataWarning(std::int64_t size) {
    return futures::failure<bool>(makeError(
        NotImplementedException(formatText("Nobody can be asked about {0} bytes of carrier data.", size))));
}

}
