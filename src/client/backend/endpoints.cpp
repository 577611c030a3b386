/*
 * Works out the web addresses for the chosen service stage and the key under which the local user
 * id is kept. The stage and its configured addresses come from the game settings. A stage may have
 * several storages, so the StorageService calls return one address per known base, in the order of
 * that list.
 */
#include "client/backend/endpoints.h"

#include <map>

#include "flow/settings.h"
#include "runtime/device/device.h"

namespace Tavik {

bool isWebAddress(std::string_view address) {
    return address.starts_with("https://") || address.starts_with("http://");
}

// Stops an empty stage before it is looked up or gets a storage list of its own.
static const std::string& demand(const std::string& stage) {
    if (stage.empty()) throw ArgumentException("No service stage is chosen.");
    return stage;
}

const std::string& APIEndpoint::currentStage() { return GameSettings::current().serviceStage; }

const std::string& APIEndpoint::serviceURL() {
    return GameSettings::current().serviceStages.get(demand(currentStage())).api;
}

// The settings are read at the first call for a stage, and later changes to them do not alter its
// list. The map is not destroyed and its entries do not move, so the returned reference stays
// good. A stage without a configured storage starts with an empty list.
List<std::string>& APIEndpoint::getWebStorageUrls(const std::string& stage) {
    static auto& storages = *new std::map<std::string, List<std::string>>;
    auto [entry, isNew] = storages.try_emplace(demand(stage));
    auto* configured = GameSettings::current().serviceStages.find(stage);
    if (isNew && configured && !configured->storage.empty()) entry->second.push_back(configured->storage);
    return entry->second;
}

void APIEndpoint::setCurrentStageCdnUrl(const std::string& address) {
    if (!isWebAddress(address)) return LogUtil::logError("A web storage needs a web address: " + address);
    auto& known = webStorageURLs();
    if (std::ranges::count(known, address) > 0) return;
    // New addresses go in before the last one, which thus remains the final choice: with C known,
    // adding A and then B gives A, B, C.
    known.insert(known.empty() ? known.end() : known.end() - 1, address);
}

List<std::string> StorageService::getAssetManifestUrls(const std::string& platform, int buildNo) {
    // The slash after the base is added here, so a base should not end in one. For platform "p"
    // and build 12 the address ends in /assetManifest/p/12.json.
    return getCombinedURLs(
        [&](auto& base) { return formatText("{0}/assetManifest/{1}/{2}.json", base, platform, buildNo); });
}

List<std::string> StorageService::getAssetManifestBaseUrls(const std::string& platform) {
    return getCombinedURLs([&](auto& base) { return base + "/assetManifest/" + platform + "/"; });
}

List<std::string> StorageService::getAssetBundleURLs(const std::string& platform) {
    // Unlike the manifest base above, this address has no slash at its end, so whoever appends a
    // name has to add it.
    return getCombinedURLs([&](auto& base) { return base + "/assetbundles/" + platform; });
}

List<std::string> StorageService::getCombinedURLs(
    const std::function<std::string(const std::string& base)>& addressAt) {
    List<std::string> addresses;
    for (auto& base : APIEndpoint::webStorageURLs()) addresses.push_back(addressAt(base));
    return addresses;
}

std::string PreferenceKeys::localUserId() {
    // The stage is part of the key, so a player has a separate local id on each stage: application
    // "app" on stage "test" gives app_test_localUserId.
    return runtime::Device::facts().applicationId + "_" + APIEndpoint::currentStage() + "_localUserId";
}

}
