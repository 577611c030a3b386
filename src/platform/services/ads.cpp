/*
 * Passes a request for a rewarded advert to the first bridge whose id matches, unless the ads-free
 * check grants the reward first. initialize() adds the mediation bridge to the shared list, then
 * initializes all that are in it.
 */
#include "platform/services/ads.h"

#include "platform/services/mediationbridge.h"

namespace Tavik {

static std::function<bool()>& adsFreeCheck() {
    // Allocated and never freed, so that it outlives the other statics at exit.
    static auto& check = *new std::function<bool()>;
    return check;
}

List<Ptr<IAdsBridge>>& TavikAds::bridges() {
    static auto& bridges = *new List<Ptr<IAdsBridge>>;
    return bridges;
}

void TavikAds::initialize() {
    bridges().push_back(VoMediationBridge::createInstance());
    for (auto& bridge : bridges()) bridge->initialize();
}

void TavikAds::setAdsFreeCheckFn(std::function<bool()> isAdsFree) { adsFreeCheck() = std::move(isAdsFree); }

Future<bool> TavikAds::showRewardedAds(AdsType type) {
    // An unset function is skipped, as calling it would throw.
    if (adsFreeCheck() && adsFreeCheck()()) return futures::sTrue();
    for (auto& bridge : bridges())
        if (bridge->id() == type) return bridge->showRewardedAd();
    return futures::failure<bool>("No advert network of this kind is there.");
}

bool TavikAds::wasClosedEarly(const std::exception_ptr& failure) {
    try {
        // Rethrowing is how the type behind the pointer is found out; the pointer must not be
        // null.
        std::rethrow_exception(failure);
    } catch (const OperationCanceledException&) {
        return true;
    } catch (...) {
        return false;
    }
}

Future<bool> VoAdNetworkBridge::showRewardedAd() {
    return futures::failure<bool>("This advert network is not available.");
}

}
