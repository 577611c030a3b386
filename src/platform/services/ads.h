#pragma once
// Adverts that the player watches for a reward:
//
//   TavikAds::showRewardedAds(AdsType::Mediation).onSuccess(live(this, [this](bool) { ... }));
//
// The future always ends. An advert that is closed early or cannot be shown is a failure, and pays nothing.
// Without a network it succeeds with false. That pays all the same, so that nobody presses "Free" in vain;
// only the shop sells nothing for it, and says so.
#include "core/names.h"

namespace Tavik {

enum class AdsType { Mediation, SecondNetwork };

class IAdsBridge {
public:
    virtual ~IAdsBridge() = default;
    virtual AdsType id() const = 0;
    virtual void initialize() = 0;
    virtual Future<bool> showRewardedAd() = 0;
};

class TavikAds {
public:
    // Once a run.
    static void initialize();
    static Future<bool> showRewardedAds(AdsType type);
    static bool wasClosedEarly(const std::exception_ptr& failure);  // by the player
    // Where the function answers true, each reward is granted without an advert.
    static void setAdsFreeCheckFn(std::function<bool()> isAdsFree);
    static List<Ptr<IAdsBridge>>& bridges();
};

// Stands for a second network, which is not to be had.
class VoAdNetworkBridge final : public IAdsBridge {
public:
    AdsType id() const override { return AdsType::SecondNetwork; }
    void initialize() override {}
    Future<bool> showRewardedAd() override;
};

}
