/*
 * Builds the lookup from assets to bundles and from bundle names to their data, and answers
 * questions from it. Each init function fills a local Index and moves it into the loader at the
 * very end, so both maps are replaced together, and an exception on the way leaves the old ones.
 * initialize has to come after that, because it looks up dependencies in the finished index.
 */
#include "platform/download/assetbundleloader.h"

#include "basics/names.h"

namespace Tavik {

using BundleItem = AssetBundleLoader::AssetBundleItem;

namespace {

// An index that is being built.
struct Index {
    OrderedMap<std::string, AssetBundleLoader::AssetManifestItem> assets;
    OrderedMap<std::string, BundleItem> bundles;
    std::set<std::string> duplicates;  // keys that would stand for several assets

    // Assets whose paths differ only in their extensions are found by their whole paths. Of assets with the
    // same path the first one counts.
    void add(const List<std::string>& paths, const std::string& bundle) {
        for (auto& path : paths) {
            // A dot counts only in the last part of the path: "ui/icon.png" gives "ui/icon", but
            // "v1.2/readme" stays whole, since a slash follows its last dot.
            auto dot = path.rfind('.');
            auto key = dot == path.npos || path.find('/', dot) != path.npos ? path : path.substr(0, dot);
            auto* known = assets.find(key);
            if (!known) {
                assets.add(key, {path, bundle});
                continue;
            }
            // A copy, because the adds below may move the entry that `known` points to.
            auto first = *known;
            LogUtil::logWarning("Asset duplicated: assetPathA=" + path + ", assetPathB=" + first.assetPath);
            if (path == first.assetPath) continue;
            if (!assets.contains(first.assetPath)) assets.add(first.assetPath, first);
            if (!assets.contains(path)) assets.add(path, {path, bundle});
            // The shared key is only marked here and stays until moveInto. After "ui/a.png" and
            // "ui/a.jpg", a third "ui/a.tga" thus still meets "ui/a" and is also stored under its
            // whole path.
            duplicates.insert(key);
        }
    }

