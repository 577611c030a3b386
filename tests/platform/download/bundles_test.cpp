/*
 * Checks how lists of asset bundles become an index that answers which bundle holds an asset, how
 * large it is, what it depends on and whether it is already there. The loader takes its lists from
 * a server's manifest, from local data or from a folder of bundles read by a manifest loader. The
 * first tests build the lists in memory; those on BundleFolder write real files and read them
 * through a WebStorage. Broken input must fail as a whole and leave no half-filled index.
 */
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "platform/download/assetbundle.h"
#include "platform/download/assetbundleloader.h"
#include "platform/fixture.h"

using namespace Tavik;
using runtime::LogCapture;
using Loader = AssetBundleLoader;

namespace {

// 32 hexadecimal digits each. OTHER_HASH is also the text of a hash whose two halves are 0 and 1,
// which a test below uses.
const std::string HASH = "8b6db55a2344f068cf8a9be0a662ba15", OTHER_HASH = "00000000000000000000000000000001";

// Builds name, hash, size, version and ending, joined by dots. The size is always 100: version 3
// of "a" gives "a.", the hash and ".100.3.bundle".
std::string serverEntry(const std::string& name, int version, const std::string& hash = HASH) {
    return name + "." + hash + ".100." + std::to_string(version) + ".bundle";
}

// Says of every file that it is stored, and notes the question.
struct Cache : EmptyCache {
    // Questions are joined without a separator, so a comparison is only clear after a single one.
    std::string asked;
    Future<CacheStatus> checkCacheStatus(Text path, Text version) override {
        asked += path + " " + version;
        return futures::success(CacheStatus::Available);
    }
};

}

TEST(AssetBundleLoader, KnowsWhatTheServerOffers) {
    LogCapture log;
    Loader loader;
    // The name "hero.hd" has a dot of its own, so an entry must be taken apart from its end.
    // Version 3 of it must lose to version 5, and the last entry shows that the lists of paths and
    // dependencies may be left out.
    auto server = runtime::fromJson<List<Loader::AssetManifestData>>(runtime::parseJson(R"([
            {"assetBundle": "hero.hd.8b6db55a2344f068cf8a9be0a662ba15.100.5.bundle", "assetPaths": ["a/hero.png"],
             "dependencies": ["fx", "gone"]},
            {"assetBundle": "hero.hd.8b6db55a2344f068cf8a9be0a662ba15.90.3.bundle", "assetPaths": [],
             "dependencies": []},
            {"assetBundle": "fx.8b6db55a2344f068cf8a9be0a662ba15.7.0.bundle"}])",
                                                                                        "server"),
                                                                     "server");
    // For fx the hash is the server's, so the local copy will do. For hero.hd it differs, so the
    // cache has to be asked.
    auto local = runtime::fromJson<List<Loader::AssetBundleData>>(
        runtime::parseJson(R"([{"name": "fx", "hash": "8b6db55a2344f068cf8a9be0a662ba15"},
                               {"name": "hero.hd", "hash": "00000000000000000000000000000001"}])",
                           "local"),
        "local");
    loader.initAssetManifest(server, local);
    auto cache = makePtr<Cache>();
    loader.initialize({.serverBundleStorage = cache,
                       .serverBundleRoots = {"https://x", "https://y"},
                       .alwaysCachedBundles = {"hero.hd"}});

    EXPECT_EQ(loader.getBundleSize("hero.hd"), 100);
    EXPECT_EQ(loader.alwaysCachedBundles, (std::set<std::string>{"fx", "gone", "hero.hd"}));
    // The second argument picks the root, counted from 0. The address has only the bundle's name;
    // hash, size and version go to the cache as the version text.
    EXPECT_EQ(loader.getFullServerBundlePath("fx", 1), "https://y/fx.bundle");
    // Assets are found by their path without the ending.
    EXPECT_EQ(toText(loader.assetManifest.get("a/hero")),
              "[AssetManifestItem: assetPath=a/hero.png, assetBundle=hero.hd]");
    EXPECT_EQ(loader.checkBundleCacheStatus("fx").value(), CacheStatus::Available);
    EXPECT_EQ(cache->asked, "");
    loader.checkBundleCacheStatus("hero.hd");
    EXPECT_EQ(cache->asked, "https://x/hero.hd.bundle " + HASH + ".100.5");

    // A dependency that is not offered is no complaint by itself; only asking for it is.
    EXPECT_EQ(log.count(), 0);
    EXPECT_TRUE(loader.getDependencies("gone").empty());
    EXPECT_EQ(loader.getBundleSize("gone"), 0);
    EXPECT_EQ(log.count("Bundle not exist: gone"), 2);
    EXPECT_EQ(runtime::messageOf(loader.checkBundleCacheStatus("gone").exception()),
              "Bundle not exist: gone");

    // The first entry has no hash, the second a hash that is too short, and the third a size that
    // is no number.
    for (auto* entry :
         {"fx.1.2.bundle", "fx.8b6d.1.2.bundle", "fx.8b6db55a2344f068cf8a9be0a662ba15.x.2.bundle"})
        EXPECT_THROW(loader.initAssetManifest({{.assetBundle = entry}}, {}), FormatException) << entry;
    // The failed calls have left the earlier index in place.
    EXPECT_EQ(loader.getBundleSize("fx"), 7);
}

