#pragma once
// Where the back end lies: the addresses of the service stage that the settings choose.
#include "basics/names.h"

namespace Tavik {

// Whether it may be fetched from, or shown in a browser, when a server has sent it: http or https.
bool isWebAddress(std::string_view address);

// While no stage is chosen, what needs one throws ArgumentException; an unknown one KeyNotFoundException.
class APIEndpoint {
public:
    static const std::string& currentStage();
    static const std::string& serviceURL();
    static bool isOffline() { return serviceURL().empty(); }  // the game then answers itself

    // The web storages of a stage, in the order in which they are tried.
    static List<std::string>& getWebStorageUrls(const std::string& stage);
    static List<std::string>& webStorageURLs() { return getWebStorageUrls(currentStage()); }
    // One more of them, before the one of the settings, which stays the last. Only web addresses are taken.
    static void setCurrentStageCdnUrl(const std::string& address);
};

// One address for each web storage.
class StorageService {
public:
    static List<std::string> getAssetManifestUrls(const std::string& platform, int buildNo);
    static List<std::string> getAssetManifestBaseUrls(const std::string& platform);
    static List<std::string> getAssetBundleURLs(const std::string& platform);
    static List<std::string> getCombinedURLs(
        const std::function<std::string(const std::string& base)>& addressAt);
};

namespace PreferenceKeys {
std::string localUserId();  // each stage has users of its own
}

}
