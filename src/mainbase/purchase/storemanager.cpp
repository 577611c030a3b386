/*
 * Holds one review request and one prompt at a time: openInAppReview asks for the request if none
 * is kept, and launch uses it up.
 */
#include "mainbase/purchase/storemanager.h"

#include "runtime/device/device.h"

namespace Tavik {

IZephStoreManager& VoStoreManager::instance() {
    static auto& instance = *new GooglePlayStoreManager;
    return instance;
}

void GooglePlayStoreManager::openStoreReviewURL() {
    if (_appID.empty()) return LogUtil::logWarning("Store Manager not initialized");
    runtime::Device::openAddress(formatText("market://details?id={0}", _appID));
}

Future<bool> GooglePlayStoreManager::openInAppReview() {
    if (!_request) _request = ReviewSdk::requestReviewFlow();
    // Works on a copy, because launch clears _request while this chain may still be running.
    return Future(_request).flatmap([this](const ReviewSdk::ReviewInfo& info) { return launch(info); });
}

Future<bool> GooglePlayStoreManager::launch(const ReviewSdk::ReviewInfo& info) {
    // Returns before _request is cleared, so the answer is kept for a later try.
    if (_launch && !_launch.isCompleted()) return futures::failure<bool>("In-app Review already launching");
    _launch = ReviewSdk::launchReviewFlow(info);
    _request = {};  // each answer is good for one prompt
    return _launch;
}

}