TEST(AssetBundleLoader, TheHighestVersionCounts) {
    // The order in the list must not matter: 3 then 5 and 5 then 3 both end at 5.
    for (auto [first, second, counts] : {std::tuple(3, 5, 5), {5, 3, 5}}) {
        Loader loader;
        loader.initAssetManifest({{serverEntry("a", first), {}, {}}, {serverEntry("a", second), {}, {}}}, {});
        EXPECT_EQ(loader.assetBundleDic.get("a").version, counts);
    }
    Loader loader;
    loader.initAssetManifest({{serverEntry("a", 3), {}, {}}, {serverEntry("a", 3, OTHER_HASH), {}, {}}}, {});
    // Between equal versions the first entry stays.
    EXPECT_EQ(loader.assetBundleDic.get("a").hash.toText(), HASH);

    // Parts that are not set are left out: with no hash and a version of -1 only the size remains.
    EXPECT_EQ(Loader::getBundleVersion({.size = 100, .version = -1}), "100");
    EXPECT_EQ(Loader::getBundleVersion({.size = 100, .hash = {0, 1}, .version = 4}), OTHER_HASH + ".100.4");
}

TEST(AssetBundleLoader, TellsAssetsOfTheSameNameApart) {
    struct {
        List<std::string> first, second;
        std::string index;
        int duplicated, removed;
    } cases[] = {
        {{"ui/icon.png"}, {"ui/icon.png"}, "ui/icon=A ", 1, 0},
        {{"ui/icon.png"}, {"ui/icon.jpg"}, "ui/icon.jpg=B ui/icon.png=A ", 1, 1},
        {{"ui/icon.png", "ui/icon.jpg"},
         {"ui/icon.png", "ui/icon.jpg"},
         "ui/icon.jpg=A ui/icon.png=A ",
         3,
         1},
        {{"ui.hd/icon", "ui.hd/bar"}, {}, "ui.hd/bar=A ui.hd/icon=A ", 0, 0},
    };
    for (auto& [first, second, index, duplicated, removed] : cases) {
        LogCapture log;
        Loader loader;
        loader.initLocalAssetManifest({{"A.bundle", first, {}}, {"B.bundle", second, {}}});
        std::set<std::string> lines;
        // The set sorts the lines, so the order in which the index is walked does not matter.
        for (auto [key, item] : loader.assetManifest) lines.insert(key + "=" + item.assetBundle + " ");
        EXPECT_EQ(StringExtensionMethods::join(lines, ""), index);
        EXPECT_EQ(log.count("Asset duplicated: "), duplicated);
        EXPECT_EQ(log.count("Number of duplicated assets: 1"), removed);
    }
}

// ---- a folder of bundles

class BundleFolder : public testing::Test {
protected:
    BundleFolder() {
        // The length of this file is the only source of the bundle's size, as the manifest text
        // holds none.
        folder.write("hero", std::string(70, 'x'));
        folder.write("fx", "");
        // A manifest with nothing but its version number is enough.
        folder.write("fx.manifest", "ManifestFileVersion: 0\n");
        folder.write("hero.manifest", R"(ManifestFileVersion: 2
CRC: 4122268106
Hashes:
  AssetFileHash:
    serializedVersion: 2
    Hash: 8b6db55a2344f068cf8a9be0a662ba15
  TypeTreeHash:
    serializedVersion: 2
    Hash: 00000000000000000000000000000001
HashAppended: 0
ClassTypes:
- Class: 1
  Script: {instanceID: 0}
Assets:
- ui/hero.hd.png
- ui/bar.png
Dependencies:
- /build/out/fx
)");
    }

