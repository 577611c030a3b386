#pragma once
// The index of all asset bundles: which bundle holds an asset, what a bundle needs, how large it is, and
// whether it comes from the server or with the game. Build it with one of the init functions, then hand it
// the storages by `initialize`.
#include <set>

#include "basics/names.h"
#include "platform/download/assetmanifest.h"

namespace Tavik {

class AssetBundleLoader {
public:
    // A bundle in the lists of the server and of the game's package. The server names it by all that is known
    // of it, NAME.HASH.SIZE.VERSION.bundle, the package by its file.
    struct AssetManifestData {
        std::string assetBundle = {};
        List<std::string> assetPaths = {};
        List<std::string> dependencies = {};
        void fields(FieldList& f) {
            f("assetBundle", assetBundle)("assetPaths", assetPaths)("dependencies", dependencies);
        }
    };
    // A bundle that came with the game.
    struct AssetBundleData {
        std::string name;
        Hash128 hash;
        void fields(FieldList& f) { f("name", name)("hash", hash); }
    };

    enum class Location : std::uint8_t { Server, Local };
    struct AssetBundleItem {
        std::string name = {};
        std::int64_t size = 0;
        Hash128 hash = {};
        std::int32_t version = 0;  // -1 when it has none
        List<std::string> dependencies = {};
        Location location = Location::Local;
    };
    struct AssetManifestItem {
        std::string assetPath, assetBundle;
        std::string toText() const {
            return "[AssetManifestItem: assetPath=" + assetPath + ", assetBundle=" + assetBundle + "]";
        }
    };

    struct InitParam {
        Ptr<ICacheStorage> serverBundleStorage = {};
        Ptr<IAssetStorage> localBundleStorage = {};
        List<std::string> serverBundleRoots = {};
        List<std::string> alwaysCachedBundles = {};
        bool isRawBundle = false;
    };

    // By path without extension; where two assets would share that, by the whole path.
    OrderedMap<std::string, AssetManifestItem> assetManifest;
    OrderedMap<std::string, AssetBundleItem> assetBundleDic;  // by name

    // Set by `initialize`.
    bool initialized = false;
    Ptr<ICacheStorage> serverBundleStorage;
    Ptr<IAssetStorage> localBundleStorage;
    List<std::string> serverBundleRoots;
    std::set<std::string> alwaysCachedBundles;  // and all that they depend on
    bool isRawBundle = false;

    static AssetBundleLoader& instance();

    // Of each bundle the highest version counts. One that came with the game in the same form is local. What
    // is malformed throws, and leaves the index as it was.
    void initAssetManifest(const List<AssetManifestData>& serverEntries,
                           const List<AssetBundleData>& localBundles);
    // All bundles are local.
    void initLocalAssetManifest(const List<AssetManifestData>& localEntries);
    void initLocalAssetManifest(const AssetManifestLoader& loader);
    void initialize(const InitParam& param);

    // An unknown bundle is logged and has none, or the size 0.
    List<std::string> getDependencies(const std::string& bundleName) const;
    std::int64_t getBundleSize(const std::string& bundleName) const;
    Future<CacheStatus> checkBundleCacheStatus(const std::string& bundleName) const;  // fails for such a one

    std::string getFullServerBundlePath(const std::string& bundleName, int rootIndex) const;
    // HASH.SIZE.VERSION, without what the bundle does not have.
    static std::string getBundleVersion(const AssetBundleItem& bundle);

private:
    const AssetBundleItem* find(const std::string& bundleName) const;  // logs an unknown one
};

}
