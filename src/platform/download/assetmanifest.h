#pragma once
// What the bundle build writes about each bundle: "hero.manifest" beside the bundle "hero".
//
//   ManifestFileVersion: 0
//   CRC: 2422268106
//   Hashes:
//     AssetFileHash:
//       serializedVersion: 2
//       Hash: 8b6db55a2344f068cf8a9be0a662ba15
//   Assets:
//   - ui/icon.png
//   Dependencies:
//   - /build/fx
#include "platform/download/assetbundle.h"
#include "platform/download/hash128.h"

namespace Tavik {

struct AssetManifest {
    std::string bundleName;
    std::int32_t manifestFileVersion = 0;
    std::uint32_t crc = 0;
    std::string assetFileHash, typeTreeHash;
    List<std::string> assetNames;  // of the assetPaths, without folder and extension
    List<std::string> assetPaths;
    List<std::string> dependencies;  // names of bundles

    // Throws FormatException for a malformed number.
    static AssetManifest fromText(std::string_view text);
    static AssetManifest fromBytes(const Bytes& bytes);

    void addAsset(const std::string& assetPath);
};

// Reads the manifests of a set of bundles, and the bundle that lists the set.
class AssetManifestLoader : public std::enable_shared_from_this<AssetManifestLoader> {
public:
    virtual ~AssetManifestLoader() = default;

    // `bundleRoot` is the folder in which the bundles lie. True when all is read; fails when anything cannot
    // be.
    Future<bool> initialize(Ptr<IAssetStorage> storage, const std::string& mainBundleName,
                            std::string bundleRoot);

    const OrderedMap<std::string, AssetManifest>& manifests() const { return _manifests; }
    virtual std::int64_t getBundleSize(const std::string& bundleName) const;
    Hash128 getHash(const std::string& bundleName) const;  // throws for an unknown bundle
    const List<std::string>& getAllDependencies(const std::string& bundleName) const;

private:
    Future<bool> readManifests();

    Ptr<AssetBundleManifest> _mainManifest;
    Ptr<IAssetStorage> _storage;
    std::string _bundleRoot;
    OrderedMap<std::string, AssetManifest> _manifests;
};

// For bundles whose files are not at hand: their sizes are 0.
class WebAssetManifestLoader : public AssetManifestLoader {
public:
    std::int64_t getBundleSize(const std::string&) const override { return 0; }
};

}