    Future<bool> read(const Ptr<AssetManifestLoader>& loader) const {
        // Both the storage and the last argument point to the folder; "Linux" is the file that
        // lists the bundles.
        return ended(loader->initialize(makePtr<WebStorage>(folder.path), "Linux", folder.path));
    }

    const TestFolder folder;
};

TEST_F(BundleFolder, IsReadWithAllManifests) {
    LogCapture log;
    folder.write("Linux", R"({"assetbundlemanifest":
        {"name": "AssetBundleManifest", "bundles": {"hero": ["fx"], "fx": []}}})");
    auto manifests = makePtr<AssetManifestLoader>();
    ASSERT_TRUE(read(manifests).value());
    EXPECT_TRUE(log.has("Main manifest name: AssetBundleManifest"));
    EXPECT_TRUE(log.has("Asset bundles: hero, fx"));

    auto& hero = manifests->manifests().get("hero");
    EXPECT_EQ(hero.manifestFileVersion, 2);
    // Larger than a signed 32-bit number can hold, which ends at 2147483647.
    EXPECT_EQ(hero.crc, 4122268106u);
    EXPECT_EQ(hero.typeTreeHash, OTHER_HASH);
    // The name loses its folder and only the last ending, so "ui/hero.hd.png" becomes "hero.hd".
    EXPECT_EQ(hero.assetNames, (List<std::string>{"hero.hd", "bar"}));
    EXPECT_EQ(hero.assetPaths, (List<std::string>{"ui/hero.hd.png", "ui/bar.png"}));
    // The manifest gives a full build path, of which the last part is the bundle's name.
    EXPECT_EQ(hero.dependencies, List<std::string>{"fx"});

    Loader loader;
    loader.initLocalAssetManifest(*manifests);
    // The hash and the 70 bytes of the file; a local bundle has no version number to add.
    EXPECT_EQ(Loader::getBundleVersion(loader.assetBundleDic.get("hero")), HASH + ".70");
    EXPECT_EQ(loader.getDependencies("hero"), List<std::string>{"fx"});
    EXPECT_EQ(loader.assetManifest.get("ui/bar").assetBundle, "hero");

    auto web = makePtr<WebAssetManifestLoader>();
    ASSERT_TRUE(read(web).value());
    loader.initLocalAssetManifest(*web);
    // This manifest loader brings no sizes, and its list has replaced the one with 70.
    EXPECT_EQ(loader.getBundleSize("hero"), 0);
}

TEST_F(BundleFolder, IsNotReadInPart) {
    LogCapture log;
    // Takes a new loader each time, so nothing from an earlier attempt can help.
    auto reason = [&] { return runtime::messageOf(read(makePtr<AssetManifestLoader>()).exception()); };
    EXPECT_TRUE(reason().starts_with("Download file failed: "));
    // Text that is no JSON and JSON without the expected member are the same failure to the
    // caller.
    for (auto* bundle : {"torn", "{}"}) {
        folder.write("Linux", bundle);
        EXPECT_EQ(reason(), "Asset bundle corrupted");
    }
    // fx has its manifest and bat has none; one missing file fails the whole reading.
    folder.write("Linux", R"({"assetbundlemanifest": {"bundles": {"fx": [], "bat": []}}})");
    EXPECT_TRUE(reason().starts_with("Download file failed: "));
    folder.write("bat.manifest", "CRC: many\n");
    EXPECT_EQ(reason(), "No number in the manifest of a bundle: CRC: many");
}

TEST(AssetBundle, PassesOverNewMembersAndFailsForWhatIsNoJson) {
    auto load = [](const std::string& text) {
        return AssetBundleHelper::loadAssetBundleFromMemory(Bytes(text.begin(), text.end()));
    };
    EXPECT_TRUE(load(R"({"assetbundlemanifest": {"crc": 7}, "new": null})").isSuccess());
    // The number is too large for a double. The JSON library reports that as another kind of error
    // than bad syntax, and it must end in the same message.
    EXPECT_EQ(messageOf(load(R"({"assetbundlemanifest": 1e999})").exception()), "Asset bundle corrupted");
}
