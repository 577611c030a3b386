#pragma once
// Asks the back end whether the game or its files have a newer build, and acts on the answer.
#include "client/backend/services.h"
#include "client/start/startupflowstate.h"
#include "client/updates/manifests.h"

namespace Tavik {

// What the start-up parameters say about the asset bundles.
struct BundleSetup {
    bool loadBundle = false, isEncrypted = false;
    std::string platform;
    AssetBundleLocation location{};
    LocalAssetBundleManifestType manifestType{};

    explicit BundleSetup(const StartUpStep& state);
    bool usesServer() const {
        return location == AssetBundleLocation::ServerOnly || location == AssetBundleLocation::ServerAndLocal;
    }
    // Whether the bundles lie on this device as they were built, and where.
    bool isRaw() const;
    std::string localRoot() const;
};

// At a first start: fetches the list of the bundles that the server names, and builds the index from it.
class VersionCheckState : public StartUpStep {
public:
    VersionCheckState() : StartUpStep(GameStateID::VersionCheck, GameStateID::ExternalLogin) {}

protected:
    using GameStatusData = SystemService::GameStatusData;
    using StartUpStep::StartUpStep;

    void _onEnter() override;
    virtual Future<AssetManifestList> getAssetManifest(const GameStatusData& status);
    virtual Future<bool> initAssetManifest(const AssetManifestList& manifest);

    // Takes in the server's web storage, and begins an update where one is due. Whether the game has to wait.
    static bool isUpdateAvailable(const GameStatusData& status);
};

// At a restart: goes on where the builds are those that run, else starts the program anew.
class RestartVersionCheckState final : public VersionCheckState {
public:
    RestartVersionCheckState()
        : VersionCheckState(GameStateID::RestartVersionCheck, GameStateID::RestartExternalLogin) {}

private:
    Future<AssetManifestList> getAssetManifest(const GameStatusData& status) override;
    Future<bool> initAssetManifest(const AssetManifestList&) override { return futures::sTrue(); }
};

}