    void moveInto(AssetBundleLoader& loader) {
        if (!duplicates.empty())
            LogUtil::logWarning("Number of duplicated assets: " + toText(duplicates.size()));
        for (auto& key : duplicates) assets.remove(key);
        loader.assetManifest = std::move(assets);
        loader.assetBundleDic = std::move(bundles);
    }
};

// NAME.HASH.SIZE.VERSION.bundle; the name may hold dots too.
BundleItem parseServerEntry(const std::string& text) {
    // Read from the back, because only the name can hold dots. "ui.hero.HASH.120.3.bundle" has six
    // parts: the hash is part 2, the size part 3, the version part 4, and the first two parts are
    // joined to "ui.hero".
    auto parts = splitText(text, '.');
    auto count = parts.size();
    if (count >= 5) {
        auto hash = Hash128::fromText(parts[count - 4]);
        auto size = parseNumber<std::int64_t>(parts[count - 3]);
        auto version = parseNumber<std::int32_t>(parts[count - 2]);
        auto name = joinText(std::span(parts).first(count - 4), ".");
        if (hash && size && version) return {.name = name, .size = *size, .hash = *hash, .version = *version};
    }
    throw FormatException("Malformed entry of an asset bundle: " + text);
}

}

AssetBundleLoader& AssetBundleLoader::instance() {
    // Created at first use and never destroyed, so code that runs while the program ends can still
    // reach it.
    static auto& loader = *new AssetBundleLoader;
    return loader;
}

void AssetBundleLoader::initAssetManifest(const List<AssetManifestData>& serverEntries,
                                          const List<AssetBundleData>& localBundles) {
    OrderedMap<std::string, Hash128> local;
    for (auto& bundle : localBundles) local.add(bundle.name, bundle.hash);

    Index index;
    for (auto& entry : serverEntries) {
        auto bundle = parseServerEntry(entry.assetBundle);
        // Done before the versions are compared. A path that two versions of a bundle share is
        // logged as duplicated but remains one asset.
        index.add(entry.assetPaths, bundle.name);
        auto* known = index.bundles.find(bundle.name);
        // On equal versions the earlier entry stays: versions 3, 5 and 4 in this order leave 5.
        if (known && known->version >= bundle.version) continue;
        auto* hash = local.find(bundle.name);
        // The name alone is not enough: a packaged bundle with another hash is an other form, and
        // the server's is used.
        bundle.location = hash && *hash == bundle.hash ? Location::Local : Location::Server;
        bundle.dependencies = entry.dependencies;
        index.bundles.set(bundle.name, bundle);
    }
    index.moveInto(*this);
}

void AssetBundleLoader::initLocalAssetManifest(const List<AssetManifestData>& localEntries) {
    Index index;
    for (auto& entry : localEntries) {
        // "hero.bundle" becomes "hero". Without a dot, rfind gives npos and substr keeps the whole
        // text.
        auto name = entry.assetBundle.substr(0, entry.assetBundle.rfind('.'));
        index.add(entry.assetPaths, name);
        // The location keeps its default, Local. Size, hash and version keep theirs as well, since
        // these entries do not tell them.
        if (!index.bundles.contains(name))
            index.bundles.add(name, {.name = name, .dependencies = entry.dependencies});
    }
    index.moveInto(*this);
}

void AssetBundleLoader::initLocalAssetManifest(const AssetManifestLoader& loader) {
    Index index;
    for (auto [name, manifest] : loader.manifests()) {
        index.add(manifest.assetPaths, name);
        // The version -1 makes getBundleVersion leave that part out. The size and hash lookups can
        // throw, which is harmless to the loader's maps as the index is still local.
        index.bundles.add(name, {.name = name,
                                 .size = loader.getBundleSize(name),
                                 .hash = loader.getHash(name),
                                 .version = -1,
                                 .dependencies = loader.getAllDependencies(name)});
    }
    index.moveInto(*this);
}

void AssetBundleLoader::initialize(const InitParam& param) {
    serverBundleStorage = param.serverBundleStorage;
    localBundleStorage = param.localBundleStorage;
    serverBundleRoots = param.serverBundleRoots;
    // An empty list leaves the set of an earlier call in place.
    if (!param.alwaysCachedBundles.empty()) alwaysCachedBundles.clear();
    for (auto& bundle : param.alwaysCachedBundles) {
        alwaysCachedBundles.insert(bundle);
        // Dependencies of dependencies are not followed, so the list of a bundle has to name
        // everything it needs.
        for (auto& needed : getDependencies(bundle)) alwaysCachedBundles.insert(needed);
    }
    isRawBundle = param.isRawBundle;
    initialized = true;
}

const BundleItem* AssetBundleLoader::find(const std::string& bundleName) const {
    auto* bundle = assetBundleDic.find(bundleName);
    if (!bundle) LogUtil::logError("Bundle not exist: " + bundleName);
    return bundle;
}

List<std::string> AssetBundleLoader::getDependencies(const std::string& bundleName) const {
    auto* bundle = find(bundleName);
    return bundle ? bundle->dependencies : List<std::string>();
}

std::int64_t AssetBundleLoader::getBundleSize(const std::string& bundleName) const {
    auto* bundle = find(bundleName);
    return bundle ? bundle->size : 0;
}

Future<CacheStatus> AssetBundleLoader::checkBundleCacheStatus(const std::string& bundleName) const {
    // Looks in the map directly, because the failure carries the message that find would log.
    auto* bundle = assetBundleDic.find(bundleName);
    if (!bundle) return futures::failure<CacheStatus>("Bundle not exist: " + bundleName);
    // Answered without the server storage, which is needed only for bundles from the server.
    if (bundle->location == Location::Local) return futures::success(CacheStatus::Available);
    return serverBundleStorage->checkCacheStatus(getFullServerBundlePath(bundleName, 0),
                                                 getBundleVersion(*bundle));
}

std::string AssetBundleLoader::getFullServerBundlePath(const std::string& bundleName, int rootIndex) const {
    // rootIndex must be a valid position in serverBundleRoots. checkBundleCacheStatus uses 0, so
    // at least one root must be set before it is asked about a server bundle.
    return serverBundleRoots[rootIndex] + "/" + bundleName + ".bundle";
}

std::string AssetBundleLoader::getBundleVersion(const AssetBundleItem& bundle) {
    // Hash H, size 120 and version 3 give "H.120.3"; with no valid hash and version -1 only "120"
    // is left. The size is always part of it, even when it is 0.
    auto text = bundle.hash.isValid() ? bundle.hash.toText() + "." : "";
    text += toText(bundle.size);
    if (bundle.version >= 0) text += "." + toText(bundle.version);
    return text;
}

}
