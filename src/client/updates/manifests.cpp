/*
 * Reads manifests from JSON, out of local storage or, for the asset manifest, from the servers
 * through a cache of its own. getAssetManifest tries the addresses in turn. For each of them fetch
 * and retry call one another until the file can be read or the attempts are used up, and then
 * fetchFromAny goes on to the next address. The future fails only when no address has given a
 * readable manifest.
 */
#include "client/updates/manifests.h"

#include "client/backend/endpoints.h"
#include "client/errors/errors.h"
#include "client/platformcontroller.h"
#include "platform/download/filemultipleloadexception.h"
#include "runtime/assets/assets.h"

namespace Tavik {

using AssetBundleManifestHelper::fromJson;

std::string AssetBundleProperty::localAssetBundleRoot() { return Assets::root() / "AssetBundles"; }

std::string AssetBundleProperty::getEditorAssetBundleRoot(const std::string& platform) {
    return Assets::root() / "../AssetBundles" / platform;
}

Future<AssetManifestList> AssetBundleManifestHelper::loadLocalAssetManifest(IAssetStorage& storage) {
    return futures::tryMap(storage.getContent("assetManifest.json", ""), fromJson<AssetManifestList>);
}

Future<BundleManifestList> AssetBundleManifestHelper::loadLocalBundleManifest(IAssetStorage& storage) {
    return futures::tryMap(storage.getContent("bundleManifest.json", ""), fromJson<BundleManifestList>);
}

ICacheStorage& AssetManifestDownloader::storage() {
    // Made at the first call and never destroyed, so callbacks that run late can still use it.
    static auto& cache = *new auto(PlatformController::createCacheStorage("AssetManifest", 4, 3));
    return *cache;
}

static Future<AssetManifestList> fetch(const std::string& address, int retryCount);

// What could not be read must not be found in the cache again.
static Future<AssetManifestList> retry(const std::string& address, int retryCount) {
    return AssetManifestDownloader::storage().deleteCache(address, "").flatmap([=](bool) {
        // The count starts at 0 and the address is fetched again for 0, 1 and 2, so it is tried
        // four times in all. The cached file is deleted before giving up too.
        if (retryCount > 2)
            return futures::failure<AssetManifestList>("Unable to get asset manifest: " + address);
        LogUtil::logWarning(
            formatText("Retry get asset manifest: url={0}, retryCount={1}", address, retryCount));
        return fetch(address, retryCount + 1);
    });
}

static Future<AssetManifestList> fetch(const std::string& address, int retryCount) {
    auto bytes = AssetManifestDownloader::storage()
                     .getFile(address, "", false)
                     .flatmap([](const CacheFileGetResult& result) { return result.file; });
    // Catches a failed download and a text that cannot be parsed alike; both lead to a new
    // attempt.
    return futures::recoverWith(futures::tryMap(bytes, fromJson<AssetManifestList>), [=](auto& failure) {
        LogUtil::logException(failure);
        return retry(address, retryCount);
    });
}

// There is one failure for each address that has been tried.
static Future<AssetManifestList> fetchFromAny(const List<std::string>& addresses,
                                              std::vector<std::exception_ptr> failures) {
    // The number of failures is also the index of the next address. With two addresses, 0 failures
    // choose the first, 1 the second, and 2 end the search. An empty list of addresses fails at
    // once.
    if (failures.size() == addresses.size())
        return futures::failure<AssetManifestList>(
            makeError(FileMultipleLoadException("Load asset manifest failed", std::move(failures))));

    std::string address = addresses[failures.size()];
    // The callback owns a copy of the failures, and has to be mutable to add its own before it
    // passes them on.
    return futures::recoverWith(fetch(address, 0), [=](auto& failure) mutable {
        failures.push_back(
            makeError(FileLoadException("Unable to load asset manifest: " + address, address, failure)));
        LogUtil::logException(failures.back());
        return fetchFromAny(addresses, failures);
    });
}

Future<AssetManifestList> AssetManifestDownloader::getAssetManifest(const std::string& platform,
                                                                    int buildNo) {
    auto addresses = StorageService::getAssetManifestUrls(platform, buildNo);
    std::vector<CacheFileData> wanted;
    // The addresses of this build are named as wanted, so that the clean-up before the download
    // spares their files.
    for (auto& address : addresses) wanted.push_back({address, ""});
    storage().cleanUpUnusedCache(wanted, StorageService::getAssetManifestBaseUrls(platform));
    return fetchFromAny(addresses, {});
}

}
