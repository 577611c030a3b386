#pragma once
// The one place that chooses how a service is done on this machine.
#include "core/names.h"

namespace Tavik {

class AssetManifestLoader;
class IAssetStorage;
class IAudioSystem;
class IBinarySerializer;
class ICacheStorage;
class IHotUpdateBridge;
class ILoginBridge;
struct AudioSystemCreateParam;

// What the back end is told about the program that runs.
class IClientInfoBridge {
public:
    virtual ~IClientInfoBridge() = default;
    virtual List<std::string> getArchitectures() const = 0;
    virtual std::string getExecutableVersion() const = 0;

    std::string targetArchitecture;  // the one for which the back end sends files
};

class PlatformController {
public:
    static Ptr<ICacheStorage> createCacheStorage(const std::string& cacheMainDirName,
                                                 int maxConcurrentDownload, int maxRetryCount);
    static Ptr<ICacheStorage> createEncryptedCacheStorage(const std::string& cacheMainDirName,
                                                          int maxConcurrentDownload, int maxRetryCount);
    static Ptr<IAssetStorage> createAssetStorage(const std::string& root);
    static Ptr<IAssetStorage> createEncryptedAssetStorage(const std::string& root);
    static Ptr<IBinarySerializer> createBinarySerializer();
    static Future<Ref<IAudioSystem>> createAudioSystem(const Ptr<AudioSystemCreateParam>& param);
    static Ptr<AssetManifestLoader> createAssetManifestLoader();

    static IClientInfoBridge& getClientInfoBridge();
    static IHotUpdateBridge& getHotUpdateBridge();
    // Throws ArgumentException for every method but "Development".
    static Ptr<ILoginBridge> getLoginBridge(const std::string& authMethod);

    static bool isNetworkOnline();
    static void openUrl(const std::string& url);
    static void quitGame(int exitCode);
    static void hardRestartGame();  // the program ends and starts anew
};

}
