/*
 * Makes the concrete services behind the interfaces that the rest of the program works with, and
 * passes questions about the machine on to Device. The create methods build a new object at each
 * call, while the two bridges for client info and hot updates are shared instances handed out by
 * reference. Nothing here keeps state except the client info bridge, which lives as long as the
 * program.
 */
#include "client/platformcontroller.h"

#include "client/backend/login.h"
#include "client/updates/versions.h"
#include "data/table/sources/binaryrecordserializer.h"
#include "platform/audio/engineaudiosystem.h"
#include "platform/download/assetmanifest.h"
#include "platform/download/encryptedstorages.h"
#include "runtime/device/device.h"

namespace Tavik {

Ptr<ICacheStorage> PlatformController::createCacheStorage(const std::string& cacheMainDirName,
                                                          int maxConcurrentDownload, int maxRetryCount) {
    return makePtr<PersistentCacheStorage>(cacheMainDirName, maxConcurrentDownload, maxRetryCount);
}

// Takes the same arguments as createCacheStorage, so a caller can change from one kind to the
// other without further edits.
Ptr<ICacheStorage> PlatformController::createEncryptedCacheStorage(const std::string& cacheMainDirName,
                                                                   int maxConcurrentDownload,
                                                                   int maxRetryCount) {
    return makePtr<EncryptedPersistentCacheStorage>(cacheMainDirName, maxConcurrentDownload, maxRetryCount);
}

Ptr<IAssetStorage> PlatformController::createAssetStorage(const std::string& root) {
    return makePtr<WebStorage>(root);
}

Ptr<IAssetStorage> PlatformController::createEncryptedAssetStorage(const std::string& root) {
    return makePtr<EncryptedWebStorage>(root);
}

Ptr<IBinarySerializer> PlatformController::createBinarySerializer() {
    return makePtr<BinaryRecordSerializer>();
}

Future<Ref<IAudioSystem>> PlatformController::createAudioSystem(const Ptr<AudioSystemCreateParam>& param) {
    // The cast doubles as the test for the kind of parameter: it gives null for any other kind,
    // and then the failure below is returned.
    if (auto ofEngine = castPtr<EngineAudioSystemCreateParam>(param))
        return EngineAudioSystem::createTemplateFuture(ofEngine->templateKey);
    // The error travels in the future and is not thrown, so a caller handles it in the same place
    // as a failed load.
    return futures::failure<Ref<IAudioSystem>>("Cannot create audio system from param");
}

Ptr<AssetManifestLoader> PlatformController::createAssetManifestLoader() {
    return makePtr<WebAssetManifestLoader>();
}

IClientInfoBridge& PlatformController::getClientInfoBridge() {
    struct DeviceInfoBridge final : IClientInfoBridge {
        List<std::string> getArchitectures() const override { return {Device::facts().architecture}; }
        std::string getExecutableVersion() const override { return Device::facts().version; }
    };
    // Made at the first call and never deleted, so the reference stays valid even while the
    // program shuts down. As all callers get the same object, a targetArchitecture set by one of
    // them is seen by the others.
    static auto& bridge = *new DeviceInfoBridge;
    return bridge;
}

IHotUpdateBridge& PlatformController::getHotUpdateBridge() { return DefaultHotUpdateBridge::instance(); }

Ptr<ILoginBridge> PlatformController::getLoginBridge(const std::string& authMethod) {
    // A wrong method is refused before any bridge exists, so the caller never gets a null pointer
    // for it.
    if (authMethod != AuthenticateMethod::DEVELOPMENT)
        throw ArgumentException("Unknown authenticate method: " + authMethod);
    return makePtr<DevLoginBridge>();
}

// Every kind of reachability but None counts as online. It tells of the device's connection, not
// of whether the back end answers.
bool PlatformController::isNetworkOnline() { return Device::reachability() != runtime::Reachability::None; }
void PlatformController::openUrl(const std::string& url) { Device::openAddress(url); }
void PlatformController::quitGame(int exitCode) { Device::quit(exitCode); }
void PlatformController::hardRestartGame() { Device::relaunch(); }

}
