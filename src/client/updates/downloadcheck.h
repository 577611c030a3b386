#pragma once
// Readies the index of the asset bundles, and finds out how much has to be downloaded before the game can
// show anything. The shipped game has all its files at hand and never comes here; with bundles in use the
// step ends at the fonts, since nothing knows which bundle holds an asset.
#include "client/updates/versioncheck.h"

namespace Tavik {

class AllowDownloadCheckState final : public StartUpFlowState<AllowDownloadCheckState> {
public:
    using Bundles = List<std::string>;  // names, each once

    AllowDownloadCheckState()
        : StartUpFlowState(GameStateID::AllowDownloadCheck, GameStateID::AssetBundleDownload) {}

    void initAssetBundleLoader(AssetBundleLocation location, const std::string& platform) const;
    static Ptr<ICacheStorage> createServerBundleStorage(bool scrambled);
    static Ptr<IAssetStorage> createLocalBundleStorage(const std::string& root, bool scrambled);

    static void addMinRequiredAssetBundles(Bundles& bundles, const std::string& assetType);
    static void addMinRequiredBundle(Bundles& bundles, const std::string& assetPath);
    void addFontAssetBundles(Bundles& bundles) const;

    static Bundles getBundlesWithDependencies(const Bundles& names);
    // In bytes: of these and all they need, what is not in the cache.
    static Future<std::int64_t> getDownloadSize(const Bundles& names);
    // Only a download over the carrier's network needs the player's leave.
    static Future<bool> askForDownloadPermission(bool onCarrierData, const Bundles& names);
    static Future<bool> showCarrierDataWarning(std::int64_t size);

private:
    void _onEnter() override;
};

}
