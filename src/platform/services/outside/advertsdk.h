#pragma once
// Stands in for the advert-mediation service. Notices come from the frame's scheduler, but listeners must
// take them from any thread.
#include "core/names.h"

namespace Tavik {

struct AdvertNotice {
    enum Kind {
        LOADED,
        LOAD_FAILED,
        DISPLAYED,
        DISPLAY_FAILED,
        CLICKED,
        REVENUE_PAID,
        HIDDEN,
        REWARD_RECEIVED
    } kind;
    std::string adUnitId;
    std::string error = {};  // of the two failures
};

struct AdvertConfiguration {
    std::string text;
    bool isTestMode = false, isSuccessfullyInitialized = false;
};

class AdvertSdk {
public:
    static AdvertSdk& instance();

    std::function<void(const AdvertConfiguration&)> onInitialized;
    std::function<void(const AdvertNotice&)> onNotice;
    void setSdkKey(const std::string& key);
    void initialize();
    void loadRewardedAd(const std::string& adUnitId);
    void showRewardedAd(const std::string& adUnitId);

    // Shows the player something in an advert's place, and tells whether he has stayed to its end. Without
    // it, an advert counts as watched after a short moment.
    std::function<Future<bool>()> showToPlayer;

    // How the service behaves from now on.
    enum class Showing { WATCHED, CLOSED_EARLY, FAILS };
    struct Behaviour {
        bool initializes = true;
        bool throwsOnLoad = false;
        int failingLoads = 0;  // so many of the next loads fail
        Showing showing = Showing::WATCHED;
        float initializeSeconds = 0.5f, loadSeconds = 0.5f, showSeconds = 1.5f;
    } behaviour;

private:
    void notify(AdvertNotice::Kind kind, const std::string& adUnitId, const std::string& error = {});
    void endLoad(const std::string& adUnitId);
    void endShow(const std::string& adUnitId, bool wasWatched);

    bool _isInitialized = false, _isLoading = false, _isLoaded = false, _isShowing = false;
};

}
