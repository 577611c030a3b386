/*
 * Stands between the game and the advert service. Notices of the service are moved to the main
 * thread, where `onNotice` turns them into loads, retries and the settling of the one promise in
 * `_shown`. Whatever ends a show takes that promise out first, so a later notice about the same
 * show finds nothing to settle. The bridge must be initialized before an advert can be shown.
 */
#include "platform/services/mediationbridge.h"

#include <algorithm>

#include "platform/services/outside/advertsdk.h"
#include "runtime/device/device.h"
#include "runtime/names.h"

namespace Tavik {

const Ptr<VoMediationBridge>& VoMediationBridge::createInstance() {
    static auto& instance = *new auto(makePtr<VoMediationBridge>());
    return instance;
}

// The service may call from any thread. What it tells is handled on the main thread, in its order.
void VoMediationBridge::initialize() {
    // Both handlers are set before the service starts, so that no answer of it is missed.
    auto& sdk = AdvertSdk::instance();
    sdk.onInitialized = [this](const AdvertConfiguration& configuration) {
        MainThreadExecutor::submit([this, configuration] {
            LogUtil::log("Adverts: configuration " + configuration.text);
            LogUtil::log("Adverts: test mode " + toText(configuration.isTestMode));
            LogUtil::log("Adverts: initialized " + toText(configuration.isSuccessfullyInitialized));
            _isStarted = true;
            loadRewardedAd();
        });
    };
    sdk.onNotice = [this](const AdvertNotice& notice) {
        MainThreadExecutor::submit([this, notice] { onNotice(notice); });
    };
    sdk.setSdkKey(sdkKey);
    sdk.initialize();
}

void VoMediationBridge::onNotice(const AdvertNotice& notice) {
    switch (notice.kind) {
        case AdvertNotice::LOADED:
            _retryAttempt = 0;
            break;
        case AdvertNotice::LOAD_FAILED:
            retryLater();
            break;
        case AdvertNotice::DISPLAY_FAILED:
            loadRewardedAd();
            endShow(makeError(Exception("The advert could not be shown.")));
            break;
        case AdvertNotice::HIDDEN:
            loadRewardedAd();
            endShow(makeError(OperationCanceledException("The advert was closed before its end.")));
            break;
        // The reward arrives before HIDDEN. It resolves the promise and empties `_shown`, so the
        // rejection at HIDDEN then does nothing; it reaches the caller only if no reward came.
        case AdvertNotice::REWARD_RECEIVED:
            resolveRewardedAdPromise(true);
            break;
        case AdvertNotice::DISPLAYED:
        case AdvertNotice::CLICKED:
        case AdvertNotice::REVENUE_PAID:
            break;
    }
}

void VoMediationBridge::loadRewardedAd() {
    _retry.dispatch();  // one is enough
    // An exception must not leave this method: `onNotice` calls it before `endShow`, which would
    // be skipped, and the caller's future would stay unsettled.
    try {
        AdvertSdk::instance().loadRewardedAd(adUnitId);
    } catch (...) {
        LogUtil::logException(std::current_exception());
    }
}

void VoMediationBridge::retryLater() {
    // The first failure gives 1 << 1 = 2 seconds, the sixth 1 << 6 = 64, and the limit keeps it
    // there. A good load sets the count back to 0.
    _retryAttempt = std::min(_retryAttempt + 1, 6);
    LogUtil::logError("RewardedAdLoadFailed, retry Attempt");
    _retry.dispatch();
    _retry = UnscaledFrameTimeScheduler::Shared().addTask(1 << _retryAttempt, [this] { loadRewardedAd(); });
}

Future<bool> VoMediationBridge::showRewardedAd() {
    if (Device::reachability() == runtime::Reachability::None) return futures::sFalse();
    if (!_isStarted) return futures::failure<bool>("The adverts have not started yet.");
    Promise<bool> promise;
    // The promise is stored before the service is called, so that a failure reported during the
    // call finds it. If an advert is still on the screen, its end settles the new promise, while
    // the older one is rejected here.
    auto replaced = std::exchange(_shown, promise);
    AdvertSdk::instance().showRewardedAd(adUnitId);
    if (replaced) replaced->reject("Another advert was asked for.");
    return promise.future();
}

void VoMediationBridge::resolveRewardedAdPromise(bool success) {
    // `_shown` is emptied before the promise is resolved, so code that runs on the result can ask
    // for the next advert without losing its promise.
    if (auto shown = std::exchange(_shown, {})) shown->resolve(success);
}

void VoMediationBridge::endShow(const std::exception_ptr& failure) {
    if (auto shown = std::exchange(_shown, {})) shown->reject(failure);
}

}
