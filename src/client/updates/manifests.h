#pragma once
// The lists of asset bundles: those that came with the game, and those of the web storage.
#include "client/backend/protocol.h"
#include "platform/assets/storage.h"
#include "platform/download/assetbundleloader.h"

namespace Tavik {

enum class AssetBundleLocation : std::uint8_t { ServerOnly, LocalOnly, ServerAndLocal, Editor };

enum class LocalAssetBundleManifestType : std::uint8_t {
    Raw,               // bundles as they were built, each with a manifest of its own
    AssetPathToBundle  // one "assetManifest.json" tells which bundle holds an asset
};

using AssetManifestList = List<AssetBundleLoader::AssetManifestData>;
using BundleManifestList = List<AssetBundleLoader::AssetBundleData>;

namespace AssetBundleProperty {
std::string localAssetBundleRoot();
std::string getEditorAssetBundleRoot(const std::string& platform);
}

namespace AssetBundleManifestHelper {
Future<AssetManifestList> loadLocalAssetManifest(IAssetStorage& storage);
Future<BundleManifestList> loadLocalBundleManifest(IAssetStorage& storage);
template <class T> T fromJson(const Bytes& bytes) { return Protocol::fromJson<T>(bytes); }
}

class AssetManifestDownloader {
public:
    // From the cache, else from the first web storage that gives a readable one; each gets four tries. Older
    // manifests leave the cache. Fails with FileMultipleLoadException.
    static Future<AssetManifestList> getAssetManifest(const std::string& platform, int buildNo);
    static ICacheStorage& storage();
};

}
