#pragma once
// Shows the adverts of the mediation service. One advert is always kept ready; when it cannot be loaded, the
// bridge tries again after 2, 4, 8, 16, 32, and from then on 64 seconds.
#include <optional>

#include "platform/services/ads.h"

namespace Tavik {

struct AdvertNotice;

class VoMediationBridge final : public IAdsBridge {
public:
    // The only one.
    static const Ptr<VoMediationBridge>& createInstance();

    // Of the game's account with the service; set them before `initialize`.
    std::string sdkKey, adUnitId = "5a1f0c37e2b94d68";

    AdsType id() const override { return AdsType::Mediation; }
    void initialize() override;
    // True when the reward was earned, false without a network. Fails when the player closes the advert
    // before, when it cannot be shown, and when another one is asked for meanwhile.
    Future<bool> showRewardedAd() override;
    void loadRewardedAd();
    void resolveRewardedAdPromise(bool success);  // nothing while no advert is shown

private:
    void onNotice(const AdvertNotice& notice);
    void retryLater();
    void endShow(const std::exception_ptr& failure);

    bool _isStarted = false;
    int _retryAttempt = 0;  // failed loads since the last good one
    TaskCancelAction _retry;
    std::optional<Promise<bool>> _shown;
};

}
