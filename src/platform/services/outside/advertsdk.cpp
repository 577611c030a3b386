/*
 * Plays the part of the advert service with timers and a few flags. A load that succeeds sets
 * `_isLoaded`, a show uses that up, and `endShow` reports how it went. Loads and shows answer
 * through `onNotice`, mostly after the seconds set in `behaviour`; a show that cannot begin is
 * reported within the call itself.
 */
#include "platform/services/outside/advertsdk.h"

#include "platform/services/outside/servicelog.h"
#include "runtime/device/device.h"

namespace Tavik {

static void after(float seconds, Callback<> action) {
    UnscaledFrameTimeScheduler::Shared().addTask(seconds, std::move(action));
}

AdvertSdk& AdvertSdk::instance() {
    static auto& instance = *new AdvertSdk;
    return instance;
}

void AdvertSdk::notify(AdvertNotice::Kind kind, const std::string& adUnitId, const std::string& error) {
    if (onNotice) onNotice({kind, adUnitId, error});
}

void AdvertSdk::setSdkKey(const std::string&) {}  // any account will do

void AdvertSdk::initialize() {
    ServiceLog::add("adverts: initialize");
    after(behaviour.initializeSeconds, [this] {
        _isInitialized = behaviour.initializes;
        if (onInitialized) onInitialized({"local adverts", true, _isInitialized});
    });
}

void AdvertSdk::loadRewardedAd(const std::string& adUnitId) {
    ServiceLog::add("adverts: load " + adUnitId);
    if (behaviour.throwsOnLoad) throw InvalidOperationException("The advert service is broken.");
    // A load that is already running answers for this request too, with a single notice.
    if (_isLoading) return;
    _isLoading = true;
    after(behaviour.loadSeconds, [this, adUnitId] { endLoad(adUnitId); });
}

void AdvertSdk::endLoad(const std::string& adUnitId) {
    _isLoading = false;
    bool hasNetwork = Device::reachability() != runtime::Reachability::None;
    // Counts down only while above 0: with 2, the next two loads fail and the third can succeed. A
    // load that fails for want of a network uses up one as well.
    bool fails = behaviour.failingLoads > 0 && behaviour.failingLoads--;
    if (!_isInitialized || !hasNetwork || fails)
        return notify(AdvertNotice::LOAD_FAILED, adUnitId, "There is no advert.");
    _isLoaded = true;
    notify(AdvertNotice::LOADED, adUnitId);
}

void AdvertSdk::showRewardedAd(const std::string& adUnitId) {
    ServiceLog::add("adverts: show " + adUnitId);
    if (_isShowing) return;  // the one on the screen goes on
    // The loaded advert is spent even if showing it fails, so another load is needed before the
    // next show.
    bool isReady = std::exchange(_isLoaded, false);
    if (!isReady || behaviour.showing == Showing::FAILS)
        return notify(AdvertNotice::DISPLAY_FAILED, adUnitId,
                      isReady ? "The advert is broken." : "No advert is loaded.");
    _isShowing = true;
    notify(AdvertNotice::DISPLAYED, adUnitId);
    // The player is asked only where the advert is to be watched; an exception counts as leaving
    // early. In the other case the timer below ends the show without a reward.
    if (showToPlayer && behaviour.showing == Showing::WATCHED)
        return showToPlayer().onComplete(
            [this, adUnitId](auto& stayed) { endShow(adUnitId, !stayed.hasException() && stayed.value()); });
    after(behaviour.showSeconds,
          [this, adUnitId] { endShow(adUnitId, behaviour.showing == Showing::WATCHED); });
}

void AdvertSdk::endShow(const std::string& adUnitId, bool wasWatched) {
    // Cleared before the notices, so that a listener can show another advert in answer to them.
    // The reward goes out before HIDDEN, which listeners may take as the end.
    _isShowing = false;
    if (wasWatched) {
        notify(AdvertNotice::REVENUE_PAID, adUnitId);
        notify(AdvertNotice::REWARD_RECEIVED, adUnitId);
    }
    notify(AdvertNotice::HIDDEN, adUnitId);
}

}
